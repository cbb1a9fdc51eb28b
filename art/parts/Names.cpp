// Every part's picture under the names by which the game looks for it: on the ship, in lists and on the map.
//
//     parts_atk_cannon_lv3        on the ship, as large as its cells; -foe on an enemy's ship, -coat for paint
//     parts_mon_head-2            a monster's other skins are -2 and -3
//     parts_atk_cannon_lv3-head   what turns towards the target, about its pivot
//     icon_part_canon_03          in lists
//
// An enemy's ship is turned about and shown mirrored. Its pictures are lit from the other side, so that light still
// comes from the upper left.
#include <algorithm>
#include <cmath>

#include "parts/Recipes.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr double kShipDensity = 1.5, kFoeDensity = 1.25, kStationDensity = .75, kIconDensity = 2, kCoatDensity = 1;
constexpr double kBarrelReach = 56;  // beyond the cells, with the glow of the muzzle
constexpr double kJawReach = 24, kClawReach = 16;
constexpr int kSkins = 3;  // of monsters
constexpr double kListWidth = 100, kListHeight = 76;

// A ship is read by its pale parts: the bridge and what shoots. All others stand back, in darker and cooler armour.
struct Quiet {
    Palette own, foe;
};
constexpr Quiet kQuietInLists = [] {
    Quiet quiet{kOwn, kFoe};
    quiet.own.armour = {"#18263a", "#34475d", "#586c82", "#8a9dae", "#cbd8e1"};
    quiet.foe.armour = {"#140f18", "#2a2029", "#46363f", "#6c545e", "#c99f98"};
    return quiet;
}();
constexpr Quiet kQuietOnShip = [] {
    Quiet quiet{kOwn, kFoe};
    quiet.own.armour = {"#0e1828", "#1e2f43", "#33475d", "#5b7086", "#a4b6c4"};
    quiet.own.hull = {"#070f1a", "#111d2e", "#1c2c3f", "#31465b", "#66829a"};
    quiet.foe.armour = {"#0d0a10", "#1c151c", "#30242b", "#4e3b44", "#a07d78"};
    quiet.foe.hull = {"#11070c", "#29101a", "#451a27", "#662d39", "#a76a6a"};
    quiet.own.steel = quiet.foe.steel = {"#0d141e", "#222e3b", "#42515f", "#728290", "#bccad3"};
    return quiet;
}();

// A slot in which the paint lies; without paint it is pale.
void PaintSlots(Pen& p, const PartFamily& family) {
    const double height = family.height * kCell;
    for (const PartPatch& patch : {family.main, family.sub}) {
        if (patch.w <= 0) continue;
        const bool twin = std::abs(patch.y + patch.h / 2 - height / 2) > 1;
        for (int i = 0; i <= twin; i++)
            p.Rect(patch.x - .7, (i ? height - patch.y - patch.h : patch.y) - .7, patch.w + 1.4, patch.h + 1.4,
                   "#101c2c", 1, {.fillOpacity = .5});
    }
}

// Running lights tell the level, and caps on the corners tell it at first sight: none, two, four, in ever finer metal.
// Small ones keep a large ship from looking like a quilt.
void LevelCaps(Pen& p, const Grown& g, double width, double height, bool small) {
    constexpr const char* kMetals[] = {"steel", "trim", "brass"};
    constexpr double kRim = 2.5;
    const int stage = g.level - g.Tier();  // Each tier has a shape of its own.
    const double reach = small ? 10 : std::clamp(std::min(width, height) * .2, 12., 22.);
    const auto cap = [&](bool bow, int metal) {
        if (metal < 0) return;
        Twice(height, [&](const Fold& f) {
            const auto x = [&](double from) { return bow ? width - from : from; };
            p.Plate(f({{x(kRim), kRim}, {x(kRim + reach), kRim}, {x(kRim), kRim + reach}}), 1.6, kMetals[metal], 1.5);
        });
    };
    cap(true, (stage + 1) / 2 - 1);
    cap(false, stage / 2 - 1);
    LampRow(p, 10, height - 3.6, 5.6, 0, g.level, "light", 1.1);
}

const PartRecipe& RecipeOf(const PartFamily& family) {
    const auto found = PartRecipes::All().find(family.name);
    if (found == PartRecipes::All().end()) throw std::runtime_error("nobody draws " + family.name);
    if (found->second.head && family.heads.empty())
        throw std::runtime_error(family.name + " has a head, and the table of parts no place for it");
    return found->second;
}

class Family {
public:
    explicit Family(const PartFamily& family)
        : family(family),
          recipe(RecipeOf(family)),
          width(family.width * kCell),
          height(family.height * kCell),
          quiet(family.kind == GUILD_PARTS01 ||
                (family.HasCoat() && family.kind != Comandcenter && family.weapon.fire == PartFire::Never)) {}

    void AddTo(std::vector<Picture>& pictures) const {
        for (int look = 1; look <= family.Looks(); look++) {
            AddShip(pictures, family.Template(look), Grow(look));
            if (family.Alive())
                for (int skin = 2; skin <= kSkins; skin++)
                    AddShip(pictures, family.name + "-" + std::to_string(skin), Grow(skin));
        }
        if (!family.icon.empty())
            for (int look = 1; look <= family.Icons(); look++) AddIcon(pictures, look);
    }

private:
    const PartFamily& family;
    const PartRecipe& recipe;
    double width, height;
    bool quiet;

    Pen::Recipe InOwnColours(const Pen::Recipe& draw) const {
        return quiet ? [draw](Pen& p) { p.Use(draw, kQuietOnShip.own, 0, false); } : draw;
    }
    Pen::Recipe OnEnemyShip(const Pen::Recipe& draw) const {
        return AsFoe(draw, width, quiet ? kQuietOnShip.foe : kFoe);
    }

    Grown Grow(int look) const {
        return {look, family.Alive() ? 1 : std::max(family.Looks(), family.Icons()), double(family.width),
                double(family.height)};
    }

    Pen::Recipe Body(const Grown& g, bool smallCaps) const {
        return [=, this](Pen& p) {
            recipe.body(p, g);
            if (!family.paintedHead) PaintSlots(p, family);
            if (g.levels > 1) LevelCaps(p, g, width, height, smallCaps);
        };
    }
    Pen::Recipe Head(const Grown& g) const {
        return [this, g](Pen& p) {
            recipe.head(p, g);
            if (family.paintedHead) PaintSlots(p, family);
        };
    }

    void AddShip(std::vector<Picture>& pictures, const std::string& name, const Grown& g) const {
        const double density = width > 500 ? kStationDensity : family.HasCoat() ? kShipDensity : kFoeDensity;
        const auto add = [&](const std::string& title, const Pen::Recipe& draw, PartSpot pivot) {
            const double x = pivot.x / width, y = 1 - pivot.y / height;
            const auto variant = [&](const char* ending, const Pen::Recipe& recipe, double pixels) {
                pictures.push_back(
                    Picture(title + ending, width, height, recipe).Density(pixels).Pivot(x, y).Margin(kBarrelReach));
            };
            variant("", InOwnColours(draw), density);
            variant("-foe", OnEnemyShip(draw), std::min(density, kFoeDensity));
            if (family.HasCoat())
                variant(
                    "-coat", [draw](Pen& p) { p.Use(draw, kCoat, 0, false); }, kCoatDensity);
        };
        add(name, Body(g, quiet), {float(width / 2), float(height / 2)});
        if (recipe.head) add(name + "-head", Head(g), family.heads.front());
        if (recipe.arm)
            add(
                name + "-arm", [this, g](Pen& p) { recipe.arm(p, g); }, family.arm);
    }

    double LengthWithBarrels() const {
        if (!family.HasCoat()) return width;
        double length = recipe.arm ? width + kJawReach : width;
        for (const PartSpot& muzzle : family.weapon.muzzles) length = std::max<double>(length, muzzle.x);
        return length;
    }

    // The whole part, small enough for a list or as large as the map wants it. A monster's part has one icon for all
    // its levels, in the red skin that it has from level 3 on.
    void AddIcon(std::vector<Picture>& pictures, int look) const {
        const double claws = family.Alive() ? kClawReach : 0, length = LengthWithBarrels() + 2 * claws,
                     high = height + 2 * claws;
        const double scale = family.iconSize ? family.iconSize / std::max(width, height)
                                             : std::min({kListWidth / length, kListHeight / high, 1.});
        const double density = family.iconSize > 500 ? .4 : family.iconSize ? 1 : kIconDensity;
        const Grown g = Grow(family.Alive() ? kSkins : look);
        const auto add = [&](const std::string& name, const Palette& fleet) {
            const auto draw = [this, g, scale, claws, &fleet](Pen& p) {
                p.Use([&](Pen& q) { Whole(q, g); }, fleet, 0, false,
                      {.x = claws * scale, .y = claws * scale, .scale = scale});
            };
            pictures.push_back(Picture(name, length * scale, high * scale, draw)
                                   .Density(density)
                                   .Margin(family.iconSize > 500 ? 80 : 32));
        };
        add(family.Icon(look), quiet ? kQuietInLists.own : kOwn);
        if (!family.Alive()) add(family.Icon(look) + "-foe", quiet ? kQuietInLists.foe : kFoe);
    }

    void Whole(Pen& p, const Grown& g) const {
        Body(g, false)(p);
        for (const PartSpot& at : family.heads) p.Use(Head(g), at.x - family.heads[0].x, at.y - family.heads[0].y);
        if (!family.eye.empty())
            for (const PartSpot& at : family.weapon.muzzles)
                Show(p, family.eye + "-" + std::to_string(g.level), at.x, at.y);
        if (!recipe.arm) return;
        recipe.arm(p, g);
        cairo_save(p.cr);
        cairo_translate(p.cr, 0, height);
        cairo_scale(p.cr, 1, -1);
        recipe.arm(p, g);
        cairo_restore(p.cr);
    }
};

// The command centre as the map shows it: two shapes that take the ship's paint, above them the rest, and its coat.
void AddMapLayers(std::vector<Picture>& pictures) {
    const PartFamily& centre = PartFamilies().front();
    const double width = centre.width * kCell, height = centre.height * kCell;
    const auto patch = [=](Pen& p, const PartPatch& at) {
        for (const double y : {double(at.y), height - at.y - at.h})
            p.Rect(at.x - 1, y - 1, at.w + 2, at.h + 2, Lin({{0, "#ffffff"}, {1, "#d8dcdc"}}));
    };
    for (int look = 1; look <= centre.Looks(); look++) {
        const std::string name = std::string("icon_part_cc_") + (look < 10 ? "0" : "") + std::to_string(look) + "_0";
        const auto add = [&](const char* layer, const Pen::Recipe& draw) {
            pictures.push_back(Picture(name + layer, width, height, draw).Density(1));
        };
        add("1", [=, &centre](Pen& p) { patch(p, centre.main); });
        add("2", [=, &centre](Pen& p) { patch(p, centre.sub); });
        const Pen::Recipe top = [=, &centre](Pen& p) {
            Twice(height, [&](const Fold& f) { Engine(p, -22, f(32), 34, 19); });
            PartRecipes::All()
                .at(centre.name)
                .body(p, {look, centre.Looks(), double(centre.width), double(centre.height)});
            cairo_set_operator(p.cr, CAIRO_OPERATOR_DEST_OUT);
            for (const PartPatch& at : {centre.main, centre.sub})
                for (const double y : {double(at.y), height - at.y - at.h}) p.Rect(at.x, y, at.w, at.h, "#ffffff");
            cairo_set_operator(p.cr, CAIRO_OPERATOR_OVER);
        };
        add("3", top);
        add("3-foe", [top](Pen& p) { p.Use(top, kFoe, 0, false); });
        add("3-coat", [top](Pen& p) { p.Use(top, kCoat, 0, false); });
    }
}

std::vector<Picture> AllParts() {
    std::vector<Picture> pictures;
    static std::vector<Family> families;
    for (const PartFamily& family : PartFamilies()) families.emplace_back(family);
    for (const Family& family : families) family.AddTo(pictures);
    AddMapLayers(pictures);
    return pictures;
}

}  // namespace

void RegisterParts() { static const Pictures parts(AllParts()); }
