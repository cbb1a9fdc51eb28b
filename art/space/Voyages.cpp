// What the player sees between two screens: ships on their way, put together from the pictures of the game.
#include <algorithm>
#include <cmath>

#include "effects/Effects.h"
#include "shared/parts/BowPlates.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr double kW = 1280, kH = 720, kCell = 32;
constexpr double kEngineReach = 54;  // from the stern to the end of a bell

// A picture with its upper left corner at a place.
void Put(Pen& p, const std::string& name, double x, double y, double scale = 1, double rotate = 0, double opacity = 1) {
    p.Open({.x = x, .y = y, .scale = scale, .rotate = rotate, .opacity = opacity});
    p.Use(Pictures::Find(name).draw);
    p.Shut();
}

// x and y name the upper left cell of the part, with x growing towards the bow. Draw joins part
// and look into a name such as parts_def_all_lv6, which is looked up both as a family and as a
// picture.
struct Fitting {
    const char* part;
    int look, x, y;  // in cells
};
using Ship = std::vector<Fitting>;

const Ship kCruiser = {
    {"parts_comandcenter", 7, 6, 5},     {"parts_food_production", 6, 2, 5}, {"parts_atk_largevulcan", 8, 14, 3},
    {"parts_atk_largevulcan", 8, 14, 8}, {"parts_atk_railgun", 7, 14, 6},    {"parts_def_all", 6, 8, 1},
    {"parts_atk_cannon", 7, 8, 9},       {"parts_atk_vulcan", 6, 5, 2},      {"parts_atk_vulcan", 6, 5, 9}};

// The ship that every captain dreams of, on the title screen.
const Ship kFlagship = {{"parts_ic_hangar", 5, 0, 7},         {"parts_ic_hangar", 5, 0, 9},
                        {"parts_comandcenter", 10, 8, 7},     {"parts_atk_widelaser", 5, 16, 7},
                        {"parts_iron_production", 9, 2, 3},   {"parts_food_production", 9, 2, 11},
                        {"parts_def_all", 9, 6, 3},           {"parts_def_all", 9, 6, 11},
                        {"parts_atk_guidemissile", 9, 10, 3}, {"parts_atk_guidemissile", 9, 10, 11},
                        {"parts_atk_cannon", 10, 13, 4},      {"parts_atk_cannon", 10, 13, 11},
                        {"parts_atk_vulcan", 8, 5, 0},        {"parts_atk_vulcan", 8, 5, 15},
                        {"parts_atk_largevulcan", 10, 8, 0},  {"parts_atk_largevulcan", 10, 8, 15}};

struct Placed {
    const PartFamily* family;
    std::string picture;
    int x, y;
};

// Rows count downwards here, so that plates which reach to higher ones lie below their hull.
std::vector<BowPlate> BowOf(const std::vector<Placed>& ship) {
    // Hull is looked for in a field of 40 by 40 cells that starts at 0, so a ship has to fit into
    // it.
    constexpr int kRoom = 40;
    return FindBowPlates(kRoom, kRoom, [&](int x, int y) {
        const auto covers = [=](const Placed& part) {
            return x >= part.x && y >= part.y && x < part.x + part.family->width && y < part.y + part.family->height;
        };
        return std::any_of(ship.begin(), ship.end(), covers) ? HullCell::Hull : HullCell::Free;
    });
}

// Large parts at the stern drive the ship, as in the game.
void DrawEngines(Pen& p, const std::vector<Placed>& ship, bool jets) {
    constexpr int kCellsForEngines = 16, kStern = 4;
    for (const Placed& each : ship) {
        const PartFamily& family = *each.family;
        // Only parts that begin in columns 0 to 3 and cover at least 16 cells, such as 4 by 4, get
        // engines.
        if (each.x >= kStern || family.width * family.height < kCellsForEngines) continue;
        const int count = std::clamp(family.height / 2, 1, 3);
        for (int i = 0; i < count; i++) {
            // The engines share the height of the part evenly: one that is 4 high at row 5 gets
            // two, centred on rows 6 and 8, so y is 192 and 256.
            const double x = each.x * kCell, y = (each.y + (i + .5) * family.height / count) * kCell;
            if (jets) Jet(p, x - kEngineReach, y, 150, 17, kTeal);
            Put(p, "part-engine", x - kEngineReach - 2, y - 28);
        }
    }
}

// Works from back to front: engines, the outline with the bow plates between its strokes, the
// parts, and their heads on top. Names are resolved before the first stroke, so an unknown part
// throws with nothing drawn.
void Draw(Pen& p, const Ship& ship, bool jets) {
    std::vector<Placed> placed;
    for (const Fitting& each : ship) {
        const std::string name = std::string(each.part) + "_lv" + std::to_string(each.look);
        int look = 0;
        const PartFamily* family = FindPartFamily(name, look);
        if (!family) throw std::invalid_argument("no part is called " + name);
        placed.push_back({family, name, each.x, each.y});
    }
    const std::vector<BowPlate> bow = BowOf(placed);
    const auto lay = [&](const std::string& layer) {
        // Rims and plates go through here in turn and land on the same places. A plate on the
        // upper side has its lowest row in y, so y = 5 with size 3 starts at row 3; one on the
        // lower side starts at y itself.
        for (const BowPlate& plate : bow)
            Put(p, layer + (plate.side > 0 ? "-down-" : "-") + std::to_string(plate.size), plate.x * kCell,
                (plate.side > 0 ? plate.y : plate.y + 1 - plate.size) * kCell);
    };
    // One outline around all of them holds them together, lit from the upper left.
    const auto surround = [&](double shift, double width, const Colour& colour) {
        for (const Placed& each : placed)
            p.Rect(each.x * kCell + shift, each.y * kCell + shift, each.family->width * kCell,
                   each.family->height * kCell, colour, 0, {.stroke = colour, .strokeWidth = width, .round = true});
    };
    DrawEngines(p, placed, jets);
    const Tone& hull = kOwn.hull;
    // Half of each stroke lies outside the parts. The first reaches 1.2 + 6.5 = 7.7 to the lower
    // right, the second 1 + 5.5 = 6.5 to the upper left, and the third covers 5 all round. That
    // leaves an edge of 2.7 in hull[0] on one side and of 1.5 in hull[4] on the other. In the
    // reverse order the wide strokes would hide the narrow ones.
    surround(1.2, 13, hull[0]);
    surround(-1, 11, hull[4]);
    lay("part-bow-rim");
    surround(0, 10, hull[1]);
    surround(0, 4, hull[0]);
    lay("part-bow");
    for (const Placed& each : placed) p.Use(Pictures::Find(each.picture).draw, each.x * kCell, each.y * kCell);
    // The first head goes to the corner of the part and the others are moved by their distance
    // from it, so the head's picture has to hold it at its first spot. Without heads the loop
    // doesn't run and heads[0] isn't read.
    for (const Placed& each : placed)
        for (const PartSpot& head : each.family->heads)
            Put(p, each.picture + "-head", each.x * kCell + head.x - each.family->heads[0].x,
                each.y * kCell + head.y - each.family->heads[0].y);
}

// Warm on the upper edge and dark below, on what has been drawn and not around it.
void LightFromAbove(Pen& p, double width, double height) {
    // ATOP paints only where something has been drawn and keeps its opacity, so this needs a
    // picture with a transparent ground. The operator stays with the context, so OVER has to be
    // set again for whatever is drawn next.
    cairo_set_operator(p.cr, CAIRO_OPERATOR_ATOP);
    p.Rect(-kEngineReach, 0, width + kEngineReach, height,
           Lin({{0, "#fff1d6", .2}, {.35, "#fff1d6", .03}, {.5, kNight, .04}, {1, kNight, .62}}, {.35, 0, .6, 1}));
    cairo_set_operator(p.cr, CAIRO_OPERATOR_OVER);
}

// Moves the sky so that its point x, y comes to the upper left corner. With 2560 by 1440 of sky
// behind 1280 by 720, x may go up to 1280 and y up to 720 before a gap shows.
void Sky(Pen& p, const char* name, double x, double y) { Put(p, name, -x, -y); }

// Darker towards the edges and below, where the hint stands.
void Frame(Pen& p) { p.Rect(0, 0, kW, kH, Rad({{.5, kNight, 0}, {1, kNight, .6}}, {.5, .45, .75})); }

void HomeWorld(Pen& p) {
    Sky(p, "sky-01", 300, 200);
    Put(p, "planet-ocean-rise", 300, 390);
    Put(p, "sun-light", -260, -260);
    p.Open({.x = 260, .y = 90, .scale = 1.05, .rotate = -4});
    Draw(p, kCruiser, true);
    p.Shut();
    for (const auto& [x, y] : {std::pair{1010., 150.}, {1090., 215.}, {1000., 285.}})
        Put(p, "interceptor_natter_01", x, y, 1.4, -4);
}

void GasGiant(Pen& p) {
    Sky(p, "sky-04", 900, 500);
    Put(p, "planet-gas", 560, -160, 4.4);
    for (int i = 0;
         const char* rock : {"asteroid-1", "asteroid-3", "asteroid-2", "asteroid-iron", "asteroid-1", "asteroid-2"}) {
        const double x = 60 + i * 190, y = 470 + 60 * std::sin(i * 2.1);
        Put(p, rock, x, y, .9 + .5 * (i % 3), i * 47);
        i++;
    }
    p.Open({.x = 60, .y = 120, .scale = .72, .rotate = -8});
    Draw(p, kCruiser, true);
    p.Shut();
}

void BlackHole(Pen& p) {
    Sky(p, "sky-07", 600, 300);
    Put(p, "black-hole", 640, -20, 2.6);
    for (const auto& [x, y, size] :
         {std::tuple{190., 380., 2.4}, {90., 270., 1.7}, {330., 500., 1.7}, {60., 520., 1.3}})
        Put(p, "interceptor_swordfish_01", x, y, size, -22);
}

void Battle(Pen& p) {
    Sky(p, "sky-09", 200, 500);
    Put(p, "planet-lava", -180, 330, 3.2);
    p.Open({.x = -130, .y = 130, .scale = .95});
    Draw(p, kCruiser, true);
    p.Shut();
    // The beams are tied to the cruiser's place and scale: (252 - 130) / (.95 * 32) is about 4 and
    // the same for 404 about 9, one row below the upper edges of the large vulcans at rows 3 and
    // 8. If the ship moves, these have to move along.
    for (const auto& [y, colour] : {std::pair{252., kTeal}, {404., kTeal}}) {
        // From wide to narrow the strokes add up to a glow, 1 - .95 * .88 * .65 = .46 in the
        // middle, under the white core.
        for (const auto& [width, alpha] : {std::pair{46., .05}, {24., .12}, {11., .35}})
            p.Line({{480, y}, {1010, y + 34}}, colour, width, alpha);
        p.Line({{480, y}, {1010, y + 34}}, "#ffffff", 3);
    }
    for (const auto& [frame, x, y, size] :
         {std::tuple{"blast-05", 930., 200., 1.3}, {"blast-07", 960., 350., 1.6}, {"blast-04", 1090., 280., 1.1}})
        Put(p, frame, x, y, size);
    for (const auto& [x, y] : {std::pair{1040., 120.}, {1120., 190.}, {1140., 480.}})
        Put(p, "interceptor_natter_01-foe", x, y, 1.5, 180);
}

void IceRing(Pen& p) {
    Sky(p, "sky-11", 500, 100);
    Put(p, "planet-ice", 120, 60, 1.7);
    Put(p, "planet-desert-rise", -80, 420);
    for (int i = 0; i < 5; i++) Put(p, "asteroid-ice", 620 + i * 120, 120 + 40 * (i % 2), .6 + .25 * (i % 3), i * 60);
    Put(p, "builder", 760, 260, 2.2, 6);
}

const Pictures voyages = [] {
    std::vector<Picture> pictures;
    // The place in this list makes the name, loading-1 to loading-5, so a scene put in between
    // renames those after it. The pointer is copied into the lambda, as the loop variable is gone
    // when the picture is drawn.
    for (int i = 1; void (*const draw)(Pen&) : {HomeWorld, GasGiant, BlackHole, Battle, IceRing})
        pictures.push_back(Picture("loading-" + std::to_string(i++), kW, kH,
                                   [=](Pen& p) {
                                       draw(p);
                                       Frame(p);
                                   })
                               .Density(1)
                               .Alone("jpg"));
    // Room for 24 by 18 cells, a rim of 16 and the bells aft: 70 + 768 + 16 = 854 wide. The pivot
    // is the middle of the cells, 454 / 854 = .53, and not that of the picture.
    constexpr double kRim = 16, kAft = kRim + kEngineReach, kLength = 24 * kCell, kWidth = kAft + kLength + kRim;
    pictures.push_back(Picture("title-ship", kWidth, 18 * kCell + 2 * kRim,
                               [=](Pen& p) {
                                   p.Open({.x = kAft, .y = kRim});
                                   Draw(p, kFlagship, false);
                                   LightFromAbove(p, kWidth - kAft, 18 * kCell);
                                   p.Shut();
                               })
                           .Pivot((kAft + kLength / 2) / kWidth, .5)
                           .Density(1.5)
                           .Alone());
    return Pictures(std::move(pictures));
}();

}  // namespace
