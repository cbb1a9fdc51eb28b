#include "server/rules/Space.h"

#include "server/rules/Fleet.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/tables/Stages.h"

namespace {

constexpr int64_t kLasts = 4 * 3600;
constexpr int kShips = 9, kMonsters = 4, kPlayers = 5, kDummies = 3;
constexpr int kCentreForPlayers = 4, kCentreForDummies = 8;
constexpr int kFirstQuestShip = 10'001, kLastWantedShip = 30'000;
constexpr int kTutorialMonster = 801;

// The crews that are met most in each of the twelve sectors: 1 Zeta, 2 Dal, 3 Lyx, 4 Haste, 5 Mondo, 6 Bob, 7 Alien 88.
constexpr std::array<int, 12> kHomeOf = {1, 2, 6, 4, 3, 5, 7, 1, 2, 4, 5, 7};

// The hull by which the map names a ship, and how well it is equipped.
int ClassOf(int level) { return std::clamp(2 + (level + 2) / 3, 3, 8) * 10 + Dice::Roll(1, 4); }

SectorObject Blank(Captain& captain, int type, int level) {
    SectorObject object;
    object.id_sector_object = object.id_object = 1000 + captain.NewId();
    object.id_lut_sector = captain.sector;
    object.object_type = type;
    object.object_level = std::clamp(level, 1, kStageCount);
    return object;
}

SectorObject NewObject(Captain& captain, int type) {
    const int centre = CentreLevel(captain);
    const int sector = captain.sector - 1;
    if (type == AShip) {
        SectorObject ship = Blank(captain, type, centre + Dice::Roll(-2, 1) + sector / 3);
        ship.npc_type = Dice::Chance(60) ? kHomeOf[static_cast<size_t>(sector % 12)] : Dice::Roll(1, 7);
        ship.sub_type = ClassOf(ship.object_level);
        return ship;
    }
    if (type == AMonster) {
        SectorObject monster = Blank(captain, type, centre + Dice::Roll(-1, 1) + sector / 3);
        monster.sub_type = 1 + (monster.object_level > 4) + (monster.object_level > 6);
        return monster;
    }
    const Rival& rival =
        type == ADummy ? Rivals::Legend(Dice::Roll(1, Rivals::kLegends)) : Rivals::Near(captain.medals, centre);
    SectorObject player = Blank(captain, type, rival.level);
    player.id_object = rival.id;
    player.object_name = rival.name;
    player.pvp_flag = rival.legend;
    player.tier = TierOf(rival.medals);
    player.id_painting = rival.painting;
    return player;
}

void Fill(Captain& captain, int type, int count) {
    std::erase_if(captain.objects, [type](const SectorObject& object) { return object.object_type == type; });
    for (int i = 0; i < count; ++i) {
        const SectorObject object = NewObject(captain, type);
        const bool known =
            std::any_of(captain.objects.begin(), captain.objects.end(), [&object](const SectorObject& other) {
                return other.object_type == object.object_type && other.id_object == object.id_object;
            });
        if (!known) captain.objects.push_back(object);
    }
}

SectorObject Named(const Captain& captain, int id_named, int level, const std::string& name) {
    SectorObject ship;
    ship.id_sector_object = ship.id_object = id_named;
    ship.id_lut_sector = captain.sector;
    ship.object_type = AShip;
    ship.object_level = std::clamp(level, 1, kStageCount);
    ship.object_name = name;
    ship.pvp_flag = id_named;
    return ship;
}

}  // namespace

void FillShips(Captain& captain) {
    Fill(captain, AShip, kShips);
    Fill(captain, AMonster, kMonsters);
}

void FillSector(Captain& captain) {
    const int centre = CentreLevel(captain);
    if (captain.objectsSector == captain.sector && captain.objectsLevel == centre && captain.now < captain.objectsUntil)
        return;
    captain.objectsSector = captain.sector;
    captain.objectsLevel = centre;
    captain.objectsUntil = captain.now + kLasts;
    FillShips(captain);
    Fill(captain, APlayer, centre >= kCentreForPlayers ? kPlayers : 0);
    Fill(captain, ADummy, centre >= kCentreForDummies ? kDummies : 0);
}

List<Shared<SectorObject>> ObjectsOf(const Captain& captain, int type) {
    List<Shared<SectorObject>> list;
    list.MarkSent();
    for (const SectorObject& object : captain.objects)
        if (object.object_type == type) list.push_back(Make<SectorObject>(object));
    return list;
}

List<Shared<SectorObject>> Hunted(const Captain& captain) {
    List<Shared<SectorObject>> list;
    list.MarkSent();
    // The story waits for a battle with a captain by his number.
    for (const StoryEvent& event : captain.events) {
        const LUTEvent& row = *Numbers().dicLUTEvent.At(event.row);
        if (row.cv_3 >= kFirstQuestShip && row.cv_3 <= kLastWantedShip)
            list.push_back(Make<SectorObject>(Named(captain, row.cv_3, CentreLevel(captain), "STRKEY#QUESTSHIP")));
    }
    if (captain.hunting && Numbers().dicLUTArrest.Contains(captain.hunt)) {
        const LUTArrest& row = *Numbers().dicLUTArrest.At(captain.hunt);
        if (row.id_lut_sector == captain.sector)
            list.push_back(Make<SectorObject>(Named(captain, row.id_named, 5 + captain.hunt, row.str_name)));
    }
    return list;
}

SectorObject ObjectOf(const Captain& captain, int type, int id_object) {
    if (type == AMonster && id_object == kTutorialMonster) {
        SectorObject monster;
        monster.id_sector_object = -1;
        monster.id_object = id_object;
        monster.object_type = AMonster;
        monster.object_level = monster.sub_type = 1;
        return monster;
    }
    for (const SectorObject& object : captain.objects)
        if (object.object_type == type && object.id_object == id_object) return object;
    for (const auto& object : Hunted(captain))
        if (object->object_type == type && object->id_object == id_object) return *object;
    Refuse(106);
}

SectorObject ReplaceObject(Captain& captain, const SectorObject& beaten) {
    std::erase_if(captain.objects,
                  [&beaten](const SectorObject& object) { return object.id_sector_object == beaten.id_sector_object; });
    captain.objects.push_back(NewObject(captain, beaten.object_type));
    return captain.objects.back();
}

List<Shared<Parts>> ShipOf(const SectorObject& object) {
    if (object.object_type == AMonster) return fleet::Monster(object.object_level, object.id_object);
    return fleet::Cruiser(object.object_level, object.id_object);
}

// Whoever has a hangar fills half of it.
List<Shared<ItctYou>> CraftOf(const SectorObject& object) {
    List<Shared<ItctYou>> craft;
    craft.MarkSent();
    for (const auto& part : ShipOf(object)) {
        if (part->kind_parts != 301) continue;
        auto group = Make<ItctYou>();
        group->itct_type = 401 + object.id_object % 2;
        group->itct_num = 1 + object.object_level / 4;
        group->itct_level = std::clamp(object.object_level / 4, 1, 5);
        craft.push_back(group);
    }
    return craft;
}

Shared<NewItctYou> Together(const List<Shared<ItctYou>>& craft) {
    auto sum = Make<NewItctYou>();
    for (const auto& group : craft) {
        (group->itct_type == 401 ? sum->itct_num_401 : sum->itct_num_402) += group->itct_num;
        (group->itct_type == 401 ? sum->itct_level_401 : sum->itct_level_402) = group->itct_level;
    }
    return sum;
}

// A fight costs a fiftieth of the stage's step and brings a tenth.
int FoodFor(int level) { return Rounded(kStages[std::clamp(level, 1, kStageCount) - 1].price * 0.02 + 10); }

Shared<Rewards> SpoilsOf(const SectorObject& object) {
    const Stage& stage = kStages[std::clamp(object.object_level, 1, kStageCount) - 1];
    const double share = object.object_type == APlayer || object.object_type == ADummy ? 0.15 : 0.1;
    auto spoils = Make<Rewards>();
    spoils->add_food_num = spoils->add_iron_num = Rounded(stage.price * share + 300);
    if (object.object_type == AMonster) spoils->add_iron_num /= 2;
    return spoils;
}

int TierOf(int medals) {
    int tier = 0;
    for (const auto& [id, row] : Numbers().dicLUTRank)
        if (medals > 0 && medals >= row->tier_up_medal) tier = std::max(tier, row->lut_tier);
    return tier;
}

int MedalsToWin(const Captain& captain, const SectorObject& object) {
    return std::clamp(20 + 2 * (object.object_level - CentreLevel(captain)), 8, 35);
}
int MedalsToLose(const Captain& captain, const SectorObject& object) {
    return std::min(captain.medals, std::clamp(12 - (object.object_level - CentreLevel(captain)), 4, 20));
}
