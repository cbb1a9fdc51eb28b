#include "server/rules/Odds.h"

#include <cmath>

#include "server/rules/Fleet.h"
#include "server/rules/Numbers.h"
#include "server/tables/Stages.h"
#include "shared/Firepower.h"
#include "shared/parts/PartTable.h"

namespace {

// How surely the stronger ship wins: with a fifth more firepower and hull than the other, in nine of ten battles.
constexpr double kCertainty = 5;

}  // namespace

ShipStrength StrengthOf(const List<Shared<Parts>>& ship) {
    ShipStrength strength;
    for (const Shared<Parts>& part : ship) {
        const auto row = Numbers().GetGeneralParts(part->kind_parts, part->level);
        if (!row || part->is_in_cargo || part->durability <= 0) continue;
        strength.hull += row->hp + std::max(row->shield_point, 0);
        if (!IsSmallGun(part->kind_parts) && Firepower::AddsUp(*row))
            strength.firepower += Firepower::OfPart(Numbers(), *row);
    }
    return strength;
}

int LevelOfEquals(const ShipStrength& mine, int most) {
    static const std::vector<ShipStrength> usual = [] {
        std::vector<ShipStrength> levels;
        for (int level = 1; level <= kStageCount; ++level) {
            ShipStrength& sum = levels.emplace_back();
            for (int plan = 0; plan < fleet::CruiserPlans(); ++plan) {
                const ShipStrength one = StrengthOf(fleet::Cruiser(level, plan));
                sum.firepower += one.firepower / fleet::CruiserPlans();
                sum.hull += one.hull / fleet::CruiserPlans();
            }
        }
        return levels;
    }();
    int level = std::clamp(most, 1, kStageCount);
    while (level > 1 && ChanceToBeat(mine, usual[static_cast<size_t>(level - 1)]) < 0.5) --level;
    return level;
}

double ChanceToBeat(const ShipStrength& mine, const ShipStrength& theirs) {
    if (theirs.firepower <= 0) return 1;
    if (mine.firepower <= 0) return 0;
    const double advantage = std::log(mine.firepower / theirs.firepower) + std::log(mine.hull / theirs.hull);
    return 1 / (1 + std::exp(-kCertainty * advantage));
}
