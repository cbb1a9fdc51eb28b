// What a battle shows of the skills: marks, the Z-zone, and the wide raider's particles. None of it changes the fight.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/animation/Fades.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/Templates.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "weapons/skills/SkillManager.h"

namespace {

// The step length turns a rate of 10 degrees a second into the turn for one fixed step. The
// converging and the nuclear mark share it.
constexpr float kMarkDegreesPerStep = -10 * FixedStep::kLength;
constexpr float kBlinkingAlphasForSeconds = 3, kBlinkingAlphaSpeedGainPerSecond = 5;
constexpr float kNuclearMarkAlphaPerSecond = 3;
constexpr float kZZoneStreaksEndEarlier = 0.2f;  // seconds

// The mark turns, and blinks faster and faster before it goes.
Routine ShowConvergingMark(Ref<SpriteRenderer> mark, float secondsLeft) {
    // Read once at the start, so the mark must already be in place when the routine begins;
    // AISkillConveringFire sets the position first for this reason. The loop writes it back after
    // each turn, which holds the mark there if its parent moves.
    const Vec3 place = mark->object->Position();
    mark->object->SetLocalScale(1);
    BlinkingAlpha blink;
    float blinkSpeed = 1;
    mark->colour = blink.Tint();
    do {
        co_await FixedStep{};
        secondsLeft -= FixedStep::kLength;
        mark->object->TurnBy({0, 0, kMarkDegreesPerStep});
        mark->object->SetPosition(place);
        // In a do-while loop, `continue` jumps to the condition, so the time still runs out. With
        // 5 seconds left at the start, the mark turns steadily for about 2 seconds, then blinks
        // for 3 while the blink speed climbs from 1 to about 16.
        if (secondsLeft >= kBlinkingAlphasForSeconds) continue;
        mark->colour = blink.Tint();
        blink.Step(blinkSpeed);
        blinkSpeed += kBlinkingAlphaSpeedGainPerSecond * FixedStep::kLength;
    } while (secondsLeft > 0);
    mark->colour = Colour::White;
    mark->object->SetActive(false);
}

// Decides which parts own a particle in the raider lists. It must not depend on whether a part is
// destroyed: the lists are matched by counting these parts, so an answer that changed in battle
// would shift the particles to other guns. Empty entries give false.
bool IsBoostedByWideRaider(const Ref<PartsController>& part) { return part && IsSmallGun(part->kind_parts); }

void ReadyBoostedGuns(const SkillManager::PartList& parts) {
    for (const Ref<PartsController>& part : parts)
        if (IsBoostedByWideRaider(part) && !part->IsDestroyed()) part->SetTimerMax();
}

// ShowRaiderParticle and HideRaiderParticle move, scale and switch the particle's parent, not the
// particle. The particle system therefore has to sit on a child of the created object; on its
// root, they would act on `transEffectmissile` itself.
Ref<ParticleSystem> MakeRaiderParticle(const std::string& path) {
    return Instantiate(path, BattleManager::instance()->transEffectmissile)->GetInChildren<ParticleSystem>();
}

// The holder is not created under the part, so the scale of the part's ship is set here by hand,
// on x and y alone. The holder is switched on before the particle restarts.
void ShowRaiderParticle(ParticleSystem& particle, const PartsController& part) {
    const PartsManager& ships = *PartsManager::instance();
    Object& holder = *particle.object->Parent();
    holder.SetLocalScale(Vec3(Vec2(part.bEnemy ? ships.fEnemyShipScale : ships.fMyShipScale), 1));
    holder.SetActive(true);
    holder.SetPosition(part.object->Position());
    particle.Restart();
}

void HideRaiderParticle(ParticleSystem& particle) {
    particle.Stop();
    particle.object->Parent()->SetActive(false);
}

}  // namespace

Routine SkillManager::CoConvergingEffect(Shared<Skill> skill) {
    co_await ShowConvergingMark(sprConvergingFireMark, skill->skillDuration);
}

Routine SkillManager::CoConvergingEffectAI(float time) { co_await ShowConvergingMark(sprConvergingFireMarkAI, time); }

// The mark is as large as the blast, and pulses until a missile bursts.
Routine SkillManager::CoNuclearEffect(Shared<Skill> skill) {
    // A part without a missile record leaves the mark at scale 1.
    const Shared<LUTMissile> missile = skill->pc->GetLUTMissile();
    objNuClearMark->SetLocalScale(missile ? static_cast<float>(missile->range) : 1);
    // The loop has no end of its own. CrashNuclearEffect stops the routine and hides the mark, and
    // SkillNuclearMissile calls it on reaching its point.
    for (BlinkingAlpha blink{.falling = true};; blink.Step(kNuclearMarkAlphaPerSecond)) {
        co_await FixedStep{};
        objNuClearMark->TurnBy({0, 0, kMarkDegreesPerStep});
        sprNuClearMark->colour = blink.Tint();
    }
}

void SkillManager::CrashNuclearEffect() {
    StopRoutine(&SkillManager::CoNuclearEffect);
    objNuClearMark->SetActive(false);
}

void SkillManager::SkillZZoneEffectPlay(Shared<Skill> skill, bool bEnemy) {
    StartRoutine(&SkillManager::StartZZoneEffectPlay, std::move(skill), bEnemy);
}

// What is left of an earlier zone fades first.
Routine SkillManager::StartZZoneEffectPlay(Shared<Skill> skill, bool bEnemy) {
    // The order of the children matters: the field comes first and the streaks second, and both
    // must exist. Hidden ones are included because the effect object may still be switched off
    // here.
    const ParticleList layers = objZZoneEff->GetAllInChildren<ParticleSystem>(Hidden::Include);
    const Ref<ParticleSystem> field = layers[0], streaks = layers[1];
    field->Stop();
    streaks->Stop();
    objZZoneEff->SetLocalAngles({0, 0, bEnemy ? 180 : 0});
    while (!field->Finished() || !streaks->Finished()) co_await FixedStep{};

    // Both systems have finished by now, so the new times cannot touch particles of the former
    // zone. A skill of 5 seconds gives the streaks 4.8; one of 0.1 gives 0 instead of a negative
    // duration.
    field->duration = field->lifetime = skill->skillDuration;
    streaks->duration = std::max(skill->skillDuration - kZZoneStreaksEndEarlier, 0.0f);
    objZZoneEff->SetActive(true);
    field->Play();
    streaks->Play();
}

// Prepares one side. It makes one particle for the skill part and one for each small gun, in the
// order of `parts` and with destroyed guns included, because the start and update methods find a
// gun's particle by that order.
void SkillManager::initSkillRaider(Ref<ParticleSystem>& single, ParticleList& listed, const PartList& parts,
                                   const List<Shared<Skill>>& skills) {
    // Stays null when the side has no wide raider, which the two Stop methods test before they do
    // anything.
    single = nullptr;
    listed.clear();
    if (std::ranges::none_of(skills,
                             [](const Shared<Skill>& skill) { return skill->Type() == ESkillType::WideRaider; }))
        return;
    single = MakeRaiderParticle("Effects/NewEffect/Effect_Wide_Raider_01");
    for (const Ref<PartsController>& part : parts)
        if (IsBoostedByWideRaider(part))
            listed.push_back(MakeRaiderParticle("Effects/NewEffect/Effect_Wide_Raider_02"));
}

// Needs initSkillRaider to have found a wide raider on this side, since the single particle is
// dereferenced without a test. The effects are placed first, and the routine then keeps them on
// their parts.
void SkillManager::PlayMyWideRaiderSkill() {
    ReadyBoostedGuns(listMyParts);
    RaiderEffectStart(*particleRaider01, listParticleRaider01, listMyParts);
    StartRoutine(&SkillManager::MyWideRaiderEffectUpdate);
}

void SkillManager::PlayEnemyWideRaiderSkill() {
    ReadyBoostedGuns(listEnemyParts);
    RaiderEffectStart(*particleRaider02, listParticleRaider02, listEnemyParts);
    StartRoutine(&SkillManager::EnemyWideRaiderEffectUpdate);
}

void SkillManager::StopMyWideRaiderSkill() {
    if (!particleRaider01) return;
    StopRoutine(&SkillManager::MyWideRaiderEffectUpdate);
    RaiderEffectStop(*particleRaider01, listParticleRaider01);
}

void SkillManager::StopEnemyWideRaiderSkill() {
    if (!particleRaider02) return;
    StopRoutine(&SkillManager::EnemyWideRaiderEffectUpdate);
    RaiderEffectStop(*particleRaider02, listParticleRaider02);
}

// Follows the parts until RaiderEffectUpdate reports that the skill part is destroyed. The Stop
// method then stops this very routine, so the call has to remain the last statement.
Routine SkillManager::MyWideRaiderEffectUpdate() {
    do co_await FixedStep{};
    while (RaiderEffectUpdate(*particleRaider01, listParticleRaider01, listMyParts));
    StopMyWideRaiderSkill();
}

Routine SkillManager::EnemyWideRaiderEffectUpdate() {
    do co_await FixedStep{};
    while (RaiderEffectUpdate(*particleRaider02, listParticleRaider02, listEnemyParts));
    StopEnemyWideRaiderSkill();
}

void SkillManager::RaiderEffectStart(ParticleSystem& single, const ParticleList& listed, const PartList& parts) {
    size_t next = 0;
    for (const Ref<PartsController>& part : parts) {
        if (IsBoostedByWideRaider(part)) {
            // The index moves on before the destroyed check, so that a lost gun still uses up its
            // particle. With three guns of which the second is destroyed, the third still gets
            // particle 2.
            ParticleSystem& particle = *listed[next++];
            if (part->IsDestroyed()) continue;
            // The offset is local to the holder, so it grows and shrinks with the ship's scale.
            // Its x is mirrored for the enemy.
            particle.object->SetLocalPosition({part->bEnemy ? -0.5f : 0.5f, 0.5f, 0});
            ShowRaiderParticle(particle, *part);
        } else if (part && part->kind_parts == SKILL_wideraider && !part->IsDestroyed()) {
            ShowRaiderParticle(single, *part);
        }
    }
}

// Moves the effects along with their parts and hides those of destroyed guns. It returns false as
// soon as it meets a destroyed wide raider part, which may leave later guns untouched in that
// step; the caller then hides everything.
bool SkillManager::RaiderEffectUpdate(ParticleSystem& single, const ParticleList& listed, const PartList& parts) {
    size_t next = 0;
    for (const Ref<PartsController>& part : parts) {
        if (IsBoostedByWideRaider(part)) {
            ParticleSystem& particle = *listed[next++];
            // An enemy part of odd width is shifted by -1 along x: width 3 gives -1, width 2 gives
            // 0. The player's parts get no shift.
            const Vec3 shift(part->bEnemy && part->partsSizeX % 2 ? -1 : 0, 0, 0);
            if (part->IsDestroyed()) HideRaiderParticle(particle);
            else particle.object->Parent()->SetPosition(part->object->Position() + shift);
        } else if (part && part->kind_parts == SKILL_wideraider) {
            if (part->IsDestroyed()) return false;
            single.object->Parent()->SetPosition(part->object->Position());
        }
    }
    return true;
}

void SkillManager::RaiderEffectStop(ParticleSystem& single, const ParticleList& listed) {
    HideRaiderParticle(single);
    for (const Ref<ParticleSystem>& particle : listed) HideRaiderParticle(*particle);
}
