// What src/weapons offers by name, though nothing calls it at present.
#include "battle/parts/PartsController.h"
#include "ship/ShipData.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Missile.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// Also the distance reported when nothing is found. A target at exactly 100 is out of reach.
constexpr float kChainReach = 100;

// The nearest that passes the test and lies within the lightning's reach.
template <class Target, class Test>
Ref<Target> NearestForChain(const List<Ref<Target>>& all, Vec2 from, float& distance, const Test& passes) {
    Ref<Target> nearest;
    distance = kChainReach;
    for (const Ref<Target>& each : all) {
        if (!each) continue;
        const float away = glm::distance(Vec3(from, 0), each->object->Position());
        // The limit shrinks with each find, so of two equally near targets the earlier in the list
        // stays.
        if (away >= distance || !passes(*each)) continue;
        nearest = each;
        distance = away;
    }
    return nearest;
}

}  // namespace

void EffectAnimation::SetParticleMainScale(float range) {
    for (size_t i = 0; i < Particles().size(); ++i) {
        particles[i]->Stop();
        // Sizes come from firstRange, not from the present size, so repeated calls don't add up: a
        // first size of 2 with range 3 gives 6 each time.
        particles[i]->startSize = firstRange[i] * range;
    }
}

// At most one of the two results is set, and both are null if nothing is in reach. Targets already
// hit are passed over, so the chain doesn't return to them.
void Missile::FindChainNextTarget(Ref<PartsController>& targetPc, Ref<InterceptorController>& targetCraft) const {
    float toPart = 0, toCraft = 0;
    targetPc = NearestForChain(otherShip->listParts, v2MissilePos, toPart, [this](const PartsController& part) {
        return !part.IsDestroyed() && !listAttackedObjectID.Contains(part.idObject);
    });
    targetCraft = NearestForChain(otherShip->listInterceptor, v2MissilePos, toCraft, [this](const auto& craft) {
        return craft.GetTargetAble() && !listAttackedObjectID.Contains(craft.idObject);
    });
    // A search without a find reports 100, so a craft at 60 beats a missing part. At equal
    // distances the part wins.
    if (toPart > toCraft) targetPc = nullptr;
    else targetCraft = nullptr;
}

Ref<Missile> MissilePoolManager::GetMissile(const Missile& missile) {
    return GetMissile(missile.missile_kind, missile.missile_level);
}

// Keeps the centre and the flat size, but sets the depth to 1.
Box Missile::Gete2dBounds(const Box& bnds) { return {bnds.centre, Vec3(Vec2(bnds.size), 1)}; }

// The object is switched off, not destroyed, so it can be shown again.
void EffectAnimation::EndLegarcyAnim() {
    if (effAnim) effAnim->Stop();
    object->SetActive(false);
}
