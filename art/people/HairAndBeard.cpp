/*
 * Draws hair and beards over a head in fixed coordinates, picking the shapes by a person's cut and
 * beard. Hair comes in two passes, DrawHairBehind under the head and DrawHair on top of it, and
 * full cuts are split between both. Shades come from the person's hair tone, whose steps run from
 * dark at 0 to light at 4. DrawHair also runs to make the shadow on the face, and the fixed seeds
 * of the scattered curls keep both runs alike.
 */
#include <cmath>
#include <numbers>

#include "people/People.h"

namespace {

constexpr double kPi = std::numbers::pi;

Paint Sheen(const Tone& h) { return Lin({{0, h[3]}, {.3, h[2]}, {.7, h[1]}, {1, h[0]}}); }
// Starts one tone below Sheen, so hair behind the head stays darker than the hair in front.
Paint Depth(const Tone& h) { return Lin({{0, h[2]}, {.4, h[1]}, {1, h[0]}}); }

// Strands that catch the light.
void Strands(Pen& p, const Tone& h, const std::vector<Steps>& strands, double width = 1.8) {
    for (const Steps& strand : strands)
        p.Path(strand, {}, {.stroke = h[4], .strokeWidth = width, .strokeOpacity = .42, .roundCap = true});
}

void Curl(Pen& p, const Tone& h, double x, double y, double r) {
    // A curl fades to the darkest tone at its rim, which keeps neighbours apart where they
    // overlap.
    p.Disc(x, y, r, Rad({{0, h[3]}, {.35, h[2]}, {.75, h[1]}, {1, h[0]}}, {.5, .5, .56}, std::array{.34, .28}));
}

// Combed back from the forehead; the base of buns and knots.
void Combed(Pen& p, const Tone& h) {
    // One closed band: over the crown from temple to temple, then back along the hairline, whose
    // middle lies at 45, so the forehead stays free.
    p.Path({{'M', 60, 82},
            {'C', 54, 44, 74, 17, 102, 17},
            {'C', 131, 17, 149, 44, 142, 82},
            {'C', 140, 62, 130, 47, 103, 45},
            {'C', 76, 46, 64, 62, 60, 82},
            {'Z'}},
           Sheen(h));
    Strands(p, h,
            {{{'M', 68, 56}, {'C', 74, 38, 86, 26, 98, 22}},
             {{'M', 80, 48}, {'C', 86, 36, 94, 28, 104, 22}},
             {{'M', 94, 45}, {'C', 98, 36, 104, 28, 112, 23}},
             {{'M', 112, 46}, {'C', 114, 36, 118, 30, 122, 26}}});
}

void Bald(Pen& p) { p.Disc(86, 50, 17, Rad({{0, "#ffffff", .5}, {1, "#ffffff", 0}}), 9); }

void Buzz(Pen& p, const Tone& h) {
    // Lies 10 lower than Short, at 29 instead of 19, to hug the skull, and lets some skin through.
    // UnlitFigure gives it no shadow.
    p.Path({{'M', 61, 86},
            {'C', 56, 48, 74, 29, 102, 29},
            {'C', 130, 29, 147, 48, 141, 86},
            {'C', 140, 72, 138, 62, 131, 54},
            {'C', 112, 49, 90, 49, 71, 55},
            {'C', 65, 64, 63, 74, 61, 86},
            {'Z'}},
           Lin({{0, h[2]}, {.5, h[1]}, {1, h[0]}}), {.fillOpacity = .88});
}

void Short(Pen& p, const Tone& h) {
    p.Path({{'M', 60, 90},
            {'C', 52, 46, 66, 20, 102, 19},
            {'C', 137, 19, 151, 48, 142, 90},
            {'C', 141, 74, 138, 64, 132, 56},
            {'C', 118, 60, 108, 52, 98, 46},
            {'C', 90, 56, 78, 56, 70, 58},
            {'C', 64, 68, 62, 78, 60, 90},
            {'Z'}},
           Sheen(h));
    Strands(p, h,
            {{{'M', 68, 52}, {'C', 72, 36, 84, 27, 98, 25}},
             {{'M', 78, 52}, {'C', 84, 40, 92, 34, 104, 30}},
             {{'M', 104, 46}, {'C', 112, 40, 122, 42, 130, 50}}});
}

void Quiff(Pen& p, const Tone& h) {
    p.Path({{'M', 60, 86},
            {'C', 54, 62, 56, 46, 64, 38},
            {'C', 56, 20, 92, 4, 122, 12},
            {'C', 148, 18, 150, 54, 142, 86},
            {'C', 141, 70, 137, 58, 130, 50},
            {'C', 110, 54, 90, 48, 82, 38},
            {'C', 80, 52, 66, 58, 60, 86},
            {'Z'}},
           Sheen(h));
    Strands(p, h,
            {{{'M', 70, 36}, {'C', 78, 20, 100, 12, 122, 18}},
             {{'M', 80, 36}, {'C', 90, 26, 110, 22, 130, 32}},
             {{'M', 90, 42}, {'C', 104, 36, 120, 38, 134, 50}}});
}

void Bob(Pen& p, const Tone& h) {
    // The far side comes first, so the large sweep that follows covers its edge at the parting.
    // The hair behind the neck comes from DrawHairBehind.
    p.Path({{'M', 84, 28},
            {'C', 60, 32, 48, 56, 50, 92},
            {'C', 52, 104, 55, 112, 58, 118},
            {'C', 60, 100, 60, 84, 66, 72},
            {'C', 72, 62, 80, 54, 84, 28},
            {'Z'}},
           Lin({{0, h[3]}, {.35, h[2]}, {1, h[0]}}));
    p.Path({{'M', 80, 24},
            {'C', 104, 8, 150, 20, 154, 70},
            {'C', 155, 96, 152, 116, 146, 130},
            {'C', 146, 112, 144, 96, 139, 84},
            {'C', 130, 66, 104, 66, 82, 46},
            {'C', 78, 40, 76, 32, 80, 24},
            {'Z'}},
           Sheen(h));
    Strands(p, h,
            {{{'M', 84, 27}, {'C', 104, 18, 132, 28, 143, 58}},
             {{'M', 83, 33}, {'C', 100, 30, 122, 40, 136, 64}},
             {{'M', 76, 34}, {'C', 62, 46, 56, 66, 56, 88}},
             {{'M', 90, 22}, {'C', 112, 14, 138, 26, 148, 54}}});
}

void Long(Pen& p, const Tone& h) {
    // Two curtains meet at the parting near x 103. Both reach down to 196, level with the sheet
    // from DrawHairBehind, so front and back close up at the shoulders.
    p.Path({{'M', 104, 22},
            {'C', 66, 18, 46, 48, 46, 88},
            {'C', 46, 126, 44, 156, 38, 192},
            {'L', 60, 196},
            {'C', 64, 160, 58, 124, 63, 94},
            {'C', 68, 68, 92, 60, 104, 22},
            {'Z'}},
           Sheen(h));
    p.Path({{'M', 102, 22},
            {'C', 134, 18, 155, 46, 155, 86},
            {'C', 156, 126, 158, 158, 164, 192},
            {'L', 142, 196},
            {'C', 138, 160, 144, 124, 140, 94},
            {'C', 134, 68, 110, 56, 102, 22},
            {'Z'}},
           Lin({{0, h[2]}, {.5, h[1]}, {1, h[0]}}));
    Strands(p, h,
            {{{'M', 94, 28}, {'C', 66, 38, 54, 66, 53, 100}, {'C', 53, 130, 51, 156, 48, 180}},
             {{'M', 100, 30}, {'C', 78, 48, 62, 64, 58, 92}},
             {{'M', 110, 28}, {'C', 134, 38, 146, 60, 148, 92}, {'C', 149, 120, 150, 146, 154, 172}}});
}

void Curls(Pen& p, const Tone& h) {
    Random random(9);
    for (int i = 0; i < 17; i++) {
        // The angles run from 1.02 to 1.98 pi, which with y downwards is the upper half of a
        // circle: i = 8 gives 1.5 pi, the curl at the very top, near (101, 36). The sine stays
        // negative, so no curl is centred below 76.
        const double angle = kPi * (1.02 + .96 * i / 16);
        Curl(p, h, 101 + 39 * std::cos(angle) + random.Uniform(-2, 2), 76 + 40 * std::sin(angle),
             random.Uniform(8, 11.5));
    }
}

void Mohawk(Pen& p, const Tone& h) {
    p.Path({{'M', 61, 84},
            {'C', 58, 52, 76, 31, 102, 31},
            {'C', 128, 31, 145, 52, 141, 84},
            {'C', 139, 70, 134, 60, 128, 54},
            {'L', 76, 54},
            {'C', 68, 62, 63, 72, 61, 84},
            {'Z'}},
           h[0], {.fillOpacity = .45});
    for (int i = 0; i < 5; i++) {
        // Spikes stand 8 apart on bases 12 wide, so they overlap and leave no gaps. Their tips
        // lean further right with i and are highest in the middle: 10, 7, 4, 7, 10.
        const double x = 82 + i * 8;
        p.Path({{'M', x, 52},
                {'C', x - 4, 36, x - 4, 20, x + 2 + i * 3, 4 + std::abs(i - 2) * 3},
                {'C', x + 10, 18, x + 14, 36, x + 12, 52},
                {'Z'}},
               Sheen(h));
    }
}

void Locks(Pen& p, const Tone& h) {
    p.Path({{'M', 58, 88},
            {'C', 52, 46, 68, 20, 102, 19},
            {'C', 136, 19, 151, 48, 144, 88},
            {'C', 138, 66, 128, 54, 102, 50},
            {'C', 78, 54, 66, 66, 58, 88},
            {'Z'}},
           Sheen(h));
    for (const double side : {-1., 1.})
        for (int i = 0; i < 3; i++) {
            // side mirrors the locks about x 101. On the right, i = 0 runs from x 131 to 148 and
            // down to 150; the next ones hang further out and end 14 higher.
            const double x = 101 + side * (44 + i * 4), end = x + side * (3 + i * 3);
            const Steps lock{{'M', 101 + side * (30 + i * 5), 40 + i * 8},
                             {'C', x, 60, x + side * 3, 110, end, 150 - i * 14}};
            // Three strokes make a rope: the dark one shows 1.5 on either side of the lighter one,
            // and the dashes suggest the twist.
            p.Path(lock, {}, {.stroke = h[0], .strokeWidth = 9, .roundCap = true});
            p.Path(lock, {}, {.stroke = side < 0 ? h[2] : h[1], .strokeWidth = 6, .roundCap = true});
            p.Path(lock, {}, {.stroke = h[4], .strokeWidth = 1.4, .strokeOpacity = .4, .dashes = {3, 4}});
        }
}

}  // namespace

// Cuts without a case get nothing behind the head. UnlitFigure::Draw skips this pass for hoods and
// special heads; a helmet does not stop it.
void DrawHairBehind(Pen& p, const Person& who) {
    const Tone& h = who.hair;
    switch (who.cut) {
        case Hair::Bob:
            p.Path({{'M', 100, 17},
                    {'C', 66, 15, 46, 40, 47, 76},
                    {'C', 47, 104, 50, 130, 58, 150},
                    {'L', 78, 158},
                    {'L', 126, 158},
                    {'L', 146, 148},
                    {'C', 153, 126, 156, 100, 154, 74},
                    {'C', 152, 38, 134, 18, 100, 17},
                    {'Z'}},
                   Depth(h));
            break;
        case Hair::Long:
            p.Path({{'M', 100, 16},
                    {'C', 62, 14, 44, 42, 44, 80},
                    {'C', 44, 120, 40, 160, 34, 196},
                    {'L', 168, 196},
                    {'C', 160, 160, 157, 120, 156, 76},
                    {'C', 154, 38, 136, 16, 100, 16},
                    {'Z'}},
                   Depth(h));
            break;
        case Hair::Bun:
            // A ball around y 17 with radius 16 reaches up to 1, well above the crown of Combed at
            // 17, which later covers its lower half.
            Curl(p, h, 104, 17, 16);
            Strands(
                p, h,
                {{{'M', 92, 16}, {'C', 96, 6, 108, 4, 114, 10}}, {{'M', 96, 22}, {'C', 100, 14, 110, 12, 116, 18}}});
            break;
        case Hair::Curls: {
            Random random(6);
            for (int i = 0; i < 34; i++) {
                // From .86 to 2.14 pi the circle reaches a little below the horizontal on both
                // sides, so curls also frame the cheeks: the lowest centres lie near y 97.
                const double angle = kPi * random.Uniform(.86, 2.14), r = random.Uniform(42, 50);
                Curl(p, h, 101 + r * std::cos(angle), 74 + r * 1.06 * std::sin(angle), random.Uniform(10, 15));
            }
            break;
        }
        case Hair::Locks:
            for (int i = 0; i < 9; i++) {
                // The locks fan out from the crown: the first goes from x 50 to 30 and ends at
                // 160, the middle one hangs from 102 almost straight down to 176, the last goes
                // from 154 to 174.
                const double x = 50 + i * 13, end = x + (i - 4) * 5;
                const Steps lock{{'M', x, 60}, {'C', x - 2, 100, end, 130, end, 176 - std::abs(i - 4) * 4}};
                p.Path(lock, {}, {.stroke = h[0], .strokeWidth = 12, .roundCap = true});
                p.Path(lock, {}, {.stroke = h[1], .strokeWidth = 8, .roundCap = true});
            }
            break;
        default: break;
    }
}

void DrawHair(Pen& p, const Person& who) {
    // Headgear that hides the hair ends this first, and with it the shadow that UnlitFigure makes
    // from this drawing.
    if (who.Has(Wear::Helmet) || who.Has(Wear::Hood)) return;
    const Tone& h = who.hair;
    switch (who.cut) {
        case Hair::None: return Bald(p);
        case Hair::Buzz: return Buzz(p, h);
        case Hair::Short: return Short(p, h);
        case Hair::Quiff: return Quiff(p, h);
        case Hair::Slick:
        case Hair::Bun: return Combed(p, h);
        case Hair::Knot:
            // The knot and its band go on after the combed base; the band, from 15.5 to 20, hides
            // the knot's lower edge at 19.
            Combed(p, h);
            p.Path({{'M', 96, 19}, {'C', 84, 8, 96, 2, 108, 4}, {'C', 122, 4, 126, 12, 110, 19}, {'Z'}}, Sheen(h));
            p.Rect(95, 15.5, 16, 4.5, who.trim, 2);
            break;
        case Hair::Bob: return Bob(p, h);
        case Hair::Long: return Long(p, h);
        case Hair::Curls: return Curls(p, h);
        case Hair::Mohawk: return Mohawk(p, h);
        case Hair::Locks: return Locks(p, h);
    }
}

void DrawBeard(Pen& p, const Person& who) {
    const Tone& h = who.hair;
    const Paint fur = Lin({{0, h[2]}, {.5, h[1]}, {1, h[0]}}, {0, 0, 1, .4});
    const auto moustache = [&] {
        // Follows the mouth, which DrawHead shifts by the same amount.
        p.Open({.x = -kMouthTurn});
        p.Path({{'M', 101, 120},
                {'C', 94, 118, 86, 122, 80, 131},
                {'C', 88, 129, 96, 129, 101, 126},
                {'C', 106, 129, 114, 129, 121, 130},
                {'C', 116, 122, 108, 118, 101, 120},
                {'Z'}},
               fur);
        Strands(p, h, {{{'M', 98, 122}, {'C', 92, 122, 88, 125, 85, 128}}}, 1.2);
        p.Shut();
    };
    // chin is the depth the beard hangs to. The second outline is the opening for the lips,
    // shifted like the mouth; the even-odd rule turns it into a hole whichever way it is walked.
    const auto around = [&](double chin, double alpha) {
        p.Path({{'M', 61, 96},
                {'C', 62, 122, 66, 142, 80, 150},
                {'C', 88, chin - 4, 96, chin, 101, chin},
                {'C', 108, chin, 116, chin - 4, 124, 150},
                {'C', 136, 142, 140, 122, 141, 96},
                {'C', 138, 112, 130, 118, 122, 120},
                {'C', 112, 118, 108, 119, 101, 120},
                {'C', 94, 119, 90, 118, 80, 121},
                {'C', 72, 118, 64, 112, 61, 96},
                {'Z'},
                {'M', 87 - kMouthTurn, 129},
                {'C', 95 - kMouthTurn, 136.5, 108 - kMouthTurn, 136, 115 - kMouthTurn, 128},
                {'C', 108 - kMouthTurn, 125, 94 - kMouthTurn, 125, 87 - kMouthTurn, 129},
                {'Z'}},
               fur, {.fillOpacity = alpha});
    };
    // Needed for the hole that around leaves at the mouth. The rule belongs to the cairo context
    // and outlives this call, so the cases break rather than return, and the last line sets the
    // default back.
    cairo_set_fill_rule(p.cr, CAIRO_FILL_RULE_EVEN_ODD);
    switch (who.beard) {
        case Beard::None: break;
        // Stubble is the full shape kept close: it ends at 156, just past the chin, and is about a
        // quarter opaque.
        case Beard::Stubble: around(156, .26); break;
        case Beard::Moustache: moustache(); break;
        case Beard::Goatee:
            moustache();
            p.Open({.x = -kFaceTurn});
            p.Path({{'M', 90, 137},
                    {'C', 96, 140, 106, 140, 112, 137},
                    {'C', 112, 152, 108, 163, 101, 166},
                    {'C', 94, 163, 90, 152, 90, 137},
                    {'Z'}},
                   fur);
            Strands(p, h, {{{'M', 96, 142}, {'C', 96, 150, 97, 156, 99, 160}}}, 1.2);
            p.Shut();
            break;
        case Beard::Full:
            around(170, 1);
            Strands(p, h,
                    {{{'M', 70, 122}, {'C', 72, 138, 80, 150, 90, 158}},
                     {{'M', 82, 126}, {'C', 84, 140, 90, 152, 96, 162}},
                     {{'M', 98, 140}, {'C', 97, 150, 98, 158, 100, 164}}},
                    1.4);
            // The moustache goes on after the beard, to lie over its upper edge.
            moustache();
            break;
        case Beard::Long:
            around(206, 1);
            Strands(p, h,
                    {{{'M', 70, 122}, {'C', 72, 146, 82, 168, 94, 190}},
                     {{'M', 84, 128}, {'C', 84, 150, 92, 176, 99, 198}},
                     {{'M', 102, 142}, {'C', 100, 160, 102, 180, 104, 196}}},
                    1.6);
            moustache();
            break;
    }
    cairo_set_fill_rule(p.cr, CAIRO_FILL_RULE_WINDING);
}
