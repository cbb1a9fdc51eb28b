// The enemy uses each of its skills once: the nuclear strike after its cool-down, the others as the fight starts.
#include "battle/parts/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Targetable.h"
#include "weapons/skills/SkillManager.h"

// A flag is set when the caller allows the skill and the enemy has a part for it. The AISkill
// methods clear their flag as they take it, which limits a skill to one use. The flags must be set
// before the three calls at the end.
void SkillManager::SetAISkillBattleStart(bool converging, bool nuclear, bool zzone, bool wideraider) {
    bAICanConvergingFire = converging && GetAISkillParts(ESkillType::ConvergingFire);
    // Stays false through the cool-down; AISkillNuclearReady or CoCheckfVirusTime sets it later.
    bAICanNuclear = false;
    bAICanZZone = zzone && GetAISkillParts(ESkillType::ZZone);
    bAICanWideRaider = wideraider && GetAISkillParts(ESkillType::WideRaider);
    for (const Shared<Skill>& skill : listEnemySkill)
        if (nuclear && skill->Type() == ESkillType::Nuclear)
            StartRoutine(&SkillManager::CoAwaitNuclearCoolDown, static_cast<float>(skill->delayTime));
    AISkillConveringFire();
    AISkillZZone();
    AISkillWideRaider();
}

// Gives the part of the first skill of this type, or an empty reference when there is none.
Ref<PartsController> SkillManager::GetAISkillParts(ESkillType skillType) const {
    for (const Shared<Skill>& skill : listEnemySkill)
        if (skill->Type() == skillType) return skill->pc;
    return {};
}

// Clearing the flag makes the matching AISkill method return at its first line. Other skill types
// are ignored.
void SkillManager::SetAISkillUseOrDestroy(int skillType) {
    switch (static_cast<ESkillType>(skillType)) {
        case ESkillType::ConvergingFire: bAICanConvergingFire = false; break;
        case ESkillType::Nuclear: bAICanNuclear = false; break;
        case ESkillType::ZZone: bAICanZZone = false; break;
        case ESkillType::WideRaider: bAICanWideRaider = false; break;
        default: break;
    }
}

// It goes for the player's command centre or power system, where it can.
void SkillManager::AISkillConveringFire() {
    // The flag is cleared before the other checks, so the chance is also gone when the part is
    // destroyed or no target is found.
    if (!std::exchange(bAICanConvergingFire, false)) return;
    const Ref<PartsController> part = GetAISkillParts(ESkillType::ConvergingFire);
    if (part->IsDestroyed()) return;
    const PartList candidates = TargetableOf(PartsManager::instance()->myShip->listParts);
    PartList vital = candidates;
    std::erase_if(vital, [](const Ref<PartsController>& each) {
        return each->kind_parts != Comandcenter && each->kind_parts != POWER_system;
    });
    // With one or two vital parts left in the list, the pick is among those; with none, or with
    // three or more, it is among all targetable parts. If nothing is targetable, the method
    // returns without counting a use.
    const Ref<PartsController> target = RandomOf(vital.size() == 1 || vital.size() == 2 ? vital : candidates);
    if (!target) return;

    // The position is copied once, so the stored point and the mark stay there even if the target
    // moves.
    v3ConvergingFireSkillPosEnemy = target->object->Position();
    part->SkillConvergingFire();
    part->skill->UseNumAdd();
    sprConvergingFireMarkAI->object->SetActive(true);
    sprConvergingFireMarkAI->object->SetPosition(v3ConvergingFireSkillPosEnemy);
    RestartRoutine(&SkillManager::CoConvergingEffectAI, static_cast<float>(part->generalLutParts->skill_value_1));
}

void SkillManager::AISkillZZone() {
    // The running zone is tested first. The short circuit then leaves the flag set, so a later
    // call can still use the skill.
    if (bIngZZoneSkill || !std::exchange(bAICanZZone, false)) return;
    const Ref<PartsController> part = GetAISkillParts(ESkillType::ZZone);
    if (part->IsDestroyed()) return;
    part->SkillZZone();
    part->skill->UseNumAdd();
    SkillZZoneEffectPlay(part->skill, true);
}

void SkillManager::AISkillWideRaider() {
    if (!std::exchange(bAICanWideRaider, false)) return;
    const Ref<PartsController> part = GetAISkillParts(ESkillType::WideRaider);
    part->SkillWideRaider();
    part->skill->UseNumAdd();
}

Routine SkillManager::CoAwaitNuclearCoolDown(float seconds) {
    co_await StepSeconds(seconds);
    AISkillNuclearReady();
}

void SkillManager::AISkillNuclearReady() {
    // The part may have been lost during the cool-down, so the list is searched again for a
    // nuclear skill whose part still stands.
    const auto standing = std::ranges::find_if(listEnemySkill, [](const Shared<Skill>& skill) {
        return skill->Type() == ESkillType::Nuclear && skill->pc && !skill->pc->IsDestroyed();
    });
    if (standing == listEnemySkill.end()) return;
    if ((*standing)->pc->fVirusStopTime > 0) {
        StartRoutine(&SkillManager::CoCheckfVirusTime, *standing);
        return;
    }
    bAICanNuclear = true;
    AISkillNuclear();
}

// Holds the strike back while the part is stopped by a virus. The part can vanish or be destroyed
// meanwhile; the flag then becomes false and AISkillNuclear returns at once.
Routine SkillManager::CoCheckfVirusTime(Shared<Skill> skill) {
    do co_await FixedStep{};
    while (skill->pc && skill->pc->fVirusStopTime > 0);
    bAICanNuclear = skill->pc && !skill->pc->IsDestroyed();
    AISkillNuclear();
}

void SkillManager::AISkillNuclear() {
    if (!std::exchange(bAICanNuclear, false)) return;
    const Ref<PartsController> part = GetAISkillParts(ESkillType::Nuclear);
    if (part->IsDestroyed()) return;
    PartList candidates = PartsManager::instance()->myShip->listParts;
    // Any part that still stands can be hit; unlike for converging fire, the list does not go
    // through TargetableOf.
    std::erase_if(candidates, [](const Ref<PartsController>& each) { return !each || each->IsDestroyed(); });
    if (const Ref<PartsController> target = RandomOf(candidates)) {
        // Stores a point, not the part, and does so before the launch animation begins.
        v2NuclearSkillPosEnemy = PlanePosition(*target->object);
        part->SkillNuclearAnimation();
    }
    part->skill->UseNumAdd();
}
