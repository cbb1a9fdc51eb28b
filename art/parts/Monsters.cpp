// What has grown in space: muscles that run into each other, bone on top, and things that look or bite.
// Each exists in three colours: brown when young, then blue, then red.
#include <algorithm>
#include <cmath>

#include "parts/Recipes.h"
#include "parts/Relief.h"

namespace {

// Draws the monster parts, their eyes and three whole beasts, and hands them over while the
// program's constants are initialised. A part's function builds a Flesh, grows bones, rings or
// eggs into that same relief, paints it once, and then draws pits, light and eyes over the result
// with the pen. Flesh, bones and rings are shaped by their heights in the relief, so they must be
// grown before Paint. InSkin wraps the part functions so that the level picks the colours, and the
// table near the end files them under the names by which parts are looked up.
constexpr Tone kBone{"#2e221c", "#75604c", "#b8a486", "#e6d8ba", "#fffaea"};
// The order matters: InSkin picks an entry by level - 1, while the eyes and the whole beasts count
// their skins from 0. A level must therefore lie between 1 and 3.
constexpr Palette kKinds[] = {{.armour = kBone,
                               .hull{"#14080a", "#381814", "#643026", "#a06450", "#ffd0b0"},
                               .trim{"#2a1408", "#5e3614", "#966028", "#c89048", "#f4d08c"},
                               .light = "#ffb84a",
                               .warm = "#ffd9a0"},
                              {.armour = kBone,
                               .hull{"#060a18", "#12203c", "#243f68", "#4c78a6", "#b0d8f4"},
                               .trim{"#081e3a", "#14487a", "#2a78b0", "#5cb0e0", "#c0eeff"},
                               .light = "#6ae0ff",
                               .warm = "#c0eeff"},
                              {.armour = kBone,
                               .hull{"#10040a", "#320c16", "#601822", "#a03c3a", "#ffa890"},
                               .trim{"#3a0414", "#7a1028", "#c0283c", "#f05c5c", "#ffc4b0"},
                               .light = "#ff5a4a",
                               .warm = "#ffb26b"}};

Tone Darker(const Tone& tone, double by) {
    Tone darker;
    std::ranges::transform(tone, darker.begin(), [by](const Colour& c) { return Mix(c, "#05040a", by); });
    return darker;
}

// Something round that muscles bend around.
struct Knot {
    double x, y, r;
};
using Knots = std::vector<Knot>;

// Pushes a point up or down, away from each knot in turn; x stays as it is. The push is the full
// radius on the knot's axis and fades with distance. With r = 10, a point 5 below the centre moves
// by 10 * exp(-.45) = 6.4, to 11.4. The factor .9 must stay below 1: then points straight above or
// below a knot keep their order and end at least r from its centre. A point exactly on the axis
// goes down.
Point Aside(Point at, const Knots& knots) {
    for (const Knot& k : knots) {
        const double along = (at.x - k.x) / (k.r * 1.5), across = (at.y - k.y) / k.r;
        at.y += std::copysign(k.r, across) * std::exp(-along * along - std::abs(across) * .9);
    }
    return at;
}

// The flesh of a part: muscles from stern to bow over a dark body with round corners, and claws along its flanks. All
// reach beyond the cells, so that neighbours grow into each other.
class Flesh : public Relief {
public:
    // A snout takes so much away from the corners at the bow.
    Flesh(Pen& p, double w, double h, uint32_t seed, const Knots& knots = {}, double snout = 0)
        : Relief(p, -kMargin, -kMargin, w * kCell + 2 * kMargin, h * kCell + 2 * kMargin),
          width(w * kCell),
          height(h * kCell),
          snout(snout),
          tone(p.T("hull")),
          random(seed) {
        // All three draw from the same Random, so changing their order, or adding a draw to one of
        // them, gives every later muscle and claw another shape for the same seed. The knots are
        // needed only here and are not kept.
        GrowCore();
        GrowClaws();
        GrowMuscles(knots);
    }

private:
    // kMargin widens the relief on all four sides and must stay larger than whatever sticks out of
    // the cells: claws reach up to 26, and the point of BoneSpear ends 18 beyond its 160.
    static constexpr double kReach = 10, kRound = 32, kMargin = 32;
    const double width, height, snout;
    const Tone& tone;
    Random random;

    // Where the flesh ends towards the bow at height y: at the full width on the middle line, and
    // a whole snout earlier at the edges. For the head, 192 wide and high with a snout of 64, that
    // is 192 at y = 96, 184 at y = 48 and 128 at y = 0.
    double Bow(double y) const { return width - snout * std::pow(std::abs(2 * y / height - 1), 3); }

    void GrowCore() {
        // The radius shrinks for small parts so that the first row still lies above the last. At
        // 32 high it is 16 + 10 - 1 = 25, which puts the rows at y = 15 and y = 17; without the -
        // 1 both would fall on 16.
        const double round = std::min(kRound, std::min(width, height) / 2 + kReach - 1), last = height + kReach - round;
        for (double y = round - kReach; y < last + 12; y += 12) {
            // The last step is pulled back to the last row, so the body ends exactly kReach below
            // the cells whatever the height. At 96 high the rows are 22, 34, 46, 58, 70 and then
            // 74 instead of 82.
            const double at = std::min(y, last), from = round - kReach + random.Uniform(0, 8),
                         to = Bow(at) + kReach - round - random.Uniform(0, 8);
            Grow({.path{{from, at}, {to, at}}, .half{round}, .height{-4}, .tone = Darker(tone, .4), .flat = .2});
        }
    }
    void GrowClaws() {
        // Bow(0) is the length at the corner, so claws stop before the part that a snout takes
        // away.
        for (double x = random.Uniform(10, 30); x < Bow(0) - 8; x += random.Uniform(40, 64))
            for (const double side : {-1., 1.}) {
                // An edge and a side give both flanks the same formula: minus side leads into the
                // flesh, plus side out of it. Each claw starts 8 inside the edge, so that its root
                // is buried, and its tip bends 16 towards the stern.
                const double edge = side < 0 ? 0 : height, tip = edge + side * random.Uniform(16, 26);
                Grow({.path{{x + 6, edge - side * 8}, {x, edge + side * 6}, {x - 16, tip}},
                      .half{14, 9, 1},
                      .height{-8, -4, -4},
                      .tone = Darker(tone, .2),
                      .fibres = 1});
            }
    }
    void GrowMuscles(const Knots& knots) {
        // Rows start at a random distance behind the stern, so that the ends of muscles don't line
        // up from row to row. Within a row the next one starts after 56 to 90, less than the 100
        // to 190 a muscle may be long, so they overlap unless the bow cuts them short.
        for (double y = 4; y < height; y += 15)
            for (double x = -random.Uniform(12, 72); x < width - 16; x += random.Uniform(56, 90)) {
                const double from = std::max(x, -random.Uniform(2, 14)),
                             to = std::min(x + random.Uniform(100, 190), Bow(y) + random.Uniform(2, 14)),
                             slant = random.Uniform(-16, 16), thick = random.Uniform(10, 18);
                // Clipping at stern and bow can leave a stump, or even an end before its start.
                // The random numbers above are drawn before this test, so a skipped muscle still
                // counts in the sequence.
                if (to - from < 30) continue;
                Points path;
                // Seven points, enough for a muscle to bend around a knot. The limit is a little
                // above 1 because adding 1/6 six times need not give exactly 1, and the last point
                // must not get lost.
                for (double t = 0; t < 1.01; t += 1 / 6.)
                    path.push_back(
                        Aside({std::lerp(from, to, t), y + random.Uniform(-3, 3) + slant * (t - .5)}, knots));
                Grow({.path = path,
                      .half{2, thick * .8, thick, thick * .8, 2},
                      .height{-3, random.Uniform(-1, 4), -3},
                      .tone = Darker(tone, random.Uniform(.05, .4)),
                      .flat = .5,
                      .fibres = .7,
                      .gloss = .4});
            }
    }
};

// ---- Bones

void Bone(Relief& body, const Points& path, const std::vector<double>& half, const std::vector<double>& height) {
    // Bone takes its tone from kBone and not from the pen, so it looks the same in all three
    // skins.
    body.Grow({.path = path, .half = half, .height = height, .tone = kBone, .gloss = .2});
}
// One on each side of an axis
void Bones(Relief& body, double axis, Points path, const std::vector<double>& half, const std::vector<double>& height) {
    // The path is a copy because it is mirrored in place: with the axis at 48, a y of 40 becomes
    // 56. Give the path for one side only; a bone on the axis itself belongs in Bone, or it is
    // grown twice.
    Bone(body, path, half, height);
    for (Point& point : path) point.y = 2 * axis - point.y;
    Bone(body, path, half, height);
}

void Spine(Relief& body, double from, double to, double y) {
    // A vertebra every 16, each with a pair of spurs. Stopping 6 early keeps the last one from
    // starting right at the end: from 2 to 50 they stand at 2, 18 and 34.
    for (double x = from; x < to - 6; x += 16) {
        Bones(body, y, {{x + 8, y - 4}, {x + 1, y - 15}}, {4.5, 1.5}, {11, 7});
        Bone(body, {{x + 2, y}, {x + 12, y}}, {6, 8}, {13, 15});
    }
}

// They leave the spine and sink into the flesh.
void Ribs(Relief& body, double from, double to, double y, double reach, double thick = 6) {
    // The distance between ribs follows their thickness: 21.6 for 6, 32.4 for 9. A short stretch
    // gets a single pair, as in BigEggs, where the second would start at 43.6, beyond the end at
    // 42. The last height, -2, is what lets the tips sink in.
    for (double x = from; x < to; x += thick * 3.6)
        Bones(body, y, {{x + 8, y - 8}, {x + 8, y - reach * .5}, {x - 4, y - reach * .85}, {x - 18, y - reach}},
              {thick * .8, thick, thick * .8, 1}, {11, 15, 11, -2});
}

// Plates that lie over each other like those of an armadillo.
void Shell(Relief& body, double W, double H) {
    // Plates are 26 to 30 wide but only 24 apart, so they overlap. Each lies 24 * .03 = .72 lower
    // than the one behind it, which makes the ridge fall towards the bow.
    for (double x = 26; x < W; x += 24)
        Bone(body, {{x - 18, 8}, {x - 4, H * .3}, {x, H / 2}, {x - 4, H * .7}, {x - 18, H - 8}}, {2, 13, 15, 13, 2},
             {0, 12 - x * .03, 15 - x * .03, 12 - x * .03, 0});
}

// Thorns that bend back, in rows
void Thorns(Relief& body, double W, double H) {
    // At least one row and one column, even for parts narrower than 30. A part 64 wide gets two
    // columns, one 96 wide three.
    const int rows = std::max(1, int(H / 30)), columns = std::max(1, int(W / 30));
    for (int i = 0; i < columns * rows; i++) {
        // The remainder of i gives the column and the whole division the row. Thorns stand at .7
        // of their column rather than in its middle, because their tips reach 20 back: in a part
        // 32 wide the foot is at 20 and the tip at 0. The lean grows with the distance from the
        // middle line, so tips spread outwards.
        const double x = std::lerp(6, W - 6, (i % columns + .7) / columns),
                     y = std::lerp(6, H - 6, (i / columns + .5) / rows), lean = (y - H / 2) * .1;
        Bone(body, {{x, y}, {x - 6, y + lean * .5}, {x - 20, y + lean}}, {8, 6, 1}, {0, 12, 20});
    }
}

// A skull that looks to the right, with horns that sweep back and jaws that close from both sides
void Skull(Relief& body, double x, double y) {
    // Paths are written around the skull's own centre and for the upper side only; this moves them
    // into place and adds the mirrored half. The ridge at the end lies on the axis and therefore
    // goes through Bone.
    const auto both = [&](const Points& path, const std::vector<double>& half, const std::vector<double>& height) {
        Bones(body, y, Moved(path, x, y), half, height);
    };
    both({{-20, -36}, {-44, -58}, {-66, -68}, {-84, -60}}, {15, 11, 7, 1}, {12, 18, 14, 6});
    both({{4, -44}, {-14, -70}, {-42, -88}}, {10, 7, 1}, {8, 12, 8});
    both({{28, -44}, {66, -62}, {104, -46}, {116, -12}}, {14, 13, 9, 1}, {6, 10, 12, 12});
    // Roots are 14 apart but tips only 12, and both move inwards, so the teeth follow the bend of
    // the jaw.
    for (const double i : {0., 1., 2.})  // teeth
        both({{70 + i * 14, -50 + i * 6}, {72 + i * 12, -32 + i * 4}}, {4, 1}, {9});
    both({{-40, -12}, {-6, -34}, {34, -26}, {66, -10}}, {20, 22, 13, 6}, {10, 14, 12, 8});
    Bone(body, Moved({{-48, 0}, {0, 0}, {50, 0}, {76, 0}}, x, y), {18, 20, 10, 4}, {12, 16, 12, 8});
}
// Takes the same x and y as Skull, and must be called after the body is painted, since it draws
// straight onto the picture and would otherwise be covered.
void Glare(Pen& p, double x, double y) {
    for (const double side : {-1., 1.}) {
        p.Poly({{x - 6, y + 17 * side}, {x + 10, y + 34 * side}, {x + 32, y + 22 * side}, {x + 22, y + 14 * side}},
               "#12060a", {.stroke = "#12060a", .strokeWidth = 4, .round = true});
        p.Dome(x + 15, y + 22 * side, 7, "light", 26);
    }
}

// ---- Soft things

void Ring(Relief& body, double x, double y, double r, double thick, const Tone& tone) {
    Points ring;
    // The thirteenth point repeats the first, which closes the ring.
    for (int i = 0; i <= 12; i++) ring.push_back({x + r * std::cos(i * M_PI / 6), y + r * std::sin(i * M_PI / 6)});
    body.Grow({.path = ring, .half{thick}, .height{5}, .tone = tone, .fibres = 1});
}

// The eyes themselves move, so they are pictures of their own.
void Sockets(Pen& p, double w, double h, uint32_t seed, double r, const Points& eyes) {
    // The sizes build on each other: muscles make way for r + 3, the rim runs at r + 4, and after
    // painting a dark disc of r + 1 covers the rim's inner edge and leaves a gap of 1 around the
    // eye. The radii that the callers pass, 14 and 20, are those for which Eyes draws its
    // pictures.
    Knots knots;
    for (const Point& eye : eyes) knots.push_back({eye.x, eye.y, r + 3});
    Flesh body(p, w, h, seed, knots);
    for (const Point& eye : eyes) Ring(body, eye.x, eye.y, r + 4, 5.5, Darker(p.T("hull"), .1));
    body.Paint();
    for (const Point& eye : eyes) p.Disc(eye.x, eye.y, r + 1, "#12060a");
}

// The eye fills a picture 2 * r wide and high and looks to the right: its iris and pupil sit right
// of the centre. When it flashes, the glow reaches twice the radius, beyond the edges of the
// picture, and the pupil turns white and nearly twice as large.
void Eye(Pen& p, double r, bool flash) {
    const Colour c = p.Light("light");
    if (flash) p.Disc(r, r, r * 2, Glow(c, .9));
    p.Disc(r, r, r,
           Rad({{0, "#ffffff"}, {.5, flash ? "#ffffff" : "#f4e8d0"}, {.85, flash ? c : "#b89878"}, {1, "#3a1a14"}},
               {.5, .5, .55}, {.4, .34}));
    p.Disc(r * 1.3, r, r * .52, Rad({{0, Mix(c, "#ffffff", .4)}, {.6, c}, {1, Mix(c, "#12060a", .6)}}));
    p.Disc(r * 1.42, r, r * (flash ? .32 : .17), flash ? "#ffffff" : "#0a0406", r * .38);
    p.Disc(r * .75, r * .6, r * .16, "#ffffff", 0, {.fillOpacity = .85});
}

// Skins full of light, in which something waits
void Eggs(Pen& p, Relief& body, const Knots& eggs) {
    // Everything else that belongs to the body must be grown before this call, because it also
    // paints the body; the light and the curled shape inside are drawn on top afterwards. The body
    // should have been built with the same eggs as knots, so that its muscles leave room for them.
    for (const Knot& egg : eggs) {
        Ring(body, egg.x, egg.y, egg.r, 5, Darker(p.T("hull"), .1));
        body.Grow({.path{{egg.x - egg.r * .2, egg.y}, {egg.x + egg.r * .2, egg.y}},
                   .half{egg.r},
                   .height{4},
                   .tone = p.T("trim"),
                   .gloss = .9});
    }
    body.Paint();
    for (const auto& [x, y, r] : eggs) {
        p.Disc(x + r * .25, y + r * .25, r * .9, Glow(p.Light("warm"), .6, p.Light("warm")));
        p.Path({{'M', x, y - r * .45}, {'C', x + r * .75, y - r * .3, x + r * .7, y + r * .5, x - r * .1, y + r * .5}},
               {},
               {.stroke = Mix(p.T("trim")[0], "#05040a", .4),
                .strokeWidth = r * .34,
                .strokeOpacity = .7,
                .roundCap = true});
    }
}
void Eggs(Pen& p, double w, double h, uint32_t seed, const Knots& eggs) {
    Flesh body(p, w, h, seed, eggs);
    Eggs(p, body, eggs);
}

// ---- The parts

void Head(Pen& p, const Grown&) {  // 192 x 192
    // The snout shortens the flesh at the corners to make room for the jaws, which reach x = 92 +
    // 116 = 208, past the cells but within the margin.
    Flesh body(p, 6, 6, 201, {{104, 96, 40}}, 64);
    Spine(body, 2, 50, 96);
    Skull(body, 92, 96);
    body.Paint();
    Glare(p, 92, 96);
}
void Brood(Pen& p, const Grown&) {  // 192 x 96
    const Knots eggs{{32, 48, 16}, {74, 48, 16}, {116, 48, 16}, {158, 48, 16}};
    Flesh body(p, 6, 3, 202, eggs);
    // Each pair stands 21 beyond the centre of an egg, halfway to the next, since the eggs are 42
    // apart.
    for (const double x : {53., 95., 137., 179.})
        Bones(body, 48, {{x, 40}, {x + 2, 24}, {x - 16, 12}}, {4, 5, 1}, {10, 13, 0});
    Eggs(p, body, eggs);
}
void SmallEggs(Pen& p, const Grown&) {  // 128 x 96, six muzzles
    Eggs(p, 4, 3, 203, {{28, 30, 13}, {64, 30, 13}, {100, 30, 13}, {28, 66, 13}, {64, 66, 13}, {100, 66, 13}});
}
void BigEggs(Pen& p, const Grown&) {  // 160 x 96, four muzzles
    const Knots eggs{{66, 27, 18}, {118, 27, 18}, {66, 69, 18}, {118, 69, 18}};
    Flesh body(p, 5, 3, 204, eggs);
    Ribs(body, 22, 42, 48, 34);
    Eggs(p, body, eggs);
}
void TentacleRoot(Pen& p, const Grown&) {  // 128 x 128
    Flesh body(p, 4, 4, 205, {{80, 64, 34}});
    // The arms begin 12 from the centre and end at height 0, level with the flesh. The pit has to
    // come after Paint, where it hides their inner ends.
    Around(80, 64, 7, .3, [&](const Spoke& at, double) {
        body.Grow({.path{at(12, 0), at(30, -4), at(44, 4), at(52, 18)},
                   .half{9, 10, 7, 1},
                   .height{6, 16, 10, 0},
                   .tone = p.T("trim"),
                   .gloss = .6});
    });
    body.Paint();
    p.Pit(82, 64, 11, "#12060a");
}
void SmallEyes(Pen& p, const Grown&) {  // 128 x 96
    Sockets(p, 4, 3, 206, 14, {{40, 28}, {40, 68}, {92, 48}});
}
void BigEyes(Pen& p, const Grown&) {  // 160 x 128
    Sockets(p, 5, 4, 207, 20, {{46, 36}, {46, 92}, {114, 64}});
}
void Maw(Pen& p, const Grown&) {  // 160 x 96
    constexpr Colour kAcid = "#b8f05a";
    Flesh body(p, 5, 3, 208, {{122, 48, 28}});
    Spine(body, 6, 84, 48);
    Ribs(body, 22, 76, 48, 36);
    Ring(body, 122, 48, 33, 6, Darker(p.T("hull"), .1));
    body.Paint();
    p.Disc(122, 48, 30, Rad({{0, kAcid}, {.3, Mix(kAcid, "#12060a", .5)}, {.8, "#12060a"}, {1, "#12060a"}}));
    // The teeth need a relief of their own because they lie over the throat, which is itself drawn
    // over the painted body. It is a square of 76 around the mouth at 122, 48: 38 to each side,
    // just enough for roots at 32 with a half width of 5.
    Relief teeth(p, 84, 10, 76, 76);
    Around(122, 48, 11, .1, [&](const Spoke& at, double) {
        Bone(teeth, {at(32, 0), at(22, 1), at(11, 0)}, {5, 4, .5}, {2, 6, 0});
    });
    teeth.Paint();
    p.Disc(122, 48, 26, Glow(kAcid, .5));
}
void BoneSpear(Pen& p, const Grown&) {  // 160 x 96
    Flesh body(p, 5, 3, 209, {{60, 48, 14}});
    Bones(body, 48, {{14, 30}, {60, 22}, {110, 26}, {142, 34}}, {5, 8, 5, 1}, {9});
    Bone(body, {{10, 48}, {60, 48}, {120, 48}, {178, 48}}, {6, 11, 7, 1}, {4, 14, 14, 14});
    body.Paint();
}

// The rest of the body: what lies on the flesh depends on its number.
void Growth(Pen& p, double w, double h, int number) {
    const double W = w * kCell, H = h * kCell;
    // Numbers repeat their kind every five: 1 is a shell, 2 eggs, 3 thorns, 4 and 5 a spine with
    // ribs. Parts less than two cells wide or high get thorns instead of the spine. Eggs leave
    // early because they build and paint their own flesh. The number is also part of the seed, so
    // two parts of one kind still differ.
    if (number % 5 == 2) {
        Knots eggs;
        for (double y = 18; y < H - 12; y += 28)
            for (double x = 18; x < W - 12; x += 28) eggs.push_back({x + 2, y, 10});
        return Eggs(p, w, h, 210 + number, eggs);
    }
    Flesh body(p, w, h, 210 + number);
    if (number % 5 == 1) Shell(body, W, H);
    else if (number % 5 == 3 || std::min(w, h) < 2) Thorns(body, W, H);
    else {
        Spine(body, 2, W, H / 2);
        Ribs(body, 20, W - 8, H / 2, H * .42);
    }
    body.Paint();
}

// The level of a monster's part is the colour of its skin.
PartRecipe InSkin(const Recipe& draw) {
    // The recipe is captured by value because it is called long after this returns. The skin
    // replaces whatever palette the caller has set, an enemy's too, while field width and
    // mirroring are passed on from the outer pen.
    return {[draw](Pen& p, const Grown& g) {
        p.Use([&](Pen& inner) { draw(inner, g); }, kKinds[g.level - 1], p.FieldWidth(), p.Mirrored());
    }};
}

// Stays empty itself: it exists so that the lambda fills PartRecipes::All() during initialisation.
// RegisterParts has to run after that, since RecipeOf throws for a part whose name it can't find
// there.
const PartRecipes monsters = [] {
    using Named = std::pair<const char*, void (*)(Pen&, const Grown&)>;
    for (const auto& [name, draw] : {Named{"head", Head},
                                     {"ic_hangar", Brood},
                                     {"atk_parasitic", SmallEggs},
                                     {"atk_large_parasitic", BigEggs},
                                     {"atk_tentacle", TentacleRoot},
                                     {"atk_eyeflash", SmallEyes},
                                     {"atk_large_eyeflash", BigEyes},
                                     {"atk_spit", Maw},
                                     {"atk_needle", BoneSpear}})
        PartRecipes::All()[std::string("parts_mon_") + name] = InSkin(draw);
    // The first 14 become bottom_deco1 to bottom_deco14, the other six deco1 to deco6. Growth
    // counts on through both, so deco1 is number 15 and gets a spine.
    for (int i = 0; i < 20; i++)
        PartRecipes::All()["parts_mon_" +
                           (i < 14 ? "bottom_deco" + std::to_string(i + 1) : "deco" + std::to_string(i - 13))] =
            InSkin([i](Pen& p, const Grown& g) { Growth(p, g.w, g.h, i + 1); });
    return PartRecipes{};
}();

std::vector<Picture> Eyes() {
    std::vector<Picture> eyes;
    for (int skin = 0; skin < 3; skin++)
        for (const bool flash : {false, true})
            for (const double r : {14., 20.}) {
                // The first skin has no number: a large flashing eye in the second is
                // monster-eye-large-flash-2, and its enemy version adds -foe at the very end.
                const std::string name = std::string("monster-eye") + (r > 14 ? "-large" : "") +
                                         (flash ? "-flash" : "") + (skin ? "-" + std::to_string(skin + 1) : "");
                const Pen::Recipe eye = [=](Pen& p) { Eye(p, r, flash); };
                eyes.emplace_back(name, 2 * r, 2 * r, [=](Pen& p) { p.Use(eye, kKinds[skin], 0, false); });
                eyes.emplace_back(name + "-foe", 2 * r, 2 * r, AsFoe(eye, 2 * r, kKinds[skin]));
            }
    return eyes;
}
const Pictures eyes(Eyes());

// A whole monster on the map, 180 x 120
void Beast(Pen& p) {
    // Drawn on 330 x 220 and scaled by 180 / 330 in Whole, which gives 180 x 120. Unlike Flesh
    // this relief has no margin, so limbs must stay inside: the hindmost bend lies 85 + 12 from
    // the axis with a half width of 11, which ends at 218 of 220.
    constexpr double kAxis = 110;
    Relief body(p, 0, 0, 330, 220);
    const auto limb = [&](const Points& path, const std::vector<double>& half, double height) {
        body.Grow(
            {.path = path, .half = half, .height{height, height, 0}, .tone = p.T("hull"), .flat = .5, .fibres = 1});
    };
    for (const double side : {-1., 1.})
        for (const double x : {90., 135., 180.}) {
            const double reach = 40 + x * .25;
            limb({{x + 20, kAxis + side * 20},
                  {x, kAxis + side * reach},
                  {x - 50, kAxis + side * (reach + 12)},
                  {x - 84, kAxis + side * reach}},
                 {20, 17, 11, 1}, 0);
        }
    limb({{210, kAxis}, {140, kAxis}, {80, kAxis}, {40, kAxis - 8}, {6, kAxis + 12}}, {50, 54, 34, 16, 1}, -4);
    Ribs(body, 80, 170, kAxis, 52, 9);
    Spine(body, 40, 180, kAxis);
    Skull(body, 204, kAxis);
    body.Paint();
    Glare(p, 204, kAxis);
}
std::vector<Picture> Whole() {
    std::vector<Picture> whole;
    for (int skin = 0; skin < 3; skin++)
        whole
            .emplace_back("icon_mon_0" + std::to_string(skin + 1), 180, 120,
                          [skin](Pen& p) { p.Use(Beast, kKinds[skin], 0, false, {.scale = 180 / 330.}); })
            .Density(1.5);
    return whole;
}
const Pictures whole(Whole());

}  // namespace
