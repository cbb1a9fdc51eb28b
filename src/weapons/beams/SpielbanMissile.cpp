/*
 * Flies a shot to v2ToPos, stands it there as a beam and burns the parts above and below.
 * MoveMissile is the clock: it raises breach, bShowAnim and bHideAnim in turn, while animation
 * callbacks raise the two End flags, so each stage waits for the one before. Strikes hang on
 * breach alone; Bomb then walks the column cell by cell, and Attack starts the damage.
 */
#include "weapons/beams/SpielbanMissile.h"

#include "battle/parts/PartsController.h"
#include "core/animation/SpriteSheetAnimation.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"

template struct Registered<SpielbanMissile>;

namespace {

struct SpielbanFrames {
    int first, last;
};
constexpr SpielbanFrames kSpielbanOpening{1, 6}, kSpielbanOpen{7, 14}, kSpielbanClosing{15, 24};
constexpr float kSpielbanArrivesWithin = 0.1f;
constexpr int kSpielbanLongestReach = 200;  // cells; no ship is that high

}  // namespace

void SpielbanMissile::OnCreate() {
    Missile::OnCreate();
    Fold();
}

// Runs at creation and at each launch, so a second flight doesn't start with flags or open time
// left over from the first.
void SpielbanMissile::Fold() {
    upAnim->object->SetActive(false);
    dwAnim->object->SetActive(false);
    breach = bShowAnim = bShowAnimEnd = bHideAnim = bHideAnimEnd = false;
    extendTime = 0;
}

void SpielbanMissile::MoveMissile() {
    Missile::MoveMissile();
    if (!breach) {
        breach = glm::distance(PlanePosition(*object), v2ToPos) <= kSpielbanArrivesWithin;
        return ChaseAimPoint();
    }
    PlaceAt(v2ToPos);
    if (!std::exchange(bShowAnim, true)) Open();
    if (!bShowAnimEnd) return;
    if (!bHideAnim) return HoldOpen();
    if (!bHideAnimEnd) return;
    bLateBomb = true;
    EndFlight();
}

void SpielbanMissile::Open() {
    for (const Ref<SpriteSheetAnimation>& half : {upAnim, dwAnim}) {
        // The lambda keeps its own copy of half, because the loop's list is gone when the opening
        // ends. The first half to finish sets bShowAnimEnd.
        const auto stayOpen = [this, half] {
            half->StartAnimation(kSpielbanOpen.first, kSpielbanOpen.last, {}, true);
            bShowAnimEnd = true;
        };
        half->StartAnimation(kSpielbanOpening.first, kSpielbanOpening.last, stayOpen, false);
    }
}

void SpielbanMissile::HoldOpen() {
    // At fGameSpeed 2, a laser_keep_sec of 3 is over after 1.5 seconds of fixed steps.
    extendTime += FixedStep::kLength * fGameSpeed;
    if (extendTime < lut->laser_keep_sec) return;
    // Set at once, or MoveMissile would come back here on the next step and start the closing
    // again.
    bHideAnim = true;
    for (const Ref<SpriteSheetAnimation>& half : {upAnim, dwAnim})
        half->StartAnimation(
            kSpielbanClosing.first, kSpielbanClosing.last, [this] { bHideAnimEnd = true; }, false);
}

void SpielbanMissile::HitTargetingCheck() {
    if (breach) Missile::HitTargetingCheck();
}

// The middle first, then outwards cell by cell.
void SpielbanMissile::Bomb(PartsController&) {
    const auto strikeIfUnder = [this](PartsController& part, int cellsUp, float turn) {
        const Vec2 point = v2ToPos + Vec2(0, cellsUp);
        if (ContainBndAndPos(part.bounds, point)) Attack(part, Vec3(point, 0), 1, turn);
    };
    for (PartsController& part : otherShip->AllParts()) strikeIfUnder(part, 0, 0);
    // A range of 2 tries the cells 0, 1, -1, 2, -2. The nearest cell on a part thus decides the
    // turn of its damage, as StrikesFirstTime turns the further ones away.
    for (int cells = 1; cells <= std::min(lut->range, kSpielbanLongestReach); ++cells)
        for (PartsController& part : otherShip->AllParts()) {
            strikeIfUnder(part, cells, 90);
            strikeIfUnder(part, -cells, 270);
        }
}

void SpielbanMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) {
    pc.SetHitPos(hitpos);
    if (StrikesFirstTime(pc.idObject))
        DamagedSecLaser(pc, *this, lut->laser_keep_sec, GetMissileTickTime(), lut->atk_dmg, bombsize, false,
                        bombrotate);
}

void SpielbanMissile::DamagedSecLaser(PartsController& damagedPc, Missile& missile, float attackSec, float perSec, int,
                                      float bombDistance, bool bShieldIgnore, float bombrotate) {
    StartRoutine(&SpielbanMissile::CoDamageOverTime, Ref(&damagedPc), Ref(&missile), attackSec, perSec, bombDistance,
                 bShieldIgnore, bombrotate);
}
