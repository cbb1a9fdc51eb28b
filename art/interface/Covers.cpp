// What covers a change of screens: slanted plates that close from the left, and open again from the left. White where
// they cover; the game shows a picture through them. And the signs of the chapters.
#include <cmath>

#include "Recipes.h"

namespace {

constexpr double kW = 320, kH = 180, kSlant = 60;  // stretched over the whole screen
constexpr int kPlates = 9, kFrames = 12;
constexpr double kOverlap = .55;  // how much of its time a plate shares with the others

// How far a plate has closed, from 0 to 1.
double Closed(int plate, double time) {
    const double begin = kOverlap * plate / (kPlates - 1);
    return std::clamp((time - begin) / (1 - kOverlap), 0., 1.);
}

void Plate(Pen& p, int plate, double from, double to) {
    if (to <= from) return;
    const double width = (kW + kSlant) / kPlates, x = plate * width;
    p.Poly({{x + from * width, 0},
            {x + to * width + 1.5, 0},
            {x + to * width + 1.5 - kSlant, kH},
            {x + from * width - kSlant, kH}},
           "#ffffff");
}

std::vector<Picture> Covers() {
    std::vector<Picture> covers;
    const auto add = [&](const char* name, int step, bool opens) {
        covers.push_back(Picture(name + std::to_string(step), kW, kH,
                                 [=](Pen& p) {
                                     p.Open({.clip = Along(BoxPts(0, 0, kW, kH))});
                                     for (int plate = 0; plate < kPlates; plate++) {
                                         const double closed = Closed(plate, double(step) / kFrames);
                                         Plate(p, plate, opens ? closed : 0, opens ? 1 : closed);
                                     }
                                     p.Shut();
                                 })
                             .Density(1)
                             .Margin(0));
    };
    for (int step = 1; step <= kFrames; step++) add("cover-", step, false);
    for (int step = 1; step < kFrames; step++) add("uncover-", step, true);
    return covers;
}
const Pictures covers(Covers());

// A plate with the chapter's number between two wings.
void Chapter(Pen& p, const char* number) {
    const Points plate = Ngon(160, 70, 62, 6, 0);
    for (const int side : {-1, 1}) {
        const double x = 160 + side * 72;
        for (int i = 0; i < 3; i++)
            p.Poly(
                {{x + side * i * 6, 42 + i * 20},
                 {x + side * (84 - i * 18), 42 + i * 20},
                 {x + side * (76 - i * 18), 52 + i * 20},
                 {x + side * i * 6, 52 + i * 20}},
                Lin({{0, side > 0 ? kUi.teal[2] : kUi.teal[0]}, {1, side > 0 ? kUi.teal[0] : kUi.teal[2]}}, kAcross));
    }
    Glowing(p, plate, kTeal, {{16, .07}, {9, .14}});
    const Points face = p.Plate(plate, 5, kUi.frame, 4);
    p.Poly(Inset(face, 4), Lin({{0, "#17405f"}, {1, "#0b1c32"}}, kDown),
           {.stroke = kTeal, .strokeWidth = 1.5, .strokeOpacity = .6});
    constexpr double kNumberSize = 54, kWidest = 70;
    p.Text(number, 160, 89, kNumberSize, kWarm, {.at = At::Middle, .cond = Width(number, kNumberSize) > kWidest});
}

const Pictures chapters = [] {
    std::vector<Picture> signs;
    for (int i = 1; const char* number : {"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"})
        signs.push_back(Picture("chapter-" + std::to_string(i++), 320, 140, [=](Pen& p) { Chapter(p, number); }));
    return Pictures(std::move(signs));
}();

// A part has been built, or has a new level.
void Sign(Pen& p, const char* glyph) {
    const Points plate = Ngon(70, 70, 56, 6, 30);
    Glowing(p, plate, kTeal, {{20, .06}, {11, .14}});
    const Points face = p.Plate(plate, 6, kUi.teal, 4);
    p.Poly(Inset(face, 3), Lin({{0, "#1fc2c6"}, {1, "#0c6f7d"}}, kDown));
    p.Icon(glyph, 70, 70, 70);
}
const Pictures signs{{"sign-built", 140, 140, [](Pen& p) { Sign(p, "wrench"); }},
                     {"sign-upgraded", 140, 140, [](Pen& p) { Sign(p, "chevron-double-up"); }}};

}  // namespace
