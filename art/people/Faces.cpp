/*
 * Draws a person as a bust in fixed coordinates, with y growing downwards, and lights the result.
 * DrawPerson collects the unlit figure in a cairo group, shades it, then reuses it as a mask for
 * two rims of light. The figure is layered from back to front, and what belongs to the head tilts
 * about the neck. Mood becomes a few offsets shared by mouth and eyes. The shade in DrawHead
 * repeats the jaw numbers of FaceOutline, so the two have to change together.
 */
#include <algorithm>

#include "people/People.h"

bool Person::Has(Wear what) const { return std::find(wear.begin(), wear.end(), what) != wear.end(); }

namespace {

// How brows and mouth tell the mood: how far the inner ends of the brows sink, how far the corners of the mouth rise.
struct Expression {
    // open scales the height of the upper lid: 1 leaves the eye as drawn, .78 narrows it, 1.1
    // widens it.
    double brows, mouth, open;
};
Expression Of(Mood mood) {
    switch (mood) {
        case Mood::Smile: return {-.5, 3, .9};
        case Mood::Stern: return {3.4, -1.2, .78};
        case Mood::Worried: return {-3.2, -1.6, 1.1};
        default: return {0, .6, 1};
    }
}

void Ears(Pen& p, const Tone& skin) {
    p.Disc(61, 95, 5.5, Lin({{0, skin[3]}, {1, skin[1]}}), 12);
    p.Disc(141, 95, 7.5, Lin({{0, skin[2]}, {1, skin[0]}}), 12);
    p.Disc(142, 96, 3.5, skin[0], 7, {.fillOpacity = .6});
}

// Serves both as the fill of the face and as the clip for the shadow of the hair. With j at 1 the
// jaw widens by 5 on either side, from 70 to 65 and from 131 to 136.
Steps FaceOutline(const Person& who) {
    const double j = who.broad ? 1 : 0, chin = who.broad ? 155 : 152;
    return {{'M', 62, 74},
            {'C', 61, 96, 63 - 2 * j, 112, 70 - 5 * j, 126 + 2 * j},
            {'C', 78 - 5 * j, 140 + 3 * j, 90 - 7 * j, chin - 1, 100, chin},
            {'C', 111 + 7 * j, chin - 1, 123 + 5 * j, 140 + 3 * j, 131 + 5 * j, 126 + 2 * j},
            {'C', 138 + 2 * j, 112, 141, 96, 140, 74},
            {'C', 138, 44, 120, 34, 101, 34},
            {'C', 80, 34, 64, 46, 62, 74},
            {'Z'}};
}

void Nose(Pen& p, const Tone& s, bool broad) {
    // The offset cancels the scaling at (100, 90): 100 * 1.1 - 10 is 100 again, so a broad nose
    // grows about its bridge instead of sliding down and right.
    p.Open({.x = broad ? -10 : 0, .y = broad ? -9 : 0, .scale = broad ? 1.1 : 1});
    p.Path({{'M', 101, 88},
            {'C', 104, 98, 108, 106, 109, 112},
            {'C', 108, 117, 102, 118, 98, 117},
            {'C', 103, 112, 102, 100, 101, 88},
            {'Z'}},
           s[1], {.fillOpacity = .62});
    p.Path({{'M', 98, 90}, {'C', 97, 100, 96, 106, 96, 110}}, {},
           {.stroke = Mix(s[4], "#ffffff", .3), .strokeWidth = 2.4, .strokeOpacity = .38, .roundCap = true});
    p.Path({{'M', 94, 115.5}, {'C', 96, 118, 98, 117.5, 99, 116.5}}, {},
           {.stroke = s[0], .strokeWidth = 1.4, .strokeOpacity = .7, .roundCap = true});
    p.Shut();
}

void Mouth(Pen& p, const Person& who, const Expression& mood) {
    const Tone& s = who.skin;
    // Smile subtracts 3, which lifts the left corner from 129.5 to 126.5. full thins the lips of
    // broad faces: the lower curve is pulled down by 3.3 instead of 6.
    const double full = who.broad ? .55 : 1, left = 129.5 - mood.mouth, right = 129 - mood.mouth;
    const Colour upper = who.broad ? Mix(s[1], "#8a3a34", .35) : Mix(s[1], "#a8483f", .75),
                 lower = who.broad ? Mix(s[2], "#b85a4a", .35) : Mix(s[2], "#cf6d5c", .75);
    p.Path({{'M', 89, left},
            {'C', 94, 129.5 - 3.5 * full, 98, 129.5 - 3.5 * full, 101, 129.5 - 2 * full},
            {'C', 104, 129.5 - 3.5 * full, 108, 129.5 - 3.5 * full, 113, right},
            {'C', 108, 130.4, 95, 131, 89, left},
            {'Z'}},
           upper);
    // Both lips share their corners and the curve between them, walked in opposite directions, so
    // no gap opens when the mood moves the corners.
    p.Path({{'M', 89, left},
            {'C', 95, 131, 108, 130.4, 113, right},
            {'C', 109, 129.5 + 6 * full, 94, 129.5 + 6.5 * full, 89, left},
            {'Z'}},
           lower);
    if (!who.broad)
        p.Path({{'M', 95, 132.6}, {'C', 98, 133.4, 101, 133.4, 103, 132.8}}, {},
               {.stroke = "#ffd9c4", .strokeWidth = 1.4, .strokeOpacity = .8, .roundCap = true});
    p.Path({{'M', 87.5, left - .5}, {'C', 95, 131.2, 108, 130.8, 115, right - 1}}, {},
           {.stroke = Mix(s[0], "#5b211f", .5), .strokeWidth = 1.3, .roundCap = true});
    p.Path({{'M', 94, 140.5}, {'C', 98, 142, 103, 142, 107, 140.5}}, {},
           {.stroke = s[1], .strokeWidth = 2, .strokeOpacity = .5, .roundCap = true});
}

// x is the middle of the eye, f its width and direction. A positive f puts the inner corner on the
// right, a negative one on the left, so both eyes point at the nose.
void Eye(Pen& p, const Person& who, const Expression& mood, double x, double f) {
    const Tone& s = who.skin;
    // Only heights between -9 and 0 follow the mood. With open at .78, -7 lands at 86.54 instead
    // of 85, while the lower rim and the top of the hollow stay put.
    const auto at = [&](double a, double b) { return Point{x + a * f, 92 + b * (b < 0 && b > -9 ? mood.open : 1)}; };
    const auto curve = [&](Point a, Point b, Point c) { return Step{'C', a.x, a.y, b.x, b.y, c.x, c.y}; };
    const auto move = [&](Point a) { return Step{'M', a.x, a.y}; };
    const auto line = [&](Point a) { return Step{'L', a.x, a.y}; };
    // The hollow above the lid, the white, the iris, the lid
    p.Path({move(at(-12, -2)),
            curve(at(-8, -9), at(4, -10), at(11, -1)),
            line(at(11, -5)),
            curve(at(4, -14), at(-8, -13), at(-13, -5)),
            {'Z'}},
           s[1], {.fillOpacity = who.broad ? .62 : .5});
    const Steps white{
        move(at(-10, 1)), curve(at(-6, -6.5), at(4, -7), at(10, 0)), curve(at(5, 5), at(-5, 5.4), at(-10, 1)), {'Z'}};
    p.Path(white, Mix("#f4f2ec", s[1], f < 0 ? .3 : .1));
    p.Open({.clip = white});
    p.Disc(x + .6, 91.6, 4.9, Mix(who.eyes, "#04101c", .62));
    p.Disc(x + .6, 92.2, 3.7, who.eyes);
    p.Disc(x + .6, 91.6, 2, "#04121c");
    p.Rect(x - 14, 80, 28, 10, "#0a0d1c", 0, {.fillOpacity = .48});  // the shadow of the lid
    p.Disc(x - 1.3, 90.6, 1.5, "#ffffff");
    p.Shut();
    p.Path({move(at(-11.5, 1.6)),
            curve(at(-6, -7), at(4, -7.6), at(11.5, .2)),
            curve(at(4, -3.8), at(-5, -3.6), at(-11.5, 1.6)),
            {'Z'}},
           who.broad ? Mix(s[0], "#1a1420", .5) : Colour("#1a1420"));
    p.Path({move(at(-8, 4.2)), curve(at(-3, 6), at(4, 5.6), at(8, 3))}, {},
           {.stroke = s[1], .strokeWidth = 1, .strokeOpacity = .8});
    // The brow, thicker on heavy faces
    const double inner = mood.brows, thick = who.broad ? 1.7 : 0;
    // a is the outer end of the brow and d the inner one. Stern, at 3.4, lowers d by 3.4 and c by
    // half of that, and raises a by about 1, so the brow tips rather than slides.
    const Point a{x - 14 * f, 81.5 - inner * .3}, b{x - 8 * f, 75 - thick}, c{x + 2 * f, 75 - thick + inner * .5},
        d{x + 11 * f, 79.5 - thick * .6 + inner};
    p.Path({move(a),
            curve(b, c, d),
            {'L', d.x, d.y + 1.5 * thick},
            curve({c.x, c.y + 3.4 + thick * 2}, {b.x + f, b.y + 4 + thick * 2}, a),
            {'Z'}},
           who.hair[0].r > .25 ? who.hair[1] : who.hair[0]);
}

// Age works in two steps: above 0 come the folds by the mouth and below the eyes, from .5 also the
// forehead and the far temple. Opacity grows along: .4 gives .52, 1 gives .85.
void Lines(Pen& p, const Tone& s, double age) {
    if (age <= 0) return;
    const Style line{
        .stroke = s[1], .strokeWidth = 1.5, .strokeOpacity = std::min(1., .3 + age * .55), .roundCap = true};
    p.Path({{'M', 87, 116}, {'C', 83, 120, 82, 125, 83, 130}}, {}, line);
    p.Path({{'M', 115, 116}, {'C', 119, 120, 120, 125, 119, 130}}, {}, line);
    p.Path({{'M', 72, 100}, {'C', 77, 103, 83, 103, 88, 100}}, {}, line);
    p.Path({{'M', 113, 100}, {'C', 118, 103, 124, 103, 129, 100}}, {}, line);
    if (age < .5) return;
    for (const double y : {58., 64., 70.}) p.Path({{'M', 82, y}, {'C', 92, y - 2.5, 110, y - 2.5, 121, y}}, {}, line);
    p.Path({{'M', 66, 88}, {'L', 62, 85}}, {}, line);
    p.Path({{'M', 66, 93}, {'L', 61, 94}}, {}, line);
}

}  // namespace

void DrawHead(Pen& p, const Person& who) {
    const Tone& s = who.skin;
    const Expression mood = Of(who.mood);
    const double j = who.broad ? 1 : 0, chin = who.broad ? 155 : 152;
    Ears(p, s);
    // Half-light, then the shade
    p.Path(FaceOutline(who), Lin({{0, s[4]}, {.32, s[3]}, {.62, s[2]}, {1, s[1]}}, {.05, .1, 1, .75}));
    // Walks FaceOutline's right edge backwards from the temple to the chin, so the shade ends
    // exactly at the outline, then returns across the cheek.
    p.Path({{'M', 140, 74},
            {'C', 141, 96, 138 + 2 * j, 112, 131 + 5 * j, 126 + 2 * j},
            {'C', 123 + 5 * j, 140 + 3 * j, 111 + 7 * j, chin - 1, 100, chin},
            {'C', 108, 146, 114 + 3 * j, 138, 118 + 3 * j, 128},
            {'C', 124 + j, 118, 130, 108, 129, 92},
            {'C', 129, 82, 134, 72, 140, 62},
            {'Z'}},
           s[1], {.fillOpacity = .75});
    if (who.broad) {  // the planes of the cheeks
        p.Path({{'M', 64, 104}, {'C', 70, 112, 76, 118, 80, 132}, {'C', 74, 130, 68, 122, 64, 104}, {'Z'}}, s[1],
               {.fillOpacity = .35});
    } else {
        const Colour blush = Mix(s[2], "#f08a72", .7);
        p.Disc(77, 113, 13, Rad({{0, blush, .42}, {1, blush, 0}}), 9);
        p.Disc(122, 114, 11, Rad({{0, blush, .42}, {1, blush, 0}}), 9);
    }
    // Turns the face by moving a part to the left. The eyes have their positions built in;
    // DrawBeard uses the same kMouthTurn, so moustache and mouth stay together.
    const auto turned = [&](double by, const auto& draw) {
        p.Open({.x = -by});
        draw();
        p.Shut();
    };
    turned(kFaceTurn, [&] { Lines(p, s, who.age); });
    turned(kNoseTurn, [&] { Nose(p, s, who.broad); });
    turned(kMouthTurn, [&] { Mouth(p, who, mood); });
    Eye(p, who, mood, 77, .88);  // the far eye is narrower
    Eye(p, who, mood, 114.5, -1);
}

void DrawCabin(Pen& p, const Person& who) {
    const Colour c = Mix(who.trim, "#2f7d98", .55);
    p.Rect(0, 0, 200, 240, Lin({{0, c}, {.45, Mix(c, "#0c2440", .6)}, {1, "#081a30"}}, {0, 0, .8, 1}));
    const Colour light = Mix(c, "#d7fbff", .6);
    p.Disc(30, 20, 150, Rad({{0, "#ffffff", .5}, {.4, light, .2}, {1, light, 0}}));
    // The first entry names std::array and the others take their type from it. The beams slant:
    // the first spans 150 to 176 at the top, 110 to 136 at the bottom.
    for (const auto& [x, w, a] : {std::array{150., 26., .12}, {182, 10, .18}, {12, 8, .12}})
        p.Poly({{x, 0}, {x + w, 0}, {x + w - 40, 240}, {x - 40, 240}}, "#bff6ff", {.fillOpacity = a});
}

namespace {

// Nobody holds the head quite straight: friends lean in, the stern lift their chin away, the worried draw back.
double LeanOf(const Person& who) {
    if (who.head) return 0;
    switch (who.mood) {
        case Mood::Smile: return -5;
        case Mood::Stern: return 3.5;
        case Mood::Worried: return 6;
        default: return -2;
    }
}

// A person before any light falls on it.
class UnlitFigure {
public:
    UnlitFigure(Pen& p, const Person& who) : p(p), who(who) {}
    void Draw();

private:
    // What belongs to the head turns about the neck.
    template <class Parts>
    void Leaning(const Parts& draw) {
        constexpr double kNeckX = 101, kNeckY = 166;
        // The first Open moves the origin to the neck and turns there, the second moves it back,
        // so (101, 166) stays put and the parts keep their usual coordinates. Both need their
        // Shut.
        p.Open({.x = kNeckX, .y = kNeckY, .rotate = LeanOf(who)});
        p.Open({.x = -kNeckX, .y = -kNeckY});
        draw();
        p.Shut(), p.Shut();
    }
    void DrawNeck();
    void DrawShadowOfHair();
    Pen& p;
    const Person& who;
};

void UnlitFigure::DrawNeck() {
    const Tone& s = who.skin;
    const double wide = who.broad ? 5 : 0;
    if (who.head != RobotHead && who.head != SkullHead) {
        p.Path({{'M', 80 - wide, 130},
                {'L', 80 - wide, 172},
                {'C', 84, 190, 118, 190, 122 + wide, 172},
                {'L', 122 + wide, 128},
                {'Z'}},
               Lin({{0, s[2]}, {.5, s[1]}, {1, s[0]}}, {0, 0, 1, .3}));
        p.Path({{'M', 80 - wide, 138},
                {'C', 92, 160, 112, 160, 122 + wide, 136},
                {'L', 122 + wide, 158},
                {'C', 110, 170, 92, 168, 80 - wide, 152},
                {'Z'}},
               s[0], {.fillOpacity = .55});
    }
}

// It falls down and to the right on the face, and grows softer on its way.
void UnlitFigure::DrawShadowOfHair() {
    if (who.cut == Hair::None || who.cut == Hair::Buzz) return;
    constexpr int kLayers = 12;
    const Colour shade = Mix(who.skin[0], who.skin[1], .4);
    p.Open({.clip = FaceOutline(who)});
    // The hair is drawn into a group just for its shape. Under a helmet or hood DrawHair draws
    // nothing, and the shadow vanishes with it.
    cairo_push_group(p.cr);
    DrawHair(p, who);
    cairo_pattern_t* hair = cairo_pop_group(p.cr);
    cairo_set_source_rgba(p.cr, shade.r, shade.g, shade.b, .095);
    // The steps add up, so the last layer lies 3.6 to the right and 10.2 down. Where all twelve
    // overlap they cover about 70 percent, since .905 to the twelfth power leaves .30; elsewhere
    // fewer layers fall and the edge softens.
    for (int i = 0; i < kLayers; i++) {
        cairo_translate(p.cr, .3, .85);
        cairo_mask(p.cr, hair);
    }
    cairo_pattern_destroy(hair);
    p.Shut();
}

// Neck and suit stay upright between two tilted passes. The shadow has to follow the face but
// precede beard and hair, or it would darken them. Special heads replace all four.
void UnlitFigure::Draw() {
    Leaning([&] {
        DrawWearBehind(p, who);
        if (!who.head && !who.Has(Wear::Hood)) DrawHairBehind(p, who);
    });
    DrawNeck();
    DrawSuit(p, who);
    Leaning([&] {
        if (who.head) {
            who.head(p, who);
        } else {
            DrawHead(p, who);
            DrawShadowOfHair();
            DrawBeard(p, who);
            DrawHair(p, who);
        }
        DrawWear(p, who);
    });
}

// A line of light along one side of a whole figure, which fades towards the shoulders.
void LightEdge(cairo_t* cr, cairo_pattern_t* figure, Point from, const Colour& colour, double strength) {
    // Fills the silhouette with the fading colour, then cuts out the same silhouette shifted by
    // from, which leaves a thin rim on the side opposite to the shift. The group keeps the cutting
    // away from the picture underneath.
    cairo_push_group(cr);
    cairo_pattern_t* fade = cairo_pattern_create_linear(0, 30, 0, 205);
    cairo_pattern_add_color_stop_rgba(fade, 0, colour.r, colour.g, colour.b, strength);
    cairo_pattern_add_color_stop_rgba(fade, .55, colour.r, colour.g, colour.b, strength * .7);
    cairo_pattern_add_color_stop_rgba(fade, 1, colour.r, colour.g, colour.b, 0);
    cairo_set_source(cr, fade);
    cairo_mask(cr, figure);
    cairo_pattern_destroy(fade);
    cairo_set_operator(cr, CAIRO_OPERATOR_DEST_OUT);
    cairo_set_source_rgb(cr, 0, 0, 0);
    cairo_translate(cr, from.x, from.y);
    cairo_mask(cr, figure);
    cairo_translate(cr, -from.x, -from.y);
    // Popping the group also brings back the operator saved by the push, so the paint adds the rim
    // instead of erasing.
    cairo_pop_group_to_source(cr);
    cairo_paint(cr);
}

}  // namespace

// Lit like the ships: what is turned away from the sun falls into the blue of space, and both edges catch some light,
// the near one of the sun, the far one of the room's screens.
void DrawPerson(Pen& p, const Person& who) {
    cairo_t* cr = p.cr;
    cairo_push_group(cr);
    UnlitFigure(p, who).Draw();
    // ATOP tints just the pixels the figure already has; without the group the rectangle would
    // tint the background too.
    cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);
    p.Rect(-60, -20, 320, 300,
           Lin({{0, "#ffedcc", .12},
                {.32, "#0a1733", 0},
                {.58, "#0a1733", .36},
                {.8, "#081230", .58},
                {1, "#061030", .74}},
               {58, 74, 190, 186}, true));
    cairo_pattern_t* figure = cairo_pop_group(cr);
    cairo_set_source(cr, figure);
    cairo_paint(cr);
    // Shifting the cutout right and down leaves light on the upper left; the next call leaves it
    // on the right. Both need the pattern, so it is released last.
    LightEdge(cr, figure, {1.8, 1.3}, "#fff2d4", .8);
    LightEdge(cr, figure, {-1.8, .7}, "#4fd8dc", .55);
    cairo_pattern_destroy(figure);
}
