// Whom a craft attacks, and its shots. Only in colony battles do craft fight each other.
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/Targetable.h"
#include "weapons/craft/InterceptorController.h"

namespace {

constexpr float kSecondsPerCraftAttackSpeed = 0.1f;
// Craft fight each other so many cells beyond the reach of the colony's guns. Within that reach alone an attacker is
// past before it has reloaded, and no guard could ever be shot down.
constexpr float kDogfightMargin = 12;

bool IsWithinDefendedArea(const ShipData& colony, const Object& craft) {
    const Vec3 place(PlanePosition(craft), 0);
    return std::ranges::any_of(colony.AllParts(), [&](const PartsController& part) {
        return part.attakableArea.SquaredDistance(place) <= kDogfightMargin * kDogfightMargin;
    });
}

}  // namespace

Vec2 InterceptorController::TargetPosition() const {
    if (targetParts) return PlanePosition(*targetParts->object);
    return targetItct ? PlanePosition(*targetItct->object) : Vec2(0);
}

bool InterceptorController::InRange(float distance) const { return distance < static_cast<float>(lutItct->atk_range); }

void InterceptorController::KeepTarget() {
    if (!bColonyBattle) {
        if (!targetParts || !targetParts->AbleTargeted()) FindTargetParts(0);
    } else if (bEnemy) {
        if (!targetItct || !targetItct->GetTargetAble()) FindTargetItct();
        if (!CheckAttackAbleArea(targetItct)) targetItct = nullptr;
    } else {
        CheckTarget(CheckAttackAbleArea());
    }
}

void InterceptorController::FindTargetParts(int atkFirstTarget) {
    if (atkFirstTarget != 0) return;
    const List<Ref<PartsController>> targetable = TargetableOf(otherShip->listParts);
    List<Ref<PartsController>> weapons = targetable;
    std::erase_if(weapons, [](const Ref<PartsController>& part) { return part->parts_type != EPartsType::attack; });
    targetParts = RandomOf(weapons.empty() ? targetable : weapons);
    if (targetParts) targetItct = nullptr;
}

void InterceptorController::FindTargetItct() {
    List<Ref<InterceptorController>> candidates = otherShip->listInterceptor;
    std::erase_if(candidates,
                  [](const Ref<InterceptorController>& craft) { return !craft || !craft->GetTargetAble(); });
    targetItct = RandomOf(candidates);
    if (targetItct) targetParts = nullptr;
}

bool InterceptorController::CheckAttackAbleArea() {
    bColonyAttackAble = IsWithinDefendedArea(*otherShip, *object);
    return bColonyAttackAble;
}

bool InterceptorController::CheckAttackAbleArea(Ref<InterceptorController> ic) {
    return ic && IsWithinDefendedArea(*myShip, *ic->object);
}

// An attacker heads for any part of the colony. Once it is there, it takes on the defenders when its part is gone.
void InterceptorController::CheckTarget(bool rst) {
    if (rst) {
        if (targetParts && !targetParts->AbleTargeted()) targetParts = nullptr;
        if (!targetParts) FindTargetItct();
        if (!targetParts && !targetItct) FindTargetParts(0);
        return;
    }
    List<Ref<PartsController>> candidates = TargetableOf(otherShip->listParts);
    if (candidates.empty())
        for (PartsController& part : otherShip->AllParts())
            if (part.kind_parts >= FirstColony && part.kind_parts <= LastColony) candidates.push_back(&part);
    targetItct = nullptr;
    targetParts = RandomOf(candidates);
}

bool InterceptorController::DoAttack() {
    if (attackTime < static_cast<float>(lutItct->atk_speed) * kSecondsPerCraftAttackSpeed) return false;
    if ((!targetParts && !targetItct) || !GetLUTMissile()) return false;
    Shooter& muzzle = *arrShooter[shooterIdx];
    const auto able = static_cast<EAttackAbleType>(lutItct->atk_target);
    const Ref<Missile> shot = targetParts ? muzzle.ShotBullet(able, *targetParts, otherShip)
                                          : muzzle.ShotBullet(able, *targetItct, otherShip);
    if (!shot) return false;

    lastFireMissile = shot;
    attackTime = 0;
    const bool beam = !shot->laserLineEffect.empty();  // It sounds by itself while it burns.
    if (!beam) SoundManager::instance()->PlaySoundItctAttack(static_cast<int>(kind));
    if (arrEffFireStart[shooterIdx]) arrEffFireStart[shooterIdx]->StartAnimation();
    shooterIdx = (shooterIdx + 1) % arrShooter.Count();
    shot->SetAddDamage(myShip->itctEquipAddDamagePer + myShip->fRaidBuffDPS, 1);
    return true;
}
