/*
 * Draws a hop between two transforms as a row of particle segments and deals its damage once, by a
 * clock. CreateChainLightning must have filled the segment list first; StartHop then lays out the
 * row and restarts it, and MoveMissile lays it out anew in each step, so the row follows both ends
 * as they move. When the clock comes due, MoveMissile calls Attack on the target itself.
 */
#include "weapons/beams/ChainLightningMissile.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/Particles.h"
#include "engine/templates/Templates.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<ChainLightningMissile>;

namespace {

constexpr float kHopStrikesAfter = 0.1f;  // seconds
// The strike pushes the hop's clock past the time up to which it may strike.
constexpr float kHopStrikesUntil = 10, kHopClockJump = 20;
constexpr float kSegmentOverlap = 1.5f, kShortSegmentOverlap = 1.45f;
constexpr float kSegmentY = -0.18f, kSegmentHeight = 4, kSegmentDepth = 2;
// Shares of a segment's duration: in which a bolt runs out from its start, and at which its size stops changing.
constexpr float kBoltRunsOutIn = 0.05f, kSegmentSizeSettlesAt = 1;
constexpr int kMostLightningSegments = 200;

}  // namespace

// before[0] must exist, as it is the pattern of the copies; before[1], if there, goes to the back,
// where ShowRowWithEndFlash looks for the flash. With a reach of 10 and segments of 3, needed is 4
// and five copies join the pattern.
void ChainLightningMissile::CreateChainLightning(float reach) {
    const List<Ref<ParticleSystem>> before = std::exchange(arrParticleSystem, {});
    const Ref<ParticleSystem> pattern = before[0];
    arrParticleSystem.push_back(pattern);
    const int needed = std::min(CeilToInt(reach / fChainLightningDistance), kMostLightningSegments);
    for (int i = 0; i <= needed; ++i) arrParticleSystem.push_back(Instantiate(pattern, pattern->object->Parent()));
    if (before.size() > 1) arrParticleSystem.push_back(before[1]);
}

// Puts the object on the hop's start, looking at its end.
ChainLightningMissile::Layout ChainLightningMissile::SpanEnds() {
    const Vec3 start = fromTransform->Position() + v3DiffShooterMargin;
    const Vec3 end = toTransform->Position() + v3DiffTargetMargin;
    object->SetPosition(start);
    object->SetAngles({0, 0, RotationMissile(start, end)});
    const float distance = glm::distance(Vec2(start), Vec2(end));
    // A hop of 10 with segments of 3 gets 3 of them, each 3.33 long. Below half a segment the
    // count is 0 and the length is the whole distance, without a division by zero.
    const int count = RoundToInt(distance / fChainLightningDistance);
    return {count, distance / static_cast<float>(std::max(count, 1))};
}

void ChainLightningMissile::ShowSegment(int index, float x, float length) {
    ParticleSystem& segment = *arrParticleSystem[index];
    segment.object->SetActive(true);
    segment.object->SetLocalPosition({x, kSegmentY, 0});
    segment.startSize3 = {length, kSegmentHeight, kSegmentDepth};
}

void ChainLightningMissile::ShowPlainRow(Layout layout, float runOutShare) {
    for (int i = 0; i < arrParticleSystem.Count(); ++i) {
        const ParticleSystem& segment = *arrParticleSystem[i];
        if (i < layout.count) {
            // The segments begin together at the start and spread out to their places: with a
            // share of 0.05 and a duration of 1, segment 2 is halfway to its place after 0.025
            // seconds.
            const float runOut = Clamp01(segment.Time() / (runOutShare * segment.Duration()));
            ShowSegment(i, runOut * static_cast<float>(i) * layout.length, layout.length * kSegmentOverlap);
        } else if (i == 0) {
            ShowSegment(0, 0, layout.length * kShortSegmentOverlap);
        } else {
            segment.object->SetActive(false);
        }
    }
}

// The flash stands in the place of the last segment, which is left as it is.
void ChainLightningMissile::ShowRowWithEndFlash(Layout layout) {
    const int flash = arrParticleSystem.Count() - 1;
    // With a count of 3 and six entries, 0 and 1 are shown, 2 is left alone, 3 and 4 are hidden,
    // and the flash, entry 5, sits two lengths along.
    const int untouched = layout.count > 0 ? layout.count - 1 : flash - 1;
    for (int i = 0; i < flash; ++i) {
        if (i < layout.count - 1)
            ShowSegment(i, static_cast<float>(i) * layout.length, layout.length * kShortSegmentOverlap);
        else if (i != untouched) arrParticleSystem[i]->object->SetActive(false);
    }
    ShowSegment(flash, static_cast<float>(std::max(layout.count - 1, 0)) * layout.length,
                layout.length * kSegmentOverlap);
}

float ChainLightningMissile::StartHop() {
    ShowPlainRow(SpanEnds(), kSegmentSizeSettlesAt);
    for (const Ref<ParticleSystem>& segment : arrParticleSystem) segment->Restart();
    return kHopStrikesAfter + arrParticleSystem[0]->Duration();
}

void ChainLightningMissile::MoveMissile() {
    Missile::MoveMissile();
    if (!fromTransform || !toTransform) return;
    if (bUseChainLightningLastEffect) ShowRowWithEndFlash(SpanEnds());
    else ShowPlainRow(SpanEnds(), kBoltRunsOutIn);

    startMoveTime += FixedStep::kLength * fGameSpeed;
    // With the jump the clock stands above 20, past the limit of 10, so the steps that follow
    // return here and the hop strikes once.
    if (startMoveTime < kHopStrikesAfter || startMoveTime >= kHopStrikesUntil) return;
    startMoveTime += kHopClockJump;
    if (targetParts) Attack(*targetParts);
    if (targetIc) Attack(*targetIc);
}

void ChainLightningMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    DamagedSecLaser(pc, *this, arrParticleSystem[0]->Duration(), GetMissileTickTime(), lut->atk_dmg, bombsize, false,
                    0);
}

void ChainLightningMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    if (StrikesFirstTime(ic.idObject)) Missile::Attack(ic, hitpos, bombsize, 0);
}
