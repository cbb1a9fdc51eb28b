// The hull, shield and firepower of a target, summed over its parts.
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Label.h"
#include "map/ObjectNames.h"
#include "map/SectorManager.h"
#include "map/SubUISectorSideInfoLeft.h"
#include "map/SubUISectorSideInfoRight.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "shared/SectorObject.h"
#include "ship/FittedEquipment.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

namespace {

// What a ship's power part and its legend part do for all others.
struct TargetBonuses {
    // Stays null when no power supply is fitted, and then no part counts as supplied.
    Shared<Parts> powerPart;
    // powerDamage is an added share, where 0 changes nothing. The two rates are factors, where 1
    // changes nothing.
    float powerDamage = 0, damageRate = 1, hullRate = 1;
};

// Sums in 64 bits, as many large parts add up here.
struct TargetTotals {
    int64_t hull = 0, shield = 0, damagePerSecond = 0;
    bool hasHangar = false;
};

// The rank only matters when a legend part is among the parts; otherwise both rates stay at 1.
TargetBonuses BonusesOf(const List<Shared<Parts>>& parts, int rank) {
    TargetBonuses bonuses;
    for (const Shared<Parts>& part : parts) {
        if (!part) continue;
        if (part->kind_parts == POWER_system)
            ForEachFitted(*part, ePower_supply, [&](float value) {
                bonuses.powerPart = part;
                // The fitted value counts in thousandths, so 250 becomes a share of 0.25.
                bonuses.powerDamage = value * 0.001f;
            });
        if (!kLegendParts.Has(part->kind_parts)) continue;
        UISector::GetLegendValue(rank, bonuses.damageRate, bonuses.hullRate);
        break;
    }
    return bonuses;
}

int FirepowerOf(const Parts& part, const GeneralLUTParts& row, const TargetBonuses& bonuses) {
    // The bonus of the power part reaches only parts within the supply range. The legend's factor
    // is handed on as a share: 1.5 becomes 0.5.
    const bool supplied = bonuses.powerPart && IsSupplied(*bonuses.powerPart, part, PublicVar::fPowerSuplyRange);
    return FittedFirepower(part, row, supplied ? bonuses.powerDamage : 0, bonuses.damageRate - 1);
}

// Every bonus is measured against the plain hull, so they add up and do not multiply. With 1000
// points, a rate of 1.5 adds 500, a first pad of value 50 adds 5 percent or 50, and a second pad
// of value 300 adds a flat 30, which makes 1580.
int64_t HullOf(const Parts& part, const GeneralLUTParts& row, float hullRate) {
    const float plain = static_cast<float>(row.hp);
    int64_t hull = row.hp + ToLong((hullRate - 1) * plain);
    ForEachFitted(part, eSteel_bulletproof_pad_ver_1,
                  [&](float value) { hull += ToInt(value * plain * 0.1f * 0.01f); });
    ForEachFitted(part, eSteel_bulletproof_pad_ver_2, [&](float value) { hull += ToInt(value * 0.1f); });
    return hull;
}

TargetTotals TotalsOf(const TargetInfo& target, int rank) {
    const TargetBonuses bonuses = BonusesOf(target.parts, rank);
    TargetTotals totals;
    for (const Shared<Parts>& part : target.parts) {
        // An empty entry, or a kind and level without a row in the table, adds nothing to any
        // total.
        const auto row = part ? WWWServer::instance()->GetGeneralParts(part->kind_parts, part->level) : nullptr;
        if (!row) continue;
        totals.hasHangar |= row->kind_parts == IC_hangar || row->kind_parts == MON_IC_hangar;
        // A Tron's own row names no missile, since its drones shoot.
        totals.damagePerSecond += FirepowerOf(*part, *row, bonuses);
        // Only rows without a missile kind count as shields, and a negative shield value counts as
        // 0 so that it cannot lower the sum.
        if (row->missile_kind == 0) totals.shield += std::max(row->shield_point, 0);
        // Only real players fly with broken parts.
        if (target.type != EBattleType::ePvp || part->durability != 0)
            totals.hull += HullOf(*part, *row, bonuses.hullRate);
    }
    return totals;
}

// Her wrecks, and parts that somebody works on, stay out of battle. Home leaves them out, too.
void CountAsAtHome(TargetTotals& totals, ShipData& ship) {
    // Replaces the three sums with the ship's own figures but leaves hasHangar as TotalsOf found
    // it.
    totals.hull = ship.GetPartsHp(false);
    totals.shield = ship.GetPartsAllTypeSp() + ship.GetPartsSectionSp();
    totals.damagePerSecond = ship.GetPartsDps();
}

}  // namespace

void UISector::GetLegendValue(int rank, float& damrate, float& hprate) {
    // Both start at 1, so a rate that the lookup leaves alone has no effect.
    damrate = hprate = 1;
    PublicFunc::instance()->CheckLegendParts(rank, damrate, hprate);
}

// Needs both a selected icon and a selected object. Without an icon the whole target is cancelled;
// without an object the panels stay as they are.
void UISector::SetSideInfoLeftValue(const TargetInfo& target) {
    if (!selectSectorIcon) return CancelTarget();
    const Shared<SectorObject> obj = STM()->selectSectorObj;
    if (!obj) return;
    subUILeft->object->SetActive(true);
    subUIRight->object->SetActive(true);
    txtMenuTitle->text = Format("Lv {0}. {1}", obj->object_level, ShownName(obj->object_name));
    PM()->tempShipName = obj->object_name;

    // The object's flag serves as the legend's rank. BonusesOf looks at it only if a legend part
    // is present, so other targets may pass theirs as well.
    TargetTotals totals = TotalsOf(target, obj->pvp_flag);
    if (target.type == EBattleType::eMyShip) CountAsAtHome(totals, *PM()->myShip);
    const std::string hull = Utills::GetComma1000(totals.hull), damage = Utills::GetComma1000(totals.damagePerSecond);
    subUILeft->SetLeftInfo(target);
    if (target.type != EBattleType::eCln)
        return subUIRight->SetRightInfo(target.type, hull, Utills::GetComma1000(totals.shield), damage,
                                        target.interceptors, totals.hasHangar);
    // A colony shows its stock and filling time where other targets show the hull, and its hull
    // where they show the shield. Its shield sum is therefore not displayed.
    const std::string production =
        Format("{0} ({1})", Utills::GetComma1000(target.stock), Utills::GetTime(target.fillSeconds));
    subUIRight->SetRightInfo(target.type, production, hull, damage, target.interceptors, totals.hasHangar);
}
