// What has grown in space: lumps of flesh that run into each other, bone on top, and things that look or bite.
// Each exists in three colours: brown when young, then blue, then red.
#include <algorithm>
#include <cmath>

#include "parts/Recipes.h"

namespace {

constexpr Tone kBone{"#3a2f28", "#7d6a56", "#b8a486", "#e0d0b0", "#fff6de"};
constexpr Palette kKinds[] = {{.armour = kBone,
                               .hull{"#1a0f10", "#3f2722", "#6e4634", "#9c6c4a", "#d8a878"},
                               .trim{"#2a1408", "#5e3614", "#966028", "#c89048", "#f4d08c"},
                               .light = "#ffb84a",
                               .warm = "#ffd9a0"},
                              {.armour = kBone,
                               .hull{"#0c1226", "#1e2e52", "#38507e", "#6080ac", "#a8c8e8"},
                               .trim{"#081e3a", "#14487a", "#2a78b0", "#5cb0e0", "#c0eeff"},
                               .light = "#6ae0ff",
                               .warm = "#c0eeff"},
                              {.armour = kBone,
                               .hull{"#1e0810", "#4a1420", "#802c34", "#b4504c", "#f0a08c"},
                               .trim{"#3a0414", "#7a1028", "#c0283c", "#f05c5c", "#ffc4b0"},
                               .light = "#ff5a4a",
                               .warm = "#ffb26b"}};

void Lump(Pen& p, double x, double y, double r, const Tone& t, double flat = 1) {
    p.Disc(x + 2, y + 3, r, kNight, r * flat, {.fillOpacity = .35});
    p.Disc(x, y, r, Rad({{0, t[4]}, {.2, t[3]}, {.55, t[2]}, {.85, t[1]}, {1, t[0]}}, {.5, .5, .58}, {.32, .28}),
           r * flat);
}

// The same without gloss, melting into what lies below it.
void Swelling(Pen& p, double x, double y, double r, const Tone& t) {
    p.Disc(x + 1, y + 2, r, t[0], 0, {.fillOpacity = .55});
    p.Disc(x, y, r,
           Rad({{0, Mix(t[3], t[4], .25)}, {.3, t[3]}, {.6, t[2]}, {.88, t[1], .85}, {1, t[1], 0}}, {.5, .5, .55},
               {.36, .3}));
}

// Fills its cells and reaches a little beyond them, so that neighbours become one body.
void Flesh(Pen& p, double w, double h, uint32_t seed) {
    Random random(seed);
    const Tone& t = p.T("hull");
    const double W = w * kCell, H = h * kCell;
    std::vector<std::array<double, 3>> lumps;
    for (double y = 8; y < H; y += 16)
        for (double x = 8; x < W; x += 16)
            lumps.push_back({x + random.Uniform(-5, 5), y + random.Uniform(-5, 5), random.Uniform(12, 22)});
    std::sort(lumps.begin(), lumps.end(), [](const auto& a, const auto& b) { return a[2] > b[2]; });
    for (const auto& [x, y, r] : lumps)
        p.Disc(std::clamp(x, r - 6, W + 6 - r), std::clamp(y, r - 6, H + 6 - r), r, t[1]);
    for (const auto& [x, y, r] : lumps)
        Swelling(p, std::clamp(x, r - 6, W + 6 - r), std::clamp(y, r - 6, H + 6 - r), r, t);
    for (int i = 0; i < int(w * h / 2); i++) {  // veins
        const double x = random.Uniform(8, W - 8), y = random.Uniform(8, H - 8), a = std::atan2(H / 2 - y, W / 2 - x);
        p.Path({{'M', x, y},
                {'C', x + 14 * std::cos(a), y + 14 * std::sin(a), x + 20 * std::cos(a + 1), y + 20 * std::sin(a + 1),
                 x + 30 * std::cos(a + .6), y + 30 * std::sin(a + .6)}},
               {}, {.stroke = p.T("trim")[3], .strokeWidth = 1.6, .strokeOpacity = .4, .roundCap = true});
    }
}

// A shell of bone along the axis, rib after rib.
void Ribs(Pen& p, double x, double y, double length, double wide, int count) {
    for (int i = 0; i < count; i++) {
        const double at = x + length * i / count, step = length / count,
                     half = wide * (.65 + .35 * std::sin(M_PI * (i + .5) / count));
        p.Plate({{at, y - half},
                 {at + step * .7, y - half * .8},
                 {at + step * 1.25, y - half * .25},
                 {at + step * 1.25, y + half * .25},
                 {at + step * .7, y + half * .8},
                 {at, y + half},
                 {at + step * .3, y}},
                2.4, "armour", 3);
    }
}

void Spike(Pen& p, double x, double y, double angle, double length, double wide) {
    Around(x, y, 1, angle, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{0, -wide}, {length * .5, -wide * .7}, {length, 0}, {length * .5, wide * .7}, {0, wide}}),
                wide * .45, "armour", 3);
    });
}

void Pores(Pen& p, double W, double H, int count, uint32_t seed) {
    Random random(seed);
    for (int i = 0; i < count; i++)
        p.Lamp(random.Uniform(12, W - 12), random.Uniform(12, H - 12), "light", random.Uniform(1.4, 2.8), 4);
}

void Socket(Pen& p, double x, double y, double r) {
    Around(x, y, 9, .2, [&](const Spoke& at, double) {
        const Point q = at(r + 2, 0);
        Lump(p, q.x, q.y, r * .34, p.T("hull"));
    });
    p.Pit(x, y, r, "#12060a");
}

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

void Egg(Pen& p, double x, double y, double r, bool ripe) {
    p.Disc(x, y, r * 1.7, Glow(p.Light("light"), ripe ? .5 : .25));
    Lump(p, x, y, r, p.T("trim"), .82);
    p.Disc(x + r * .15, y, r * .5, Mix(p.T("trim")[0], "#000000", .3), r * .3, {.fillOpacity = .6});
    p.Disc(x - r * .35, y - r * .35, r * .2, "#ffffff", r * .12, {.fillOpacity = .7});
}

void Head(Pen& p, const Grown&) {  // 192 x 192
    Flesh(p, 6, 6, 201);
    Twice(192, [&](const Fold& f) {
        for (int i = 0; i < 4; i++)
            Spike(p, 40 + i * 26, f(32 - i * 3), f.down ? 2.2 - i * .25 : -2.2 + i * .25, 36, 8);
        p.Plate(f({{14, 60}, {40, 30}, {90, 20}, {140, 34}, {176, 66}, {150, 76}, {96, 66}, {50, 74}, {20, 92}}), 6,
                "armour", 6);
        p.Plate(f({{138, 78}, {170, 74}, {194, 60}, {206, 82}, {180, 94}, {150, 92}}), 4, "armour", 5);  // jaws
        for (int i = 0; i < 4; i++)
            p.Poly(f({{152. + i * 12, 90.}, {158. + i * 12, 89.}, {156. + i * 12, 97. - i}}), "#fff6de");
        p.Disc(118, f(54), 9, "#12060a"), p.Dome(118, f(54), 7, "light", 22);
        p.Disc(140, f(62), 5, "#12060a"), p.Dome(140, f(62), 3.6, "light", 12);
    });
    for (int i = 0; i < 9; i++) {  // the brain
        const double a = i * 2.4, d = 5 * std::sqrt(double(i)) * 1.9;
        Lump(p, 66 + d * std::cos(a), 96 + d * std::sin(a) * .8, 10, p.T("trim"));
    }
}

void Brood(Pen& p, const Grown&) {  // 192 x 96
    Flesh(p, 6, 3, 202);
    for (int i = 0; i < 4; i++) Socket(p, 32 + i * 42, 48, 17), Egg(p, 32 + i * 42, 48, 14, i > 1);
    Twice(96, [&](const Fold& f) {
        for (int i = 0; i < 5; i++) Spike(p, 12 + i * 40, f(12), f.down ? 1 : -1, 22, 5);
    });
}

void Eggs(Pen& p, const Grown&) {  // 128 x 96, six muzzles
    Flesh(p, 4, 3, 203);
    for (int i = 0; i < 6; i++) Egg(p, 28 + i % 3 * 36, 30 + i / 3 * 36, 14, i % 2);
    Spike(p, 8, 48, M_PI, 18, 8);
}
void BigEggs(Pen& p, const Grown&) {  // 160 x 96, four muzzles
    Flesh(p, 5, 3, 204);
    Ribs(p, 8, 48, 30, 36, 2);
    for (int i = 0; i < 4; i++) Egg(p, 66 + i % 2 * 52, 27 + i / 2 * 42, 21, true);
}
void TentacleRoot(Pen& p, const Grown&) {  // 128 x 128
    Flesh(p, 4, 4, 205);
    Around(70, 64, 8, .4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{24, -9}, {46, -12}, {58, 0}, {46, 12}, {24, 9}}), 3.5, "armour", 5);
    });
    for (int i = 0; i < 5; i++) Lump(p, 70 + i * 3, 64, 28 - i * 5, p.T(i % 2 ? "trim" : "hull"));
    p.Pit(82, 64, 6, "#12060a");
}
void SmallEyes(Pen& p, const Grown&) {  // 128 x 96: the eyes move, so they are pictures of their own
    Flesh(p, 4, 3, 206);
    for (const Point& q : {Point{40, 28}, {40, 68}, {92, 48}}) Socket(p, q.x, q.y, 17);
}
void BigEyes(Pen& p, const Grown&) {  // 160 x 128
    Flesh(p, 5, 4, 207);
    Twice(128, [&](const Fold& f) { p.Plate(f({{70, 4}, {120, 8}, {150, 26}, {120, 30}, {88, 22}}), 4, "armour", 5); });
    for (const Point& q : {Point{46, 36}, {46, 92}, {114, 64}}) Socket(p, q.x, q.y, 24);
}
void Maw(Pen& p, const Grown&) {  // 160 x 96
    Flesh(p, 5, 3, 208);
    Ribs(p, 10, 48, 76, 36, 4);
    p.Pit(122, 48, 28, "#1a0a10");
    p.Disc(122, 48, 34, Glow("#b8f05a", .55));
    Around(122, 48, 10, .1, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{32, -7}, {26, -6}, {10, 0}, {26, 6}, {32, 7}}), 2, "armour", 3);
    });
    p.Disc(122, 48, 8, "#d8ff8a", 0, {.fillOpacity = .8});
}
void BoneSpear(Pen& p, const Grown&) {  // 160 x 96
    Flesh(p, 5, 3, 209);
    Twice(96, [&](const Fold& f) { p.Plate(f({{30, 14}, {96, 10}, {140, 30}, {100, 28}, {40, 34}}), 4, "armour", 5); });
    p.Plate({{24, 42}, {110, 40}, {176, 48}, {110, 56}, {24, 54}}, 4.5, "armour", 6);
    for (int i = 0; i < 5; i++)
        p.Plate(
            {{30. + i * 18, 38.}, {38. + i * 18, 36.}, {42. + i * 18, 48.}, {38. + i * 18, 60.}, {30. + i * 18, 58.}},
            2, "trim", 2);
}

// The rest of the body: what lies on the flesh depends on its number.
void Growth(Pen& p, double w, double h, int number) {
    const double W = w * kCell, H = h * kCell, r = std::min(W, H) / 2;
    Flesh(p, w, h, 210 + number);
    switch (number % 5) {
        case 0:
            Around(W / 2, H / 2, 5, .3, [&](const Spoke& at, double) {
                p.Plate(
                    Bent(at,
                         {{r * .2, -r * .12}, {r * .7, -r * .3}, {r * .95, 0}, {r * .7, r * .3}, {r * .2, r * .12}}),
                    r * .1, "armour", 4);
            });
            break;
        case 1:
            W >= H ? Ribs(p, 8, H / 2, W - 20, r * .8, std::max(2, int(W / 24)))
                   : Twice(H, [&](const Fold& f) { Ribs(p, 8, f(H / 4), W - 20, H / 5, 2); });
            break;
        case 2:
            for (int i = 0; i < int(w * h * .8); i++)
                Egg(p, r * .7 + i * 31 % int(W - r), r * .7 + i * 47 % int(H - r), 9, i % 2);
            break;
        case 3:
            for (int i = 0; i < int(w + h); i++)
                Spike(p, W * (i + .5) / (w + h), i % 2 ? H * .3 : H * .7, i % 2 ? -.9 : .9, r * .7, r * .16);
            break;
        default:
            Pores(p, W, H, int(w * h), number);
            p.Plate(Ngon(W / 2, H / 2, r * .6, 7, .3), r * .14, "armour", 4);
            break;
    }
}

// The level of a monster's part is the colour of its skin.
PartRecipe InSkin(const Recipe& draw) {
    return {[draw](Pen& p, const Grown& g) {
        p.Use([&](Pen& inner) { draw(inner, g); }, kKinds[g.level - 1], p.FieldWidth(), p.Mirrored());
    }};
}

const PartRecipes monsters = [] {
    using Named = std::pair<const char*, void (*)(Pen&, const Grown&)>;
    for (const auto& [name, draw] : {Named{"head", Head},
                                     {"ic_hangar", Brood},
                                     {"atk_parasitic", Eggs},
                                     {"atk_large_parasitic", BigEggs},
                                     {"atk_tentacle", TentacleRoot},
                                     {"atk_eyeflash", SmallEyes},
                                     {"atk_large_eyeflash", BigEyes},
                                     {"atk_spit", Maw},
                                     {"atk_needle", BoneSpear}})
        PartRecipes::All()[std::string("parts_mon_") + name] = InSkin(draw);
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
                const std::string name = std::string("monster-eye") + (r > 14 ? "-large" : "") +
                                         (flash ? "-flash" : "") + (skin ? "-" + std::to_string(skin + 1) : "");
                const Pen::Recipe eye = [=](Pen& p) { Eye(p, r, flash); };
                eyes.emplace_back(name, 2 * r, 2 * r, [=](Pen& p) { p.Use(eye, kKinds[skin], 0, false); });
                eyes.emplace_back(name + "-foe", 2 * r, 2 * r, AsFoe(eye, 2 * r, kKinds[skin]));
            }
    return eyes;
}
const Pictures eyes(Eyes());

// A whole monster on the map, 180 x 120: what its parts make together.
std::vector<Picture> Whole() {
    std::vector<Picture> whole;
    for (int skin = 0; skin < 3; skin++)
        whole
            .emplace_back("icon_mon_0" + std::to_string(skin + 1), 180, 120,
                          [skin](Pen& p) {
                              p.Use(
                                  [](Pen& q) {
                                      const auto put = [&](void (*draw)(Pen&, const Grown&), double x, double y) {
                                          q.Use([=](Pen& inner) { draw(inner, {}); }, x, y);
                                      };
                                      for (const double y : {8., 216.}) put(Maw, 96, y);
                                      put(TentacleRoot, 0, 96), put(BigEggs, 90, 112);
                                      q.Use(
                                          [](Pen& inner) { Flesh(inner, 6, 7, 230), Ribs(inner, 10, 112, 170, 60, 6); },
                                          76, 48);
                                      put(Head, 244, 64);
                                  },
                                  kKinds[skin], 0, false, {.scale = .4});
                          })
            .Density(1.5);
    return whole;
}
const Pictures whole(Whole());

}  // namespace
