// What things are worth: prices in uranium, a part's strength, and the grades of the league.
#include <chrono>
#include <cstdio>

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "net/WWWServer.h"
#include "shared/Firepower.h"
#include "shared/PartKinds.h"
#include "shared/Prices.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/ShipData.h"

int PublicFunc::GetUraniumFromRes(int64_t amount) { return Prices::UraniumFromRes(amount); }

int PublicFunc::GetUraniumFromTime(int64_t seconds, bool free) { return Prices::UraniumFromTime(seconds, free); }

// The centre level does not enter into the price. A part without a row in the tables gets the
// values of a default Repair, so the three outputs are always written.
void PublicFunc::GetRepairValue(int, const BrokenParts& part, int& food, int& iron, int& sec) {
    const Shared<GeneralLUTParts> row = WWWServer::instance()->GetGeneralParts(part.kind_parts, part.level);
    const Prices::Repair repair = row ? Prices::OfRepair(*row, part.durability) : Prices::Repair();
    food = repair.food;
    iron = repair.iron;
    sec = repair.sec;
}

void PublicFunc::GetRepairValue(int ccLevel, const BrokenParts& part, int& food, int& iron) {
    int sec = 0;
    GetRepairValue(ccLevel, part, food, iron, sec);
}

// Both shares are taken of the base hp alone, then rounded down; the flat addHp is not scaled.
// With hp 1000, addHp 50 and shares of 0.25 each, the result is 1000 + 50 + 500 = 1550.
int PublicFunc::GetHPGeneralParts(const GeneralLUTParts& row, int addHp, float addHpPer, float legendHp) {
    return row.hp + addHp + FloorToInt((addHpPer + legendHp) * static_cast<float>(row.hp));
}

int PublicFunc::GetDPS(const GeneralLUTParts& row, float equipAddDamagePer, float equipDecMissileDelay) {
    return Firepower::OfPart(*WWWServer::instance(), row, equipAddDamagePer, equipDecMissileDelay);
}

int PublicFunc::GetDPS(const PartsController& part) {
    float per = 0, del = 0;
    return GetDPS(part, per, del);
}

// per and del are outputs only: what they held before is overwritten. The bonuses of ship and part
// are added, not multiplied, and a part without a ship gets 0 from that side.
int PublicFunc::GetDPS(const PartsController& part, float& per, float& del) {
    const float ofShip = part.thisShip ? part.thisShip->addLegendPartsDamage + part.thisShip->fRaidBuffDPS : 0;
    per = ofShip + (part.fExplosiveAddDamagePer + part.fPowerSupplyAddDamagePer);
    del = part.fDecreaseMissileDelay;
    return GetDPS(*part.generalLutParts, per, del);
}

PublicFunc::ELegendShip PublicFunc::GetLegendShip(int rank) {
    const int kind = Rules::LegendKind(rank);
    // Shifts the kinds so that LEGEND_RANK1 becomes 1; both enumerations must therefore keep the
    // same order.
    return kind == 0 ? ELegendShip::None : static_cast<ELegendShip>(kind - LEGEND_RANK1 + 1);
}

// Gives factors, not shares: a bonus of 0.2 becomes 1.2. For a rank without a legend ship the
// outputs stay untouched, so the caller's starting values stand.
void PublicFunc::CheckLegendParts(int rank, float& addDam, float& addHp) {
    if (GetLegendShip(rank) == ELegendShip::None) return;
    const auto [damage, health] = ShipData::GetLegendBonus(rank);
    addDam = 1 + damage;
    addHp = 1 + health;
}

// Three tiers make a grade, and the level counts down within it: tier 1 is grade 1 level 3, tier 3
// is grade 1 level 1, tier 4 is grade 2 level 3. Tier 0 has neither.
void PublicFunc::GetGradeAndGradeLv(int tier, int& grade, int& gradelv) {
    grade = tier == 0 ? 0 : (tier - 1) / 3 + 1;
    gradelv = tier == 0 ? 0 : 3 - (tier - 1) % 3;
}
