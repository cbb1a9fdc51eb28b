/*
 * Fires a chain of missiles from a coroutine. CBFireMissile resets the lists and starts
 * AttackChaing, which for each hop picks a target, takes a missile from the pool and sends it on
 * from the previous target. The lists of attacked targets last for one chain, and arrV3Margin both
 * sets the number of hops and remembers where each one struck.
 */
#include "battle/controllers/ChainLightningController.h"

#include "core/player/PublicFunc.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/Shooter.h"
#include "weapons/Targetable.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<ChainLightningController>;

namespace {
constexpr float kHopPauseSeconds = 0.1f;
constexpr float kHopEdgeDistance = 0.5f;  // a hop strikes no closer to the edge of a part
}  // namespace

void ChainLightningController::CBFireMissile() {
    PartsController::CBFireMissile();
    if (!PublicFunc::instance()->IsBattleIng() || !lutMissile) return;
    // A chain that is still running uses the lists reset below, so it has to stop first.
    StopRoutine(&ChainLightningController::AttackChaing);
    // One entry per hop. A negative chain_count gives no hops; cast to size_t as it is, it would
    // become a huge number.
    arrV3Margin.assign(static_cast<size_t>(std::max(lutMissile->chain_count, 0)), Vec3(0));
    listAttackedParts.clear();
    listAttackedItct.clear();
    StartRoutine(&ChainLightningController::AttackChaing);
}

Routine ChainLightningController::AttackChaing() {
    // The first hop leaves from the first muzzle, so the part needs at least one.
    Ref<Object> from = arrShooter[0]->object;
    for (size_t i = 0; i < arrV3Margin.size() && PublicFunc::instance()->IsBattleIng(); ++i) {
        const Ref<PartsController> part = PickPart(arrV3Margin[i]);
        const Ref<InterceptorController> craft = part ? nullptr : PickCraft();
        if (!part && !craft) co_return;
        const Ref<Missile> hop =
            MissilePoolManager::instance()->GetMissile(lutMissile->kind_missile, lutMissile->level);
        if (!hop) co_return;
        const Ref<Object> to = part ? part->object : craft->object;
        // A hop leaves from the point where the last one struck: if hop 0 struck at margin (1,
        // 0.5), hop 1 starts at that part's position plus (1, 0.5). The margin of a craft stays 0.
        const Vec3 startMargin = i > 0 ? arrV3Margin[i - 1] : Vec3(0);
        hop->object->SetPosition(from->Position() + startMargin);
        hop->fromParts = this;
        hop->SetAddDamage(GetAddDamagePer(), wideRaiderAttackPoint);
        hop->SettingMissile(lutMissile, otherShip, from, to, startMargin, arrV3Margin[i], part, craft);
        from = to;
        co_await StepSeconds(kHopPauseSeconds);
    }
}

Ref<PartsController> ChainLightningController::PickPart(Vec3& margin) {
    listTargetParts = TargetableOf(otherShip->listParts);
    std::erase_if(listTargetParts, [this](const auto& part) { return listAttackedParts.Contains(part); });
    const Ref<PartsController> part = RandomOf(listTargetParts);
    if (!part) return {};
    // Bounds 3 wide and 2 high give a reach of 1 and 0.5, so the strike falls between -1 and 1
    // across and between -0.5 and 0.5 up.
    const Vec3 reach = part->bounds.size / 2.0f - kHopEdgeDistance;
    margin.x = Random::Range(-reach.x, reach.x);
    margin.y = Random::Range(-reach.y, reach.y);
    listAttackedParts.push_back(part);
    return part;
}

Ref<InterceptorController> ChainLightningController::PickCraft() {
    listTargetItct.clear();
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor)
        if (craft && craft->object->Active() && !listAttackedItct.Contains(craft)) listTargetItct.push_back(craft);
    const Ref<InterceptorController> craft = RandomOf(listTargetItct);
    if (craft) listAttackedItct.push_back(craft);
    return craft;
}
