// What the black market shows: its packages, the stage and the cards of a draw, tickets, and the plates behind
// products.
#include <cmath>

#include "Recipes.h"
#include "parts/Fittings.h"
#include "space/Noise.h"

namespace {

constexpr Tone kVioletMetal{"#241447", "#452a86", "#7551c9", "#a586f2", "#ece2ff"};
constexpr Tone kBlueprintMetal{"#0a2447", "#14477f", "#1f6fb0", "#55a5e0", "#d6efff"};

// Something that lies in a package: any picture, by its middle.
struct Content {
    const char* picture;
    double x, y, scale;
    double turn = 0;
};

struct PackageRecipe {
    const char* name;
    Tone metal;
    Colour light;
    const char* emblem;  // a glyph on the lock
    std::vector<Content> contents;
};

// An open case in a field of 200 x 150, with its contents rising out of it.
void OpenCase(Pen& p, const PackageRecipe& package) {
    p.Disc(100, 70, 98, Glow(package.light, .55, package.light), 70);
    const Points lid = p.Plate({{46, 34}, {154, 34}, {166, 92}, {34, 92}}, 4, package.metal, 3, -.25);
    p.Well(Inset(lid, 4), Lin({{0, "#050e1b"}, {1, Mix(package.light, "#050e1b", .35)}}, kDown));
    for (const Content& content : package.contents) {
        p.Open({.x = content.x, .y = content.y, .rotate = content.turn});
        Show(p, content.picture, 0, 0, content.scale);
        p.Shut();
    }
    const Points front = p.Plate(BoxPts(28, 92, 144, 50, {2, 2, 10, 10}), 4, package.metal, 5);
    p.Plating(front, 11, 22, .6);
    p.Plate(BoxPts(24, 86, 152, 13, 3), 2.5, "armour", 2);
    for (const double x : {40., 146.}) {
        p.Plate(BoxPts(x, 84, 14, 59, 3), 2, "steel", 2);
        p.Rivets({{x + 7, 92}, {x + 7, 135}}, 1.6);
        p.Lamp(x + 7, 113, package.light, 2.2, 7);
    }
    p.Well(Inset(p.Plate(Ngon(100, 114, 25, 6, 0), 3, "armour", 3), 2));
    p.Icon(package.emblem, 100, 114, 26, package.light, 0);
}

const std::vector<PackageRecipe> kPackageRecipes = {
    {"package-start",
     kUi.teal,
     kTeal,
     "rocket",
     {{"res-food", 62, 70, 1},
      {"res-iron", 138, 70, 1},
      {"res-core", 112, 48, 1, 10},
      {"res-uranium", 90, 62, 1.1, -10}}},
    {"package-premium",
     kVioletMetal,
     "#c9a8ff",
     "crown",
     {{"icon_bp_01_01", 66, 56, .85, -16},
      {"icon_bp_05_01", 134, 56, .85, 16},
      {"res-uranium", 72, 76, .9, -20},
      {"res-uranium", 128, 76, .9, 20},
      {"res-core", 100, 52, 1.6}}},
    {"package-upgrade",
     kUi.red,
     "#ffb26b",
     "chevron-double-up",
     {{"icon_item_jet_engine_01", 60, 64, .9, -20},
      {"icon_item_pulse_driver_01", 140, 64, .9, 20},
      {"icon_item_mechanical_artifact_03", 100, 52, 1.25}}},
    {"package-modules",
     kUi.grey,
     kCore,
     "wrench",
     {{"icon_item_mechanical_artifact_01", 66, 66, .85, -10},
      {"icon_item_pulse_driver_01", 136, 66, .85, 14},
      {"icon_item_jet_engine_01", 100, 54, 1.05}}},
    {"package-growth",
     kUi.green,
     kUranium,
     "trending-up",
     {{"res-uranium", 60, 78, .8}, {"res-uranium", 94, 66, 1.25}, {"res-uranium", 136, 50, 1.8}}},
    {"package-week",
     kUi.normal,
     "#8fd0ff",
     "calendar",
     {{"res-uranium", 100, 44, .9},
      {"res-uranium", 76, 50, .9, -20},
      {"res-uranium", 124, 50, .9, 20},
      {"res-uranium", 56, 68, .9, -40},
      {"res-uranium", 144, 68, .9, 40},
      {"res-uranium", 87, 76, .9, -10},
      {"res-uranium", 113, 76, .9, 10}}},
    {"package-blueprints",
     kBlueprintMetal,
     "#8fd0ff",
     "help",
     {{"icon_bp_02_01", 62, 60, .95, -20}, {"icon_bp_03_01", 138, 60, .95, 20}, {"icon_bp_01_01", 100, 52, 1.1}}},
    {"package-rich-half", kUi.bone, kUranium, "radioactive", {{"icon_bm_uranium_03", 100, 58, 1.35}}},
    {"package-rich",
     kUi.amber,
     "#ffe08a",
     "radioactive",
     {{"icon_bm_uranium_03", 62, 68, .95},
      {"icon_bm_uranium_03", 138, 68, .95},
      {"icon_bm_uranium_06", 100, 48, 1.45}}},
};

void PlanLines(Pen& p, double w, double h, double every, double alpha) {
    for (double x = every; x < w; x += every) p.Line({{x, 0}, {x, h}}, "#ffffff", .8, alpha);
    for (double y = every; y < h; y += every) p.Line({{0, y}, {w, y}}, "#ffffff", .8, alpha);
}

// A sunk field of 124 x 94 with light behind the product.
void ProductPlate(Pen& p, Colour colour, bool lines) {
    const Points outline = BoxPts(0, 0, 124, 94, 7);
    p.Poly(outline, Rad({{0, Mix(colour, "#081627", .45)}, {1, Mix(colour, "#050e1b", .88)}}, {.5, .55, .75}));
    p.Open({.clip = Along(outline)});
    if (lines) PlanLines(p, 124, 94, 12, .12);
    p.Shut();
    p.Poly(outline, {}, {.stroke = Sunk(), .strokeWidth = 1.2});
}

// A dark hall with one light above the place where the jar stands.
void PickStage(Pen& p) {
    p.Rect(0, 0, 1280, 720, Rad({{0, "#1b3f6e"}, {.55, "#0c1d3a"}, {1, "#050b1a"}}, {.5, .5, .7}));
    Random dust(19);
    for (int i = 0; i < 160; i++) {
        const double x = dust.Uniform(0, 1280), y = dust.Uniform(0, 500), size = dust.Uniform(.5, 1.6);
        p.Disc(x, y, size, "#cfe9ff", 0, {.fillOpacity = size / 3});
    }
    p.Rect(0, 500, 1280, 220, Lin({{0, "#12294a"}, {1, "#050b1a"}}, kDown));
    for (int i = -14; i <= 14; i++) p.Line({{640 + i * 70., 500}, {640 + i * 210., 720}}, kTeal, 1, .09);
    for (const double y : {500., 516., 540., 576., 630., 706.}) p.Line({{0, y}, {1280, y}}, kTeal, 1, .11);
    p.Disc(640, 580, 520, Glow(kTeal, .22, kTeal), 130);
}

void PickPedestal(Pen& p) {
    const auto drum = [&](double y, double r, double height, const Tone& tone) {
        const double ry = r * .2;
        const Paint side = Lin({{0, tone[2]}, {.25, tone[3]}, {.7, tone[1]}, {1, tone[0]}}, kAcross);
        p.Disc(220, y + height, r, side, ry);
        p.Rect(220 - r, y, 2 * r, height, side);
        p.Disc(220, y, r, Lin({{0, tone[3]}, {1, tone[1]}}), ry, {.stroke = Lit(), .strokeWidth = 2});
    };
    p.Disc(226, 112, 220, kNight, 42, {.fillOpacity = .5});
    drum(78, 210, 26, kOwn.hull);
    for (int i = -3; i <= 3; i++) p.Lamp(220 + 200 * std::sin(i * .38), 92 + 41 * std::cos(i * .38), "light", 3, 10);
    drum(52, 150, 22, kOwn.armour);
    p.Disc(220, 52, 124, Rad({{0, "#e2fffd"}, {.5, kTeal}, {1, "#063743"}}), 23, {.stroke = Sunk(), .strokeWidth = 2});
}

// Pixel by pixel: layers of faint light would leave steps.
void PickBeam(Pen& p) {
    ShadeField(p, 0, 0, 420, 480, [](double x, double y) {
        const double down = y / 480, across = std::abs(x - 210) / (210 - 88 * down);
        return Shade{Mix(kTeal, "#a8f5f0", Ease(.6, 1, down)), .75 * down * Ease(1, .45, across)};
    });
}

// The rim of a card or of a prize. Returns the field inside it.
Points PickRim(Pen& p, double w, double h, const Tone& rim, Colour inside) {
    const Points field = Inset(p.Plate(BoxPts(0, 0, w, h, 14), 4, rim, 6), 3);
    p.Poly(field, Rad({{0, Mix(inside, "#081627", .3)}, {1, Mix(inside, "#050e1b", .85)}}, {.5, .35, .8}),
           {.stroke = Sunk(), .strokeWidth = 1.5});
    p.Open({.clip = Along(field)});
    PlanLines(p, w, h, 16, .07);
    p.Shut();
    return field;
}

void CardBack(Pen& p) {
    p.Poly(Inset(PickRim(p, 172, 240, kOwn.hull, "#0c8791"), 8), {}, {.stroke = kTeal, .strokeOpacity = .45});
    for (const double y : {26., 202.}) p.Plate(BoxPts(52, y, 68, 12, 4), 2, "armour", 2);
    for (const Point& at : Points{{28, 32}, {144, 32}, {28, 208}, {144, 208}}) p.Lamp(at.x, at.y, "light", 2.4, 8);
    p.Disc(86, 120, 80, Glow(kTeal, .45, kTeal));
    p.Well(Inset(p.Plate(Ngon(86, 120, 56, 6, 0), 5, "armour", 4), 5));
    p.Icon("help", 86, 120, 58, kTeal, 0);
}

void CardFront(Pen& p) {
    PickRim(p, 172, 240, kOwn.armour, "#1f6fb0");
    p.Disc(86, 72, 78, Glow("#8fd0ff", .45, "#8fd0ff"));
    p.Poly(BoxPts(8, 136, 156, 96, {0, 0, 10, 10}), "#050e1b", {.fillOpacity = .6});
    p.Line({{8, 136}, {164, 136}}, kTeal, 1.5, .7);
}

void PrizeFrame(Pen& p, const Tone& rim, Colour inside) {
    Glowing(p, BoxPts(0, 0, 260, 260, 14), rim[3], {{36, .06}, {22, .1}, {10, .2}});
    PickRim(p, 260, 260, rim, inside);
}

void PickTicketPicture(Pen& p, const Tone& tone) {
    Turned(p, -14, [&] {
        p.Plate({{-28, -17}, {28, -17}, {28, -5}, {23, 0}, {28, 5}, {28, 17}, {-28, 17}, {-28, 5}, {-23, 0}, {-28, -5}},
                2, tone, 3);
        p.Path(Along({{13, -14}, {13, 14}}, false), {}, {.stroke = tone[0], .strokeWidth = 1.5, .dashes = {3, 2}});
        Star(p, -5, 0, 11, kWarm);
    });
}

void SprayCan(Pen& p) {
    p.Shadow(BoxPts(18, 16, 28, 46, 4), 3);
    p.Rect(28, 4, 8, 8, "#d0d6da", 1);
    p.Path({{'M', 18, 22}, {'C', 18, 8, 46, 8, 46, 22}, {'Z'}}, Lin({{0, "#ffffff"}, {1, "#808890"}}, kAcross));
    p.Rect(18, 21, 28, 41, Lin({{0, "#c8ccd0"}, {.25, "#ffffff"}, {1, "#70767c"}}, kAcross), 3, {.stroke = kNight});
}

void RumourBubbles(Pen& p) {
    const auto bubble = [&](double x, double y, double tail, const Tone& tone) {
        p.Plate({{x + tail - 9, y + 40}, {x + tail + 9, y + 40}, {x + tail + (tail < 36 ? -12 : 12), y + 58}}, 2, tone,
                3);
        p.Plate(BoxPts(x, y, 72, 44, 10), 3, tone, 3);
    };
    bubble(8, 4, 20, kUi.teal);
    p.Icon("help", 34, 24, 28, kWarm, .6);
    bubble(44, 30, 52, kUi.bone);
    for (const double x : {64., 80., 96.}) p.Pit(x, 52, 4.5);
}

void WantedPoster(Pen& p) {
    p.Open({.x = 60, .y = 45, .rotate = -6});
    p.Plate(BoxPts(-34, -42, 68, 84, {2, 10, 2, 2}), 2, "brass", 4, .45);
    p.Well(BoxPts(-25, -25, 50, 46, 3));
    p.Icon("emoticon-devil", 0, -2, 38, kRed, 0);
    for (const double y : {-36., 26., 33.}) p.Rect(-22, y, 44, y < 0 ? 6 : 3, "#3a2012", 1);
    p.Shut();
}

std::vector<Picture> MarketPictures() {
    std::vector<Picture> all = {
        Picture("pick-stage", 1280, 720, PickStage).Density(1).Alone("jpg"),
        Picture("pick-pedestal", 440, 150, PickPedestal),
        Picture("pick-beam", 420, 480, PickBeam).Density(.5),
        Picture("pick-card-back", 172, 240, CardBack),
        Picture("pick-card-front", 172, 240, CardFront),
        Picture("pick-frame-blueprint", 260, 260, [](Pen& p) { PrizeFrame(p, kUi.teal, "#1f6fb0"); }),
        Picture("pick-frame-item", 260, 260, [](Pen& p) { PrizeFrame(p, kUi.amber, "#2f6089"); }),
        Picture("market-rumours", 120, 90, RumourBubbles),
        Picture("market-wanted", 120, 90, WantedPoster),
        Picture("paint-can", kItemField, kItemField, SprayCan),
        Picture("paint-can-band", kItemField, kItemField,
                [](Pen& p) {
                    p.Rect(18.5, 34, 27, 15, Lin({{0, "#c8ccd0"}, {.25, "#fff"}, {1, "#70767c"}}, kAcross));
                }),
        Picture("discount", 84, 44,
                [](Pen& p) {
                    p.Plate(BoxPts(0, 0, 84, 44, {8, 0, 16, 0}), 2.5, kUi.amber, 3, .2);
                }),
        Picture("stamp", 190, 60, [](Pen& p) { p.Plate(BoxPts(0, 0, 190, 60, 8), 3, kUi.red, 4, -.3); }),
        Picture("stamp-collected", 190, 60, [](Pen& p) { p.Plate(BoxPts(0, 0, 190, 60, 8), 3, kUi.green, 4, -.3); }),
        Picture("product-white", 124, 94,
                [](Pen& p) {
                    p.Poly(BoxPts(0, 0, 124, 94, 7), Lin({{0, "#fff"}, {1, "#889"}}));
                }),
    };
    for (const PackageRecipe& package : kPackageRecipes)
        all.emplace_back(package.name, 200, 150, [&package](Pen& p) { OpenCase(p, package); });

    const std::pair<std::string, Colour> plates[] = {{"amber", "#b96d16"},
                                                     {"blue", "#2f6089"},
                                                     {"space", "#3b4f9e"},
                                                     {"blueprint", "#1f6fb0"},
                                                     {"green", "#2fae68"}};
    for (const auto& plate : plates)
        all.emplace_back("product-" + plate.first, 124, 94,
                         [plate](Pen& p) { ProductPlate(p, plate.second, plate.first == "blueprint"); });

    const std::pair<std::string, Tone> tickets[] = {{"yellow", kUi.amber},
                                                    {"red", kUi.red},
                                                    {"purple", kVioletMetal},
                                                    {"green", kUi.green},
                                                    {"blue", kBlueprintMetal}};
    for (const auto& ticket : tickets)
        all.emplace_back("ticket-" + ticket.first, kItemField, kItemField,
                         [ticket](Pen& p) { PickTicketPicture(p, ticket.second); });
    return all;
}

const Pictures marketPictures(MarketPictures());

}  // namespace
