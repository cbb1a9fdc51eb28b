/*
 * Knows what enemies are built of: the designs that were saved, and the server's own enemies,
 * which are listed once without parts and built from their plan when Load asks for one. Both share
 * one set of ids, and a saved design takes the place of the own enemy with the same id. Of and
 * OfColony find the saved design for something on the map, or null when there is none with parts;
 * Ship and Craft turn a design into what the game is sent. Save and Delete change the list of the
 * accounts, and PlaceInSector puts new designs among the captain's objects.
 */
#include "server/rules/Designs.h"

#include "engine/basics/Format.h"
#include "server/Accounts.h"
#include "server/Script.h"
#include "server/rules/Fleet.h"
#include "server/rules/Rivals.h"
#include "server/rules/SectorObjects.h"
#include "server/rules/Space.h"
#include "server/tables/Stages.h"
#include "shared/EquipBands.h"
#include "shared/parts/PartTable.h"

namespace designs {
namespace {

using Kind = Design::Kind;

// Where the ids of the server's own enemies begin.
constexpr int kCruiserIds = 0, kMonsterIds = 400, kLegendIds = 600, kColonyIds = 800, kWantedIds = 1000;
// The map object of a new design has this id, plus that of the design.
constexpr int kObjectIds = 50'000'000;
// So many rounds through the plans lift a sample's id above the numbers of story ships.
constexpr int kPlainSeeds = 100'000;
constexpr int kMostNewDesigns = 300;  // Each is one more object on the map.
constexpr int kFarthestCell = 100;
constexpr int kSectorCount = 12, kBasicGrade = 1, kFightingMonster = 1;

// One of the server's own enemies: what the editor lists, and an object that is built like it.
struct Own {
    Design design;
    SectorObject sample;
};

Own MakeOwn(int id, Kind kind, const std::string& name, int level, EKindObject type, int id_object) {
    Own own;
    own.design.id = id;
    own.design.kind = kind;
    own.design.name = name;
    // Both need the level: the editor is shown that of the design, while ship and craft are built
    // from the sample.
    own.design.level = own.sample.object_level = level;
    for (int sector = 1; sector <= kSectorCount; ++sector) own.design.sectors.push_back(sector);
    own.sample.object_type = type;
    own.sample.id_object = id_object;
    return own;
}

// Plan 0 takes firstId + 1 up to firstId + kStageCount, plan 1 the ids after that. The level must
// lie within 1 and kStageCount, or two plans would share an id. Plans times levels must also fit
// before the next first id: 400 for cruisers, 200 for monsters. IdOf relies on the same formula.
int IdOfPlan(int firstId, int plan, int level) { return firstId + plan * kStageCount + level; }

std::map<int, Own> ListOwnEnemies() {
    std::map<int, Own> all;
    // The reference stays good because a std::map doesn't move its entries, so the calls below can
    // set one more field on the stored design.
    const auto add = [&all](const Own& own) -> Design& { return (all[own.design.id] = own).design; };
    for (int level = 1; level <= kStageCount; ++level) {
        // The sample's id must leave the plan's number when divided by the number of plans. With 5
        // plans, plan 3 gets 500,003, and 500,003 % 5 is 3 again.
        for (int plan = 0; plan < fleet::CruiserPlans(); ++plan)
            add(MakeOwn(IdOfPlan(kCruiserIds, plan, level), Kind::Npc, Concat("Plan ", plan + 1), level, OBJ_npc,
                        kPlainSeeds * fleet::CruiserPlans() + plan))
                .subType = HullOfLevel(level) + kBasicGrade;
        for (int plan = 0; plan < fleet::MonsterPlans(); ++plan)
            add(MakeOwn(IdOfPlan(kMonsterIds, plan, level), Kind::Monster, Concat("Brood ", plan + 1), level,
                        OBJ_monster, plan))
                .subType = kFightingMonster;
        for (int type = COLONY_food; type <= COLONY_uranium; ++type)
            add(MakeOwn(IdOfPlan(kColonyIds, type - 1, level), Kind::Colony, "Outpost", level, OBJ_colony, 0)).subType =
                type;
    }
    // Places count from 1, and IdOf finds a legend's design by adding the pvp_flag of the dummy to
    // the same first id.
    for (int place = 1; place <= Rivals::kLegends; ++place) {
        const Rival& legend = Rivals::Legend(place);
        add(MakeOwn(kLegendIds + place, Kind::Dummy, legend.name, legend.level, OBJ_dummy, legend.id)).painting =
            legend.painting;
    }
    // The row's key makes the design's id, but `wanted` holds id_named, the number by which Of
    // knows the ship.
    for (const auto& [id, row] : Numbers().dicLUTArrest)
        add(MakeOwn(kWantedIds + id, Kind::Wanted, row->str_name, LevelOfWanted(id), OBJ_npc, row->id_named)).wanted =
            row->id_named;
    return all;
}

const std::map<int, Own>& OwnEnemies() {
    // Built on the first call and kept, so the tables must be loaded by then, and a later change
    // to them doesn't show here.
    static const std::map<int, Own> all = ListOwnEnemies();
    return all;
}

// Rules also run outside requests, where nothing is saved.
const List<Design>& Saved() {
    static const List<Design> none;
    return Accounts::InUse() ? Accounts::Here().designs : none;
}

// Of several the one that was saved last. A design without parts is a draft that nobody meets.
template <class Fits>
const Design* FindBuilt(const Fits& fits) {
    // Save appends, so the search from the back meets the latest first. The result points into the
    // saved list: don't keep it across Save or Delete.
    const auto found = std::find_if(Saved().rbegin(), Saved().rend(),
                                    [&fits](const Design& design) { return !design.parts.empty() && fits(design); });
    return found == Saved().rend() ? nullptr : &*found;
}

EtParts AsDesigned(const Parts& part) {
    EtParts designed{.kind_parts = part.kind_parts, .level = part.level, .x = part.x, .y = part.y};
    // equip_order counts from 1, the slots of a design from 0. Ship adds the 1 again.
    for (const Shared<MyItem>& item : part.arr_my_item)
        designed.SetEquip(item->equip_order - 1,
                          {item->id_lut_item, {item->equip_value_1, item->equip_value_2, item->equip_value_3}});
    return designed;
}

Design BuildFromPlan(const Own& own) {
    Design design = own.design;
    const bool colony = design.kind == Kind::Colony;
    for (const Shared<Parts>& part : colony ? fleet::ColonyOf(design.subType, design.level, 0) : ShipOf(own.sample))
        design.parts.push_back(AsDesigned(*part));
    // Craft that defend a colony are the guards kept with the colony itself, so its design gets
    // none.
    if (colony) return design;
    for (const Shared<ItctYou>& group : CraftOf(own.sample))
        design.craft.push_back({group->itct_type, group->itct_level, group->itct_num});
    return design;
}

// The id of the design that an object is built from, be it saved or not; 0 for players and special objects.
int IdOf(const SectorObject& object) {
    // This comes first because a placed design can be of any type below: an object with id
    // 50,001,234 is design 1,234, even if it is a monster.
    if (object.id_object > kObjectIds) return object.id_object - kObjectIds;
    if (object.object_type == OBJ_dummy) return kLegendIds + object.pvp_flag;
    // The hunt's ships and those with special flags are not built from a common plan. The 0 fits
    // no saved design, since Save gives each one an id.
    if (object.pvp_flag != 0 || kWantedShipFlags.Has(object.id_object)) return 0;
    const int level = std::clamp(object.object_level, 1, kStageCount);
    if (object.object_type == OBJ_monster)
        return IdOfPlan(kMonsterIds, object.id_object % fleet::MonsterPlans(), level);
    if (object.object_type == OBJ_npc && object.sub_type != kCargoBoxSubType)
        return IdOfPlan(kCruiserIds, object.id_object % fleet::CruiserPlans(), level);
    return 0;
}

SectorObject AsObject(const Design& design, EKindObject type, int sector) {
    SectorObject object;
    // An id above kObjectIds is how IdOf finds the way back to the design, and how PlaceInSector
    // knows the objects that it put there.
    object.id_sector_object = object.id_object = kObjectIds + design.id;
    object.id_lut_sector = sector;
    object.object_type = type;
    object.object_level = design.level;
    object.object_name = design.name;
    // The game drops a monster's name unless it is a text key, and has none of its own above level 9.
    if (type == OBJ_monster && !design.name.starts_with("STRKEY#")) object.object_name = "STRKEY#MONSTERNAME";
    object.npc_type = design.crew;
    object.sub_type = design.subType;
    object.id_painting = design.painting;
    return object;
}

}  // namespace

List<Design> OfKind(Kind kind) {
    std::map<int, const Design*> byId;
    for (const auto& [id, own] : OwnEnemies()) byId[id] = &own.design;
    // This comes after the own enemies, so a changed one replaces its original in the list. The
    // map also sorts by id.
    for (const Design& design : Saved()) byId[design.id] = &design;
    List<Design> list;
    for (const auto& [id, design] : byId)
        if (design->kind == kind) list.push_back(*design);
    return list;
}

Design Load(int id, std::initializer_list<Kind> kinds) {
    const auto fits = [kinds](const Design& design) { return std::ranges::count(kinds, design.kind) > 0; };
    // A saved draft without parts is returned as well, unlike in FindBuilt, so that work on it can
    // go on.
    if (const auto saved = std::ranges::find(Saved(), id, &Design::id); saved != Saved().end() && fits(*saved))
        return *saved;
    const auto own = OwnEnemies().find(id);
    // An id that exists but is of another kind is refused in the same way.
    if (own == OwnEnemies().end() || !fits(own->second.design)) RefuseDesign("There is no such design.");
    return BuildFromPlan(own->second);
}

void Save(Design design) {
    Accounts& accounts = Accounts::Here();
    const auto isNew = [](const Design& saved) { return saved.id >= kFirstNewDesignId; };
    // The limit holds only for designs that are not saved yet. Changing a new design, or one of
    // the server's own enemies, works even when the list is full.
    if (design.id == 0 && std::ranges::count_if(accounts.designs, isNew) >= kMostNewDesigns)
        RefuseDesign(Concat("The server keeps at most ", kMostNewDesigns, " new designs."));
    // Load is called here for its refusal: a design with an id must already exist and be of the
    // same kind, so nobody can make up an id or turn a monster into a cruiser.
    design.id = design.id == 0 ? accounts.nextDesignId++ : Load(design.id, {design.kind}).id;
    // The old one is taken out and the new one added at the end, so there is one per id and the
    // order tells which was saved last.
    std::erase_if(accounts.designs, [&design](const Design& old) { return old.id == design.id; });
    accounts.designs.push_back(std::move(design));
}

void Delete(int id) {
    // The result is dropped, as only the refusal matters. Colony isn't among the kinds, so a
    // colony's design can't be deleted here.
    Load(id, {Kind::Npc, Kind::Event, Kind::Monster, Kind::Dummy, Kind::Wanted});
    if (id < kFirstNewDesignId) RefuseDesign("The server's own ships can be changed, but not deleted.");
    std::erase_if(Accounts::Here().designs, [id](const Design& design) { return design.id == id; });
}

bool CanBeBuilt(const EtParts& part) {
    for (int slot = 0; slot < EtParts::kSlots; ++slot)
        if (const int item = part.GetEquip(slot).id_lut_item; item != 0 && !Numbers().dicLUTEquip.Contains(item))
            return false;
    // Some objects of the map have a row among the parts, but are only pictures.
    if (part.kind_parts > LastColony && !FindPartFamily(part.kind_parts)) return false;
    // KindRange serves as a plain range of numbers here, for the place on the grid and the quarter
    // turns.
    constexpr KindRange kGrid{-kFarthestCell, kFarthestCell}, kQuarterTurns{0, 3};
    return Numbers().GetGeneralParts(part.kind_parts, part.level) && kGrid.Has(part.x) && kGrid.Has(part.y) &&
           kQuarterTurns.Has(part.rotate);
}

const Design* Of(const SectorObject& object) {
    // The number by which a wanted ship is known sits in pvp_flag for dummies and in id_object for
    // cruisers. With 0 the first search finds nothing, or it would take any design that has no
    // `wanted`.
    const int number = object.object_type == OBJ_dummy ? object.pvp_flag
                       : object.object_type == OBJ_npc ? object.id_object
                                                       : 0;
    // A design made for this one ship goes before the design of its plan and level.
    if (const Design* wanted = FindBuilt([number](const Design& one) { return number > 0 && one.wanted == number; }))
        return wanted;
    return FindBuilt([id = IdOf(object)](const Design& design) { return design.id == id; });
}

const Design* OfColony(int type, int level) {
    // Type and level decide, not an id, so one design serves all colonies of that type and level.
    return FindBuilt([=](const Design& design) {
        return design.kind == Kind::Colony && design.subType == type && design.level == level;
    });
}

List<Shared<Parts>> Ship(const Design& design) {
    List<Shared<Parts>> ship;
    // `items` counts on through the whole ship, not anew for each part, so no two items share an
    // id.
    for (int items = 0; const EtParts& designed : design.parts) {
        const auto part = Make<Parts>();
        ship.push_back(part);
        // Taken after the part was added, so the ids start at 1.
        part->id_parts = ship.Count();
        part->kind_parts = designed.kind_parts;
        part->level = designed.level;
        part->x = designed.x;
        part->y = designed.y;
        part->is_flip = designed.is_flip;
        part->rotate = designed.rotate;
        part->durability = 100;
        part->is_complete = part->use_skill = 1;
        for (int slot = 0; slot < EtParts::kSlots; ++slot) {
            auto [kind, values] = designed.GetEquip(slot);
            const Shared<LUTEquip>* row = Numbers().dicLUTEquip.Find(kind);
            // An empty slot, or an item that has no row, adds nothing to the part.
            if (!row) continue;
            // An upload can name any values, such as a million craft that leave a wreck.
            for (size_t i = 0; i < values.size(); ++i) {
                const auto [least, most] = EquipBands(**row).Range(i);
                // In a band from 10 to 200, for example, 5,000 becomes 200 and 3 becomes 10.
                values[i] = std::clamp(values[i], least, most);
            }
            const auto item =
                Make<MyItem>(MyItem{++items, kind, 1, part->id_parts, slot + 1, values[0], values[1], values[2]});
            item->GetEquipGrade(Numbers());
            part->arr_my_item.push_back(item);
        }
    }
    return ship;
}

List<Shared<ItctYou>> Craft(const Design& design) {
    List<Shared<ItctYou>> craft;
    craft.MarkSent();
    for (const EtItct& group : design.craft)
        if (group.itct_num > 0 && Numbers().GetLUTItct(group.itct_type, group.itct_level))
            craft.push_back(Make<ItctYou>(ItctYou{group.itct_type, group.itct_num, group.itct_level}));
    return craft;
}

void PlaceInSector(Captain& captain) {
    // Wanted ships and colonies are missing on purpose from this table: they get no object of
    // their own, and their designs are found through Of and OfColony.
    static const std::map<Kind, EKindObject> kObjectOfKind = {
        {Kind::Npc, OBJ_npc}, {Kind::Event, OBJ_event}, {Kind::Monster, OBJ_monster}, {Kind::Dummy, OBJ_dummy}};
    // What was placed before goes first, so that calling this again leaves no doubles and no
    // objects of deleted designs or of another sector.
    std::erase_if(captain.objects, [](const SectorObject& object) { return object.id_object > kObjectIds; });
    for (const Design& design : Saved()) {
        const auto type = kObjectOfKind.find(design.kind);
        // Changed versions of the server's own enemies are skipped, because Of applies them to the
        // ships that are on the map anyway.
        if (type == kObjectOfKind.end() || design.id < kFirstNewDesignId || design.parts.empty()) continue;
        // Dummy players name no sectors and fly in all.
        if (design.shown && (design.kind == Kind::Dummy || design.sectors.Contains(captain.sector)))
            captain.objects.push_back(AsObject(design, type->second, captain.sector));
    }
}

// Callers count on this not returning: Load, for one, goes on to use what it found.
void RefuseDesign(const std::string& why) { throw Refusal{.msg = why}; }

}  // namespace designs
