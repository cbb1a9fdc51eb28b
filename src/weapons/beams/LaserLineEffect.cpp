/*
 * Keeps a beam alive from its start until it has faded. StartLaser finds the missile, which the
 * other steps read, and starts CoBeam; that routine sets the width, the lines and the lights at
 * the ends once in each fixed step. The missile supplies both ends through SetPosition meanwhile.
 * EndLaser only turns the beam off, and the routine then fades it and calls EndFlight when it is
 * too thin to see.
 */
#include "weapons/beams/LaserLineEffect.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "resources/PartPictures.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/Missile.h"

template struct Registered<LaserLineEffect>;

namespace {

constexpr float kThinnestBeam = 0.01f;  // It is gone below this.
constexpr float kBeamDepth = -2;
constexpr float kLargestBeamTip = 3, kBeamMiddleHeight = 5;
constexpr float kVirusBeamWidth = 0.2f, kVirusBeamChangePerSecond = 2;
constexpr float kBeamMiddleColourAt = 0.4f;  // of the time that its colours take

const Sprite* BeamPictureOfSide(const Sprite* own, bool enemy) { return enemy ? FoeShotPicture(own) : own; }

Colour BlendBeamColour(Colour from, Colour to, float share) {
    return {Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share), 1};
}

EAudioClip SoundOfBeam(const Missile& missile) {
    const PartFamily* family = missile.fromParts ? FindPartFamily(missile.fromParts->kind_parts) : nullptr;
    return family ? family->sounds.shot : EAudioClip::Intercepter_LaserAttack_1;
}

Object& HolderOfBeamEffect(const ParticleSystem& effect) { return *effect.object->Parent(); }

}  // namespace

// arrLine, arrLineX, arrLineY and ownPictures share one index. The scales and pictures are kept
// here because StartLaser and ShowPicture overwrite those on the lines, and must work from the
// template's values at each shot.
void LaserLineEffect::OnCreate() {
    arrLine = object->Parent()->GetAllInChildren<LineRenderer>(Hidden::Include);
    for (const Ref<LineRenderer>& line : arrLine) {
        arrLineX.push_back(line->textureScale.x);
        arrLineY.push_back(line->textureScale.y);
        ownPictures.push_back(line->sprite);
    }
    lineRenderer->layer = "EFFECT";
    lineRenderer->object->SetLocalPosition(Vec3(Vec2(lineRenderer->object->LocalPosition()), kBeamDepth));
    if (!matDefaultLaser) matDefaultLaser = lineRenderer->sprite;
    if (particleFront) v3FrontStartSize = particleFront->startSize3;
}

void LaserLineEffect::StartLaser() {
    missile = object->Parent()->Get<Missile>();
    const float shipScale = GetAddScale();
    blaser = true;
    sound = missile->soundManager->HoldEffSound(SoundOfBeam(*missile));
    fLaserScale = startScale;
    laserWidth = fullWidth * shipScale;
    yRotationStart = yRotationEnd = mirrorsEnds && missile->GetBEnemyMissile() ? 180 : 0;
    for (size_t i = 0; i < arrLine.size(); ++i) arrLine[i]->textureScale = {arrLineX[i] / shipScale, arrLineY[i]};
    ShowPicture();
    if (particleMiddle) particleMiddle->Restart();

    // It still has the ends of its last shot.
    const Vec3 muzzle = missile->object->Position();
    SetPosition(muzzle, muzzle);
    RestartRoutine(&LaserLineEffect::CoBeam);
}

// The width changes by a fixed factor in each pass, while the time for the colours also follows
// the game speed. With the default factors a beam of full width 1 swells from 0.01 in 26 steps,
// and fades in 22, at 0.81 a step.
Routine LaserLineEffect::CoBeam() {
    for (float time = 0;;) {
        if (blaser) Swell();
        else fLaserScale *= laserScaleDownValue * laserScaleDownValue;
        // Only a beam that is off may end here; one that is just starting can be as thin as this.
        if (!blaser && fLaserScale < kThinnestBeam) break;
        DrawLines();
        PlaceEffects();
        co_await FixedStep{};
        time += missile->battleManager->fGameSpeed * FixedStep::kLength;
        if (bUserChangeColor) ChangeColor(time);
    }
    missile->EndFlight();
}

void LaserLineEffect::Swell() {
    fLaserScale = std::min(laserScaleUpValue * fLaserScale, laserWidth);
    if (particleFront) particleFront->object->SetActive(true);
    if (middleTransform) middleTransform->SetPosition(startPos);
}

void LaserLineEffect::DrawLines() {
    for (const Ref<LineRenderer>& line : arrLine) {
        // A steady line has its width in its ends, so the factor stays 1 and neither swelling nor
        // the virus changes it.
        if (steady) line->startWidth = line->endWidth = laserWidth;
        line->width = steady ? 1 : fLaserScale * laserScaleVirus;
        line->textureOffset.x += fAnimationSpd;
    }
}

void LaserLineEffect::PlaceEffects() {
    SetFrontEndEffectScale();
    const float heading = DegreesOf(startPos - endPos) + 180;
    if (particleFront && particleFront->object->Active()) {
        Object& holder = HolderOfBeamEffect(*particleFront);
        particleFront->startSize3 = v3FrontStartSize;
        particleFront->Play();
        holder.SetPosition(startPos);
        if (missile->fromParts) {
            const float own = missile->object->LocalAngles().z;
            const bool mirrored = mirrorsEnds && missile->fromParts->bEnemy;
            // The angle is local, so the missile's own is taken off. A mirrored holder is also
            // turned by 180 about y, so the rest is counted the other way: a beam heading 180 from
            // a missile at 0 needs 0.
            holder.SetLocalAngles({0, yRotationStart, mirrored ? own + 180 - heading : heading - own});
        }
    }
    if (particleEnd && particleEnd->object->Active()) {
        Object& holder = HolderOfBeamEffect(*particleEnd);
        particleEnd->Play();
        holder.SetPosition(endPos);
        holder.SetLocalAngles({0, yRotationEnd, heading});
        // At a width of 0.5 the tip has scale 1.5; from 1 on it stays at 3.
        if (!steady) particleEnd->object->SetLocalScale(std::min(fLaserScale * kLargestBeamTip, kLargestBeamTip));
    }
}

void LaserLineEffect::SetPosition(Vec3 startPos, Vec3 endPos) {
    this->startPos = startPos;
    this->endPos = endPos;
    object->Parent()->SetActive(true);
    if (particleFront) HolderOfBeamEffect(*particleFront).SetPosition(startPos);
    if (particleEnd) HolderOfBeamEffect(*particleEnd).SetPosition(endPos);
    for (const Ref<LineRenderer>& line : arrLine) {
        line->from = startPos;
        line->to = endPos;
    }
    if (!middleTransform) return;
    middleTransform->SetLocalScale({glm::distance(Vec2(startPos), Vec2(endPos)), kBeamMiddleHeight, 1});
    middleTransform->SetLocalAngles({0, 0, DegreesOf(endPos - startPos)});
}

void LaserLineEffect::HitObject() {
    if (particleMiddle) particleMiddle->object->SetActive(true);
}

// A second call must do nothing, since it would set the width back to 1 and start the fade again.
// The fade begins at 1 whatever width the beam had reached.
void LaserLineEffect::EndLaser() {
    if (!std::exchange(blaser, false)) return;
    sound.reset();
    fLaserScale = 1;
    if (particleFront) particleFront->object->SetActive(false);
    if (!particleMiddle) return;
    particleMiddle->Stop();
    particleMiddle->object->SetActive(false);
}

// Lets go of the sound also when the object is switched off before EndLaser was called.
void LaserLineEffect::OnDisable() { sound.reset(); }

void LaserLineEffect::FollowVirus(float gameSpeed) {
    if (!missile || !missile->fromParts) return;
    // From full width to 0.2 takes 0.4 seconds at game speed 1, and the way back as long.
    laserScaleVirus = MoveTowards(laserScaleVirus, missile->fromParts->fVirusStopTime > 0 ? kVirusBeamWidth : 1,
                                  kVirusBeamChangePerSecond * FixedStep::kLength * gameSpeed);
}

void LaserLineEffect::SetLaserColorEquipPower() {
    if (!std::exchange(bEuqipEffecting, true)) ShowPicture();
}

void LaserLineEffect::SetLaserColorDefault() {
    if (std::exchange(bEuqipEffecting, false)) ShowPicture();
}

void LaserLineEffect::ShowPicture() {
    const bool enemy = missile && missile->GetBEnemyMissile();
    for (size_t i = 0; i < arrLine.size(); ++i) arrLine[i]->sprite = BeamPictureOfSide(ownPictures[i], enemy);
    // The main line comes after the loop, so its choice stands if arrLine holds it too. Without a
    // matEquipLaser the equipment changes nothing.
    lineRenderer->sprite = BeamPictureOfSide(bEuqipEffecting && matEquipLaser ? matEquipLaser : matDefaultLaser, enemy);
}

float LaserLineEffect::GetAddScale() const {
    if (!missile || !missile->fromParts) return 1;
    const Ref<PartsManager> parts = PartsManager::instance();
    return missile->fromParts->bEnemy ? parts->fEnemyShipScale : parts->fMyShipScale;
}

void LaserLineEffect::SetFrontEndEffectScale() {
    if (!missile->fromParts) return;
    const Vec3 scale(Vec2(GetAddScale()), 1);
    if (particleFront) HolderOfBeamEffect(*particleFront).SetLocalScale(scale);
    if (particleEnd) HolderOfBeamEffect(*particleEnd).SetLocalScale(scale);
}

void LaserLineEffect::ChangeColor(float time) {
    // With a time_md of 10 the middle colour is reached at 4; a time of 2 is halfway there and 7
    // is halfway on to the last. A time_md of 0 passes both branches, so nothing is divided by it.
    const float turnColorTime2 = missile->lut->time_md, turnColorTime1 = kBeamMiddleColourAt * turnColorTime2;
    Colour colour = endColor.WithAlpha(1);
    if (time < turnColorTime1) colour = BlendBeamColour(startColor, middleColor, time / turnColorTime1);
    else if (time < turnColorTime2)
        colour = BlendBeamColour(middleColor, endColor, InverseLerp(turnColorTime1, turnColorTime2, time));
    lineRenderer->startColour = lineRenderer->endColour = colour;
}
