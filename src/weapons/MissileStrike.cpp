// What a missile strikes, how far its blast reaches, and the damage that it hands to parts and craft.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/PartRecords.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/craft/InterceptorController.h"

namespace {

constexpr float kDefaultTickSeconds = 0.1f;

// A box around all parts of a ship, with room for the way that the ship may go within a step.
const Box& HullOf(const ShipData& ship) {
    constexpr float kRoom = 1;
    // One box for each side, with bEnemy as the index, so that the two ships do not overwrite each
    // other's.
    static OncePerStep<Box> hulls[2];
    return hulls[ship.bEnemy].Get(ship.objShip, [&ship] {
        auto parts = ship.AllParts();
        if (parts.empty()) return Box{};
        // Starting from a real part keeps the origin out of the box, unless the ship lies there.
        Vec3 low = parts.front().bounds.centre, high = low;
        for (const PartsController& part : parts) {
            low = glm::min(low, part.bounds.Low());
            high = glm::max(high, part.bounds.High());
        }
        return Box::FromCorners(low - kRoom, high + kRoom);
    });
}

}  // namespace

// Depth is ignored, and a point on the border counts as inside.
bool Missile::ContainBndAndPos(const Box& bnds, Vec2 pos) {
    const Vec3 low = bnds.Low(), high = bnds.High();
    return low.x <= pos.x && pos.x <= high.x && low.y <= pos.y && pos.y <= high.y;
}

// Measures to the box and not to its centre, so a large part is caught by its edge. Squares are
// compared to save the root: a gap of 3 with a bombDistance of 3 is still a hit.
bool Missile::IsSphereBombCheck(const Box& boundsTarget, Vec2 v2BombPos, float bombDistance) {
    return boundsTarget.SquaredDistance(Vec3(v2BombPos, 0)) <= bombDistance * bombDistance;
}

bool Missile::MayHitParts() const {
    return eAbleTarget == EAttackAbleType::OnlyParts || eAbleTarget == EAttackAbleType::All;
}

bool Missile::MayHitCraft() const {
    return eAbleTarget == EAttackAbleType::OnlyInterceptor || eAbleTarget == EAttackAbleType::All;
}

bool Missile::IsOverOtherShip() const { return ContainBndAndPos(HullOf(*otherShip), v2MissilePos); }

// The hull test spares most calls the walk through all parts. Where bounds overlap, the first part
// in the ship's order is taken.
Ref<PartsController> Missile::FindPartUnder() const {
    if (!IsOverOtherShip()) return {};
    for (PartsController& part : otherShip->AllParts())
        if (ContainBndAndPos(part.bounds, v2MissilePos)) return &part;
    return {};
}

// Craft may be away from the ship, so the hull box is no help here and each one is tested.
Ref<InterceptorController> Missile::FindCraftUnder() const {
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor)
        if (craft->GetTargetAble() && ContainBndAndPos(craft->bounds, v2MissilePos)) return craft;
    return {};
}

void Missile::HitCheck() {
    if (lut->targeting_type == kStrikesAtAimPoint) HitNonTargetingCheck();
    else HitTargetingCheck();
}

// A craft is hit as soon as the missile is within its bounds, a part only when the aim point is
// reached. If the missile has neither target left, its flight ends without damage.
void Missile::HitTargetingCheck() {
    if (targetIc) {
        if (ContainBndAndPos(targetIc->bounds, v2MissilePos)) Bomb(*targetIc);
    } else if (!targetParts) {
        LostTarget();
    } else if (v2MissilePos == v2ToPos) {
        Bomb(*targetParts);
    }
}

void Missile::HitNonTargetingCheck() {
    // The order counts: StrikeCraftUnder does its own striking and is called only at the aim
    // point. Its result says whether a part may be struck as well.
    if (v2MissilePos != v2ToPos || !StrikeCraftUnder()) return;
    if (const Ref<PartsController> part = FindPartUnder()) Bomb(*part);
    else BombTargetPart();
}

// A shot at a craft never strikes a part while the other ship has craft. One that may hit craft and aims at a part
// strikes that part here, and may then strike a part once more.
bool Missile::StrikeCraftUnder() {
    if (!MayHitCraft()) return MayHitParts();
    if (!targetIc) {
        // StrikeOnContact also comes here on the way, so the aim point has to be checked again
        // before the target part is struck.
        if (v2MissilePos == v2ToPos) BombTargetPart();
        return targetParts && MayHitParts();
    }
    if (const Ref<InterceptorController> craft = FindCraftUnder()) Bomb(*craft);
    return otherShip->listInterceptor.empty() && MayHitParts();
}

// Needs no aim point: whatever lies under the missile at the time of the call is struck, if
// StrikeCraftUnder leaves parts open.
void Missile::StrikeOnContact() {
    if (!StrikeCraftUnder()) return;
    if (const Ref<PartsController> part = FindPartUnder()) Bomb(*part);
}

void Missile::BombTargetPart() {
    if (targetParts) Bomb(*targetParts);
    else if (!bBomb) LostTarget();
}

// A single shot damages the given part. A cross only sets bBomb here and deals no damage. A blast
// looks for its victims around the missile, so the given part gets damage only if it is within
// reach, and craft are included only when both sorts may be hit.
void Missile::Bomb(PartsController& pc) {
    if (lut->range_type == kRangeSingle) Attack(pc);
    if (lut->range_type == kRangeCross) bBomb = true;
    if (lut->range_type != kRangeBlast) return;
    AttackPartsInRange();
    if (eAbleTarget == EAttackAbleType::All) AttackCraftInRange();
}

void Missile::Bomb(InterceptorController& ic) {
    if (lut->range_type == kRangeSingle) Attack(ic);
    if (lut->range_type == kRangeCross) bBomb = true;
    if (lut->range_type != kRangeBlast) return;
    AttackCraftInRange();
    if (eAbleTarget == EAttackAbleType::All) AttackPartsInRange();
}

// Unlike the blasts above, this one takes parts and craft without asking eAbleTarget, and the
// flight ends even if nothing was in range.
void Missile::Bomb(Vec2 v2BombPos) {
    if (!HasReached(v2BombPos)) return;
    AttackPartsInRange();
    AttackCraftInRange();
    battleManager->ShowEffectImg(*this, Vec3(v2BombPos, 0), static_cast<float>(lut->range), 0);
    EndFlight();
}

bool Missile::HasReached(Vec2 point) const {
    constexpr float kCloseEnough = 0.2f;
    return glm::distance(v2MissilePos, point) <= kCloseEnough;
}

bool Missile::HasPassedOtherShip() const {
    const Ref<PartsController> front = otherShip->frontParts;
    const auto side = static_cast<float>(xMinusValue);
    // Multiplying both sides by the direction lets one comparison serve both ways. With the front
    // part at 10 and a size of 6 the ship is passed beyond 16; in the mirrored case, with the
    // front at -10, below -16. Without a front part the answer is no.
    return front && (front->object->Position().x + otherShip->shipSizeX * side) * side < v2MissilePos.x * side;
}

// Asking also records the id, so a second call for the same object returns false. Ask only when
// the strike will follow.
bool Missile::StrikesFirstTime(int idObject) {
    if (listAttackedObjectID.Contains(idObject)) return false;
    listAttackedObjectID.push_back(idObject);
    return true;
}

void Missile::AttackPartsInRange() {
    const auto reach = static_cast<float>(BlastSize());
    for (PartsController& part : otherShip->AllParts())
        if (IsSphereBombCheck(part.bounds, v2MissilePos, reach)) Attack(part);
}

void Missile::AttackCraftInRange() {
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor)
        if (craft->GetTargetAble() && IsSphereBombCheck(craft->bounds, v2MissilePos, static_cast<float>(lut->range)))
            Attack(*craft);
}

void Missile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) {
    // A part under work takes no damage and leaves bBomb as it was, so the missile is not used up
    // by it.
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    pc.Damaged(*this, CalDamage(lut->atk_dmg), bombsize, bombrotate, false);
    bBomb = true;
}

// A kind that ends at a craft sets bBomb itself.
void Missile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    ic.SetHitPos(hitpos);
    ic.Damaged(*this, CalDamage(lut->atk_dmg), bombsize, 0, false);
}

int Missile::BlastSize() const { return lut->range; }

void Missile::Attack(PartsController& pc) { Attack(pc, Vec3(v2MissilePos, 0), static_cast<float>(BlastSize()), 0); }

void Missile::Attack(PartsController& pc, Vec2 hitpos) {
    Attack(pc, Vec3(hitpos, 0), static_cast<float>(lut->range * 2), 0);
}

void Missile::Attack(InterceptorController& ic) { Attack(ic, v2MissilePos); }

void Missile::Attack(InterceptorController& ic, Vec2 hitpos) {
    Attack(ic, Vec3(hitpos, 0), static_cast<float>(lut->range), 0);
}

// A negative amount stands for the row's own damage.
int Missile::CalDamage(int dam) const {
    // With a base of 100, an equipAddDamagePer of 0.2 and a wideRaiderAttackPoint of 1.5 the
    // result is 180. An amount of 0 stays 0, as only negative ones fall back on the row.
    const auto base = static_cast<float>(dam < 0 ? lut->atk_dmg : dam);
    return ToInt(wideRaiderAttackPoint * (base + equipAddDamagePer * base));
}

float Missile::GetMissileTickTime() const { return lut && lut->tick_time != 0 ? lut->tick_time : kDefaultTickSeconds; }

// The shots of a ship that is drawn large become blasts, and so do those that equipment widens.
void Missile::CheckShipSizeBombSingleRange() {
    if (!fromParts) return;
    const PartsManager& ships = *PartsManager::instance();
    const float scale =
        std::max(fromParts->thisShip == ships.enemyShip ? ships.fEnemyShipScale : ships.fMyShipScale, 1.0f);
    const int percent = fromParts->nRangeMissilePercent;
    // Without a percentage the reach is the scale plus the battle's extra value; with one, a roll
    // decides between twice the scale and none. At scale 1.5 and 30 percent, a lucky roll gives a
    // blast of range 3 and any other a single shot of range 0.
    const float reach = percent < 1 ? scale + battleManager->singRangeaddValue : RollsPercent(percent) ? 2 * scale : 0;
    // Both fields are written in either case, so the outcome of an earlier call does not linger.
    lut->range_type = reach > 0 ? kRangeBlast : kRangeSingle;
    lut->range = reach > 0 ? FloorToInt(reach) : 0;
}

// A beam with a single target keeps one such routine; a blast may run one for each part.
void Missile::DamagedSecLaser(PartsController& damagedPc, Missile& missile, float attackSec, float perSec, int,
                              float bombDistance, bool bShieldIgnore, float bombrotate) {
    // Without this a new hit would add a second routine and the single target would take double
    // damage.
    if (lut->range < 1 && lut->range_type == kRangeSingle) StopRoutine(&Missile::CoDamageOverTime);
    StartRoutine(&Missile::CoDamageOverTime, Ref(&damagedPc), Ref(&missile), attackSec, perSec, bombDistance,
                 bShieldIgnore, bombrotate);
}

// Here attackSec is a budget that each strike lowers by perSec, not a clock: 1 and 0.25 give four
// strikes. So perSec must be above 0, or the budget would never run out.
Routine Missile::CoDamageOverTime(Ref<PartsController> damagedPc, Ref<Missile> missile, float attackSec, float perSec,
                                  float bombDistance, bool bShieldIgnore, float bombrotate) {
    const Ref<EffectAnimation> impact = missile->effLaser;
    if (impact) impact->StartAnimation(GetBEnemyMissile());
    const bool untilKill = FindMissileKind(lut->kind_missile).untilKill;
    float sinceStrike = perSec;  // the first comes at once
    while (attackSec > 0) {
        if (damagedPc->IsDestroyed()) co_return;
        if (impact && toTransform) impact->object->SetPosition(toTransform->Position());
        // A virus on the firing part pauses such a beam: no strike, no loss of budget, and
        // sinceStrike stands still too.
        const bool stopped = untilKill && fromParts && fromParts->fVirusStopTime > 0;
        if (!stopped && perSec <= sinceStrike) {
            sinceStrike = 0;
            // A hidden beam deals no damage, yet its turn still uses up budget and time.
            const bool destroyed = !missile->bHideLaser && damagedPc->Damaged(*missile, CalDamage(lut->atk_dmg),
                                                                              bombDistance, bombrotate, bShieldIgnore);
            // The kill ends more than this routine: the firing part is told to stop its laser, and
            // the missile's beams are ended at once.
            if (destroyed && untilKill) {
                const Ref<Shooter> muzzle = missile->fromTransform ? missile->fromTransform->Get<Shooter>() : nullptr;
                if (muzzle && muzzle->partsController) muzzle->partsController->StopLaser();
                missile->ImmediatelyDelLaser();
                break;
            }
            attackSec -= perSec;
        }
        co_await FixedStep{};
        if (!stopped) sinceStrike += FixedStep::kLength;
    }
    if (impact) impact->StopAnimtion();
}
