// How each part fought, worked out on demand from the counters that the parts have kept.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "ship/PartsManager.h"

namespace {

// Types from this value on mean the same columns in reverse, so the reversed ones have to stand in
// the same sequence as the plain ones.
constexpr int kAscendingOffset = static_cast<int>(ESituationType2::edamage_rev);

// A column of the statistics and its direction.
struct StatisticsOrder {
    ESituationType2 column;
    bool ascending;
    // The remainder gives the column, the size of the value the direction: were the offset 6, a
    // type of 8 would mean column 2 ascending, and a type of 2 the same column with the largest
    // first.
    explicit StatisticsOrder(ESituationType2 type)
        : column(static_cast<ESituationType2>(static_cast<int>(type) % kAscendingOffset)),
          ascending(static_cast<int>(type) >= kAscendingOffset) {}
    // Both comparisons are strict, as the sort requires. Equal values come before each other in
    // neither direction, so ties keep the order in which they came.
    bool Before(float one, float other) const { return ascending ? one < other : one > other; }
};

// The ship asked for must already exist, since its pointer is dereferenced as it stands.
const ShipData& StatisticsShip(bool enemy) {
    return enemy ? *PartsManager::instance()->enemyShip : *PartsManager::instance()->myShip;
}

// For the kinds that CountsShieldAsDamage names, what their shields took stands in for damage, so
// their damage and defence columns hold the same number.
float DamageValue(const PartsController& part) {
    const bool shield = BattleManager::CountsShieldAsDamage(part.kind_parts);
    return static_cast<float>(shield ? BattleManager::GetShieldValue(part) : part.totalDamage);
}

float SortKey(const PartsController& part, ESituationType2 column) {
    switch (column) {
        case ESituationType2::edamage: return DamageValue(part);
        case ESituationType2::edamaged: return static_cast<float>(part.totalDamaged);
        case ESituationType2::erecover: return static_cast<float>(part.totalRecovery);
        case ESituationType2::erecovered: return static_cast<float>(part.totalRecovered);
        case ESituationType2::edefence: return static_cast<float>(BattleManager::GetShieldValue(part));
        case ESituationType2::edura: return part.nowDura;
        // With 0 for every part all of them tie, and the stable sort leaves them in the order of
        // the ship.
        default: return 0;
    }
}

// A kind has no sums of its own for what was restored to it or what its shields took.
float SortKey(const CBattleInfomaionPartsData& kind, ESituationType2 column) {
    switch (column) {
        case ESituationType2::edamaged: return kind.damaged;
        case ESituationType2::erecover:
        case ESituationType2::erecovered: return kind.recovery;
        case ESituationType2::edura: return kind.duranow;
        // Defence ends up here as well. For a kind of shield parts that still fits, because
        // DamageValue has already summed what their shields took.
        default: return kind.damage;
    }
}

List<Ref<PartsController>> PartsWithoutDecoration(bool enemy) {
    List<Ref<PartsController>> parts;
    for (PartsController& part : StatisticsShip(enemy).AllParts())
        if (part.parts_type != EPartsType::deco && part.parts_type != EPartsType::deco2) parts.push_back(&part);
    return parts;
}

// The largest value of a column and its sum.
std::pair<float, float> MaxAndTotal(bool enemy, ESituationType2 column) {
    // Starting from 0, a ship without parts yields 0 for both. Decorations are counted here,
    // unlike in the sorted lists.
    float largest = 0, total = 0;
    for (const PartsController& part : StatisticsShip(enemy).AllParts()) {
        largest = std::max(largest, SortKey(part, column));
        total += SortKey(part, column);
    }
    return {largest, total};
}

}  // namespace

int BattleManager::GetShieldValue(const PartsController& part) {
    // What is gone from its share of the ship's shield, plus what its section shield held off:
    // with a maximum of 100, 30 left and 45 held off, the result is 115.
    return RoundToInt(part.nAllTypeMaxSp - part.nAllTypeSp + static_cast<float>(part.totalDefence));
}

bool BattleManager::CountsShieldAsDamage(int kind_parts) {
    return kind_parts == DEF_all || kind_parts == DEF_section || kind_parts == DEF_nightingale;
}

void BattleManager::ReSetBattleResultInfomation() {
    std::tie(fMyMaxDamage, fMyTotalDamage) = MaxAndTotal(false, ESituationType2::edamage);
    std::tie(fMyMaxDamaged, fMyTotalDamaged) = MaxAndTotal(false, ESituationType2::edamaged);
    std::tie(fMyMaxRecovery, fMyTotalRecovery) = MaxAndTotal(false, ESituationType2::erecover);
    std::tie(fEmMaxDamage, fEmTotalDamage) = MaxAndTotal(true, ESituationType2::edamage);
    std::tie(fEmMaxDamaged, fEmTotalDamaged) = MaxAndTotal(true, ESituationType2::edamaged);
    std::tie(fEmMaxRecovery, fEmTotalRecovery) = MaxAndTotal(true, ESituationType2::erecover);
    // What one ship has lost the other has dealt, with its craft too. The sums over its parts know only of their shots.
    const auto lossesOf = [](bool enemy, float hull) {
        return hull + static_cast<float>(StatisticsShip(enemy).takenByShields);
    };
    // These two replace the sums over parts set above, and need both damaged totals worked out
    // first. If the enemy's parts lost 800 and its shields took 200, fMyTotalDamage becomes 1000.
    // The largest values remain those of single parts.
    fMyTotalDamage = lossesOf(true, fEmTotalDamaged);
    fEmTotalDamage = lossesOf(false, fMyTotalDamaged);
}

List<Ref<PartsController>> BattleManager::SortBattleInfomation(bool enmemy) const {
    const StatisticsOrder order(eShowSituationtype2);
    List<Ref<PartsController>> parts = PartsWithoutDecoration(enmemy);
    // Keys are worked out anew for each comparison, so the counters must not change while the sort
    // runs.
    std::ranges::stable_sort(parts, [&order](const Ref<PartsController>& one, const Ref<PartsController>& other) {
        return order.Before(SortKey(*one, order.column), SortKey(*other, order.column));
    });
    return parts;
}

OrderedMap<int, CBattleInfomaionPartsData> BattleManager::SortBattleInfomationParts(bool enmemy) {
    OrderedMap<int, CBattleInfomaionPartsData> sums;
    for (const Ref<PartsController>& part : PartsWithoutDecoration(enmemy)) {
        CBattleInfomaionPartsData& sum = sums[part->dataParts->kind_parts];
        sum.kind = part->dataParts->kind_parts;
        sum.level = std::max(sum.level, part->dataParts->level);
        sum.damage += DamageValue(*part);
        sum.damaged += static_cast<float>(part->totalDamaged);
        sum.recovery += static_cast<float>(part->totalRecovery);
        sum.durapre += part->preDura;
        sum.duranow += part->nowDura;
        // Grows by 100 with each part, which puts the full value beside the summed durabilities:
        // three parts at 80, 60 and 100 have 240 of 300.
        sum.duraper += 100;
    }
    std::vector<CBattleInfomaionPartsData> kinds;
    // Holds the largest sum of a whole kind, not of a single part. Each column is compared on its
    // own, so the three values may come from different kinds.
    CBattleInfomaionPartsData largest;
    for (const auto& [kind, sum] : sums) {
        kinds.push_back(sum);
        largest.damage = std::max(largest.damage, sum.damage);
        largest.damaged = std::max(largest.damaged, sum.damaged);
        largest.recovery = std::max(largest.recovery, sum.recovery);
    }
    (enmemy ? fEmMaxDamageParts : fMyMaxDamageParts) = largest.damage;
    (enmemy ? fEmMaxDamagedParts : fMyMaxDamagedParts) = largest.damaged;
    (enmemy ? fEmMaxRecoveryParts : fMyMaxRecoveryParts) = largest.recovery;

    const StatisticsOrder order(eShowSituationtype2);
    std::ranges::stable_sort(kinds, [&order](const auto& one, const auto& other) {
        return order.Before(SortKey(one, order.column), SortKey(other, order.column));
    });
    OrderedMap<int, CBattleInfomaionPartsData> sorted;
    // The entries go in already sorted. The vector has dropped the keys of the first map, so the
    // kind noted in each sum supplies them again.
    for (const CBattleInfomaionPartsData& sum : kinds) sorted[sum.kind] = sum;
    return sorted;
}
