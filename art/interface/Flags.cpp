// Flags by the codes of their countries, as players choose them. "00" is the flag of those who come from nowhere.
// Arms are simplified to what is seen at this size.
#include <cmath>
#include <numbers>

#include "Recipes.h"

namespace {

constexpr double kW = 60, kH = 40;
constexpr Colour kWhite = "#ffffff", kRed = "#d01c2f", kScarlet = "#c8102e", kNavy = "#012169", kRoyal = "#0039a6",
                 kBlack = "#101010", kSky = "#74acdf";

// A share is a weight, not a fraction: Bands divides it by the sum of the list, so 1, 2, 1 gives a
// quarter, a half and a quarter.
struct Band {
    Colour colour;
    double share = 1;
};

// Spain's shares of 1, 2, 1 over a height of 40 become 10, 20 and 10, starting at 0, 10 and 30. An
// empty list draws nothing.
void Bands(Pen& p, const std::vector<Band>& bands, bool upright, double width = kW, double height = kH) {
    double all = 0, at = 0;
    for (const Band& band : bands) all += band.share;
    for (const Band& band : bands) {
        const double size = band.share / all * (upright ? width : height);
        // The extra .2 runs under the next band, so that no hairline shows at the seam. The step
        // below leaves it out, so it does not add up; the last band's overhang is cut by the clip
        // in Flags().
        upright ? p.Rect(at, 0, size + .2, height, band.colour) : p.Rect(0, at, width, size + .2, band.colour);
        at += size;
    }
}

// The recipe holds its own copy of the bands, as it is run after the list given here is gone.
Pen::Recipe Rows(std::vector<Band> bands) {
    return [=](Pen& p) { Bands(p, bands, false); };
}
Pen::Recipe Columns(std::vector<Band> bands) {
    return [=](Pen& p) { Bands(p, bands, true); };
}

// The upright is centred on x, the level bar on half of bottom, and both run to the edges. With a
// width of 10 and the defaults, the upright covers 17 to 27 and the bar 15 to 25.
void Cross(Pen& p, Colour colour, double width, double x = 22, double right = kW, double bottom = kH) {
    p.Rect(x - width / 2, 0, width, bottom, colour);
    p.Rect(0, (bottom - width) / 2, right, width, colour);
}

Pen::Recipe Nordic(Colour field, Colour outer, Colour inner) {
    return [=](Pen& p) {
        p.Rect(0, 0, kW, kH, field);
        Cross(p, outer, 10);
        // Where inner and outer are given as the same colour, as for DK, FI and SE, the cross
        // stays plain.
        if (inner.r != outer.r || inner.b != outer.b) Cross(p, inner, 5);
    };
}

// Walks round twice as many corners as there are points, by turns at r and at r * depth. The first
// corner is straight up and the walk goes clockwise; turn is in radians. Five points give steps of
// 36 degrees.
void Starlet(Pen& p, double x, double y, double r, Colour colour, int points = 5, double depth = .38, double turn = 0) {
    Points outline;
    for (int i = 0; i < points * 2; i++) {
        const double reach = i % 2 ? r * depth : r, angle = turn + i * std::numbers::pi / points;
        outline.push_back({x + reach * std::sin(angle), y - reach * std::cos(angle)});
    }
    p.Poly(outline, colour);
}

// Nothing is cut out: a smaller disc in the colour of the field is laid over the first. So field
// must match what lies behind, and a star in the hollow must be drawn afterwards. The sickle opens
// once shift is more than a fifth of r: for Turkey the discs end at 30 and 30.6.
void Crescent(Pen& p, double x, double y, double r, Colour colour, Colour field, double shift) {
    p.Disc(x, y, r, colour);
    p.Disc(x + shift, y, r * .8, field);
}

// Two crosses that lie across each other, and the upright one over them.
void Union(Pen& p, double w, double h) {
    // The thick diagonals stick out at the corners. The clip keeps them inside the box, which
    // matters where this is a 30 by 20 corner of a larger flag.
    p.Open({.clip = Along(BoxPts(0, 0, w, h))});
    p.Rect(0, 0, w, h, kNavy);
    const double thick = h * .2;
    for (const bool up : {false, true}) {
        const Points line{{0, up ? h : 0}, {w, up ? 0 : h}};
        p.Line(line, kWhite, thick);
    }
    // A loop of its own, after both white lines, or the second white line would cut through the
    // first red one.
    for (const bool up : {false, true}) p.Line({{0, up ? h : 0}, {w, up ? 0 : h}}, kScarlet, thick * .38);
    // White goes first and wider, so that a rim is left on both sides of the red: at a height of
    // 20 the bars are 6.8 and 4, which leaves 1.4.
    Cross(p, kWhite, h * .34, w / 2, w, h);
    Cross(p, kScarlet, h * .2, w / 2, w, h);
    p.Shut();
}

void SouthernCross(Pen& p, Colour colour, Colour rim, int points) {
    for (const Point& at : Points{{45, 33}, {45, 7}, {38.5, 17}, {51.5, 15}}) {
        // The rim is a larger star under the real one, .7 of it being no outline but a second
        // shape. Australia passes white twice and so gets single stars.
        if (rim.b != colour.b) Starlet(p, at.x, at.y, 4.6, rim, points, .45);
        Starlet(p, at.x, at.y, 3.2, colour, points, .45);
    }
}

void Earth(Pen& p) {
    constexpr Colour sea = "#1f74bd";
    p.Rect(0, 0, kW, kH, sea);
    // This white is what shows through the open land of the icon, so it must lie between the sea
    // and the icon.
    p.Disc(30, 20, 15.6, kWhite);
    p.Icon("earth", 30, 20, 33, sea, 0);  // its land is open
}

void Australia(Pen& p) {
    p.Rect(0, 0, kW, kH, kNavy);
    // The corner comes after the field, which would otherwise cover it.
    Union(p, 30, 20);
    Starlet(p, 15, 30, 6, kWhite, 7, .5);
    SouthernCross(p, kWhite, kWhite, 7);
}

void NewZealand(Pen& p) {
    p.Rect(0, 0, kW, kH, kNavy);
    Union(p, 30, 20);
    SouthernCross(p, kScarlet, kWhite, 5);
}

void Argentina(Pen& p) {
    Bands(p, {{kSky}, {kWhite}, {kSky}}, false);
    // The inner corners of the rays lie at 5.6 * .6 = 3.36, just outside the disc and its outline,
    // which end at 3.25, so the disc sits wholly on the star.
    Starlet(p, 30, 20, 5.6, "#f6b40e", 16, .6);
    p.Disc(30, 20, 3, "#f6b40e", 0, {.stroke = "#85340a", .strokeWidth = .5});
}

void Brazil(Pen& p) {
    p.Rect(0, 0, kW, kH, "#009739");
    p.Poly({{30, 4}, {55, 20}, {30, 36}, {5, 20}}, "#fedd00");
    p.Disc(30, 20, 8.6, kNavy);
    // Both ends of the curve lie about 8.4 from the middle of the disc, just within its radius of
    // 8.6.
    p.Path({{'M', 21.8, 18.4}, {'C', 27, 16.4, 34, 18, 38, 22.6}}, {}, {.stroke = kWhite, .strokeWidth = 1.6});
}

void Canada(Pen& p) {
    Bands(p, {{kRed}, {kWhite, 2}, {kRed}}, true);
    Points leaf;
    // The right half of the leaf as offsets from the middle of the flag, from the tip down to the
    // foot of the stem.
    const Points half{{0, -13},    {2.6, -8.4}, {5.4, -9.8}, {4.2, -2.6}, {8, -6.2}, {9, -3.8}, {13, -4.4},
                      {11.4, -.6}, {13.4, .8},  {6.4, 6.4},  {7.2, 8.6},  {.7, 7.8}, {.7, 13}};
    for (const Point& at : half) leaf.push_back({30 + at.x, 20 + at.y});
    // Goes back up with x mirrored, so that the outline closes without crossing itself. Index 0 is
    // left out because the tip lies on the axis and would come twice: 13 points make an outline of
    // 25.
    for (size_t i = half.size(); i-- > 1;) leaf.push_back({30 - half[i].x, 20 + half[i].y});
    p.Poly(leaf, kRed);
}

void Switzerland(Pen& p) {
    p.Rect(0, 0, kW, kH, "#d52b1e");
    // Cross is of no use here, as its bars run to the edges. These two are 24 long, 8 thick and
    // both centred on 30, 20.
    p.Rect(26, 8, 8, 24, kWhite);
    p.Rect(18, 16, 24, 8, kWhite);
}

void Chile(Pen& p) {
    Bands(p, {{kWhite}, {"#d52b1e"}}, false);
    p.Rect(0, 0, 20, 20, kRoyal);
    Starlet(p, 10, 10.4, 6, kWhite);
}

void China(Pen& p) {
    p.Rect(0, 0, kW, kH, "#de2910");
    Starlet(p, 10, 10.5, 6.4, "#ffde00");
    // Each small star turns one point towards 10, 10, near the middle of the large one. Starlet
    // counts its angle from straight up and atan2 from the right, hence the quarter turn taken
    // off. The star at 20, 4 gets -.54 - 1.57 = -2.11, which points down and to the left.
    for (const Point& at : Points{{20, 4}, {24, 8}, {24, 14}, {20, 18}})
        Starlet(p, at.x, at.y, 2.2, "#ffde00", 5, .38, std::atan2(at.y - 10, at.x - 10) - 1.57);
}

void Czechia(Pen& p) {
    Bands(p, {{kWhite}, {"#d7141a"}}, false);
    p.Poly({{0, 0}, {30, 20}, {0, 40}}, "#11457e");
}

void Egypt(Pen& p) {
    Bands(p, {{"#ce1126"}, {kWhite}, {kBlack}}, false);
    p.Poly({{30, 15}, {34.5, 16}, {33.6, 23}, {31.5, 22}, {32, 25.4}, {28, 25.4}, {28.5, 22}, {26.4, 23}, {25.5, 16}},
           "#c09300");
}

void Spain(Pen& p) {
    Bands(p, {{"#c60b1e"}, {"#ffc400", 2}, {"#c60b1e"}}, false);
    p.Rect(13, 16, 8, 9, "#ad1519", 2);
    p.Rect(14.6, 13, 4.8, 2.6, "#b9783f", 1);
    // Both numbers are written as doubles, since a braced list in a loop needs a single type.
    for (const double x : {10.4, 22.}) p.Rect(x, 15, 1.6, 10.6, "#e8e8ee");
}

void Greece(Pen& p) {
    constexpr Colour blue = "#0d5eaf";
    Bands(p, {{blue}, {kWhite}, {blue}, {kWhite}, {blue}, {kWhite}, {blue}, {kWhite}, {blue}}, false);
    // Nine bands of 4.44 each: the corner is five of them high, and the arms of its cross are one
    // band thick.
    p.Rect(0, 0, 22.2, 22.2, blue);
    Cross(p, kWhite, 4.4, 11.1, 22.2, 22.2);
}

void Israel(Pen& p) {
    constexpr Colour blue = "#0038b8";
    p.Rect(0, 0, kW, kH, kWhite);
    for (const double y : {4.4, 30.}) p.Rect(0, y, kW, 5.6, blue);
    // Two outlined triangles, half a turn apart, make the star.
    for (const double turn : {-1.5708, 1.5708})
        p.Poly(Ngon(30, 20, 7.4, 3, turn), {}, {.stroke = blue, .strokeWidth = 1.4});
}

void India(Pen& p) {
    Bands(p, {{"#ff9933"}, {kWhite}, {"#138808"}}, false);
    p.Disc(30, 20, 5.2, {}, 0, {.stroke = "#000080", .strokeWidth = 1});
    // Each line runs through the middle, so 12 of them, 15 degrees apart, make 24 spokes. They end
    // at 5, hidden under the ring that covers 4.7 to 5.7.
    for (int i = 0; i < 12; i++) {
        const double angle = i * std::numbers::pi / 12;
        p.Line({{30 - 5 * std::cos(angle), 20 - 5 * std::sin(angle)},
                {30 + 5 * std::cos(angle), 20 + 5 * std::sin(angle)}},
               "#000080", .4);
    }
}

void Japan(Pen& p) {
    p.Rect(0, 0, kW, kH, kWhite);
    p.Disc(30, 20, 12, "#bc002d");
}

void Korea(Pen& p) {
    constexpr Colour red = "#cd2e3a", blue = "#0047a0";
    p.Rect(0, 0, kW, kH, kWhite);
    // 33.7 degrees is the slope of the flag's diagonal, the arctangent of 40 / 60. Inside this
    // frame the disc can be divided along a level line.
    p.Open({.x = 30, .y = 20, .rotate = 33.7});
    p.Disc(0, 0, 10, blue);
    p.Path({{'M', -10, 0}, {'A', 10, 0, 1, 10, 0}, {'Z'}}, red);
    // The two half-size discs bend the straight border into an S: red bulges into the blue half
    // and blue into the red. They must come after both halves.
    p.Disc(-5, 0, 5, red);
    p.Disc(5, 0, 5, blue);
    p.Shut();
    // Whole and broken bars, from the middle of the flag outwards
    struct Bars {
        double x, y, turn;
        std::array<bool, 3> broken;
    };
    // The first entry names the type so that the list has one. A turn of 56.3 is 90 - 33.7, which
    // sets the bars square to the diagonal they stand on.
    for (const Bars& bars : {Bars{12, 8, -56.3, {false, false, false}},
                             {48, 8, 56.3, {true, false, true}},
                             {12, 32, 56.3, {false, true, false}},
                             {48, 32, -56.3, {true, true, true}}}) {
        p.Open({.x = bars.x, .y = bars.y, .rotate = bars.turn});
        for (int i = 0; i < 3; i++) {
            p.Rect(-5, (i - 1) * 2.6 - .85, 10, 1.7, kBlack);
            // The gap is white paint, a little taller than the bar, so that no black edge is left
            // above or below it.
            if (bars.broken.at(static_cast<size_t>(i))) p.Rect(-.5, (i - 1) * 2.6 - 1, 1, 2, kWhite);
        }
        p.Shut();
    }
}

void Mexico(Pen& p) {
    Bands(p, {{"#006847"}, {kWhite}, {"#ce1126"}}, true);
    p.Disc(30, 20, 5.4, {}, 0, {.stroke = "#5a8a3a", .strokeWidth = 1.4, .dashes = {9, 3}});
    p.Poly({{27, 16}, {31.5, 15.6}, {33.4, 19}, {31, 23}, {28, 23}, {29, 19.6}}, "#8a5a2a");
}

void Malaysia(Pen& p) {
    std::vector<Band> bands;
    for (int i = 0; i < 14; i++) bands.push_back({i % 2 ? kWhite : Colour("#cc0001")});
    Bands(p, bands, false);
    // Eight of the fourteen bands: 8 * 40 / 14 = 22.86.
    p.Rect(0, 0, 30, 22.9, "#010066");
    Crescent(p, 12, 11.4, 7.4, "#ffcc00", "#010066", 2.6);
    Starlet(p, 19.4, 11.4, 5.4, "#ffcc00", 14, .5);
}

void Peru(Pen& p) { Bands(p, {{"#d91023"}, {kWhite}, {"#d91023"}}, true); }

void Philippines(Pen& p) {
    Bands(p, {{kRoyal}, {"#ce1126"}}, false);
    // Equal sides: with one of 40, the height is 34.6. The sun stands at a third of that.
    p.Poly({{0, 0}, {34.6, 20}, {0, 40}}, kWhite);
    Starlet(p, 11.6, 20, 6.6, "#fcd116", 8, .5);
    for (const Point& at : Points{{3.4, 6.4}, {3.4, 33.6}, {28, 20}}) Starlet(p, at.x, at.y, 2.2, "#fcd116");
}

void Portugal(Pen& p) {
    Bands(p, {{"#006600", 2}, {"#e0002a", 3}}, true);
    // Shares of 2 and 3 put the seam at 24, which is the middle of this disc.
    p.Disc(24, 20, 7.4, "#ffde00");
    p.Path({{'M', 20, 15}, {'L', 28, 15}, {'L', 28, 21}, {'C', 28, 26, 20, 26, 20, 21}, {'Z'}}, "#e0002a",
           {.stroke = kWhite, .strokeWidth = .8});
    p.Rect(22.4, 17, 3.2, 4, kWhite, .8);
}

void Singapore(Pen& p) {
    Bands(p, {{"#ee2536"}, {kWhite}}, false);
    Crescent(p, 11, 10, 7, kWhite, "#ee2536", 3);
    // Five stars on a circle, 72 degrees apart from the top on. They follow the crescent, whose
    // covering disc would hide some of them.
    for (int i = 0; i < 5; i++) {
        const double angle = i * std::numbers::pi * .4;
        Starlet(p, 17.4 + 3.8 * std::sin(angle), 10 - 3.8 * std::cos(angle), 1.6, kWhite);
    }
}

void Turkey(Pen& p) {
    p.Rect(0, 0, kW, kH, "#e30a17");
    Crescent(p, 20, 20, 10, kWhite, "#e30a17", 2.6);
    // -.314 is -18 degrees, which brings one of the five points level and facing the crescent.
    Starlet(p, 32.4, 20, 5, kWhite, 5, .38, -.314);
}

void Taiwan(Pen& p) {
    p.Rect(0, 0, kW, kH, "#fe0000");
    p.Rect(0, 0, 30, 20, "#000095");
    Starlet(p, 15, 10, 7.6, kWhite, 12, .6);
    // The outline has the colour of the corner and so parts the disc from the rays.
    p.Disc(15, 10, 4.4, kWhite, 0, {.stroke = "#000095", .strokeWidth = .8});
}

void America(Pen& p) {
    std::vector<Band> bands;
    for (int i = 0; i < 13; i++) bands.push_back({i % 2 ? kWhite : Colour("#b22234")});
    Bands(p, bands, false);
    // Seven of the thirteen bands: 7 * 40 / 13 = 21.54.
    p.Rect(0, 0, 25, 21.6, "#3c3b6e");
    // Rows of five and four stars take turns; the odd rows move in by 2.3, half the spacing.
    for (int row = 0; row < 5; row++)
        for (int i = 0; i < 5 - row % 2; i++) Starlet(p, 3.4 + i * 4.6 + row % 2 * 2.3, 3 + row * 3.9, 1.5, kWhite);
}

void Vietnam(Pen& p) {
    p.Rect(0, 0, kW, kH, "#da251d");
    // Centred at 21, as a five-pointed star reaches 12 up but only 9.7 down; this way it looks
    // centred at 20.
    Starlet(p, 30, 21, 12, "#ffff00");
}

void SouthAfrica(Pen& p) {
    Bands(p, {{"#de3831"}, {"#002395"}}, false);
    // Both white arms come before the green ones, so that no white crosses the green where they
    // meet. A rim of (13.4 - 8) / 2 = 2.7 is left.
    for (const auto& [colour, width] : {std::pair{kWhite, 13.4}, {Colour("#007a4d"), 8.}}) {
        // Starts outside the flag, so that the clip trims the blunt ends of the lines.
        p.Line({{-6, -4}, {28, 20}, {kW, 20}}, colour, width);
        p.Line({{-6, 44}, {28, 20}}, colour, width);
    }
    p.Poly({{0, 6.4}, {19.6, 20}, {0, 33.6}}, "#ffb612");
    p.Poly({{0, 10}, {14.4, 20}, {0, 30}}, kBlack);
}

struct Flag {
    const char* code;
    Pen::Recipe draw;
};

std::vector<Picture> Flags() {
    // clang-format off
    const Flag flags[] = {
        {"00", Earth}, {"AR", Argentina}, {"AT", Rows({{kRed}, {kWhite}, {kRed}})}, {"AU", Australia},
        {"BE", Columns({{kBlack}, {"#fae042"}, {"#ed2939"}})}, {"BR", Brazil}, {"CA", Canada}, {"CH", Switzerland}, {"CL", Chile}, {"CN", China},
        {"CO", Rows({{"#fcd116", 2}, {"#003893"}, {"#ce1126"}})}, {"CZ", Czechia}, {"DE", Rows({{kBlack}, {"#dd0000"}, {"#ffce00"}})},
        {"DK", Nordic("#c60c30", kWhite, kWhite)}, {"EE", Rows({{"#0072ce"}, {kBlack}, {kWhite}})}, {"EG", Egypt}, {"ES", Spain},
        {"FI", Nordic(kWhite, "#003580", "#003580")}, {"FR", Columns({{"#002395"}, {kWhite}, {"#ed2939"}})}, {"GB", [](Pen& p) { Union(p, kW, kH); }},
        {"GR", Greece}, {"HU", Rows({{"#cd2a3e"}, {kWhite}, {"#436f4d"}})}, {"ID", Rows({{"#ce1126"}, {kWhite}})},
        {"IE", Columns({{"#169b62"}, {kWhite}, {"#ff883e"}})}, {"IL", Israel}, {"IN", India}, {"IT", Columns({{"#009246"}, {kWhite}, {"#ce2b37"}})},
        {"JP", Japan}, {"KR", Korea}, {"LT", Rows({{"#fdb913"}, {"#006a44"}, {"#c1272d"}})}, {"LV", Rows({{"#9e3039", 2}, {kWhite}, {"#9e3039", 2}})},
        {"MX", Mexico}, {"MY", Malaysia}, {"NG", Columns({{"#008751"}, {kWhite}, {"#008751"}})}, {"NL", Rows({{"#ae1c28"}, {kWhite}, {"#21468b"}})},
        {"NO", Nordic("#ba0c2f", kWhite, "#00205b")}, {"NZ", NewZealand}, {"PE", Peru}, {"PH", Philippines}, {"PL", Rows({{kWhite}, {"#dc143c"}})},
        {"PT", Portugal}, {"RO", Columns({{"#002b7f"}, {"#fcd116"}, {"#ce1126"}})}, {"RU", Rows({{kWhite}, {"#0039a6"}, {"#d52b1e"}})},
        {"SE", Nordic("#006aa7", "#fecc00", "#fecc00")}, {"SG", Singapore},
        {"TH", Rows({{"#a51931"}, {kWhite}, {"#2d2a4a", 2}, {kWhite}, {"#a51931"}})}, {"TR", Turkey}, {"TW", Taiwan},
        {"UA", Rows({{"#0057b7"}, {"#ffd700"}})}, {"US", America}, {"VN", Vietnam}, {"ZA", SouthAfrica},
    };
    // clang-format on
    std::vector<Picture> pictures;
    // The recipe is copied into the picture, because the table ends with this function.
    for (const Flag& flag : flags)
        pictures.push_back(Picture(flag.code, 33, 22,
                                   [draw = flag.draw](Pen& p) {
                                       // The clip box is given in the flag's own units, like the
                                       // drawing. It cuts off what recipes let run over the edge.
                                       p.Open({.scale = .55, .clip = Along(BoxPts(0, 0, kW, kH))});
                                       draw(p);
                                       p.Shut();
                                   })
                               .Density(4)
                               .Margin(0));
    return pictures;
}

const Pictures flags(Flags());

}  // namespace
