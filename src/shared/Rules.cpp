/*
 * Settles what may be built, what is produced and stored, how parts wear, how long queues take,
 * and the odds of making equipment. The functions hold no state and change nothing of the
 * caller's; they work from their arguments, the table rows passed in and the constants below.
 * Amounts are calculated in float and then rounded, and the direction of rounding is part of each
 * rule.
 */
#include "shared/Rules.h"

#include <algorithm>
#include <cmath>

#include "engine/basics/Numbers.h"
#include "shared/StoryKinds.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/GeneralLUTParts.h"

namespace {

// Guns unlock in this order. To build one, the ship needs the gun before it in the list, or any later one.
constexpr std::array<int, 3> kSmallGuns = {ATK_vulcan, ATK_mini_laser, ATK_mini_cannon};
// The order is the rule itself: Forerunners reads positions, so moving an entry changes what must
// be built first.
constexpr std::array<int, 6> kLargeGuns = {ATK_large_vulcan, ATK_laser,        ATK_railgun,
                                           ATK_cannon,       ATK_guidemissile, DEF_all};

constexpr int kWearOfEveryBattle = 3;
constexpr float kWearOfDamage = 0.07f;

// What a material adds to the chance of equipment for one part.
constexpr std::pair<int, float> kMaterialBonuses[] = {{100, 1}, {101, 5}, {102, 25}, {103, 1}, {104, 3}};

}  // namespace

bool Rules::StaysOnShip(int kind) {
    return kind == Comandcenter || kind == IC_production || kind == IC_hangar || kind == GUILD_PARTS01 ||
           kLegendParts.Has(kind);
}

std::span<const int> Rules::Forerunners(int kind) {
    for (const std::span<const int> line : {std::span<const int>(kSmallGuns), std::span<const int>(kLargeGuns)}) {
        const auto place = std::ranges::find(line, kind);
        if (place != line.end() && place != line.begin())
            return line.subspan(static_cast<size_t>(place - line.begin()) - 1);
    }
    return {};
}

int Rules::LegendKind(int rank) {
    constexpr std::pair<int, int> kLastRankOfKind[] = {{13, LEGEND_RANK1}, {47, LEGEND_RANK2}, {102, LEGEND_RANK3}};
    // The first bound that covers the rank wins, so bounds must ascend: 13 gives LEGEND_RANK1, 14
    // gives LEGEND_RANK2, and 103 gives 0.
    for (const auto& [last, kind] : kLastRankOfKind)
        if (rank >= 1 && rank <= last) return kind;
    return 0;
}

int Rules::Harvest(const GeneralLUTParts& row, int64_t seconds) {
    if (row.pd_sec <= 0) return 0;
    const float perSecond = static_cast<float>(row.pd_num) / static_cast<float>(row.pd_sec);
    // Rounded up and capped at one full pd_num: 100 per 3,600 seconds gives 2 after 40 seconds
    // (1.11), and 100 at most however long it waits.
    return std::clamp(CeilToInt(perSecond * static_cast<float>(seconds)), 0, row.pd_num);
}

int64_t Rules::Stored(int64_t stock, int64_t amount, int64_t limit) {
    // With stock 90, limit 100 and amount 30, 10 fit; a stock of 120 takes 0. `amount` must not be
    // negative, as std::clamp needs its bounds in order.
    return std::clamp<int64_t>(limit - stock, 0, amount);
}

int64_t Rules::StoredHarvest(int64_t stock, int64_t harvest, int64_t limit) { return stock < limit ? harvest : 0; }

float Rules::BattleWear(float damage) {
    // Whole percents count, so wear runs from 3 for an undamaged part to 10 for a destroyed one.
    return kWearOfEveryBattle + kWearOfDamage * std::floor(std::clamp(damage, 0.0f, 100.0f));
}

int Rules::Worn(int durability, float damage, float spared) {
    const float wear = BattleWear(damage);
    // Wear is cut to a whole number here, but the spared share is taken from the full value.
    // Durability 80, damage 50 and spared 0.5: wear 6.5, left 74, plus 3.25 gives 77.
    const auto left = static_cast<float>(durability - static_cast<int>(wear));
    // The upper bound keeps a large `spared` from raising durability above what it was.
    return std::clamp(RoundToInt(left + spared * wear), 0, std::max(durability, 0));
}

bool Rules::CountsWonBattles(int black_box_type) {
    using enum BLACK_BOX_TYPE;
    constexpr int kinds[] = {NPC_BATTLE_WIN,       COLONY_BATTLE_WIN, MONSTER_BATTLE_WIN,
                             NAMED_NPC_BATTLE_WIN, ALLNPCEXCEPTONE,   PVPWIN};
    return std::ranges::count(kinds, black_box_type) > 0;
}

int64_t Rules::UntilAllDone(std::vector<int64_t> slots, std::span<const int64_t> waiting) {
    if (slots.empty()) return 0;
    // Slots {10, 40} with {20, 30} waiting become {30, 40}, then {60, 40}, so all are done after
    // 60. `slots` is a copy, and the order of `waiting` affects the result.
    for (const int64_t seconds : waiting) *std::ranges::min_element(slots) += seconds;
    return std::max<int64_t>(0, *std::ranges::max_element(slots));
}

bool Rules::HasEquipmentSlots(int kind_parts) { return !kLegendParts.Has(kind_parts); }

bool Rules::TakesWeaponEquipment(int kind_parts) { return IsWeapon(kind_parts); }

bool Rules::Fits(const LUTEquip& row, int kind_parts) {
    // A piece made for one kind of part is decided here alone; its kind_equip is not looked at.
    if (row.kind_parts != 0) return kind_parts == row.kind_parts;
    return row.kind_equip == kForWeapons ? TakesWeaponEquipment(kind_parts) : HasEquipmentSlots(kind_parts);
}

// Every grade has its own straight line, and takes from the one below it.
Rules::Odds Rules::OfEquipment(int resources, int material) {
    const auto t = static_cast<float>(resources);
    // Worked out from the best grade down, because each line gives the chance of its grade or
    // better and the better ones are taken off. At 600,000: S 0.46, A 6.90 - 0.46 = 6.44, B 59.18
    // - 6.90 = 52.29, and C the remaining 40.82.
    const float s = t > 500'000 ? (t - 500'000) * 4.5714287e-6f : 0;
    const float a = t < 200'000 ? 0 : t <= 6'000'000 ? (t - 200'000) * 1.724138e-5f - s : 100 - s;
    const float b = t < 20'000 ? 0 : t <= 1'000'000 ? (t - 20'000) * 0.000102040816f - a - s : 100 - a - s;
    Odds odds{.grades = {100 - b - a - s, b, a, s}};
    odds.forOnePart = 5 + (t - 200'000) * 1.5730337e-6f;
    for (const auto& [item, bonus] : kMaterialBonuses)
        if (item == material) odds.forOnePart += bonus;
    // The rest is split evenly between weapons and all parts: 200,000 with material 102 gives 5 +
    // 25 = 30 for one part and 35 for each of the others.
    odds.forOthers = odds.forOnePart > 0 ? 50 - odds.forOnePart / 2 : 50;
    return odds;
}

int64_t Rules::SecondsPerCraft(const GeneralLUTParts& study, const GeneralLUTParts& production) {
    // itct_pd_acc is a percentage. The saving is rounded down: 90 seconds at 15 percent saves 13
    // of 13.5, leaving 77.
    const float saved = static_cast<float>(study.itct_pd_sec) * static_cast<float>(production.itct_pd_acc) * 0.01f;
    return static_cast<int64_t>(study.itct_pd_sec) - static_cast<int64_t>(std::floor(saved));
}
