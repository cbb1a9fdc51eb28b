// A ship gets ready for a battle: its shields, skills and pools, and what its craft add up to.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "battle/screens/UIBattlePanel.h"
#include "engine/basics/Numbers.h"
#include "resources/ResManager.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/ShipData.h"
#include "weapons/Missile.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

constexpr float kSecondsBetweenAccordShots = 0.1f;

// Charges come back one after the other, and only whole ones count.
int UsableCharges(const PartsController& part) {
    const GeneralLUTParts& row = *part.generalLutParts;
    const int64_t remaining = part.dataParts->GetSkillChargeRemainTime();
    if (remaining <= 0) return row.skill_charge_num;
    // With a charge time of 60, 3 charges and 70 remaining, 180 - 70 = 110 is charged; 110 / 60 is
    // 1.83, so one charge is usable. If more remains than all charges take together, the value
    // turns negative and the max below makes it 0.
    const int64_t charged = int64_t{row.skill_charge_time} * row.skill_charge_num - remaining;
    return std::max(0, ToInt(static_cast<float>(charged) / static_cast<float>(row.skill_charge_time)));
}

// References whose craft is gone are passed over, so the sum is 0 while there is no craft.
template <class Value>
int SumOverCraft(const ShipData& ship, Value value) {
    int sum = 0;
    for (const Ref<InterceptorController>& craft : ship.listInterceptor)
        if (craft) sum += value(*craft);
    return sum;
}

}  // namespace

void ShipData::SetShipData(bool enemy, Ref<Object> ship, Ref<Object> itcttrans) {
    // Has to come first: it resets the hangar and the craft bonus, which the steps below set and
    // add to.
    SetShipDataColony(enemy, ship, itcttrans);
    FindHangar();
    for (PartsController& part : AllParts()) {
        // SKILL_spot_attack becomes skill 1, the kind after it 2 and so on, so the order of the
        // skill kinds must match the numbers that SetSkill takes. Wrecks and building sites get no
        // skill.
        if (part.generalLutParts->id_lut_skill_parts != 0 && part.IsInAction())
            SkillManager::instance()->SetSkill(part.kind_parts - SKILL_spot_attack + 1, UsableCharges(part), &part,
                                               bEnemy, false);
        itctEquipAddDamagePer += part.fItctFactoryAddDamagePer;
    }
    listInterceptor.clear();
    // Stands last, so that the panel gets the ship with its shield pools filled and its list of
    // craft emptied.
    BattleManager::instance()->uiBattlePanel->RefreshTotalHpSpDps(*this);
}

// Clears what an earlier battle left before it walks the parts, because SetShield only adds to the
// totals and appends to the lists; without the reset a second call would count each shield twice.
void ShipData::SetShipDataColony(bool enemy, Ref<Object> ship, Ref<Object> itcttrans) {
    objShip = ship;
    bEnemy = enemy;
    bBattleInit = false;
    listAegisShieldParts.clear();
    listShield.clear();
    hangarParts = nullptr;
    totalAllTypeSp = maxTotalAllTypeSp = totalSectionSp = maxTotalSectionSp = 0;
    takenByShields = 0;
    itctEquipAddDamagePer = 0;
    BattleManager& battle = *BattleManager::instance();
    int idx = 0;
    for (PartsController& part : AllParts()) {
        // The index counts only the parts that are still there, so behind a gap it is lower than
        // the place in listParts.
        SetShield(idx++, part, *ResManager::instance());
        if (part.generalLutParts->missile_kind != 0)
            MissilePoolManager::instance()->AddMissilePool(part.missile, itcttrans);
        battle.AddEffectAnimatonPool(part);
        part.SetInterceptorAttackAbleDistance(battle.fRealizationInspectorDistance);
        // Decorations are kept by side, 0 for the player's and 1 for the enemy's, which is why
        // bEnemy is set above.
        if (part.parts_type == EPartsType::deco) battle.listDeco[bEnemy].push_back(&part);
    }
}

// Of several hangars the last one in the list stays. If a part has both tags, EHANGAR wins as it
// is looked up second; with neither, m_hangar_pos keeps what it had.
void ShipData::FindHangar() {
    for (PartsController& part : AllParts()) {
        if (part.kind_parts != IC_hangar && part.kind_parts != MON_IC_hangar) continue;
        hangarParts = &part;
        for (const char* tag : {"HANGAR", "EHANGAR"})
            if (const Ref<Object> launchPoint = part.object->FindByTag(tag)) m_hangar_pos = launchPoint;
    }
}

// Wrecks and building sites count towards the maxima only. A raid's boss comes with what earlier battles left of it.
void ShipData::SetShield(int idx, PartsController& part, ResManager& rm) {
    // A full shield of 100 with 30 damage leaves 70, and with 130 damage 0 instead of -30. A part
    // that isn't in action has nothing left.
    const int full = part.GetSP(), left = part.IsInAction() ? std::max(0, full - part.dataParts->sp_damaged) : 0;
    if (part.shield_type == EShieldType::All) {
        maxTotalAllTypeSp += full;
        totalAllTypeSp += left;
        // A wreck has raised the maximum by now, but it must not get into the list of those that
        // feed the ship's shield.
        if (!part.IsInAction()) return;
        part.nAllTypeMaxSp = static_cast<float>(full);
        part.nAllTypeSp = static_cast<float>(left);
        listAegisShieldParts.push_back(&part);
    } else if (part.shield_type == EShieldType::section) {
        const int range = part.generalLutParts->shield_range;
        const Ref<SectionShield> shield = rm.CopySectionObject(part, static_cast<float>(range));
        // The shield object gets the full strength and the part itself; what damage has left goes
        // only into the total below.
        shield->InitSectionShield(idx, full, range, part);
        listShield.push_back(shield);
        maxTotalSectionSp += full;
        totalSectionSp += left;
    }
}

// Which shields cover a part depends on where all of them stand, so the places come first.
void ShipData::ConnectParts() {
    for (PartsController& part : AllParts()) part.SetRePosition();
    for (PartsController& part : AllParts()) {
        part.SetSectionShield();
        part.SetConnectPower(true);
    }
}

// Accord parts fire in a ripple from the bow to the stern, the upper ones first.
void ShipData::CheckAccordPartsAndTron(Ref<Object> objAim) {
    // Starts over with each call, so the target and the firing order of an earlier one don't
    // linger.
    targetAccord = nullptr;
    objAccordTargetAim = objAim;
    listAccordparts.clear();
    for (PartsController& part : AllParts()) {
        if (part.kind_parts == ATK_accord && part.IsInAction()) listAccordparts.push_back(&part);
        // Runs for each part, not only for the accord parts.
        part.SetInitBattleTron();
    }
    // Sorts by x and then y, both descending: (2,4), (5,1), (5,3) becomes (5,3), (5,1), (2,4).
    // Parts at equal places keep their order in the list.
    std::ranges::stable_sort(listAccordparts, std::greater(), [](const Ref<PartsController>& part) {
        return std::pair(part->dataParts->x, part->dataParts->y);
    });
    // The first timer starts at 0, the second at -0.1 and the third at -0.2, which is what spreads
    // the shots. The list must be sorted by now.
    for (size_t i = 0; i < listAccordparts.size(); ++i)
        listAccordparts[i]->timer = -kSecondsBetweenAccordShots * static_cast<float>(i);
}

// Works on the list that SetShield fills, so the ship must have been set up for the battle before.
void ShipData::AegisShieldEquipCheck() {
    for (const Ref<PartsController>& part : listAegisShieldParts)
        if (part) part->AegisShieldEquipExecute();
}

// Craft with bEquip set count here, though the two DPS sums leave them out.
int ShipData::GetItctsHp() {
    return SumOverCraft(*this, [](const InterceptorController& craft) { return std::max(craft.hp, 0); });
}

int ShipData::GetItctsMaxHp() {
    return SumOverCraft(*this, [](const InterceptorController& craft) { return craft.GetHP(); });
}

int ShipData::GetItctsDps() {
    return SumOverCraft(*this, [](InterceptorController& craft) {
        return craft.bEquip || craft.eItctState == EItctState::destroyed ? 0 : craft.GetDPS();
    });
}

// Destroyed craft stay in, which is the one difference from GetItctsDps.
int ShipData::GetItctsMaxDps() {
    return SumOverCraft(*this, [](InterceptorController& craft) { return craft.bEquip ? 0 : craft.GetDPS(); });
}

// The pointer leads into this ship, so it can be used to read or to set the flag, but only while
// the ship lives. Callers must test it for null.
bool* ShipData::DefenceFlag(int kind_parts) {
    switch (kind_parts) {
        case SKILL_spot_attack: return &bUseConverging;
        case SKILL_nuclear: return &bUseNuclear;
        case SKILL_zzone: return &bUseZzone;
        case SKILL_wideraider: return &bUseWideraider;
        default: return nullptr;
    }
}

// Kinds without a flag are passed over. If two records share a kind, the one noted last decides.
void ShipData::NoteSkill(const Parts& record) {
    if (bool* used = DefenceFlag(record.kind_parts)) *used = record.use_skill != 0;
}
