// What the whole interface is made of: cut plates, sunk slots, keys.
#pragma once

#include "Pictures.h"

struct InterfaceTones {
    Tone frame{"#0b1a2e", "#17304d", "#2b5075", "#5f93b8", "#c4e9fb"};
    Tone normal{"#10253e", "#1d3f62", "#2f6089", "#4c86b0", "#b9e2f7"};
    Tone teal{"#04525c", "#0c8791", "#1fc2c6", "#4fe9e6", "#e2fffd"};
    Tone red{"#5f0b22", "#a91739", "#e02d52", "#fb5f78", "#ffd3d6"};
    Tone amber{"#6e3a0a", "#b96d16", "#f2a32e", "#ffc758", "#fff2cc"};
    Tone green{"#0c4a2c", "#167a47", "#2fae68", "#5fe08a", "#d8ffe2"};
    Tone grey{"#0f1b2a", "#1b2c3e", "#2d4358", "#456078", "#7f9db4"};
    Tone bone{"#4d5d73", "#8292a3", "#bac5cc", "#e2e5e1", "#fffbef"};
};
inline constexpr InterfaceTones kUi;

inline constexpr std::array<double, 4> kDown{0, 0, 0, 1}, kAcross{0, 0, 1, 0};  // directions of gradients

struct Size {
    double w, h;
};
struct Borders {
    Borders(double all) : l(all), t(all), r(all), b(all) {}
    Borders(double left, double top, double right, double bottom) : l(left), t(top), r(right), b(bottom) {}
    double l, t, r, b;
};
using SizedRecipe = std::function<void(Pen&, double w, double h)>;

// A picture that is stretched between its borders. It is drawn as large as it usually stands on the screen, then its
// middle is squeezed: gradients are right at that size, and it takes little room in the atlas.
Picture Sliced(std::string name, Size usual, Borders borders, SizedRecipe draw, Size middle = {16, 48});

// Strokes that grow narrower and stronger: a halo around an outline.
struct Halo {
    double width, alpha;
};
void Glowing(Pen& p, const Points& outline, Colour colour, std::initializer_list<Halo> strokes);

// Wide soft shadow under a floating frame.
void SoftShadow(Pen& p, const Points& outline, double drop = 6, double alpha = .5);
void Frame(Pen& p, double w, double h, double cut);
void Slot(Pen& p, double x, double y, double w, double h, double cut = 8, Colour fill = "#081627", double alpha = .85);
// The grips of a knob, a bone-coloured plate of 46 x 48.
void Knob(Pen& p, double x, double y);
void Star(Pen& p, double x, double y, double r, Colour colour);
Paint BarFilling(Colour colour);

// What one can own stands in fields of 64 x 64. Some of it is drawn around the middle, and turned.
inline constexpr double kItemField = 64;
void Turned(Pen& p, double degrees, const std::function<void()>& draw);

// Resources in fields of 48 x 48.
void FoodIcon(Pen& p);
void IronIcon(Pen& p);
void CoreIcon(Pen& p);
void UraniumIcon(Pen& p);
void MedalIcon(Pen& p);

// The crest of captains and shipyards, in a field of 76 x 76.
void Crest(Pen& p);
