/*
 * Runs a part that sends out drones where other parts fire shots. SetInitBattleTron makes the
 * drones beforehand, inactive, and adds them to the ship's craft. DoBattle counts up the timer and
 * asks for the attack clip when the pause is over. CBFireMissile wakes one waiting drone and
 * counts it in itctCount, which DoBattle compares with maxItctCount to hold back further attacks.
 */
#include "battle/controllers/TronController.h"

#include "battle/BattleManager.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/ShipData.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Missile.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/TronICController.h"

template struct Registered<TronController>;

namespace {
constexpr int kDefaultDrones = 3, kFirstDroneId = 400, kMissilesPerDrone = 10;
}

void TronController::SetInitBattleTron() {
    if (!PublicFunc::instance()->IsBattleIng() || IsUnderWork()) return;
    BattleManager& battle = *BattleManager::instance();
    if (battle.IsColonyBattle()) return;
    listDron.clear();
    itctCount = 0;
    const Shared<NxBasic> player = WWWServer::instance()->nx_basic;
    // The default goes into the player's record itself, so later readers of that record find 3 as
    // well.
    if (player && player->max_tron_itct == 0) player->max_tron_itct = kDefaultDrones;
    maxItctCount = player ? player->max_tron_itct : kDefaultDrones;
    for (int i = 0; i < maxItctCount; ++i) {
        const Ref<TronICController> drone = Instantiate(objIc, battle.transItct);
        drone->object->tag = "INTERCEPTOR";
        drone->object->name = "tron";
        drone->SetTronStartPostion(this);
        drone->InitInterceptor(static_cast<int>(EInterceptorKind::IC_tron), dataParts->level, bEnemy, thisShip,
                               otherShip, false, false);
        // Three drones get the ids 400, 401 and 402.
        drone->idObject = kFirstDroneId + i;
        // Being inactive is what marks a drone as waiting: CBFireMissile searches for just that.
        drone->object->SetActive(false);
        MissilePoolManager::instance()->AddMissilePool(drone->missile, kMissilesPerDrone, battle.transEffectmissile);
        battle.AddEffectAnimatonPool(drone->missile);
        listDron.push_back(drone);
        thisShip->listInterceptor.push_back(drone);
    }
}

void TronController::DoBattle() {
    if (!CanAct()) return;
    // Returns before the timer moves, so the time already gathered is kept until the virus ends.
    if (fVirusStopTime > 0) return AnimationSpeed(0);
    // With the full number out, the timer starts over at each step, so the pause begins afresh
    // once itctCount drops.
    if (itctCount >= maxItctCount) {
        timer = 0;
        PlayAnimation();
    }
    timer += GetBattleStepTime();
    // With fDecreaseMissileDelay at 0.2 and fFreesingRate at 0.5, the speed is 1.2 / 1.5 = 0.8.
    AnimationSpeed((1 + fDecreaseMissileDelay) / (1 + fFreesingRate));
    // The second test keeps an attack under way from being started again at each step, since the
    // timer is reset only when a drone leaves.
    if (timer < GetAttackPause() || strAniClip.find("Attack") != strAniClip.npos) return;
    PlayPartsAnimation("Attack");
    BattleManager::instance()->SetPartsFocusCamera(*this, bEnemy);
}

void TronController::CBFireMissile() {
    if (!PublicFunc::instance()->IsBattleIng()) return;
    const auto waiting = std::ranges::find_if(listDron, [](const auto& drone) { return !drone->object->Active(); });
    if (waiting != listDron.end()) {
        TronICController& drone = **waiting;
        drone.object->SetActive(true);
        drone.eItctState = EItctState::ready;
        // The drone may have been out before, so it starts again with full HP.
        drone.SetFullHp();
        drone.StartSetting();
        drone.GoInterceptor();
        drone.bOut = true;
        timer = 0;
        ++itctCount;
        arrShooterFire[0]->StartAnimation(bEnemy);
        CBFireReadyAnimation();
    }
    // Runs even when no drone was waiting, because DoBattle set the camera's focus before the
    // launch.
    BattleManager::instance()->UnSetPartsFocusCamera(*this, bEnemy);
}

void TronController::CBEndAttackAnimation() {
    if (PublicFunc::instance()->IsBattleIng()) PlayAnimation();
}

void TronController::AnimationSpeed(float speed) {
    if (partsAnimation->Playing()) partsAnimation->speed = partsAnimationTime = speed;
}
