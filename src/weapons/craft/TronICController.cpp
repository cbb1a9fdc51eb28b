/*
 * Controls a drone that belongs to a ship's part instead of a hangar. It starts beside that part,
 * unfolds in a routine of its own, approaches a target and then drifts around a lock point while
 * firing. tronController ties it to its part: it gives the starting place, adds to the damage and
 * holds the count that falls when the drone is destroyed. It therefore has to be set before
 * StartSetting, DoAttack or DestroyInterceptor runs.
 */
#include "weapons/craft/TronICController.h"

#include "battle/controllers/TronController.h"
#include "engine/templates/ClipPlayer.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Missile.h"
#include "weapons/Targetable.h"

template struct Registered<TronICController>;

namespace {

constexpr Vec3 kDroneStartOffset{0.5f, 0.5f, 0};
constexpr size_t kRearmostPartsOfDrones = 4;
// Ten times weaker at craft: a HoverStep of 0.1 closes 3% of the gap to the lock point at a part,
// but 0.3% at a craft.
constexpr float kDroneHoverShareAtPart = 0.3f, kDroneHoverShareAtCraft = 0.1f * 0.3f;

// The pose of an unfolded drone.
constexpr float kDroneUnfoldSeconds = 0.5f;
constexpr float kDroneFinDegrees = 90, kDroneCoreDegrees = -13, kDroneKeelY = -0.5f;
constexpr Vec2 kDroneGunPlace{-0.356f, -0.635f};

}  // namespace

void TronICController::SetTronStartPostion(Ref<PartsController> parts) {
    tronController = parts;
    object->SetPosition(parts->object->Position() + kDroneStartOffset);
}

void TronICController::InitInterceptor(int kind, int level, bool enemy, Shared<ShipData> myShip,
                                       Shared<ShipData> otherShip, bool bColonyBattle, bool equip) {
    if (enemy) object->SetLocalScale({-1, 1, 1});
    SetUp(kind, level, level, enemy, std::move(myShip), std::move(otherShip), bColonyBattle, equip);
}

// Sets no launch point, which does no harm as DoBattle takes this kind straight from Start to
// Move.
void TronICController::StartSetting() {
    SetTronStartPostion(tronController);
    PrepareLaunch();
}

// Clears the target and the lock too, so the drone chooses and approaches anew instead of resuming
// its last fight.
void TronICController::SetFullHp() {
    targetParts = nullptr;
    itctSpeed = 0;
    bLocking = false;
    hp = GetHP();
    PlayAnimation();
}

void TronICController::PlayAnimation() { _animation->Play("tronanim"); }

void TronICController::OnStart() { ChangeForm(); }

void TronICController::ChangeForm() { StartRoutine(&TronICController::CoChangeBattleForm); }

Routine TronICController::CoChangeBattleForm() {
    // The starting pose is read once before the loop. Read inside it, each step would blend from
    // an already blended pose.
    const float finFrom = trans11->LocalAngles().z, coreFrom = transCenter->LocalAngles().z;
    const float gunTurnFrom = trans6->LocalAngles().z;
    const Vec3 keelFrom = trans5->LocalPosition(), keelTo(keelFrom.x, kDroneKeelY, keelFrom.z);
    const Vec3 gunFrom = trans6->LocalPosition(), gunTo(kDroneGunPlace, gunFrom.y);
    for (float elapsed = 0; elapsed <= kDroneUnfoldSeconds;) {
        // Counts plain fixed steps and not BattleStep, so the game speed doesn't change how many
        // steps the unfolding takes.
        elapsed += FixedStep::kLength;
        const float share = elapsed / kDroneUnfoldSeconds;
        trans11->SetLocalAngles({0, 0, LerpUnclamped(finFrom, kDroneFinDegrees, share)});
        trans5->SetLocalPosition(LerpUnclamped(keelFrom, keelTo, share));
        transCenter->SetLocalAngles({0, 0, LerpUnclamped(coreFrom, kDroneCoreDegrees, share)});
        trans6->SetLocalPosition(LerpUnclamped(gunFrom, gunTo, share));
        trans6->SetLocalAngles({0, 0, LerpUnclamped(gunTurnFrom, 0.0f, share)});
        co_await FixedStep{};
    }
}

void TronICController::Move() {
    InterceptorController::Move();
    if (!targetParts && !targetItct) return;
    const Vec3 place = object->Position();
    // The way to a part is measured in the plane, the way to a craft with its depth. The hovering
    // below differs likewise: at a part z is set to 0, at a craft it follows the lock point.
    if (!bLocking)
        return Approach(targetParts ? glm::distance(Vec2(place), TargetPosition())
                                    : glm::distance(place, targetItct->object->Position()));
    ChangeLockPointWhenDue();
    if (targetParts)
        object->SetPosition(Vec3(Lerp(Vec2(place), Vec2(v3LockPostion), HoverStep() * kDroneHoverShareAtPart), 0));
    else object->SetPosition(Lerp(place, v3LockPostion, HoverStep() * kDroneHoverShareAtCraft));
    AimAndFire();
}

// Closes a tenth of the gap per call: at z = 0.2 the goal is 1, so a scale of 0.5 becomes 0.55.
void TronICController::CheckLocalScale() {
    object->SetLocalScale(Vec3(Lerp(Vec2(object->LocalScale()), Vec2(object->Position().z + 0.8f), 0.1f), 1));
}

// The ships stand on either side of x = 0, so the parts furthest from there are the rearmost.
void TronICController::FindTargetParts(int) {
    List<Ref<PartsController>> candidates = TargetableOf(otherShip->listParts);
    // Shorter lists are left alone, since resize would fill them up with empty entries. Of parts
    // at x = 3, 5, 8, 9 and 12 the one at 3 drops out, and the draw is among the other four.
    if (candidates.size() > kRearmostPartsOfDrones) {
        std::ranges::stable_sort(candidates, std::greater(),
                                 [](const Ref<PartsController>& part) { return std::abs(part->object->Position().x); });
        candidates.resize(kRearmostPartsOfDrones);
    }
    targetParts = RandomOf(candidates);
}

// A drone's shot gains both what craft gain and what its part's own shots would.
bool TronICController::DoAttack() {
    if (!InterceptorController::DoAttack()) return false;
    const PartsController& part = *tronController;
    // The base call has already passed the equipment and raid bonuses. They stand here again
    // because this call passes the whole sum.
    lastFireMissile->SetAddDamage(myShip->itctEquipAddDamagePer + part.fExplosiveAddDamagePer +
                                      part.fPowerSupplyAddDamagePer + part.thisShip->addLegendPartsDamage +
                                      myShip->fRaidBuffDPS,
                                  1);
    effFireStart->StartAnimation();
    return true;
}

// Each call takes one off the count of the part's TronController, so it must run once per drone.
void TronICController::DestroyInterceptor() {
    InterceptorController::DestroyInterceptor();
    --tronController->object->Get<TronController>()->itctCount;
}
