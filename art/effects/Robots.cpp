// What comes out of the construction ship to work on a part, and what the player sees when she carries one about.
#include "effects/Effects.h"
#include "interface/Recipes.h"

namespace {

// Seen from above, its torch to the right.
void WorkRobot(Pen& p, const ToneOf& shell, const LightOf& torch) {
    Jet(p, 3, 16, 9, 6, kTeal);
    // The arms come before the body, whose plate then covers their shoulders. They bend out and
    // back in, to end just beside the torch.
    for (const double side : {-1., 1.}) {
        const Points arm{{20, 16 + side * 8}, {30, 16 + side * 12}, {39, 16 + side * 3}};
        p.Line(arm, "#1c2c41", 4.4, 1, true);
        // A thin light line, moved up and left on a thick dark one, makes the arm look round.
        p.Line(Moved(arm, -.4, -.6), "#b4c1cb", 1.8, 1, true);
        p.Tube(2, 13 + side * 9, 12, 6, "steel", false, 1, 4);
    }
    p.Plate({{8, 5}, {21, 5}, {29, 11}, {29, 21}, {21, 27}, {8, 27}, {4, 23}, {4, 9}}, 2.4, shell, 6);
    p.Vent(8, 11, 6, 10, 3);
    p.Ring(21, 16, 5.6, "steel", 1.6, 1);
    p.Dome(21, 16, 3.2, "light", 7);
    p.Lamp(40, 16, torch, 1.8, 6);
}

// Tools fly nose down.
void ClampTool(Pen& p) {
    // The jaws start at y = 12, under the box that is drawn afterwards and reaches down to 16.
    for (const double side : {-1., 1.}) {
        const Points jaw{{12 + side * 4, 12}, {12 + side * 10, 18}, {12 + side * 7, 25}};
        p.Line(jaw, "#1c2c41", 4.4, 1, true);
        p.Line(Moved(jaw, -.4, -.5), "#b4c1cb", 1.8, 1, true);
    }
    p.Plate(BoxPts(4, 0, 16, 16, 4), 2, kUi.amber, 3);
    p.Lamp(12, 8, "light", 2, 5);
}

void LampTool(Pen& p) {
    // The beam fades out at y = 44 and is wider than the lamp, so it runs far past the 28 by 16
    // that the list gives for this tool. It is drawn first, and the lamp covers its upper end.
    p.Poly({{9, 12}, {19, 12}, {30, 44}, {-2, 44}}, Lin({{0, "#ffe6bd", .55}, {1, "#ffe6bd", 0}}, {0, 0, 0, 1}));
    p.Tube(0, 3, 28, 6, "steel", false, 1, 3);
    p.Plate({{9, 0}, {19, 0}, {22, 13}, {6, 13}}, 1.8, kUi.amber, 3);
    p.Lamp(14, 12, "warm", 2.4, 8);
}

void PartHandle(Pen& p) {
    p.Ring(30, 30, 28, "trim", 4, 5);
    p.Icon("cursor-move", 30, 30, 40, kWarm);
}

void PlacementLimit(Pen& p) {
    // The line runs along the very edge of the square, so half of each stroke falls outside it: 7
    // of the broad one, 2 of the sharp one.
    p.Poly(BoxPts(0, 0, 64, 64), {}, {.stroke = kTeal, .strokeWidth = 14, .strokeOpacity = .2});
    p.Poly(BoxPts(0, 0, 64, 64), {}, {.stroke = kTeal, .strokeWidth = 4, .strokeOpacity = .9});
}

void TakenCells(Pen& p) {
    // The fill is almost clear, so that what lies under the cells can still be seen.
    p.Rect(1, 1, 62, 62, kRed, 0, {.fillOpacity = .07, .stroke = kRed, .strokeWidth = 1.5, .strokeOpacity = .55});
}

void TimePlate(Pen& p) {
    p.Shadow(BoxPts(0, 0, 64, 46, 9), 3);
    p.Poly(BoxPts(1, 1, 62, 44, 9), Lin({{0, "#1b3a5c"}, {1, "#0a1a30"}}, {0, 0, 0, 1}),
           {.fillOpacity = .94, .stroke = "#5f93b8", .strokeWidth = 2});
}

// Behind a few words that stand over the world.
void WordPlate(Pen& p) {
    p.Poly(BoxPts(.5, .5, 39, 23, 6), "#081627", {.fillOpacity = .86, .stroke = "#2b5075", .strokeOpacity = .9});
}

// What waits for a tap is brighter than any part. Its tail points down.
void Bubble(Pen& p) {
    constexpr double r = 38;
    // The shadow is built from the widest, faintest disc to the narrowest, strongest one. Each is
    // shifted right and down by part of its width; the first has radius 48 and its middle at
    // (40.5, 43).
    for (const Halo& h : {Halo{10, .15}, Halo{6, .25}, Halo{2.5, .8}})
        p.Disc(r + h.width / 4, r + h.width / 2, r + h.width, kNight, 0, {.fillOpacity = h.alpha});
    // The tail's base, at y = 70, lies inside the disc that follows, which hides it and its
    // outline. The tip at 90 hangs below the 76 that the list gives as the height.
    p.Poly({{r - 14, 2 * r - 6}, {r + 14, 2 * r - 6}, {r, 2 * r + 14}}, "#e2e5e1",
           {.stroke = kNight, .strokeWidth = 2.5});
    p.Disc(r, r, r, Lin({{0, "#ffffff"}, {1, "#d5dee2"}}));
    // Smaller by 6, so that a pale ring of that width remains around it.
    p.Disc(r, r, r - 6, Lin({{0, kUi.normal[3]}, {1, kUi.normal[1]}}, kDown), 0, {.stroke = Sunk(), .strokeWidth = 2});
}

// Both robots share one drawing and differ only in shell and torch. The bubble's 76 is twice the
// radius set in its recipe.
const Pictures robots{
    Picture("word-plate", 40, 24, WordPlate).Border(8),
    Picture("bubble", 76, 76, Bubble),
    Picture("robot-build", 42, 32, [](Pen& p) { WorkRobot(p, kUi.amber, "light"); }).Pivot(24. / 42, .5),
    Picture("robot-repair", 42, 32, [](Pen& p) { WorkRobot(p, "armour", "warm"); }).Pivot(24. / 42, .5),
    Picture("tool-clamp", 24, 26, ClampTool).Pivot(.5, .4),
    Picture("tool-lamp", 28, 16, LampTool).Pivot(.5, .3),
    Picture("part-handle", 60, 60, PartHandle),
    Picture("part-limit", 64, 64, PlacementLimit).Border(12),
    Picture("part-taken", 64, 64, TakenCells).Border(4),
    Picture("timer-plate", 64, 46, TimePlate).Border(14),
};

}  // namespace
