// The game's name, cut from the same plates as its ships, and the light that runs over it.
#include "Recipes.h"

namespace {

constexpr double kWidth = 660, kHeight = 190;
// The letters stand between y 34 and 150; the rest of the height is room for their halo and their
// side.
constexpr double kTop = 34, kTall = 116, kStroke = 35, kBevelled = 9,
                 kLean = .2;  // Lean: how far the letters bow to the right
// Flash 0 is the state of rest and 1 to 8 move the band. Dawns count from 1. The band's path is
// divided by kFlashes - 2, so there must be more than two flashes.
constexpr int kFlashes = 9, kDawns = 3;

// Upright letters as corners, clockwise; the dark corners are cut.
struct Letter {
    double x;
    // Measured from the letter's own upper left, before it is placed or leaned.
    Points corners;
};

std::vector<Letter> Word() {
    constexpr double w = 96, h = kTall, s = kStroke, c = kBevelled, middle = 44, arm = 30;
    const Points f{{c, 0},
                   {w, 0},
                   {w, s - c},
                   {w - c, s},
                   {s, s},
                   {s, middle},
                   {w - 16, middle},
                   {w - 16, middle + arm - c},
                   {w - 16 - c, middle + arm},
                   {s, middle + arm},
                   {s, h - c},
                   {s - c, h},
                   {0, h},
                   {0, c}};
    const Points l{{c, 0}, {s, 0}, {s, h - s}, {w - c, h - s}, {w, h - s + c}, {w, h - c}, {w - c, h}, {0, h}, {0, c}};
    // The outer arms are 6 thinner than the stroke, 29 instead of 35, which leaves gaps of 15 and
    // 13 around the middle arm.
    const Points e{{c, 0},
                   {w, 0},
                   {w, s - c - 6},
                   {w - c, s - 6},
                   {s, s - 6},
                   {s, middle},
                   {w - 14, middle},
                   {w - 14, middle + arm - c},
                   {w - 14 - c, middle + arm},
                   {s, middle + arm},
                   {s, h - s + 6},
                   {w - c, h - s + 6},
                   {w, h - s + 6 + c},
                   {w, h - c},
                   {w - c, h},
                   {0, h},
                   {0, c}};
    // Wider than the others by 14; the stem from 37.5 to 72.5 is one stroke wide and centred under
    // the 110 of the bar.
    const Points t{{c, 0},        {w + 14, 0}, {w + 14, s - c}, {w + 14 - c, s}, {72.5, s}, {72.5, h - c},
                   {72.5 - c, h}, {37.5, h},   {37.5, s},       {0, s},          {0, c}};
    return {{60, f}, {170, l}, {276, e}, {384, e}, {488, t}};
}

Points Placed(const Letter& letter) {
    Points points = letter.corners;
    // The foot stays at letter.x and the top moves right by 116 * .2 = 23.2.
    for (Point& point : points) point = {letter.x + point.x + (kTall - point.y) * kLean, kTop + point.y};
    return points;
}

void Name(Pen& p) {
    // All halos are painted before the first plate. In a single loop, the halo of a letter would
    // fall on the plate to its left, which may be only 14 away.
    for (const Letter& letter : Word()) Glowing(p, Placed(letter), "#128d99", {{34, .05}, {22, .08}, {12, .14}});
    for (const Letter& letter : Word()) {
        const Points outline = Placed(letter);
        p.Poly(Moved(outline, 3, 9), "#06202e");  // the side of the plate
        const Points face = p.Plate(outline, 5, "armour", 9);
        // The clip confines everything up to Shut to this face, so the seams and stripes below may
        // run past the letter. The short seam, for instance, vanishes on the letter that has no
        // upper arm.
        p.Open({.clip = Along(face)});
        // Seams where the stem meets its arms, and in the upper arm
        for (const auto& [across, down] : {std::pair{kStroke + 1, kTall}, {72.5, kStroke}}) {
            const double x = letter.x + across + kTall * kLean;
            // The seam leans as the letters do. At letter.x = 60 the long one runs from x 119.2 at
            // the top to 96 at the foot.
            const Points seam{{x, kTop}, {x - down * kLean, kTop + down}};
            p.Line(seam, "#0b1524", 1.4, .35);
            p.Line(Moved(seam, 1.5, 0), "#ffffff", 1, .6);
        }
        p.Rect(0, kTop + 84, kWidth, 6, "#0b5f6d");
        p.Rect(0, kTop + 85.5, kWidth, 3, kTeal);
        // The colour changes between .5 and .51, where both stops are fully transparent, so the
        // warm light above and the shade below never mix.
        p.Rect(0, kTop, kWidth, kTall,
               Lin({{0, "#fff1d6", .5}, {.5, "#ffffff", 0}, {.51, "#0b1524", 0}, {1, "#0b1524", .5}}, kDown));
        p.Shut();
    }
}

// A band of light, on its way from the left end to the right.
void Flash(Pen& p, int step) {
    if (step == 0) {  // at rest there is only a glint on the first corner
        p.Disc(94, 40, 11, Glow(kTeal, .5));
        return p.Disc(94, 40, 3, Glow("#ffffff"));
    }
    // Step 1 gives 50 and step 8 gives 560, about 73 apart. This is the band's middle at the
    // bottom edge; its top lies 46 further right.
    const double x = 50 + (step - 1) * (kWidth - 150) / (kFlashes - 2);
    for (const Letter& letter : Word()) {
        p.Open({.clip = Along(Placed(letter))});
        // The three bands lie over each other, so the light builds up to about .7 in the middle: 1
        // - .84 * .72 * .5.
        for (const auto& [width, alpha] : {std::pair{84., .16}, {52., .28}, {22., .5}})
            p.Poly(
                {{x - width / 2 + 46, 0}, {x + width / 2 + 46, 0}, {x + width / 2, kHeight}, {x - width / 2, kHeight}},
                "#ffffff", {.fillOpacity = alpha});
        p.Shut();
    }
}

// The letters begin to glow before they are there.
void Dawn(Pen& p, int step) {
    // Steps 1 to 3 give .25, .5 and .75; full light is left out.
    const double light = static_cast<double>(step) / (kDawns + 1);
    for (const Letter& letter : Word()) {
        Glowing(p, Placed(letter), kTeal, {{22, .08 * light}, {12, .16 * light}, {4, .4 * light}});
        // Squaring holds the fill back behind the halo: it has .04 at step 1 and .39 at step 3,
        // while the halo grows evenly.
        p.Poly(Placed(letter), "#a8f5f0", {.fillOpacity = .7 * light * light});
    }
}

// The shipyard that builds all this.
void Mark(Pen& p) {
    // The angle is an eighth of pi, half the turn between two corners, so the octagon lies with
    // flat sides up and down.
    const Points plate = Ngon(120, 120, 104, 8, .3926990817);
    Glowing(p, plate, kTeal, {{30, .05}, {18, .1}});
    const Points face = p.Plate(plate, 9, "armour", 7);
    p.Plating(face, 11, 34, .6);
    p.Poly(Inset(face, 12), Lin({{0, "#17405f"}, {1, "#0b1c32"}}, kDown),
           {.stroke = kTeal, .strokeWidth = 2.5, .strokeOpacity = .8});
    // At 1.6 the crest's field of 76 is 121.6 wide, which centres it across the plate and sets it
    // about 3 above the middle.
    p.Use(Crest, 59, 56, 1.6);
}

const Pictures title = [] {
    std::vector<Picture> pictures{{"title-name", kWidth, kHeight, Name}, {"title-mark", 240, 240, Mark}};
    // step is captured by value, because the recipes run long after this loop has ended.
    for (int step = 0; step < kFlashes; step++)
        pictures.push_back(
            Picture("title-flash-" + std::to_string(step), kWidth, kHeight, [=](Pen& p) { Flash(p, step); })
                .Density(1)
                .Margin(0));
    for (int step = 1; step <= kDawns; step++)
        pictures.push_back(
            Picture("title-dawn-" + std::to_string(step), kWidth, kHeight, [=](Pen& p) { Dawn(p, step); }).Density(1));
    return Pictures(std::move(pictures));
}();

}  // namespace
