// Windows, tabs, cells, slots and everything else that holds something.
#include "Recipes.h"

namespace {

// The strip across the top of a window; it stands 6 units inside the frame.
void Title(Pen& p, double w, double h, double cut) {
    // Only the upper corners are cut. The widths below follow from the 6 units on both sides: 400
    // - 12 = 388 and 1160 - 12 = 1148.
    p.Poly(BoxPts(0, 0, w, h, {cut, cut, 0, 0}), Lin({{0, "#2b5f86"}, {1, "#173a5b"}}, kDown));
    // The light stops where the cut corners begin, or it would stick out past them.
    p.Line({{cut, 1}, {w - cut, 1}}, "#d9f6ff", 1.5, .5);
    p.Line({{0, h}, {w, h}}, "#040c18", 2, .7);
}

void Tab(Pen& p, double w, double h, bool on) {
    const Points outline = BoxPts(0, 0, w, h, {12, 12, 0, 0});
    if (!on) {
        p.Poly(outline, Lin({{0, "#1b3a5a"}, {1, "#10253d"}}, kDown));
        p.Bevel(outline, 2, kUi.frame);
        return;
    }
    p.Poly(outline, Lin({{0, "#2a7f97"}, {1, "#17405f"}}, kDown));
    p.Bevel(outline, 2, kUi.teal);
    // Covers the lower bevel, from 3 above the edge to 3 below it, but spares the sides. The
    // colour is both the end of the tab's own shading and the top of Sheet's, so all three must
    // change together.
    p.Rect(2, h - 3, w - 4, 6, "#17405f");  // open towards the sheet below
    // A wide faint line under a narrow bright one reads as a glow.
    p.Line({{14, 2.5}, {w - 14, 2.5}}, kTeal, 9, .15);
    p.Line({{14, 2.5}, {w - 14, 2.5}}, "#8ffbf8", 3);
}

void Sheet(Pen& p, double w, double h) {
    // The first corner is left square; the other three are cut by 10.
    const Points outline = BoxPts(0, 0, w, h, {0, 10, 10, 10});
    p.Poly(outline, Lin({{0, "#17405f"}, {.16, "#102b47"}, {1, "#0b1c32"}}, kDown));
    p.Poly(outline, {}, {.stroke = "#7fd3ea", .strokeWidth = 1.5, .strokeOpacity = .22});
}

enum class State { Normal, On, Off };

void Cell(Pen& p, double w, double h, State state) {
    const Points outline = BoxPts(0, 0, w, h, 12);
    // Glow or shadow has to come before the body, which then covers the part that lies inside the
    // outline.
    if (state == State::On) Glowing(p, outline, kTeal, {{14, .08}, {8, .16}});
    else p.Shadow(outline, 2, .4);
    const Paint body = state == State::On    ? Lin({{0, "#1f6a83"}, {.5, "#164d6b"}, {1, "#0f3350"}})
                       : state == State::Off ? Lin({{0, "#192c40"}, {1, "#10202f"}}, kDown)
                                             : Lin({{0, "#234b70"}, {1, "#15314e"}}, kDown);
    p.Poly(outline, body);
    p.Bevel(outline, 2, state == State::On ? kUi.teal : state == State::Off ? kUi.grey : kUi.frame);
}

void Capsule(Pen& p, double w, double h) {
    const Points outline = BoxPts(0, 0, w, h, 12);
    p.Shadow(outline, 2, .35);
    p.Poly(outline, Lin({{0, "#1d3d60"}, {1, "#0b1c33"}}, kDown), {.fillOpacity = .92});
    p.Bevel(outline, 2, kUi.frame);
}

void Input(Pen& p, double w, double h, bool active) {
    Slot(p, 0, 0, w, h, 10, "#071627", 1);
    // Moved in by 1, so that the stroke of 2 stays within the box.
    if (active) p.Poly(BoxPts(1, 1, w - 2, h - 2, 10), {}, {.stroke = kTeal, .strokeWidth = 2, .strokeOpacity = .85});
}

// A sunk field with the lines of a plan, behind the picture of a part.
void Plan(Pen& p, double w, double h, double cell) {
    Slot(p, 0, 0, w, h, 8, "#0a1c31", 1);
    // Starts one cell in and stops short of the far rim. At a width of 112 and a cell of 14 the
    // lines stand at 14 to 98, and none at 112. The cell must be above zero, or the loop never
    // ends.
    for (double x = cell; x < w - 2; x += cell) p.Line({{x, 3}, {x, h - 3}}, kTeal, 1, .09);
    for (double y = cell; y < h - 2; y += cell) p.Line({{3, y}, {w - 3, y}}, kTeal, 1, .09);
}

void Toast(Pen& p, double w, double h, Colour c, const Tone& rim, const char* icon) {
    const Colour dark = "#0b1c32";
    const Points outline = BoxPts(0, 0, w, h, 12);
    p.Shadow(outline, 3, .5);
    p.Poly(outline, Lin({{0, Mix(c, dark, .42)}, {.4, Mix(c, dark, .68)}, {1, Mix(c, dark, .82)}}, {0, 0, 1, .2}));
    p.Bevel(outline, 2, rim);
    // The disc ends at 57 with its outline, within the left slice of 64 given below, so stretching
    // the toast leaves it round.
    p.Disc(36, h / 2, 20, Mix(c, "#06101e", .35), 0, {.stroke = Mix(c, "#ffffff", .3), .strokeWidth = 2});
    p.Icon(icon, 36, h / 2, 26);
}

enum class Tail { None, BelowLeft, BelowRight, AboveLeft, AboveRight };

// Light as paper, so that it stands off every dark window. The tail lies outside the size.
void Tip(Pen& p, double w, double h, Tail tail) {
    const bool right = tail == Tail::BelowRight || tail == Tail::AboveRight;
    // The middle of the tail, 50 from its side. It spans 16 both ways and so ends 66 from that
    // side, within the slice of 70 set for these pictures.
    const double at = right ? w - 50 : 50;
    Points outline{{0, 12}, {12, 0}};
    // The outline runs clockwise, so the tail has to be put in at its turn: here from left to
    // right, along the lower edge from right to left. In another order the outline would cross
    // itself.
    if (tail == Tail::AboveLeft || tail == Tail::AboveRight)
        outline.insert(outline.end(), {{at - 16, 0}, {at, -16}, {at + 16, 0}});
    outline.insert(outline.end(), {{w - 12, 0}, {w, 12}, {w, h - 12}, {w - 12, h}});
    if (tail == Tail::BelowLeft || tail == Tail::BelowRight)
        outline.insert(outline.end(), {{at + 16, h}, {at, h + 16}, {at - 16, h}});
    outline.insert(outline.end(), {{12, h}, {0, h - 12}});
    p.Shadow(outline, 4, .5);
    p.Poly(outline, Lin({{0, "#fffbef"}, {1, "#cfdbe0"}}, {0, 0, .4, 1}));
    p.Bevel(outline, 2, kUi.bone);
}

// The tooltip. Its tail points out of the right side; the game turns it over for the other corners, so it is lit
// evenly.
void Bubble(Pen& p, double w, double h) {
    // Here the tail is part of the size: at a width of 344 the body ends at 324. The tail takes up
    // 29 to 57 of the height, which the upper slice of 62 keeps from being stretched. A height
    // under 69 would make the right side fold back on itself.
    constexpr double kTail = 20, kTailAt = 43;
    const double side = w - kTail;
    const Points outline{{0, 12},
                         {12, 0},
                         {side - 12, 0},
                         {side, 12},
                         {side, kTailAt - 14},
                         {w, kTailAt},
                         {side, kTailAt + 14},
                         {side, h - 12},
                         {side - 12, h},
                         {12, h},
                         {0, h - 12}};
    Glowing(p, outline, kNight, {{12, .2}, {6, .35}});
    p.Poly(outline, "#0b1c33", {.stroke = "#7fd3ea", .strokeWidth = 2});
}

// A frame around a picture that is drawn before it. The shadow lies outside only.
void PortraitFrame(Pen& p, double w, double h) {
    const Points outline = BoxPts(0, 0, w, h, 16);
    // The outline is added backwards, so that inside it the two directions cancel out and leave a
    // hole in the large box. The box reaches 100 past the frame, to leave room for the shadow.
    // Without the hole the shadow would darken the picture.
    const Steps outside = Along(BoxPts(-100, -100, w + 200, h + 200)) + Along(Points(outline.rbegin(), outline.rend()));
    p.Open({.clip = outside});
    p.Shadow(outline, 5, .6);
    p.Shut();
    // Drawn after the clip is shut, as the bevel lies inside the outline and would be cut away.
    p.Bevel(outline, 4, kUi.bone);
    p.Poly(Inset(outline, 4.5), {}, {.stroke = kNight, .strokeOpacity = .6});
}

// Cloth and hem over the colours of a flag.
void FlagFrame(Pen& p, double w, double h) {
    // The hem runs half a unit outside the flag, so it frames the colours without covering much of
    // them.
    p.Rect(-.5, -.5, w + 1, h + 1, {}, 2, {.stroke = kNight, .strokeOpacity = .6});
    // White fades out by .4 and dark comes in from there, so the colours beneath stay visible
    // throughout.
    p.Rect(0, 0, w, h, Lin({{0, "#ffffff", .25}, {.4, "#ffffff", 0}, {1, "#000814", .3}}), 1.5);
}

// Turns a drawing function with extra parameters into a recipe that takes just the size. The extra
// types are read from the function alone, as type_identity_t keeps the values out of the
// deduction; so the 12 for Title may be an int and still becomes a double.
template <class... Values>
SizedRecipe With(void (*draw)(Pen&, double, double, Values...), std::type_identity_t<Values>... values) {
    // The values are copied into the recipe, even a Tone that is passed by reference.
    return [=](Pen& p, double w, double h) { draw(p, w, h, values...); };
}

// Slices read left, top, right, bottom, and one number serves all four. A slice must hold whatever
// may not be stretched: corners, a tail or an icon. The plans name their size twice, and both must
// agree. The portrait mask is 1 smaller all round than its frame, so its edge hides under the
// bevel.
const Pictures frames{
    Sliced("frame", {400, 300}, 24, With(Frame, 16)),
    Sliced("frame-page", {1160, 692}, 28, With(Frame, 20)),
    Sliced("title", {388, 48}, {16, 14, 16, 4}, With(Title, 12)),
    Sliced("title-page", {1148, 78}, {20, 18, 20, 4}, With(Title, 16)),
    Sliced("tab", {218, 64}, {16, 16, 16, 8}, With(Tab, false)),
    Sliced("tab-on", {218, 70}, {20, 16, 20, 8}, With(Tab, true)),
    Sliced("sheet", {1132, 524}, 14, Sheet, {16, 120}),
    Sliced("cell", {628, 102}, 16, With(Cell, State::Normal)),
    Sliced("cell-on", {628, 102}, 16, With(Cell, State::On)),
    Sliced("cell-off", {628, 102}, 16, With(Cell, State::Off)),
    Sliced("capsule", {196, 66}, 16, Capsule),
    Sliced("slot", {152, 56}, 14, [](Pen& p, double w, double h) { Slot(p, 0, 0, w, h, 10, "#071a2c", .9); }),
    Sliced("input", {304, 64}, 14, With(Input, false)),
    Sliced("input-on", {304, 64}, 14, With(Input, true)),
    Sliced("row", {444, 35}, 5,
           [](Pen& p, double w, double h) { p.Rect(0, 0, w, h, "#8fd8ff", 3, {.fillOpacity = .06}); }),
    Sliced("plate", {450, 70}, 10, [](Pen& p, double w, double h) { p.Poly(BoxPts(0, 0, w, h, 8), "#ffffff"); }),
    Picture("plan", 112, 84, [](Pen& p) { Plan(p, 112, 84, 14); }),
    Picture("plan-wide", 444, 150, [](Pen& p) { Plan(p, 444, 150, 32); }),
    Sliced("toast-good", {400, 64}, {64, 16, 16, 16}, With(Toast, kUranium, kUi.green, "check")),
    Sliced("toast-bad", {424, 64}, {64, 16, 16, 16}, With(Toast, kRed, kUi.red, "alert")),
    Sliced("tip", {344, 76}, 16, With(Tip, Tail::None)),
    Sliced("tip-below-left", {344, 76}, {70, 16, 16, 16}, With(Tip, Tail::BelowLeft)),
    Sliced("tip-below-right", {344, 76}, {16, 16, 70, 16}, With(Tip, Tail::BelowRight)),
    Sliced("tip-above-left", {344, 76}, {70, 16, 16, 16}, With(Tip, Tail::AboveLeft)),
    Sliced("tip-above-right", {344, 76}, {16, 16, 70, 16}, With(Tip, Tail::AboveRight)),
    Sliced("tooltip", {344, 96}, {16, 62, 36, 16}, Bubble),
    Sliced("portrait-frame", {204, 246}, 22, PortraitFrame),
    Picture("portrait-mask", 204, 246, [](Pen& p) { p.Poly(BoxPts(1, 1, 202, 244, 16), "#ffffff"); }).Density(1),
    Picture("flag-frame", 33, 22, [](Pen& p) { FlagFrame(p, 33, 22); }).Density(3),
};

}  // namespace
