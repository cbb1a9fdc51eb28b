// Ship parts are too many to lay out by hand: their templates are made from the part table.
//
//     Prefabs/Parts/parts_atk_cannon_lv3                  the part on a ship
//     Prefabs/Parts2D/parts2d_parts_atk_cannon_lv3        the same in a flat picture of a ship; with "_broken" a wreck
//
// A part's picture hangs below the child tagged PARTIMG: a skirt that runs into those of its neighbours, the body, its
// paint, and what turns. Each picture has a twin for enemies, called the same with "-foe", where colours differ.
#include <cmath>

#include "engine/drawing/Sprite.h"
#include "engine/templates/Templates.h"
#include "resources/TemplateText.h"
#include "shared/PartKinds.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"

namespace {

// The part table measures in picture units of 32 to a cell. On ships these are divided by 32, as a
// cell is 1 in the world; flat pictures multiply them by 100 / 32 = 3.125.
constexpr float kCell = 32, kFlatCell = 100;  // units of a cell, on ships and in flat pictures
constexpr const char* kPartsFolder = "Prefabs/Parts/";
// The start of the file name belongs to the prefix, so that what follows it is the same part name
// as on ships.
constexpr const char* kFlatFolder = "Prefabs/Parts2D/parts2d_";
constexpr const char* kMissileFolder = "Prefabs/Missile/";
constexpr const char *kWreckColour = "#6A6670", *kUnseen = "#FFFFFF00";

// Pairs such as places and sizes are written as two numbers with a space between.
std::string Numbers(float x, float y) { return Join(x, ' ', y); }

// The places of a part's patches: one, or one on each side of its axis.
std::vector<PartPatch> Twins(const PartFamily& family, const PartPatch& patch) {
    // A patch without width means that the family has none, and yields an empty list.
    if (patch.w <= 0) return {};
    const PartPatch below{patch.x, static_cast<float>(family.height) * kCell - patch.y - patch.h, patch.w, patch.h};
    // A patch that is its own mirror image must not be laid down twice. In a part 2 cells high (64
    // units), a patch at y 27 and 10 high mirrors to 64 - 27 - 10 = 27 and stays single; one at y
    // 8 mirrors to 46 and gets a twin. Less than 2 units of difference counts as centred.
    if (std::abs(below.y - patch.y) < 2) return {patch};
    return {patch, below};
}

// A body takes the main colour of a paint, and what stands on it the secondary one.
const char* CoatTag(bool body) { return body ? "coat_main" : "coat_sub"; }

// Monsters change the colour of all their pictures as they grow.
Element OwnPicture(const PartFamily& family, const char* component, const std::string& picture) {
    // Everything else needs just the sprite. A monster's element also carries the list of its
    // three stages: for "x" that is "x, x-2, x-3", so pictures with these endings must exist for
    // each monster.
    if (!family.Alive()) return Element(component).Set("sprite", picture);
    Element element(component, {"MonsterImgChangeObject"});
    return element.Set("sprite", picture).Fill("spriteMonster", Join(picture, ", ", picture, "-2, ", picture, "-3"));
}

// Builds the text of a list field: 3 times "1" gives "1, 1, 1", and a count of 0 gives an empty
// text.
std::string Repeated(int count, const std::string& value) {
    std::string list;
    for (int i = 0; i < count; ++i) list += (i ? ", " : "") + value;
    return list;
}

// Damage is drawn over the darkened body, a hole for every few cells.
struct Hole {
    // The place is in picture units from the upper left corner with y downwards, and `size` is a
    // scale. Both kinds of template convert it with their own At.
    float x, y, size;
    std::string sprite;
};
// The holes follow from the family alone, without chance, so a wreck on a ship and its flat
// picture show the same damage.
std::vector<Hole> HolesOf(const PartFamily& family) {
    constexpr int kCellsToHole = 7, kPictures = 4;
    // The whole division rounds down and the 1 guarantees a hole for the smallest part: 2 x 2
    // cells give 1 + 4 / 7 = 1, and 4 x 3 cells give 1 + 12 / 7 = 2.
    const int count = 1 + family.width * family.height / kCellsToHole;
    const float width = static_cast<float>(family.width), height = static_cast<float>(family.height);
    std::vector<Hole> holes;
    for (int i = 0; i < count; ++i) {
        // `along` spaces the holes evenly over the longer side. `across` jumps in steps of 5
        // modulo 7, so neighbours lie far apart and none touches an edge: it runs 1/8, 6/8, 4/8,
        // 2/8 and so on.
        const float along = (static_cast<float>(i) + 0.5f) / static_cast<float>(count),
                    across = static_cast<float>(i * 5 % 7 + 1) / 8;
        const bool wide = width >= height;
        // For 4 x 3 cells the two holes land at 32, 12 and 96, 72. The sizes go round 0.7, 0.85
        // and 1, and the family's kind shifts which of the four pictures comes first, so that
        // parts differ.
        holes.push_back({(wide ? along : across) * width * kCell, (wide ? across : along) * height * kCell,
                         0.7f + 0.15f * static_cast<float>(i % 3),
                         "part-wreck-" + std::to_string(1 + (family.kind + i) % kPictures)});
    }
    return holes;
}

// On a ship
class ShipPart {
public:
    // `look` is what FindPartFamily read from the name; it selects the picture, while all measures
    // come from the family. The family is kept by reference and has to outlive this object.
    ShipPart(const PartFamily& family, int look) : family(family), picture(family.Template(look)) {}

    // The root carries the controller and its fields, and below it hang the pictures and the two
    // grids. Both grids have order 9, which puts the red one above guns, arms and glow, whose
    // orders on TOP_PART_LIVE go no higher than 2.
    std::string Text() {
        Element root(family.controller, {"PartsMoveAndReOder", "ClipPlayer"});
        FillController(root);
        FillWeapon(root);
        return root.Add(Pictures())
            .Add(Grid("GRIDBOX", "etc_parts_move_grid_01", "SELECT_PARTS_TOP", 9))
            .Add(Grid("REDGRIDBOX", "part-taken", "TOP_PART_LIVE", 9))
            .Text();
    }

private:
    const PartFamily& family;
    std::string picture;

    // Whoever hides the wreck and the cells finds them only while they are shown.
    static const char* ShownAtFirst() { return ComponentKind::Find("PartsMoveAndReOder") ? "true" : "false"; }

    void FillController(Element& root) const {
        // Names the clip file that MakeClips in PartClips.cpp answers for this family; the two
        // have to agree on "Parts/" and the family's name.
        root.Set("clips", "Parts/" + family.name);
        root.Fill("kind_parts", std::to_string(family.kind)).Fill("costumeLevel", "1");
        root.Fill("partsSizeX", std::to_string(family.width)).Fill("partsSizeY", std::to_string(family.height));
        // One "1" for each cell: a part of 2 x 3 cells gets six.
        root.Fill("listPartsGrid", Repeated(family.width * family.height, "1"));
        // These are names of children that AddHeads and AddEyes create, so a name changed there
        // has to be changed here too. Parts with neither a laser nor eyes get an empty list.
        root.Set("arrObjTemp", family.kind == ATK_laser ? "Charge"
                               : family.eye.empty()     ? ""
                                                        : "Flash, Eye1, Eye2, Eye3");
        root.Set("effBomb", family.Alive() ? "Effects/Burst/Wrecks/Monster" : "Effects/Burst/Wrecks/Machine");
        // The explosion grows with the side of a square of equal area: 4 x 4 cells give 4, and 2 x
        // 8 cells give 4 as well.
        root.Set("fBombScale", Join(std::sqrt(family.width * family.height)));
        root.Set("bAbleBombFlipX", "true").Set("bAbleBombFlipY", "true");
        // This is no path but the name of the child that Pictures adds for this kind. FillWeapon
        // runs later and would overwrite the field if the kind had muzzles.
        if (family.kind == DEF_nightingale) root.Set("effFireStart", "Pulse");
    }

    // The flashes of a weapon are called after its missile: Effects/Muzzles/LaserStart is that of LaserMissile. Each
    // has a start; only some have the other three.
    void FillWeapon(Element& root) const {
        const PartWeapon& weapon = family.weapon;
        // Without muzzles all fields of the weapon stay unset.
        if (weapon.muzzles.empty()) return;
        // Each muzzle has its own entry, though all pauses of a family are equal.
        root.Set("arrShooterDelayTime", Repeated(static_cast<int>(weapon.muzzles.size()), Join(weapon.pause)));
        const std::string missile = FindMissileKind(weapon.missile).name;
        root.Set("missile", kMissileFolder + missile);
        if (family.kind == ATK_tron) root.Set("objIc", "Prefabs/Interceptor/itct_tron");
        // Cuts the ending off: "LaserMissile" leaves "Laser". If the ending is not there, rfind
        // gives npos and substr keeps the whole name.
        const std::string flashes = "Muzzles/" + missile.substr(0, missile.rfind("Missile"));
        root.Set("effFireStart", "Effects/Burst/" + flashes + "Start");
        // The test asks for the plain effect, while the field gets the same name below
        // "Effects/Burst/". A field whose effect does not exist is left out rather than set to a
        // path that leads nowhere.
        for (const auto& [field, ending] :
             {std::pair{"effReady", "Ready"}, {"effFireIng", "Hold"}, {"effFireEnd", "End"}})
            if (Templates::Exists("Effects/" + flashes + ending)) root.Set(field, "Effects/Burst/" + flashes + ending);
    }

    // Monsters and what floats on the map by itself have no hull plate below them.
    bool HasSkirt() const { return !family.Alive() && family.kind < FirstColony; }

    // The tower of the command centre overtops the neighbours and their paint.
    int BodyOrder() const { return family.kind == Comandcenter ? 2 : 0; }

    // In the world, from the middle of the picture.
    std::string At(float x, float y) const {
        // Table places count from the upper left corner with y downwards, the world from the
        // middle with y upwards. On a part of 2 x 2 cells the corner 0, 0 becomes -1, 1 and the
        // middle 32, 32 becomes 0, 0.
        return Numbers((x - static_cast<float>(family.width) * kCell / 2) / kCell,
                       (static_cast<float>(family.height) * kCell / 2 - y) / kCell);
    }
    // Counted in cells, because a cell is 1 in the world.
    std::string Size(float more = 0) const {
        return Numbers(static_cast<float>(family.width) + more, static_cast<float>(family.height) + more);
    }

    // Order 0 is not written, so a sprite without the attribute and one with order 0 are the same
    // here.
    static Element Sprite(const std::string& sprite, const char* layer, int order = 0) {
        Element element("SpriteRenderer");
        element.Set("sprite", sprite).Set("layer", layer);
        if (order) element.Set("order", std::to_string(order));
        return element;
    }

    // Builds all that is seen of the part, from the plate below to the wreck. Live and broken
    // pictures lie side by side on layers of their own, so that one set can be swapped for the
    // other.
    Element Pictures() const {
        Element image;
        // A part of odd size has no cell border at its middle. Its picture is therefore moved by
        // half a cell, so that 3 x 2 cells stand at 0.5, 0.
        image.Set("name", "Picture").Set("at", Numbers(family.width % 2 ? 0.5f : 0, family.height % 2 ? 0.5f : 0));
        if (HasSkirt()) {
            // On BOTTOM_PART the orders build up from the shadow at -5 over jet (-4) and engine
            // (-3) to rim (-2) and skirt (-1). The plate thus covers the inner end of the engines.
            image.Add(Sprite("part-shadow", "BOTTOM_PART", -5).Set("size", Size()));
            AddEngines(image);
            for (int order = -2; const char* sprite : {"part-rim", "part-skirt"})
                image.Add(Sprite(sprite, "BOTTOM_PART", order++).Set("size", Size()));
        }
        image.Add(OwnPicture(family, "SpriteRenderer", picture)
                      .Set("name", "Body")
                      .Set("layer", "MAIN_PART_LIVE")
                      .Set("order", std::to_string(BodyOrder())));
        // Coat and body share one order, and paint lies one above. For the command centre that
        // makes 2 and 3, against a neighbour's 0 and 1.
        if (family.HasCoat()) image.Add(Coat(picture, "MAIN_PART_LIVE", BodyOrder()));
        // The place 0, 0 tells AddPaint that the patches belong to the body. Families with a
        // painted head get them in AddHeads instead, never in both places.
        if (!family.paintedHead) AddPaint(image, {0, 0}, "MAIN_PART_LIVE");
        AddHeads(image);
        if (family.arm.x > 0) AddBrokenArms(image);
        if (!family.eye.empty()) AddEyes(image);
        if (family.kind == IC_hangar || family.kind == MON_IC_hangar)
            image.Add(Element()
                          .Set("name", "Launch")
                          .Set("tag", "HANGAR")
                          .Set("at", Numbers(static_cast<float>(family.width) / 2, 0)));
        // An empty renderer: no sprite is given here, only the place, size and order at which an
        // emblem will appear.
        if (family.kind == GUILD_PARTS01)
            image.Add(Element("SpriteRenderer")
                          .Set("name", "spGuildMark")
                          .Set("layer", "MAIN_PART_LIVE")
                          .Set("order", "2")
                          .Set("size", "3.6 3.6"));
        // FillController refers to this child by its name. It must not play by itself when the
        // part appears, hence `playOnEnable`.
        if (family.kind == DEF_nightingale)
            image.Add(
                Element("EffectAnimation")
                    .Set("name", "Pulse")
                    .Add(Element("ParticleSystem").Set("effect", "Muzzles/HealerPulse").Set("playOnEnable", "false")));
        AddWreck(image);
        // It turns and mirrors about the part's own place.
        return Element().Set("name", "Pictures").Set("tag", "PARTIMG").Add(image);
    }

    // Large parts have room for engines. They burn where nothing stands behind them.
    void AddEngines(Element& image) const {
        constexpr int kCellsForEngines = 16;
        // Counts cells, not sides: 4 x 4 and 2 x 8 both just qualify.
        if (family.width * family.height < kCellsForEngines) return;
        // One engine for every two cells of height, but never more than three: a height of 4 gives
        // 2, and a height of 8 gives 3 instead of 4.
        const int count = std::clamp(family.height / 2, 1, 3);
        for (int i = 0; i < count; ++i) {
            // Each engine takes the middle of its equal share of the left edge. With two on a
            // height of 4 cells the shares are 0.25 and 0.75, which At turns into 1 and -1 above
            // and below the axis.
            const float share = (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
            Element engine;
            engine.Set("name", "Engine")
                .Set("tag", "ENGINE")
                .Set("at", At(0, share * static_cast<float>(family.height) * kCell));
            engine.Add(Element("ParticleSystem")
                           .Set("effect", "EngineJet")
                           .Set("layer", "BOTTOM_PART")
                           .Set("order", "-4")
                           .Set("at", "-1.66 0"));
            image.Add(engine.Add(Sprite("part-engine", "BOTTOM_PART", -3)));
        }
    }

    // The armour of a picture once more, unseen until the ship is painted.
    Element Coat(const std::string& of, const char* layer, int order = 0) const {
        // A picture "x" needs an armour picture "x-coat". Comparing names tells body from
        // attachment: only the body's own picture gets the main tag, while heads and arms get the
        // secondary one.
        return Sprite(of + "-coat", layer, order).Set("tag", CoatTag(of == picture)).Set("colour", kUnseen);
    }

    // `from` is where the element that takes them stands on the part.
    void AddPaint(Element& to, PartSpot from, const char* layer) const {
        // Lays the patches of both colours, with their mirrored twins, and tags them so that a
        // paint can find them.
        for (const bool main : {true, false})
            for (const PartPatch& patch : Twins(family, main ? family.main : family.sub)) {
                // The middle of the patch, seen from `from`, with y already turned upwards.
                const float x = patch.x + patch.w / 2 - from.x, y = from.y - patch.y - patch.h / 2;
                const PartSpot middle{static_cast<float>(family.width) * kCell / 2,
                                      static_cast<float>(family.height) * kCell / 2};
                // A `from` with x above 0 is the axis of a head, so an axis must not lie on the
                // left edge of the part. On a head the offset from the axis is all that is needed;
                // on the body the middle of the part has to be taken into account. With 2 x 2
                // cells and a patch whose middle is at 16, 16, the body gives -0.5, 0.5, and so
                // does a head whose axis is at 32, 32.
                const bool onHead = from.x > 0;
                to.Add(
                    Sprite("part-paint", layer, BodyOrder() + 1)
                        .Set("tag", main ? "color_main" : "color_sub")
                        .Set("size", Numbers(patch.w / kCell, patch.h / kCell))
                        .Set("at", Numbers((onHead ? x : x - middle.x) / kCell, (onHead ? y : y + middle.y) / kCell)));
            }
    }

    // What turns takes its muzzles along; others stand on the part itself.
    void AddHeads(Element& image) const {
        // For each axis this makes a "Turret" that stands on it and a gun below that. Whatever is
        // to turn with the gun, such as coat, paint, arms, muzzles and glow, is added to the gun
        // and placed relative to the axis.
        const std::vector<PartSpot>& muzzles = family.weapon.muzzles;
        for (size_t i = 0; i < family.heads.size(); ++i) {
            const PartSpot& axis = family.heads[i];
            Element head;
            head.Set("name", "Turret").Set("tag", "WEAPONE").Set("at", At(axis.x, axis.y));
            Element gun("SpriteRenderer");
            // The tracks in PartClips.cpp aim at "Gun1", "Gun2" and so on, counted from 1 in the
            // order of the heads. With another name a gun would miss its recoil.
            gun.Set("name", "Gun" + std::to_string(i + 1))
                .Set("sprite", picture + "-head")
                .Set("layer", "TOP_PART_LIVE");
            if (family.HasCoat()) gun.Add(Coat(picture + "-head", "TOP_PART_LIVE"));
            if (family.paintedHead) AddPaint(gun, axis, "TOP_PART_LIVE");
            if (family.arm.x > 0) AddArms(gun, axis);
            // A single head takes all muzzles. With several, each takes the one of its own number,
            // so the table must list muzzles in the order of the heads; further ones would be left
            // out.
            for (size_t k = 0; k < muzzles.size(); ++k)
                if (family.heads.size() == 1 || k == i)
                    gun.Add(
                        Muzzle().Set("at", Numbers((muzzles[k].x - axis.x) / kCell, (axis.y - muzzles[k].y) / kCell)));
            // The glow waits at scale 0 and is reached through `arrObjTemp`. It sits on the axis
            // in front of the first muzzle, so a laser has to have one.
            if (family.kind == ATK_laser)
                gun.Add(Sprite("glow-teal", "TOP_PART_LIVE", 2)
                            .Set("size", "0.6 0.6")
                            .Set("name", "Charge")
                            .Set("at", Numbers((muzzles[0].x - axis.x) / kCell, 0))
                            .Set("scale", "0"));
            image.Add(head.Add(gun));
        }
        // Without heads nothing would carry the muzzles, so they get an element of their own.
        if (family.heads.empty() && !muzzles.empty()) image.Add(FixedMuzzles());
    }

    // The muzzles stand still, at places counted from the middle of the picture rather than from
    // an axis.
    Element FixedMuzzles() const {
        constexpr float kRocketFanDegreesPerCell = 22;
        const float axis = static_cast<float>(family.height) * kCell / 2;
        Element all;
        all.Set("name", "Muzzles");
        for (const PartSpot& spot : family.weapon.muzzles) {
            // Parasites start on the layer of their muzzle's renderer, which shows nothing itself.
            const bool hatches = family.kind == MON_parasitic || family.kind == MON_large_parasitic;
            Element muzzle = hatches
                                 ? Element("Shooter", {"SpriteRenderer"}).Set("name", "Muzzle").Set("layer", "TOP_PART")
                                 : Muzzle();
            // Spreads the launchers like a fan about the part's axis. With a height of 2 cells the
            // axis is at 32: a muzzle at y 16 turns by 0.5 * 22 = 11 degrees, one at 48 by -11,
            // and one on the axis not at all.
            if (family.kind == ATK_guidemissile)
                muzzle.Set("turn", Join((axis - spot.y) / kCell * kRocketFanDegreesPerCell));
            all.Add(muzzle.Set("at", At(spot.x, spot.y)));
        }
        return all;
    }
    static Element Muzzle() { return Element("Shooter").Set("name", "Muzzle"); }

    // The table holds one arm only. The lower one is the same picture flipped, at the same
    // distance on the other side of the gun's axis.
    void AddArms(Element& gun, PartSpot axis) const {
        const float x = (family.arm.x - axis.x) / kCell, y = (axis.y - family.arm.y) / kCell;
        for (const bool up : {true, false}) {
            const char* flip = up ? "false" : "true";
            Element arm = Sprite(picture + "-arm", "TOP_PART_LIVE", 1);
            arm.Set("name", up ? "upWeapone" : "downWeapone").Set("at", Numbers(x, up ? y : -y)).Set("flipY", flip);
            // The coat is flipped along with its arm, or it would not cover the lower one.
            gun.Add(arm.Add(Coat(picture + "-arm", "TOP_PART_LIVE", 1).Set("flipY", flip)));
        }
    }
    // They drift beside the wreck.
    void AddBrokenArms(Element& image) const {
        // These are separate copies with fixed places and turns, on a layer for wrecks; the live
        // arms hang below the gun.
        for (const bool up : {true, false})
            image.Add(Sprite(picture + "-arm", "TOP_PART_BROKEN")
                          .Set("name", up ? "upWeapone" : "downWeapone")
                          .Set("flipY", up ? "false" : "true")
                          .Set("colour", kWreckColour)
                          .Set("turn", up ? "24" : "-31")
                          .Set("at", up ? "3.59 0.97" : "2.52 -1.66")
                          .Set("active", ShownAtFirst()));
    }

    // Three rest; the one that flashes takes the place of one of them.
    void AddEyes(Element& image) const {
        // The muzzles serve as the places of the eyes. FillController names three eyes, so such a
        // family needs three muzzles, and at least one for the flash below.
        const std::vector<PartSpot>& places = family.weapon.muzzles;
        for (size_t i = 0; i < places.size(); ++i)
            image.Add(OwnPicture(family, "SpriteRenderer", family.eye)
                          .Set("name", "Eye" + std::to_string(i + 1))
                          .Set("layer", "TOP_PART_LIVE")
                          .Set("at", At(places[i].x, places[i].y)));
        // Starts at the first eye and one order below it, so the resting eye hides it until it is
        // moved or the eye goes away.
        image.Add(OwnPicture(family, "SpriteRenderer", family.eye + "-flash")
                      .Set("name", "Flash")
                      .Set("layer", "TOP_PART_LIVE")
                      .Set("order", "-1")
                      .Set("at", At(places[0].x, places[0].y)));
    }

    // The wreck is the part's own picture, darkened and partly greyed, with the holes one order
    // above it. All of it begins in the state that ShownAtFirst gives.
    void AddWreck(Element& image) const {
        image.Add(OwnPicture(family, "SpriteRenderer", picture)
                      .Set("name", "Wreck")
                      .Set("layer", "MAIN_PART_BROKEN")
                      .Set("colour", kWreckColour)
                      .Set("grey", "0.4")
                      .Set("active", ShownAtFirst()));
        for (const Hole& hole : HolesOf(family))
            image.Add(Sprite(hole.sprite, "MAIN_PART_BROKEN", 1)
                          .Set("at", At(hole.x, hole.y))
                          .Set("scale", Join(hole.size))
                          .Set("active", ShownAtFirst()));
    }

    // The cells that a part takes, while it is moved.
    Element Grid(const char* tag, const char* sprite, const char* layer, int order) const {
        // One tiled sprite over all cells, moved by the same half cell as the pictures so that
        // both cover each other. `tag` also serves as the name.
        Element grid;
        grid.Set("name", tag)
            .Set("tag", tag)
            .Set("at", Numbers(family.width % 2 ? 0.5f : 0, family.height % 2 ? 0.5f : 0));
        grid.Set("active", ShownAtFirst());
        return grid.Add(Sprite(sprite, layer, order).Set("size", Size()));
    }
};

// In flat pictures of ships
class FlatPart {
public:
    // `broken` chooses between two templates: here a wreck is a picture of its own, whereas a ship
    // part holds both states.
    FlatPart(const PartFamily& family, int look, bool broken)
        : family(family), picture(family.Template(look)), broken(broken) {}

    // None of these pictures has a layer or an order, so the sequence in which they are added is
    // all that ranks them: plate, body, then holes or paint and heads, and the facts last.
    std::string Text() const {
        Element root("PartsController2DIcon", {"Rect"});
        root.Set("size", Size())
            .Fill("partsSizeX", std::to_string(family.width))
            .Fill("partsSizeY", std::to_string(family.height));
        root.Fill("listShine", "");
        // The same condition as HasSkirt on ships. Rim and skirt get their size in units of 32 and
        // are then scaled by 3.125: two cells are 64 * 3.125 = 200 wide, just as Size would say.
        if (family.kind < FirstColony && !family.Alive())
            for (const char* sprite : {"part-rim", "part-skirt"})
                root.Add(Picture("listBottomImg", sprite)
                             .Set("size", Numbers(static_cast<float>(family.width) * kCell,
                                                  static_cast<float>(family.height) * kCell))
                             .Set("at", Centre())
                             .Set("scale", Join(kFlatCell / kCell)));
        root.Add(Body());
        // A wreck shows holes only. Guns, arms, eyes, coat and paint are left out.
        if (broken) AddHoles(root);
        else AddPaintAndHeads(root);
        AddFacts(root);
        return root.Text();
    }

private:
    const PartFamily& family;
    std::string picture;
    bool broken;

    // Counted in 100 units to a cell, where the method of the same name on ships counts cells.
    std::string Size() const {
        return Numbers(static_cast<float>(family.width) * kFlatCell, static_cast<float>(family.height) * kFlatCell);
    }
    // A part of odd size reaches half a cell further to the right and upwards.
    std::string Centre(float x = 0, float y = 0) const {
        // A part of 3 x 2 cells has its middle at 50, 0. Offsets are added in flat units with y
        // upwards.
        return Numbers((family.width % 2 ? kFlatCell / 2 : 0) + x, (family.height % 2 ? kFlatCell / 2 : 0) + y);
    }
    // Does what At does on ships, but ends in flat units: on 2 x 2 cells the spot 16, 16 becomes
    // -50, 50. Centre then adds the half cell for odd sizes.
    std::string At(float x, float y) const {
        constexpr float scale = kFlatCell / kCell;
        return Centre((x - static_cast<float>(family.width) * kCell / 2) * scale,
                      (static_cast<float>(family.height) * kCell / 2 - y) * scale);
    }

    // Several pictures bear the same name, which is that of the list they belong to. None takes
    // touches, so these reach what lies behind the part.
    static Element Picture(const char* list, const std::string& sprite) {
        return Element("Image").Set("name", list).Set("sprite", sprite).Set("touchable", "false");
    }

    // Made through OwnPicture rather than Picture, so that monsters keep their stages; name and
    // touch setting therefore have to be repeated here.
    Element Body() const {
        Element body = OwnPicture(family, "Image", picture);
        body.Set("name", "listMainImg").Set("touchable", "false").Set("size", Size()).Set("at", Centre());
        if (broken) body.Set("colour", kWreckColour);
        return body;
    }
    void AddHoles(Element& root) const {
        for (const Hole& hole : HolesOf(family)) {
            // A hole of scale 1 is two cells wide, which is 200 units; the smallest scale of 0.7
            // gives 140.
            const float side = 2 * kFlatCell * hole.size;
            root.Add(Picture("listTopImg", hole.sprite).Set("size", Numbers(side, side)).Set("at", At(hole.x, hole.y)));
        }
    }
    // Paint goes on before the heads if it belongs to the body and after them if it belongs to the
    // head, as only the sequence decides what covers what.
    void AddPaintAndHeads(Element& root) const {
        AddCoat(root, "listMainImg", picture, Centre());
        if (!family.paintedHead) AddPaint(root, "listMainImg");
        for (const PartSpot& axis : family.heads) {
            // A head's picture is drawn as large as the whole part, so the first one lies exactly
            // at the centre and the others are moved by their distance from it. With axes at y 16
            // and 48, the second stands (16 - 48) * 3.125 = -100, one cell lower.
            const std::string at = Centre((axis.x - family.heads[0].x) * kFlatCell / kCell,
                                          (family.heads[0].y - axis.y) * kFlatCell / kCell);
            root.Add(Picture("listTopImg", picture + "-head").Set("size", Size()).Set("at", at));
            AddCoat(root, "listTopImg", picture + "-head", at);
        }
        if (family.paintedHead) AddPaint(root, "listTopImg");
        // The arm's picture also spans the whole part, so a scale of -1 in height is enough to put
        // the second arm on the other side.
        if (family.arm.x > 0)
            for (const char* side : {"1 1", "1 -1"}) {
                root.Add(
                    Picture("listTopImg", picture + "-arm").Set("size", Size()).Set("at", Centre()).Set("scale", side));
                AddCoat(root, "listTopImg", picture + "-arm", Centre(), side);
            }
        if (!family.eye.empty()) AddEyes(root);
    }
    // Follows the rule for tags on ships: the coat of the body is main, those of heads and arms
    // are secondary. `at` and `scale` have to be those of the picture it covers.
    void AddCoat(Element& root, const char* list, const std::string& of, const std::string& at,
                 const char* scale = "1 1") const {
        if (!family.HasCoat()) return;
        root.Add(Picture(list, of + "-coat")
                     .Set("tag", CoatTag(of == picture))
                     .Set("colour", kUnseen)
                     .Set("size", Size())
                     .Set("at", at)
                     .Set("scale", scale));
    }
    void AddEyes(Element& root) const {
        const ::Sprite* eye = Sprites::Find(family.eye);
        // Eyes keep their own size, scaled from 32 to 100 units a cell: 16 units become 50. A
        // sprite that is not found gives size 0, so nothing is read through a null pointer.
        const Vec2 size = eye ? eye->size * (kFlatCell / kCell) : Vec2(0);
        for (const PartSpot& place : family.weapon.muzzles)
            root.Add(OwnPicture(family, "Image", family.eye)
                         .Set("name", "listTopImg")
                         .Set("touchable", "false")
                         .Set("size", Numbers(size.x, size.y))
                         .Set("at", At(place.x, place.y)));
    }
    // Heads are siblings here, not parents. Patches are therefore placed from the corner of the
    // part in either case, and only the list differs.
    void AddPaint(Element& root, const char* list) const {
        for (const bool main : {true, false})
            for (const PartPatch& patch : Twins(family, main ? family.main : family.sub))
                root.Add(Picture(list, "part-paint")
                             .Set("tag", main ? "color_main" : "color_sub")
                             .Set("at", At(patch.x + patch.w / 2, patch.y + patch.h / 2))
                             .Set("size", Numbers(patch.w * kFlatCell / kCell, patch.h * kFlatCell / kCell)));
    }

    // What some screens tell about a part: its level, its equipment, what is left of it.
    void AddFacts(Element& root) const {
        // Everything added here starts inactive, so a plain picture of a ship shows none of it.
        // The screens reach these elements by the names and tags given here.
        constexpr float kSlot = 48, kGap = 4, kLevelHeight = 80;
        // This is 34 units above the lower edge: a height of 2 cells gives 34 - 100 = -66. The
        // level hangs 24 below that row at -90, and the equipment box lies one slot above it at
        // -18.
        const float bottomRow = 34 - static_cast<float>(family.height) * kFlatCell / 2;  // leaves the part to be seen
        root.Add(Picture("imgGrid", "etc_parts_move_grid_01")
                     .Set("colour", "#FFFFFF59")
                     .Set("size", Size())
                     .Set("at", Centre())
                     .Set("active", "false"));
        root.Add(Element("Label")
                     .Set("name", "txtLv")
                     .Set("font", family.height > 2 ? "70" : "54")
                     .Set("align", "centre")
                     .Set("condensed", "true")
                     .Set("outline", "8")
                     .Set("wrap", "false")
                     .Set("size", Numbers(240, kLevelHeight))
                     .Set("pivot", "0.5 0.2")  // at the lower edge of its letters
                     .Set("at", Centre(0, bottomRow - kLevelHeight * 0.3f))
                     .Set("active", "false"));
        // The box is exactly as wide as its three slots and the two gaps between them: 3 * 48 + 2
        // * 4 = 152.
        Element box("Object", {"Rect"});
        box.Set("name", "objEquipBox")
            .Set("tag", "EQUIPBOX")
            .Set("size", Numbers(3 * kSlot + 2 * kGap, kSlot))
            .Set("at", Centre(0, bottomRow + kSlot))
            .Set("active", "false");
        // Counting starts at 1 because the number goes into names and tags. The middle slot stands
        // at 0 and the outer ones at -52 and 52.
        for (int i = 1; i <= 3; ++i) {
            const std::string number = std::to_string(i);
            Element slot("Image");
            slot.Set("name", "objEquipSlot" + number)
                .Set("tag", "EQUIPSLOT" + number)
                .Set("sprite", "slot")
                .Set("touchable", "false");
            slot.Set("size", Numbers(kSlot, kSlot)).Set("at", Numbers(static_cast<float>(i - 2) * (kSlot + kGap), 0));
            // 6 units smaller than the slot, which leaves a margin of 3 on each side.
            slot.Add(Picture(("imgSlot" + number).c_str(), "white")
                         .Set("tag", "EQUIP" + number)
                         .Set("size", Numbers(kSlot - 6, kSlot - 6))
                         .Set("active", "false"));
            slot.Add(Picture(("imgRank" + number).c_str(), "white")
                         .Set("tag", "EQUIPRANK" + number)
                         .Set("size", "22 22")
                         .Set("at", "14 14")
                         .Set("active", "false"));
            box.Add(slot);
        }
        root.Add(box);
        // As large as the part's width and the room between the bar and the level allow. Long numbers shrink.
        constexpr float kFontPerWidth = 0.38f, kLargestHpFont = 130, kHpFontOfFlatPart = 80;
        const float width = static_cast<float>(family.width) * kFlatCell;
        // A tall part 2 cells wide gets 200 * 0.38 = 76, while 4 cells would give 152 and are held
        // at 130. Parts up to 2 cells high use 80 whatever their width.
        const float hpFont = family.height > 2 ? std::min(width * kFontPerWidth, kLargestHpFont) : kHpFontOfFlatPart;
        Element bar("Image");
        bar.Set("name", "HpFrame")
            .Set("sprite", "smallbar")
            .Set("touchable", "false")
            .Set("size", Numbers(width * 0.8f, 24));
        // The bar lies 30 units below the upper edge: at 120 for a height of 3 cells, where the
        // edge is at 150.
        bar.Set("at", Centre(0, static_cast<float>(family.height) * kFlatCell / 2 - 30)).Set("active", "false");
        // The number hangs below the bar and moves down as its font grows: with a font of 80 its
        // middle is at -16 - 30.4 = -46.4.
        bar.Add(Picture("imgHp", "smallbar-teal").Set("type", "filled").Set("inset", "3"))
            .Add(Element("Label")
                     .Set("name", "txtHp")
                     .Set("font", Join(hpFont))
                     .Set("smallest", "40")
                     .Set("condensed", "true")
                     .Set("outline", "8")
                     .Set("wrap", "false")
                     .Set("align", "centre")
                     .Set("size", Numbers(width, 200))
                     .Set("at", Numbers(0, -16 - hpFont * 0.38f)));
        root.Add(bar);
        // Takes the place of `spGuildMark` on ships. The white picture stays inactive until an
        // emblem is put in.
        if (family.kind == GUILD_PARTS01)
            root.Add(Picture("listTopImg", "white")
                         .Set("tag", "guild_emblem")
                         .Set("size", "360 360")
                         .Set("active", "false"));
    }
};

// Cuts the folder off and lets the part table read the rest, which also fills `look`. A name that
// it does not know gives an empty text, meaning no template.
std::string MakeShipPart(const std::string& path) {
    int look = 0;
    const PartFamily* family = FindPartFamily(path.substr(std::string_view(kPartsFolder).size()), look);
    return family ? ShipPart(*family, look).Text() : "";
}

std::string MakeFlatPart(const std::string& path) {
    constexpr std::string_view kBroken = "_broken";
    int look = 0;
    std::string name = path.substr(std::string_view(kFlatFolder).size());
    // The whole name is tried first for this reason: cutting "_broken" off at once would miss the
    // part that really bears that ending.
    const PartFamily* family = FindPartFamily(name, look);  // one part is a wreck from the beginning, and called so
    if (family) return FlatPart(*family, look, false).Text();
    if (!name.ends_with(kBroken)) return "";
    // "parts_atk_cannon_lv3_broken" becomes "parts_atk_cannon_lv3" and is looked up again, this
    // time to be drawn as a wreck.
    name.resize(name.size() - kBroken.size());
    family = FindPartFamily(name, look);
    return family ? FlatPart(*family, look, true).Text() : "";
}

// The value itself does not matter. Initialising it registers both makers under their folders, and
// a template is then made only when its path is asked for.
const bool announced = [] {
    Templates::Generate(kPartsFolder, MakeShipPart);
    Templates::Generate(kFlatFolder, MakeFlatPart);
    return true;
}();

}  // namespace
