/*
 * Estimates how a battle would end from two sums, firepower and hull. StrengthOf adds up the parts
 * of a ship, ChanceToBeat weighs two such sums, and ChanceAgainst averages that over the usual
 * cruisers of a level. LevelOfEquals searches those averages for a fitting opponent.
 */
#include "server/rules/Odds.h"

#include <cmath>

#include "server/rules/Fleet.h"
#include "server/rules/Numbers.h"
#include "server/tables/Stages.h"
#include "shared/Firepower.h"
#include "shared/parts/PartTable.h"

namespace {

// How surely the stronger ship wins: with a fifth more firepower and hull than the other, in five of six battles.
constexpr double kCertainty = 4.4;

}  // namespace

ShipStrength StrengthOf(const List<Shared<Parts>>& ship) {
    ShipStrength strength;
    for (const Shared<Parts>& part : ship) {
        const auto row = Numbers().GetGeneralParts(part->kind_parts, part->level);
        if (!row || part->is_in_cargo || part->IsBuildAndUpgrade() || part->durability <= 0) continue;
        strength.hull += row->hp + std::max(row->shield_point, 0);
        if (!IsSmallGun(part->kind_parts) && Firepower::AddsUp(*row))
            strength.firepower += Firepower::OfPart(Numbers(), *row);
    }
    return strength;
}

double ChanceToBeat(const ShipStrength& mine, const ShipStrength& theirs) {
    if (theirs.firepower <= 0) return 1;
    if (mine.firepower <= 0) return 0;
    // Ratios are weighed by their logarithms, so double the firepower and half the hull cancel out
    // to a chance of 1/2.
    const double advantage = std::log(mine.firepower / theirs.firepower) + std::log(mine.hull / theirs.hull);
    return 1 / (1 + std::exp(-kCertainty * advantage));
}

double ChanceAgainst(const ShipStrength& mine, int level) {
    // Built once for all levels at the first call; place 0 stays empty, since levels count from 1.
    static const auto usual = [] {
        std::array<std::vector<ShipStrength>, kStageCount + 1> levels;
        for (int of = 1; of <= kStageCount; ++of)
            for (int plan = 0; plan < fleet::CruiserPlans(); ++plan)
                levels[static_cast<size_t>(of)].push_back(StrengthOf(fleet::Cruiser(of, plan)));
        return levels;
    }();
    double sum = 0;
    for (const ShipStrength& ship : usual[static_cast<size_t>(std::clamp(level, 1, kStageCount))])
        sum += ChanceToBeat(mine, ship);
    return sum / fleet::CruiserPlans();
}

int LevelOfEquals(const ShipStrength& mine, int most) {
    // Level 1 is the answer even when the chance there is below one half.
    int level = std::clamp(most, 1, kStageCount);
    while (level > 1 && ChanceAgainst(mine, level) < 0.5) --level;
    return level;
}
