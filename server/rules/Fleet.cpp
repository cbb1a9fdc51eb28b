#include "server/rules/Fleet.h"

#include <ranges>

#include "server/rules/Colonies.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "server/tables/StoryKinds.h"
#include "shared/EquipKinds.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"
#include "shared/parts/PartTable.h"

namespace fleet {
namespace {

// A part by its kind and its lower left cell; the command centre covers the cells from (-4, -2) to (3, 1).
struct Spot {
    int kind = 0, left = 0, bottom = 0;
    int from = 1;  // the ship's level from which it is there
};

// The cell by which the game names a part's place.
std::pair<int, int> Anchor(const Spot& spot) {
    const PartFamily& part = PartFamilyOf(spot.kind);
    return {spot.left + part.width / 2, spot.bottom + part.height / 2};
}

// The highest level of a kind that a command centre of this level allows.
int LevelAt(int kind, int centre) {
    int level = 1;
    while (true) {
        const auto next = Numbers().GetGeneralParts(kind, level + 1);
        if (!next || next->cc_level_limit > centre) return level;
        ++level;
    }
}

// One part on the upper side and its twin on the lower one. `up` counts from the command centre's edge.
std::vector<Spot> Pair(int kind, int left, int up, int from, int fromLower) {
    return {{kind, left, 2 + up, from}, {kind, left, -2 - up - PartFamilyOf(kind).height, fromLower}};
}

std::vector<Spot> Plan(std::initializer_list<std::vector<Spot>> groups) {
    std::vector<Spot> plan;
    for (const auto& group : groups) plan.insert(plan.end(), group.begin(), group.end());
    return plan;
}

// Stands above all that is there between its edges, or hangs below it.
Spot Rest(const std::vector<Spot>& plan, int kind, int left, int level, bool above) {
    const PartFamily& added = PartFamilyOf(kind);
    int edge = 0;
    for (const Spot& other : plan) {
        const PartFamily& part = PartFamilyOf(other.kind);
        if (other.from > level || other.left >= left + added.width || other.left + part.width <= left) continue;
        edge = above ? std::max(edge, other.bottom + part.height) : std::min(edge, other.bottom);
    }
    return {kind, left, above ? edge : edge - added.height};
}

// Great ships carry more decks of guns, as their players do: one with each level, above and below in turn.
struct Decks {
    int firstLevel;
    std::array<int, 4> guns;
    std::array<int, 2> left;  // where they stand

    void AddTo(std::vector<Spot>& plan, int level) const {
        for (size_t deck = 0; firstLevel + static_cast<int>(deck) <= level; ++deck)
            plan.push_back(Rest(plan, guns[deck % guns.size()], left[deck / 2 % left.size()], level, deck % 2 == 0));
    }
};
constexpr Decks kCruiserDecks{12, {ATK_large_vulcan, ATK_cannon, ATK_laser, ATK_railgun}, {-7, -1}};
constexpr Decks kMonsterDecks{10, {MON_spit, MON_large_parasitic, MON_parasitic, MON_needle}, {-3, 2}};

List<Shared<Parts>> Build(const std::vector<Spot>& plan, int level) {
    List<Shared<Parts>> ship;
    for (const Spot& spot : plan) {
        if (spot.from > level) continue;
        auto part = Make<Parts>();
        part->id_parts = ship.Count() + 1;
        part->kind_parts = spot.kind;
        part->level = LevelAt(spot.kind, level);
        part->durability = 100;
        std::tie(part->x, part->y) = Anchor(spot);
        part->is_complete = 1;
        part->use_skill = 1;
        ship.push_back(part);
    }
    return ship;
}

// From the middle of the game on, every third weapon of a cruiser carries a piece of equipment, of a better grade the
// higher its level. Its values are the lowest of that grade, so that a ship is the same at every meeting.
void FitEquipment(const List<Shared<Parts>>& ship, int level, int seed) {
    constexpr int kFromLevel = 8, kLevelsPerGrade = 4, kEvery = 3;
    constexpr KindRange kWeapons{ATK_large_vulcan, ATK_wide_laser};  // Later ones have none.
    constexpr std::array kKinds = {eIce_bomb,      eBuiltin_energy_amplifier, eHydrochloric_acid_bomb,
                                   eVirus_grenade, eExplosive_ammo,           eStrong_motor};
    if (level < kFromLevel) return;
    const int grade = std::min(1 + (level - kFromLevel) / kLevelsPerGrade, 4);
    for (int weapons = 0; const Shared<Parts>& part : ship) {
        if (!kWeapons.Has(part->kind_parts) || weapons++ % kEvery != 0) continue;
        const auto item = Make<MyItem>();
        item->id_item = item->id_parts = part->id_parts;
        item->id_lut_item = kKinds[(static_cast<size_t>(seed) + static_cast<size_t>(weapons / kEvery)) % kKinds.size()];
        item->item_num = item->equip_order = 1;
        item->grade = grade;
        const LUTEquip& row = *Numbers().dicLUTEquip.At(item->id_lut_item);
        const std::array values = {&item->equip_value_1, &item->equip_value_2, &item->equip_value_3};
        const std::array bounds = {&row.value_1_1, &row.value_2_1, &row.value_3_1};
        for (size_t i = 0; i < values.size(); ++i) *values[i] = bounds[i][2 * (grade - 1)];
        part->arr_my_item.push_back(item);
    }
}

const std::vector<std::vector<Spot>>& Cruisers() {
    // clang-format off
    static const std::vector<std::vector<Spot>> plans = {
        // A dart: guns along both flanks
        Plan({{{Comandcenter, -4, -2}, {ATK_railgun, 4, 0, 6}, {ATK_railgun, 4, -2, 7}},
              Pair(ATK_large_vulcan, -1, 0, 1, 3), Pair(PD_food, -5, 0, 1, 2), Pair(ATK_laser, -1, 3, 4, 5),
              Pair(DEF_section, -4, 4, 7, 8), Pair(ATK_guidemissile, -8, 0, 9, 10),
              {{DEF_all, -8, -2, 5}, {ATK_wide_laser, 4, -2, 99}}}),
        // A hammer: heavy in front
        Plan({{{Comandcenter, -4, -2}, {ATK_laser, 4, -2, 2}, {ATK_energyball, 9, -3, 12}},
              Pair(ATK_large_vulcan, 2, 0, 1, 3), Pair(PD_iron, -2, 0, 1, 2), Pair(ATK_cannon, 1, 4, 6, 7),
              Pair(DEF_section, -5, 0, 5, 6), {{IC_production, -10, -2, 4}, {IC_hangar, -18, -1, 5}},
              Pair(ATK_vulcan, -2, 4, 3, 8), Pair(ATK_guidemissile, -8, 0, 10, 11)}),
        // A trident: three long barrels
        Plan({{{Comandcenter, -4, -2}, {ATK_cannon, 4, -2, 7}},
              Pair(ATK_large_vulcan, -4, 0, 1, 2), Pair(ATK_railgun, 1, 0, 3, 4), Pair(PD_iron, -8, 0, 1, 2),
              {{DEF_all, -8, -2, 5}, {IC_hangar, -16, -1, 6}, {ATK_laser, -4, 5, 6}, {ATK_guidemissile, 1, 4, 10}},
              Pair(ATK_mini_cannon, -7, 4, 8, 9)}),
        // A fortress: shields around the centre
        Plan({{{Comandcenter, -4, -2}, {DEF_all, -8, -2, 5}, {ATK_large_vulcan, 4, -1, 1}},
              Pair(PD_food, 0, 0, 1, 2), Pair(ATK_large_vulcan, -5, 0, 2, 3), Pair(DEF_section, 4, 0, 4, 5),
              Pair(ATK_laser, -5, 3, 6, 7), Pair(ATK_cannon, 0, 4, 8, 9), {{ATK_electronic, -13, -4, 9}}}),
        // A carrier: craft, drones, and small guns that the wide raider turns on ships
        Plan({{{Comandcenter, -4, -2}, {IC_production, -10, -2, 3}, {IC_hangar, -18, -1, 3},
               {IC_stydy_natter, -9, 2, 4}, {IC_stydy_swordfish, -9, -6, 9}, {ATK_tron, 4, -2, 10}},
              Pair(ATK_large_vulcan, -1, 0, 1, 3), Pair(PD_food, -5, 0, 1, 2), Pair(ATK_mini_laser, -1, 3, 4, 5),
              Pair(ATK_laser, -6, 4, 6, 7), {{SKILL_wideraider, -22, -4, 11}}}),
        // A lance: long and thin, with healers, and all guns on one spot
        Plan({{{Comandcenter, -4, -2}, {ATK_crescendo, 4, -2, 8}, {DEF_all, -8, -2, 5},
               {SKILL_spot_attack, -11, -4, 5}, {ATK_accord, -15, 0, 9}},
              Pair(ATK_large_vulcan, -1, 0, 1, 2), Pair(PD_iron, -5, 0, 1, 2), Pair(ATK_railgun, 4, 0, 3, 4),
              Pair(DEF_nightingale, -8, 0, 6, 9), Pair(ATK_cannon, -1, 3, 6, 7),
              Pair(POWER_system, -19, -2, 11, 11)}),
        // A crab: two claws reach around its Z-zone
        Plan({{{Comandcenter, -4, -2}, {DEF_all, -8, -2, 5}, {ATK_spielban, -5, 6, 11}, {SKILL_zzone, 4, -2, 9}},
              Pair(ATK_large_vulcan, -1, 0, 1, 3), Pair(PD_food, -5, 0, 1, 2), Pair(ATK_laser, 2, 3, 3, 4),
              Pair(ATK_vulcan, -8, 0, 4, 4), Pair(DEF_section, -1, 3, 5, 6), Pair(ATK_cerberus, 7, 3, 9, 14)}),
        // A wing: higher than it is long, with a nuclear missile in its tail
        Plan({{{Comandcenter, -4, -2}, {DEF_all, -8, -2, 5}, {SKILL_nuclear, -12, -3, 7}, {ATK_wide_laser, 4, -2, 8}},
              Pair(ATK_large_vulcan, -1, 0, 1, 2), Pair(PD_iron, -5, 0, 1, 2), Pair(ATK_laser, -2, 4, 3, 4),
              Pair(ATK_guidemissile, -5, 4, 5, 6), Pair(DEF_nightingale, -8, 0, 9, 9)}),
    };
    // clang-format on
    return plans;
}

const std::vector<std::vector<Spot>>& Monsters() {
    // clang-format off
    static const std::vector<std::vector<Spot>> plans = {
        {{MON_head, 2, -3}, {1109, -2, -3}, {MON_spit, 1, 3}, {MON_eyeflash, -3, 3, 2}, {MON_needle, 1, -6, 3},
         {1110, -6, -3, 3}, {MON_parasitic, -3, -6, 4}, {MON_tentacle, -10, -2, 4}, {MON_large_parasitic, -8, 3, 6},
         {MON_large_eyeflash, -8, -7, 8}},
        {{MON_head, 2, -3}, {1111, -3, -3}, {MON_eyeflash, 2, 3}, {MON_needle, -3, 2, 2}, {MON_tentacle, 2, -7, 3},
         {1108, -6, -2, 2}, {MON_spit, -3, -6, 4}, {MON_large_parasitic, -8, 2, 4}, {MON_large_eyeflash, -8, -6, 7}},
        // A brood mother
        {{MON_head, 2, -3}, {1109, -2, -3}, {MON_eyeflash, 2, 3}, {MON_IC_hangar, -8, -3, 2}, {MON_parasitic, -6, 0, 3},
         {MON_tentacle, 2, -7, 4}, {MON_spit, -3, -6, 3}, {MON_large_parasitic, -3, 3, 4}, {MON_needle, -8, -6, 6},
         {MON_large_eyeflash, -8, 3, 8}},
    };
    // clang-format on
    return plans;
}

const std::vector<Spot>& Flagship() {
    static const std::vector<Spot> plan = Plan({
        // Along the axis: hangar, interceptor factory, command centre, wide laser
        {{Comandcenter, -4, -2}, {IC_production, -10, -2}, {IC_hangar, -18, -1}, {ATK_wide_laser, 4, -2}},
        Pair(ATK_railgun, 4, 0, 1, 1),
        Pair(ATK_railgun, 4, 2, 1, 1),
        Pair(DEF_all, 0, 0, 1, 1),
        {{PD_iron, -4, 2},
         {PD_iron, -4, -6},
         {IC_stydy_natter, -8, 2},
         {IC_stydy_marceline, -8, -6},
         {PD_food, -12, 2},
         {PD_food, -12, -6}},
        // On top, guns in front of their shields; behind, missiles and the glow of the power systems
        Pair(ATK_large_vulcan, -1, 4, 1, 1),
        Pair(DEF_section, -4, 4, 1, 1),
        Pair(ATK_vulcan, -7, 4, 1, 1),
        Pair(ATK_guidemissile, -15, -1, 1, 1),
        Pair(POWER_system, -19, -1, 1, 1),
        {{SKILL_spot_attack, -22, -6}, {SKILL_wideraider, -23, 2}, {GUILD_PARTS01, -30, -8}},
    });
    return plan;
}

// Each piece goes into the first slot of the ship's last part of that kind.
void FitFlagship(Captain& captain) {
    constexpr int kGrade = 2;
    constexpr std::pair<int, int> kPieces[] = {{ATK_railgun, 914}, {ATK_guidemissile, 1001}, {DEF_all, 920}};
    for (const auto& [kind, piece] : kPieces) {
        const auto parts = captain.parts | std::views::reverse;
        const int id_parts = std::ranges::find(parts, kind, &OwnPart::kind)->id;
        captain.items.push_back(MakeEquipment(captain, piece, kGrade));
        PlaceOf(PresentLayout(captain), id_parts)->equips.push_back({captain.items.back().id_item, 1});
    }
}

// Those on the way to that level are well under way, and the last battles are not paid for yet.
void BringMissions(Captain& captain, int level) {
    constexpr int battles = 460;  // and the level: the mission to win some
    BeginMissions(captain);
    MissionOf(captain, battles + level)->goals[0].value = 3;
    AddMission(captain, battles + level - 1);
    Mission& won = *MissionOf(captain, battles + level - 1);
    for (Progress& goal : won.goals) goal.value = Numbers().dicLUTBlackBoxGoal.At(goal.goal)->need_value;
    won.complete = true;
}

// Today's gift has been fetched, and an hour ago a rival won against the ship: revenge is open.
void BringHistory(Captain& captain, int level) {
    captain.attendedMonth = 9;
    captain.attendDay = Today(captain);
    const Rival& rival = *std::ranges::min_element(
        Rivals::All(), {}, [&](const Rival& one) { return std::abs(one.medals - captain.medals); });
    BattleLog log;
    log.id_pvp_result = captain.NewId();
    log.dt = log.dt_user_1_com = captain.now - 3600;
    log.user_1_name = rival.name;
    log.user_2_name = captain.name;
    log.user_1_comment = "gg";
    log.my_order = 2;
    log.is_confirm = 1;
    log.level_user_1 = rival.level;
    log.level_user_2 = level;
    log.get_medal_user_1 = 12;
    log.get_medal_user_2 = -12;
    log.id_you_user = rival.id;
    log.id_revenge = -1;
    captain.logs.push_back(log);
}

}  // namespace

int CruiserPlans() { return static_cast<int>(Cruisers().size()); }
int MonsterPlans() { return static_cast<int>(Monsters().size()); }

List<Shared<Parts>> Cruiser(int level, int seed, int legend) {
    std::vector<Spot> plan = Cruisers()[static_cast<size_t>(seed) % Cruisers().size()];
    kCruiserDecks.AddTo(plan, level);
    if (const int kind = Rules::LegendKind(legend))
        plan.push_back(Rest(plan, kind, -PartFamilyOf(kind).width / 2, level, true));
    const List<Shared<Parts>> ship = Build(plan, level);
    FitEquipment(ship, level, seed);
    return ship;
}
List<Shared<Parts>> Monster(int level, int seed) {
    std::vector<Spot> plan = Monsters()[static_cast<size_t>(seed) % Monsters().size()];
    kMonsterDecks.AddTo(plan, level);
    return Build(plan, level);
}

List<Shared<Parts>> Dreadnought(int level, int seed) {
    // clang-format off
    static const std::vector<Spot> plan = Plan({
        // Along the axis: hangar, interceptor factory, command centre, shield, wide laser
        {{Comandcenter, -4, -2}, {IC_production, -10, -2}, {IC_hangar, -18, -1}, {DEF_all, 4, -2},
         {ATK_wide_laser, 8, -2}},
        // Three decks of guns on each side
        Pair(ATK_cannon, 7, 0, 1, 1), Pair(DEF_section, 4, 0, 1, 1), Pair(ATK_large_vulcan, -1, 0, 1, 1),
        Pair(DEF_section, -4, 0, 1, 1), Pair(ATK_large_vulcan, -9, 0, 1, 1),
        Pair(ATK_laser, 3, 3, 1, 1), Pair(DEF_all, -1, 3, 1, 1), Pair(ATK_guidemissile, -4, 3, 1, 1),
        {{IC_stydy_natter, -8, 5}, {IC_stydy_marceline, -8, -9}},
        Pair(ATK_railgun, 0, 7, 1, 1), Pair(ATK_mini_laser, -3, 7, 1, 1),
        // Later waves bring more.
        Pair(DEF_nightingale, -12, 0, 8, 8), Pair(ATK_cerberus, -16, -1, 10, 10), Pair(ATK_accord, -12, 4, 13, 13)});
    // clang-format on
    const List<Shared<Parts>> ship = Build(plan, level);
    FitEquipment(ship, level, seed);
    return ship;
}

// A brood mother with a long tail.
List<Shared<Parts>> Queen(int level) {
    const std::vector<Spot> tail = {
        {1109, -12, -3},       {1110, -16, -3},    {MON_tentacle, -20, -2}, {MON_large_parasitic, -13, 3},
        {MON_needle, -13, -6}, {MON_spit, -18, 3}, {MON_spit, -18, -6},     {1107, -8, 0},
        {1105, -8, 2}};
    return Build(Plan({Monsters().back(), tail}), level);
}

// Colonies are fought by interceptors alone, so only small guns guard them. The guns are of half the colony's level:
// at its full level they would shoot down a whole hangar of craft before the first of them broke. Up to level 5 there
// are none, since one would beat a player's first few craft. Without a hangar the colony's guard could not take off.
List<Shared<Parts>> ColonyOf(int type, int level, int seed) {
    constexpr std::array kGunFromLevel = {3, 5, 7, 9};
    const int core = FirstColony + type - 1;
    const PartFamily& middle = PartFamilyOf(core);
    const int left = -middle.width / 2, bottom = -middle.height / 2;
    const std::array guns = {ATK_vulcan, ATK_mini_laser, ATK_mini_cannon};
    const PartFamily& hangar = PartFamilyOf(IC_hangar);
    std::vector<Spot> plan = {{core, left, bottom}, {IC_hangar, -hangar.width / 2, bottom - hangar.height}};
    const std::array<std::pair<int, int>, 4> corners = {{{left + middle.width, bottom + 1},
                                                         {left - 3, bottom + 1},
                                                         {left, bottom + middle.height},
                                                         {left, bottom - hangar.height - 3}}};
    for (size_t i = 0; i < corners.size(); ++i)
        plan.push_back({guns[(static_cast<size_t>(seed) + i) % guns.size()], corners[i].first, corners[i].second,
                        kGunFromLevel[i]});
    const List<Shared<Parts>> colony = Build(plan, std::max(1, level / 2));
    colony[0]->level = LevelAt(core, level);
    return colony;
}

void BoardFirstShip(Captain& captain) {
    const auto add = [&captain](const Spot& spot, int durability) {
        const auto [x, y] = Anchor(spot);
        AddPart(captain, spot.kind, 1, x, y).durability = durability;
    };
    add({Comandcenter, -4, -2}, 80);
    add({PD_food, -7, 2}, 70);
    if (captain.tutorial == -1) {
        add({ATK_large_vulcan, 4, -1}, 60);
        add({PD_iron, -7, -6}, 90);
    } else {
        // These two drifted off; the player brings them back.
        AddPart(captain, ATK_large_vulcan, 1, -13, -11).durability = 60;
        AddPart(captain, PD_iron, 1, -12, -3).durability = 90;
    }
    captain.stocks = {5'000, 5'000, 0, 100};
}

void BoardFlagship(Captain& captain) {
    constexpr int level = 12;
    for (const Spot& spot : Flagship()) {
        const auto [x, y] = Anchor(spot);
        // Something is left to do.
        AddPart(captain, spot.kind, LevelAt(spot.kind, spot.kind == Comandcenter ? level : level - 1), x, y);
    }
    captain.shipLevel = 3;
    captain.stocks = {618'420, 742'960, 1'275, 6'364};
    captain.craft1 = 6;
    captain.craft2 = 4;
    captain.hold = 100;
    captain.slots = 100;
    captain.makingSlots = 3;
    captain.medals = 720;
    captain.menus = {1, 2, 3, 4, 5, 6};
    for (const auto& [id, quest] : Numbers().dicLUTQuest)
        if (quest->need_level < level || id == story::kRestaurantQuest) captain.quests.push_back(id);
    for (const int row : kUnlockingMissions) {
        AddMission(captain, row);
        Mission& done = *MissionOf(captain, row);
        done.complete = done.rewarded = done.seen = true;
    }
    for (const auto& [kind, count] : {std::pair(100, 24),
                                      {103, 12},
                                      {104, 9},
                                      {101, 3},
                                      {kBlueprintTicket, 1},
                                      {3, 2},
                                      {8, 1},
                                      {28, 4},
                                      {29, 2},
                                      {36, 1},
                                      {kGiftBox, 3},
                                      {kBottleCap, 40},
                                      {kCatFood, 25},
                                      {kCreditCard, 12},
                                      {19, 7},
                                      {705, 1},
                                      {45, 4},
                                      {47, 4},
                                      {50, 2}})
        AddItem(captain, kind, count);
    for (int kind : {912, 1002, 1006, 1008, 1009, 1013})
        captain.items.push_back(MakeEquipment(captain, kind, Dice::Roll(2, 4)));
    FitFlagship(captain);
    BringMissions(captain, level + 1);
    BringHistory(captain, level);
    GiveColony(captain);
    for (const int rumour : {1, 2, 3}) captain.rumors.push_back({captain.NewId(), rumour, captain.id, rumour == 1});
    // A robot at work and something to repair
    OwnPart& gun = *FirstOfKind(captain, ATK_large_vulcan);
    gun.working = true;
    gun.workEnd = captain.now + 134;
    FirstOfKind(captain, DEF_section)->durability = 62;
}

}  // namespace fleet
