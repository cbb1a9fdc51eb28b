// What makes a whole ship stronger: rank, raids, its power system and its healers.
#include <set>

#include "battle/BattleManager.h"
#include "battle/controllers/NightingaleController.h"
#include "battle/screens/UIImagePop.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"

namespace {

constexpr Vec3 kSupplyPoint{0, 0.5f, 0};  // from the power system's place

// While a legend ship is shown, the player's keeps its marks as they are.
bool LegendShows() {
    const Ref<Object> legend = PartsManager::instance()->objLegendShip;
    return legend && legend->Active();
}

// Every weapon, but for the two guns that nobody sells yet.
bool TakesPowerSupply(int kind) { return IsWeapon(kind) && kind != ATK_ninetail && kind != ATK_buffalo; }

void MarkPower(PartsController& part, bool show) {
    if (part.uiImagePop) part.uiImagePop->SetVisiblePw(show);
}

}  // namespace

// The side has to be set first, as InitRegi chooses by it. SetShipDataColony changes bEnemy
// without loading these values again.
void ShipData::SetEnemy(bool benemy) {
    bEnemy = benemy;
    InitRegi();
}

// Takes copies, so a later change in PartsManager reaches the ship only through another call.
void ShipData::InitRegi() {
    const PartsManager& all = *PartsManager::instance();
    fRaidRegiPhysical = bEnemy ? all.fEmRaidRegiPhysical : all.fMyRaidRegiPhysical;
    fRaidRegiEnergy = bEnemy ? all.fEmRaidRegiEnergy : all.fMyRaidRegiEnergy;
    fRaidRegiMulti = bEnemy ? all.fEmRaidRegiMulti : all.fMyRaidRegiMulti;
    fRaidRegiSingle = bEnemy ? all.fEmRaidRegiSingle : all.fMyRaidRegiSingle;
    fRaidRegiDamage = bEnemy ? all.fEmRaidRegiDamage : all.fMyRaidRegiDamage;
    fRaidBuffHP = bEnemy ? all.fEmRaidBuffHP : all.fMyRaidBuffHP;
    fRaidBuffSP = bEnemy ? all.fEmRaidBuffSP : all.fMyRaidBuffSP;
    fRaidBuffDPS = bEnemy ? all.fEmRaidBuffDPS : all.fMyRaidBuffDPS;
}

// The pair holds damage first and health second; the order here must match the one in
// GetLegendBonus.
void ShipData::CheckLegendParts(int rank) {
    std::tie(addLegendPartsDamage, addLegendPartsHealth) = GetLegendBonus(rank);
}

// It falls by 5 % from a ship's first rank to its last.
std::pair<float, float> ShipData::GetLegendBonus(int rank) {
    // `ranks` is the number of steps from the first rank to the last. A Destroyer of rank 1 gets
    // (0 + 15) * 0.01 = 0.15, one of rank 13 gets (-12 * 5 / 12 + 15) * 0.01 = 0.10.
    const auto bonus = [rank](int first, float ranks, float percent) {
        return (static_cast<float>(first - rank) * 5 / ranks + percent) * 0.01f;
    };
    switch (PublicFunc::instance()->GetLegendShip(rank)) {
        case PublicFunc::ELegendShip::Destroyer: return {bonus(1, 12, 15), bonus(1, 12, 15)};
        case PublicFunc::ELegendShip::BloodShip: return {bonus(14, 33, 12), 0};
        case PublicFunc::ELegendShip::PainShip: return {0, bonus(48, 54, 12)};
        case PublicFunc::ELegendShip::None: break;
    }
    return {0, 0};
}

// The bonus is taken from the table's hit points and rounded down: 0.12 of 1055 adds 126. Each
// call adds it again, so it may run only once on the same hit points.
void ShipData::AddLegendHp() {
    if (addLegendPartsHealth <= 0) return;
    for (PartsController& part : AllParts())
        part.hp += FloorToInt(addLegendPartsHealth * static_cast<float>(part.generalLutParts->hp));
}

void ShipData::CheckPowerSuplyEquip(bool bIconShow) {
    if (LegendShows()) return;
    // Without a fitted supply the bonuses and marks stay as they are, but the home gauges below
    // are still refreshed.
    if (suplyPowerParts && suplyPowerParts->fPowerSupplyAddDamagePer > 0) {
        const PartsManager& all = *PartsManager::instance();
        // The range is scaled like the ship it belongs to, since the parts' bounds are compared
        // with it.
        const float reach =
            PublicVar::fPowerSuplyRange * (this == all.myShip.get() ? all.fMyShipScale : all.fEnemyShipScale);
        Vec3 from = suplyPowerParts->object->LocalPosition() + kSupplyPoint;
        // An enemy ship is turned to face the other way, so a place within it lies mirrored in x.
        if (bEnemy) from.x = -from.x;
        // The parts of a staged battle are measured when their ship stands in its place already.
        if (const Ref<BattleManager> battle = BattleManager::instance(); battle && battle->bTestBattle)
            from = suplyPowerParts->object->Position();
        from.z = 0;
        for (PartsController& part : AllParts()) {
            const bool source = part.kind_parts == POWER_system;
            // Both sides are squared, which spares a root: a reach of 3 lets through squared
            // distances up to 9.
            const bool supplied =
                !source && TakesPowerSupply(part.kind_parts) && part.bounds.SquaredDistance(from) <= reach * reach;
            // Power systems keep their own value, as it is what they hand out and what marks them
            // as fitted; setting it to 0 would switch the supply off at the next call. Other parts
            // are written each time, so a weapon moved out of reach loses its bonus.
            if (!source) part.fPowerSupplyAddDamagePer = supplied ? suplyPowerParts->fPowerSupplyAddDamagePer : 0;
            MarkPower(part, supplied && bIconShow);
        }
    }
    if (PublicFunc::instance()->IsBattleIng() || !GameManager::IsCreate()) return;
    if (const Ref<UIMainPanel> home = GameManager::instance()->uiMain)
        home->ShowGageInfo(PartsManager::instance()->myShip);
}

// The first fitted system stays, and one without a supply gives way to the next. With bonuses of
// 0, 0.2 and 0.3 noted in that order, the one with 0.2 serves.
void ShipData::NotePowerSystem(PartsController& part) {
    if (!suplyPowerParts || suplyPowerParts->fPowerSupplyAddDamagePer <= 0) suplyPowerParts = &part;
}

void ShipData::CheckPowerSuplyDestroy() {
    if (!suplyPowerParts || suplyPowerParts->fPowerSupplyAddDamagePer <= 0) return;
    // Cleared before the search, so that the lost system can't be picked as its own successor.
    suplyPowerParts->fPowerSupplyAddDamagePer = 0;
    Ref<PartsController> other;
    // Takes the bonus from all weapons and looks for a successor in the same pass. Of several
    // fitted systems the last in the list is chosen; with none the weapons stay without a bonus.
    for (PartsController& part : AllParts()) {
        if (part.kind_parts != POWER_system) part.fPowerSupplyAddDamagePer = 0;
        else if (part.fPowerSupplyAddDamagePer > 0 && part.eState != EPartsState::destroyed) other = &part;
    }
    if (other) other->CreateEffectPowerSulply();
}

// Gathers the ids of the parts near any healer in a set, so a part within reach of two counts
// once. Each part's flag is then written anew, and one that no healer reaches any more loses it.
// bIconShow affects only the mark, not the flag.
void ShipData::CheckNightinGaleEffect(bool bIconShow) {
    if (LegendShows()) return;
    std::set<int> healed;
    for (const Ref<NightingaleController>& healer : listNightingale) {
        if (!healer) continue;
        // Must run before listNearPartsId is read, so that the ids are those of the present
        // places.
        healer->CheckNearParts();
        healed.insert(healer->listNearPartsId.begin(), healer->listNearPartsId.end());
    }
    for (PartsController& part : AllParts()) {
        part.bNightingGaleEffect = healed.contains(part.dataParts->id_parts);
        if (part.uiImagePop) part.uiImagePop->SetVisibleHp(bIconShow && part.bNightingGaleEffect);
    }
}
