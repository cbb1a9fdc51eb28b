// What a skill part does when the skill manager uses it, and how its charge is finished at home.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleNoticeManager.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PartReplies.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/skills/SkillManager.h"

// Only starts the clip; the missile itself leaves in CBSkillNuclear. CheckAttak skips this kind of
// part, so its timer never fires it.
void PartsController::SkillNuclearAnimation() {
    PlayPartsAnimation("Attack");
    AddBattleNoticeSkill();
}

void PartsController::CBSkillNuclear() {
    // The part may have been destroyed, or the battle ended, since the clip began.
    if (IsDestroyed() || !PublicFunc::instance()->IsBattleIng()) return;
    SkillManager& skills = *SkillManager::instance();
    ShootSkillNuclear(bEnemy ? skills.v2NuclearSkillPosEnemy : skills.v2NuclearSkillPos);
    skills.StartSkill(skill, bEnemy, false);
    if (effFireStart) arrShooterFire[missileIdx]->StartAnimation(bEnemy);
}

void PartsController::ShootSkillNuclear(Vec2 v2ToPos) { arrShooter[0]->ShotBullet(v2ToPos, otherShip); }

void PartsController::CBSkillAnimationEnd() { PlayAnimation(); }

void PartsController::SkillConvergingFire() {
    if (IsDestroyed()) return;
    PlayPartsAnimation("Attacking");
    ConvergingFireSkillTargetSetting();
    StartRoutine(&PartsController::SkillConvergingFireTimer);
    AddBattleNoticeSkill();
}

void PartsController::SkillZZone() {
    PlayPartsAnimation("Attacking");
    StartRoutine(&PartsController::SkillZZoneTimer);
    AddBattleNoticeSkill();
}

void PartsController::SkillWideRaider() {
    PlayPartsAnimation("Attacking");
    StartRoutine(&PartsController::SkillWideRaiderTimer);
    AddBattleNoticeSkill();
}

// Three names for one routine: StartRoutine and StopRoutine are given the method, so each skill's
// timer can be stopped under its own name.
Routine PartsController::SkillConvergingFireTimer() { return RunSkill(); }
Routine PartsController::SkillZZoneTimer() { return RunSkill(); }
Routine PartsController::SkillWideRaiderTimer() { return RunSkill(); }

Routine PartsController::RunSkill() {
    SkillManager::instance()->StartSkill(skill, bEnemy, true);
    co_await StepSeconds(skill->skillDuration);
    // The battle can end during the wait, and then the skill is not ended from here.
    if (!PublicFunc::instance()->IsBattleIng() || !BattleManager::instance()) co_return;
    SkillManager::instance()->EndSkill(skill, bEnemy);
    PlayAnimation();
}

// The part is destroyed or has lost its power.
void PartsController::StopSkill() {
    // Most callers need not ask whether the part has a skill; SetPartsPowerState doesn't.
    if (!skill) return;
    StopRoutine(&PartsController::SkillConvergingFireTimer);
    StopRoutine(&PartsController::SkillZZoneTimer);
    StopRoutine(&PartsController::SkillWideRaiderTimer);
    // Called by hand, because a stopped timer no longer reaches the EndSkill in RunSkill.
    SkillManager::instance()->EndSkill(skill, bEnemy);
}

void PartsController::AddBattleNoticeSkill() {
    const Ref<BattleManager> battle = PublicFunc::instance()->IsBattleIng() ? BattleManager::instance() : nullptr;
    // No notice appears while the battle is still opening.
    if (!battle || battle->bOpeningBattle || !battle->bnManager) return;
    const std::string name = Localized(PublicVar::dicSkillName().At(skill->skillType));
    // Picks the method for the side that uses the skill; both take the same arguments.
    const auto add = bEnemy ? &BattleNoticeManager::AddYourBattleNotice : &BattleNoticeManager::AddMyBattleNotice;
    ((*battle->bnManager).*add)(EBattleNoticeType::SkillUse, skill->skillType, dataParts->level, name);
}

void PartsController::SkillChargeComplete() {
    if (dataParts->GetSkillChargeRemainTime() <= 0)
        return PopupManager::instance()->OpenNoticePopup("STRKEY#ERR#ALEADY#SKILL#CHARGE#COMPLETE", false);
    // For a broken or unfinished part nothing opens. IfAlive covers a part that disappears while
    // the popup is open.
    if (dataParts->durability > 0 && dataParts->is_complete == 1)
        PopupManager::instance()->OpenSkillReloadPopup(dataParts, IfAlive(this, [this] { SkillFullCharge(); }));
}

void PartsController::SkillFullCharge() {
    // The handler holds nothing of this part, so the reply can arrive after it is gone. It is
    // passed on only while a GameManager exists.
    WWWServer::instance()->DoSkillChargeFinish(dataParts->id_parts, [](BaseOutputWithPartsID& reply) {
        if (GameManager::IsCreate()) GameManager::instance()->ReceivedSkillChargeFinishNow(reply);
    });
}
