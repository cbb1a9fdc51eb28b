// People are flat planes of light, half-light and shade, lit from the upper left, in suits made of ship plates.
// A portrait is 200 x 240 units; the eyes lie at y 92, the chin at y 152.
#pragma once

#include "Pictures.h"

enum class Hair { None, Buzz, Short, Quiff, Slick, Bob, Long, Bun, Knot, Curls, Mohawk, Locks };
enum class Beard { None, Stubble, Moustache, Goatee, Full, Long };
enum class Mood { Calm, Smile, Stern, Worried };
enum class Suit { Armour, Uniform, Coat, Formal, Robe, Cloak, Work };
enum class Wear {
    Headset,
    Eyepiece,
    Glasses,
    Goggles,
    Visor,
    Patch,
    Mask,
    Hat,
    Cap,
    Hood,
    Scar,
    Marks,
    Horns,
    Helmet,
    Festive
};

inline constexpr Tone kFair{"#5d3531", "#a5664f", "#d79a73", "#f0c59c", "#ffe6c8"},
    kPale{"#5a3c44", "#a87878", "#dcaea0", "#f6d8c6", "#fff2e6"},
    kTan{"#4a261c", "#8a4e34", "#bd7c52", "#dea578", "#f8d0a4"},
    kBrown{"#2e1712", "#5c3122", "#8a5236", "#b07850", "#dcaa80"},
    kDark{"#1c1012", "#3e2220", "#643a2e", "#8a5a44", "#c09074"},
    kGreen{"#12301e", "#2c6a3e", "#5ca060", "#94cc80", "#dcf8b8"},
    kGrey{"#1c2838", "#48607a", "#7c9ab0", "#b0c8d4", "#eaf8fc"},
    kBlue{"#101c48", "#28489a", "#4c7cc8", "#84b0e8", "#d0ecff"},
    kViolet{"#241440", "#523084", "#8658b8", "#b890dc", "#ecd8ff"},
    kCrimson{"#2a0a10", "#6a1a24", "#a83838", "#d86c58", "#ffc0a0"};
inline constexpr Tone kMidnight{"#0c1322", "#1a2740", "#2f4668", "#5f86ab", "#b9dcf0"},
    kChestnut{"#1e0e0c", "#40201a", "#6e3a28", "#a8684a", "#e8b890"},
    kCopper{"#3a120a", "#7a2c14", "#b85424", "#e88a48", "#ffd0a0"},
    kBlond{"#4a3014", "#8a6228", "#c89a4c", "#ecca84", "#fff4cc"},
    kWhite{"#46525e", "#7e8c98", "#b4c0c8", "#dfe7ea", "#ffffff"},
    kBlack{"#08080c", "#15151e", "#2a2a38", "#4e5064", "#a0a8c0"},
    kRose{"#4a0c30", "#8a1c58", "#cc3c88", "#f47cb4", "#ffd0e8"},
    kJade{"#04302c", "#0c6258", "#1c9c8a", "#5cd4b8", "#c8fff0"};

struct Person {
    Tone skin = kFair, hair = kMidnight;
    Hair cut = Hair::Short;
    Beard beard = Beard::None;
    bool broad = false;  // heavy jaw, brows and neck
    double age = 0;      // 0 young, 1 old
    Mood mood = Mood::Calm;
    Colour eyes = "#2aa5ad";
    Suit suit = Suit::Armour;
    Colour cloth = "#bac5cc", trim = "#128d99";
    std::vector<Wear> wear;
    void (*head)(Pen&, const Person&) = nullptr;  // of those who are not human

    bool Has(Wear what) const;
};

// Faces look a little to the left, towards the light: how far what lies on them moves there. A nose moves further.
constexpr double kFaceTurn = 5, kMouthTurn = 6, kNoseTurn = 8;

void DrawPerson(Pen& p, const Person& person);
void DrawCabin(Pen& p, const Person& person);  // what stands behind a face in a frame

void DrawHead(Pen& p, const Person& person);
void DrawHairBehind(Pen& p, const Person& person);
void DrawHair(Pen& p, const Person& person);
void DrawBeard(Pen& p, const Person& person);
void DrawSuit(Pen& p, const Person& person);
void DrawWearBehind(Pen& p, const Person& person);
void DrawWear(Pen& p, const Person& person);

// Heads of others
void AndroidHead(Pen& p, const Person& person);
void RobotHead(Pen& p, const Person& person);
void VisitorHead(Pen& p, const Person& person);
void CatHead(Pen& p, const Person& person);
void BeastHead(Pen& p, const Person& person);
void SkullHead(Pen& p, const Person& person);
