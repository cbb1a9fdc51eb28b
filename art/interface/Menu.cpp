// Menu icons: small machines of the fleet, 56 x 56, made of the same plates.
#include <cmath>
#include <numbers>

#include "Craft.h"
#include "Recipes.h"

namespace {

// Paints small pictures, one per function, from plates, outlines and glows laid back to front, so
// the order of calls decides what covers what. The functions share no state: a Pen comes in, and
// the coordinates are literals in that picture's own field. The table at the end ties each
// function to a name and a field size, and is built during static initialisation. Crest stands
// outside the unnamed namespaces, so other files can link to it.
constexpr double kPi = std::numbers::pi;

void Build(Pen& p) {
    // Three plates of 23 on a pitch of 24 leave a gap of 1 and an empty fourth cell at (29, 3).
    // The dashed plan of 21 at (30, 4) sits in that cell with a margin of 1 on each side.
    for (const Point& at : Points{{5, 27}, {29, 27}, {5, 3}}) {
        p.Plate(BoxPts(at.x, at.y, 23, 23, 4), 2.5, "armour", 3);
        p.Plate(BoxPts(at.x + 6, at.y + 6, 11, 11, 2), 1.5, "hull", 1, .2);
    }
    const Points plan = BoxPts(30, 4, 21, 21, 4);
    p.Poly(plan, {}, {.stroke = kTeal, .strokeWidth = 6, .strokeOpacity = .2});
    p.Poly(plan, {}, {.stroke = kTeal, .strokeWidth = 2, .dashes = {6, 4}});
    // The plus is centred on the plan: it runs from 35 to 46 across and 9 to 20 down, so its
    // middle is (40.5, 14.5), the same as 30 + 21 / 2 and 4 + 21 / 2.
    p.Poly({{38.5, 9},
            {42.5, 9},
            {42.5, 12.5},
            {46, 12.5},
            {46, 16.5},
            {42.5, 16.5},
            {42.5, 20},
            {38.5, 20},
            {38.5, 16.5},
            {35, 16.5},
            {35, 12.5},
            {38.5, 12.5}},
           "#d8fffd");
}

void Upgrade(Pen& p) {
    p.Plate(BoxPts(6, 5, 44, 46, 9), 4, "armour", 3);
    p.Well(BoxPts(11.5, 10.5, 33, 35, 5), "#0b2235");
    // Both chevrons have the same fill and differ only in their glow. The upper one at y 14 keeps
    // full strength, the lower one at 25 gets .75, so its inner halo drops from .2 to .15.
    for (const double y : {14, 25}) {
        const double bright = y < 20 ? 1 : .75;
        const Points chevron{{28, y}, {40, y + 11}, {40, y + 17}, {28, y + 6.5}, {16, y + 17}, {16, y + 11}};
        Glowing(p, chevron, kTeal, {{7, .1 * bright}, {3.5, .2 * bright}});
        p.Poly(chevron, Lin({{0, "#e8ffff"}, {.5, kTeal}, {1, "#128d99"}}, kDown));
    }
}

void Research(Pen& p) {
    // The outline is used twice: as a faint fill behind the liquid, and as a stroke over it, which
    // puts the liquid inside the glass.
    const Steps flask{{'M', 21, 5},
                      {'L', 35, 5},
                      {'L', 35, 20},
                      {'L', 49, 44},
                      {'C', 51, 49, 49, 52, 44, 52},
                      {'L', 12, 52},
                      {'C', 7, 52, 5, 49, 7, 44},
                      {'L', 21, 20},
                      {'Z'}};
    p.Disc(30, 44, 26, kNight, 9, {.fillOpacity = .35});
    p.Path(flask, "#9fd0e6", {.fillOpacity = .32});
    // Nothing clips the liquid, so its numbers must follow the flask. At y 33 the slanted right
    // side of the glass is at x 42.6 and the liquid stops at 40.6.
    p.Path({{'M', 15.4, 33},
            {'C', 22, 30, 30, 37, 40.6, 33},
            {'L', 46.5, 44},
            {'C', 48, 48, 47, 49.5, 44, 49.5},
            {'L', 12, 49.5},
            {'C', 9, 49.5, 8, 48, 9.5, 44},
            {'Z'}},
           Lin({{0, "#d9fffd"}, {.25, kTeal}, {1, "#0b6d7c"}}, kDown));
    // The first entry names std::array and is written with decimal points, so it holds doubles,
    // and the bare braces after it take the same type.
    for (const auto& [x, y, r] : {std::array{22., 42., 3.}, {32, 45, 2}, {35, 39, 2.4}, {27, 36.5, 1.6}})
        p.Disc(x, y, r, "#ffffff", 0, {.fillOpacity = .7});
    p.Path(flask, {}, {.stroke = Lin({{0, "#ffffff"}, {.5, "#bfe3f2"}, {1, "#5b8fb0"}}), .strokeWidth = 2.6});
    p.Path({{'M', 25, 9}, {'L', 25, 21}, {'L', 14.5, 40}}, {},
           {.stroke = "#ffffff", .strokeWidth = 2.4, .strokeOpacity = .75, .roundCap = true});
    p.Plate(BoxPts(18, 2, 20, 6, 2), 1.5, "armour", 1);
}

void Hangar(Pen& p) { Fighter(p, 28, 28, 2.05); }

void Crew(Pen& p) {
    p.Plate({{6, 52}, {10, 42}, {46, 42}, {50, 52}}, 2, "trim", 2);
    // The shadow has the radius of the helmet and is shifted by 1.5 and 2.5. It comes after the
    // collar and before the helmet, so it falls on the one and shows only at the rim of the other.
    p.Disc(29.5, 27.5, 22, kNight, 0, {.fillOpacity = .4});
    const Tone& t = p.T("armour");
    p.Disc(28, 25, 22, Rad({{0, t[4]}, {.4, t[3]}, {.75, t[2]}, {1, t[1]}}, {.5, .5, .62}, {.32, .26}));
    p.Disc(28, 25, 21.5, {}, 0, {.stroke = Lit(), .strokeWidth = 1.2});
    const Steps visor{{'M', 13, 24},
                      {'C', 13, 14, 43, 14, 43, 24},
                      {'C', 43, 35, 37, 39, 28, 39},
                      {'C', 19, 39, 13, 35, 13, 24},
                      {'Z'}};
    p.Path(visor, Lin({{0, "#b9fffb"}, {.25, "#2cc4cb"}, {.6, "#0b5f74"}, {1, "#062b3f"}}),
           {.stroke = "#26364a", .strokeWidth = 2});
    p.Path({{'M', 17, 23}, {'C', 18, 18.5, 23, 17.5, 28, 17.4}}, {},
           {.stroke = "#ffffff", .strokeWidth = 2.6, .strokeOpacity = .85, .roundCap = true});
    for (const double x : {5, 46}) p.Plate(BoxPts(x, 20, 5, 12, 2), 1.2, "trim", 1);
}

void Market(Pen& p) {
    p.Plate(BoxPts(3, 12, 46, 36, 3), 3, "trim", 3);
    const Tone& t = p.T("trim");
    // Each rib is a dark strip of 2.4 with a light one of 1.2 right beside it, on a pitch of 6.
    // The last pair ends at 42.6, inside the plate's edge at 49.
    for (int i = 0; i < 6; i++) {
        p.Rect(9 + i * 6, 17, 2.4, 26, t[0], 0, {.fillOpacity = .7});
        p.Rect(11.4 + i * 6, 17, 1.2, 26, t[4], 0, {.fillOpacity = .6});
    }
    // Corner fittings are flush with the plate: 42 + 7 = 49 and 41 + 7 = 48 are its right and
    // lower edges. They come after the ribs and cover the ends that reach into them.
    for (const double x : {3, 42})
        for (const double y : {12, 41}) p.Plate(BoxPts(x, y, 7, 7, 1), 1.2, "steel", 0);
    p.Plate(Ngon(41, 38, 14, 6, kPi / 6), 2.5, kUi.amber, 3);
    p.Poly(Ngon(41, 38, 7.5, 6, kPi / 6), {}, {.stroke = "#8a4d0c", .strokeWidth = 1.8});
}

void Battle(Pen& p) {
    p.Disc(28, 28, 21, {}, 0, {.stroke = kInk, .strokeWidth = 5.5});
    p.Disc(28, 28, 10.5, {}, 0, {.stroke = kInk, .strokeWidth = 3.5});
    // The hairs run from 14 to 28 units off the centre, so they cross the outer ring at 21 and
    // stop short of the inner one, whose stroke ends at 12.25.
    for (const Points& hair :
         {Points{{28, 0}, {28, 14}}, {{28, 42}, {28, 56}}, {{0, 28}, {14, 28}}, {{42, 28}, {56, 28}}})
        p.Line(hair, kInk, 5.5);
    p.Disc(28, 28, 4.5, kRed);
}

void Volley(Pen& p) {
    for (const Point& at : Points{{6, 12}, {0, 28}, {6, 44}}) Missile(p, at.x, at.y, 50);
}

void Lance(Pen& p) {
    p.Disc(34, 28, 30, Glow(kTeal, .7), 22);
    p.Tube(6, 20, 26, 16);
    for (const double x : {8, 18}) p.Plate(BoxPts(x, 13, 7, 30, 2), 2, "armour", 2);
    p.Plate({{27, 12}, {35, 17}, {35, 39}, {27, 44}}, 2, "armour", 2);
    // One line is drawn three times, narrower and more opaque each time, which gives a white core
    // with a soft edge. It ends at 56, the border of the field.
    p.Line({{35, 28}, {56, 28}}, kTeal, 11, .2);
    p.Line({{35, 28}, {56, 28}}, kTeal, 6, .6);
    p.Line({{35, 28}, {56, 28}}, "#ffffff", 2.6);
    p.Disc(35.5, 28, 3, "#ffffff", 8);
}

void Barrier(Pen& p) {
    Glowing(p, Ngon(28, 28, 23, 6, kPi / 6), kTeal, {{12, .12}, {7, .25}});
    // Six cells stand around the centre and the seventh, with a reach of 0, fills it. Cells of
    // radius 8 are 6.93 from middle to flat side, so a distance of 15.4 leaves about 1.5 between
    // neighbours.
    for (int i = 0; i < 7; i++) {
        const double reach = i == 6 ? 0 : 15.4, angle = i * kPi / 3;
        p.Poly(Ngon(28 + reach * std::cos(angle), 28 + reach * std::sin(angle), 8, 6, kPi / 6),
               Lin({{0, "#e9ffff"}, {.45, kTeal}, {1, "#0b6d7c"}}), {.stroke = "#d9ffff"});
    }
}

void Repair(Pen& p) {
    p.Disc(28, 28, 24, "#0d3c58");
    p.Plate(Ngon(28, 28, 26, 8, kPi / 8), 4, "armour", 3);
    p.Poly(Ngon(28, 28, 19, 8, kPi / 8), "#0b2235");
    p.Poly({{23, 14},
            {33, 14},
            {33, 23},
            {42, 23},
            {42, 33},
            {33, 33},
            {33, 42},
            {23, 42},
            {23, 33},
            {14, 33},
            {14, 23},
            {23, 23}},
           Lin({{0, "#e5ffe9"}, {.45, "#5fe08a"}, {1, "#1b8a4c"}}));
}

void Module(Pen& p) {
    // Three lines through the centre make six spokes, at 30, 90 and 150 degrees, where the hexagon
    // has its flat sides. Those are 19.9 from the centre, so about 7 of each spoke shows beyond
    // the plate drawn over them.
    for (const double turn : {0., 1., 2.}) {
        const double angle = turn * kPi / 3 + kPi / 6, x = std::cos(angle), y = std::sin(angle);
        p.Line({{28 - x * 27, 28 - y * 27}, {28 + x * 27, 28 + y * 27}}, "#6d7e8d", 7);
    }
    p.Plate(Ngon(28, 28, 23, 6, 0), 4, "armour", 3);
    p.Poly(Ngon(28, 28, 14.5, 6, 0), "#0b2235");
    p.Dome(28, 28, 8.5, "light", 16);
}

void Hold(Pen& p) {
    // Two crates stand side by side with a gap of 2 around x 28, and the third is centred above
    // them: 16 + 24 / 2 = 28.
    for (const auto& [at, tone] :
         {std::pair{Point{3, 29}, "brass"}, {Point{29, 29}, "trim"}, {Point{16, 5}, "armour"}}) {
        p.Plate(BoxPts(at.x, at.y, 24, 23, 2), 2.5, tone, 3);
        for (int rib = 0; rib < 3; rib++) p.Rect(at.x + 6 + rib * 5, at.y + 4, 1.8, 15, kNight, 0, {.fillOpacity = .4});
    }
}

void Case(Pen& p) {
    // The handle is a dark line of 6 under a light one of 2.5, which leaves a rim of 1.75 on both
    // sides. Its ends go below y 15 so that the case covers them.
    p.Line({{19, 17}, {19, 8}, {37, 8}, {37, 17}}, "#384655", 6);
    p.Line({{19, 16}, {19, 8}, {37, 8}, {37, 16}}, "#a9b7c2", 2.5);
    p.Plate(BoxPts(3, 15, 50, 36, 6), 3.5, "armour", 3);
    p.Plate(BoxPts(3, 29, 50, 7, 1), 1.5, "trim", 1);
    p.Plate(BoxPts(22, 26, 12, 13, 2), 2, kUi.amber, 2);
}

}  // namespace

// Wings under a star.
void Crest(Pen& p) {
    const Points plate = BoxPts(0, 0, 76, 76, 14);
    p.Plate(plate, 4, kUi.bone, 3);
    p.Poly(Inset(plate, 8), Lin({{0, "#1c6f86"}, {.5, "#0d3c58"}, {1, "#071b30"}}),
           {.stroke = Sunk(), .strokeWidth = 1.5});
    struct Feather {
        double reach, y;
        Colour lit, shaded;
    };
    // Side 1 is the left wing, because the reach is subtracted: 38 - 26 = 12. It takes the lit
    // colours and the right wing the shaded ones.
    for (const int side : {1, -1})
        for (const Feather& f :
             {Feather{26, 27, "#ffffff", "#dbeaec"}, {23, 36, "#d3e6ea", "#a9c6d0"}, {18, 45, "#9fc1cc", "#7597a8"}})
            p.Poly({{38, f.y + 9},
                    {38 - side * 5, f.y + 8},
                    {38 - side * f.reach, f.y - 4},
                    {38 - side * (f.reach - 3), f.y + 3},
                    {38 - side * 7, f.y + 15},
                    {38, f.y + 17}},
                   side > 0 ? f.lit : f.shaded);
    // A polygon of ten corners becomes a five-pointed star when every second corner is pulled in
    // from radius 8.5 to 3.6. The turn of -kPi / 2 puts corner 0 at the top, so the odd ones must
    // be the inner ones.
    Points star = Ngon(38, 22, 8.5, 10, -kPi / 2);
    for (size_t i = 1; i < star.size(); i += 2)
        star[i] = {38 + (star[i].x - 38) * 3.6 / 8.5, 22 + (star[i].y - 22) * 3.6 / 8.5};
    p.Poly(star, kAmber);
}

namespace {

// Nothing refers to this object by name, so it has its effect through being constructed. A new
// icon needs a row here with the field its coordinates were written for: 56, or 76 for the crest.
const Pictures menu{
    Picture("menu-build", 56, 56, Build),
    Picture("menu-upgrade", 56, 56, Upgrade),
    Picture("menu-research", 56, 56, Research),
    Picture("menu-hangar", 56, 56, Hangar),
    Picture("menu-crew", 56, 56, Crew),
    Picture("menu-market", 56, 56, Market),
    Picture("menu-battle", 56, 56, Battle),
    Picture("menu-volley", 56, 56, Volley),
    Picture("menu-lance", 56, 56, Lance),
    Picture("menu-module", 56, 56, Module),
    Picture("menu-hold", 56, 56, Hold),
    Picture("menu-case", 56, 56, Case),
    Picture("menu-barrier", 56, 56, Barrier),
    Picture("menu-repair", 56, 56, Repair),
    Picture("crest", 76, 76, Crest),
};

}  // namespace
