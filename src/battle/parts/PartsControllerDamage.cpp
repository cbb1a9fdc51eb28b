// How a part is hurt and healed. A hit meets the shield pool of the whole ship, then the section shields that cover the
// part, and only the rest reaches its hit points.
#include "battle/BattleManager.h"
#include "battle/parts/EffectTimeAnimation.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "battle/screens/BattleNoticeManager.h"
#include "battle/screens/UIBattlePanel.h"
#include "battle/screens/UIBattleResult.h"
#include "boot/sound/SoundManager.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/ClipPlayer.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/PartRecords.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "social/guild/GuildManager.h"
#include "weapons/BattleMath.h"
#include "weapons/BgAndShipMoveManager.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

constexpr float kHangarAlarmShare = 0.7f;  // of its hit points, at which an enemy's hangar may launch its craft
// Compared with a draw from `Random::Range(0, 10)`, so about three in ten of the hits that reach
// the hit points also jolt the ship.
constexpr int kJoltsInTenHits = 3;
constexpr float kShakeDelaySeconds = 0.2f, kShakeTurnShare = 0.2f;
// A part of 2 by 3 cells gets a flash of 3 * 0.7 = 2.1 across and 2.1 * 0.66 = 1.386 deep.
constexpr float kShieldFlashPerCell = 0.7f, kShieldFlashDepthShare = 0.66f;

// A beam ends with the part that it has destroyed.
void EndBeamOf(const Missile& missile) {
    // Goes from the missile back to the muzzle that fired it, since the beam is held by the
    // muzzle's owner, a part or a craft. A part must also stop its own laser state; for a craft,
    // ending the beam is enough. Without a known muzzle nothing happens.
    const MissileKind& kind = FindMissileKind(missile.missile_kind);
    if ((!kind.untilKill && kind.kind != Missile_ic_swordfish) || !missile.fromTransform) return;
    const Ref<Shooter> muzzle = missile.fromTransform->Get<Shooter>();
    if (!muzzle) return;
    Ref<Missile> beam;
    if (muzzle->partsController) {
        muzzle->partsController->StopLaser();
        beam = muzzle->partsController->lastFireMissile;
    } else if (muzzle->interceptorController) {
        beam = muzzle->interceptorController->lastFireMissile;
    }
    if (beam) beam->ImmediatelyDelLaser();
}

}  // namespace

// Carries one hit through the stages. `damage`, `shieldShare` and `critical` are settled before
// any shield is asked; `shielded` and `perfect` are set on the way and later decide which effect
// `ShowHitEffect` plays. `damage` is not reduced as shields absorb it.
struct PartsController::Hit {
    int damage = 0;
    float shieldShare = 0;  // more damage against shields only
    bool critical = false;
    bool shielded = false;  // a shield took some of it
    bool perfect = false;   // a section shield blocked it for nothing
};

// True when this hit destroyed the part, and for parts that nothing can hurt.
bool PartsController::Damaged(Missile& attacker, int damage, float bombDistance, float bombrotate, bool bShieldIgnore) {
    const BattleManager& battle = *BattleManager::instance();
    if (battle.eGameState != EGameState::EGame_Battle && GuildManager::instance()->bRaidBattle) return false;
    // The result screen has told the damage of the battle, and the report behind it may not differ.
    if (battle.uiBattleResult->object->Active()) return false;
    if (kColonies.Has(kind_parts) || (!bEnemy && battle.IsColonyBattle())) return true;

    Hit hit{damage};
    // `GetShieldExist` is asked here, before the pool or a section shield has lost anything, so
    // equipment judges the hit by the shields it found.
    CheckDamagedYourEquip(attacker, hit.damage, hit.shieldShare, hit.critical, GetShieldExist());
    CheckRegi(attacker, hit.damage);
    SoundManager::instance()->PlaySoundBurst(attacker.missile_kind);
    // This way leaves the pool and the section shields untouched and shows no number.
    // `totalDamaged` counts no more than the part had: with 30 hit points, a hit of 50 counts 30
    // and leaves 0.
    if (bShieldIgnore) {
        RTLOG::CLOGN("<color=red> bShieldIgnore </color>");
        totalDamaged += std::min(hit.damage, hp);
        hp = std::max(battle.bImmortalMode ? hp : hp - hit.damage, 0);
    } else {
        TakeShieldedHit(attacker, hit);
    }
    // True only for the hit that brings the part down. Later hits on a destroyed part get false,
    // so a caller cannot use the result to ask whether it still stands.
    const bool destroyed = CheckDestroyed(&attacker);
    ShowHitEffect(attacker, hit, bombDistance, bombrotate);
    ReportDamage(generalLutParts->hp);
    return destroyed;
}

// Spends the hit in a fixed order: pool, perfect defence, section shields, hit points. Each stage
// gets only what the one before left over.
void PartsController::TakeShieldedHit(Missile& attacker, Hit& hit) {
    int& pool = thisShip->totalAllTypeSp;
    // The extra counts against shields and is taken off again before the hit points. With damage
    // 100 and a share of 0.5, `whole` is 150. A pool of 30 leaves 120; if section shields absorb
    // 40, 80 remain, and without the extra 50 the part loses 30.
    const int extra = hit.shieldShare > 0 ? ToInt(hit.shieldShare * static_cast<float>(hit.damage)) : 0;
    const int whole = hit.damage + extra, pooled = std::min(pool, whole);
    pool -= pooled;
    thisShip->takenByShields += pooled;
    AllShieldDamaged(pooled);
    int shown = 0;
    if (pooled == whole) {
        hit.shielded = true;
        // Rolled only when the pool could not take the whole hit. What the pool has paid stays
        // spent, but section shields and hit points lose nothing and no number appears.
        shown = whole;
    } else if (RollPerfectDefence()) {
        hit.shielded = hit.perfect = true;
    } else if (const int left = DrainSectionShields(whole - pooled, hit) - extra; left >= 1) {
        const int before = hp;
        shown = LoseHitPoints(left);
        // Credits the real drop in hit points, not `shown`, because an immortal part reports
        // damage that it did not lose.
        if (attacker.fromParts) attacker.fromParts->totalDamage += before - hp;
        if (Random::Range(0, 10) < kJoltsInTenHits) BgAndShipMoveManager::instance()->HitShipMove(!bEnemy);
        if (hp >= 1) Shake();
    }
    // Asked on every hit that leaves the pool empty, not just on the one that empties it, and
    // after the hit points were charged, so a recovery cannot soften this hit.
    if (pool <= 0) thisShip->AegisShieldEquipCheck();
    // A hit that the pool took only in part, with no section shield absorbing anything, still
    // counts as unshielded here and in `ShowHitEffect`.
    if (!hit.shielded) attacker.NotShieldAttack();
    if (shown >= 1)
        GetDMHT()->ShowDmgHudText(hit.shielded ? EDMGHudTextType::eShieldDmg : EDMGHudTextType::eNormalDmg,
                                  std::to_string(shown), Vec2(hitPos), hit.critical);
}

bool PartsController::RollPerfectDefence() const {
    // Each section shield that still has points rolls with its own carrier's percentage, and the
    // first success ends the search. Two shields of 10 percent together block about 19 percent of
    // hits.
    return std::ranges::any_of(listPartsShield, [](const Ref<SectionShield>& shield) {
        const int percent = shield->shieldParts->nPerfectDefencePercent;
        return shield->sp >= 1 && percent >= 1 && RollsPercent(percent);
    });
}

// Returns what gets through.
int PartsController::DrainSectionShields(int damage, Hit& hit) {
    // Shields are drained in list order, each taking from what the previous one left: of 120,
    // absorbing 50 and then 40 lets 30 through. Every one that absorbs shows its own number.
    for (const Ref<SectionShield>& shield : listPartsShield) {
        if (damage < 1 || shield->sp < 1) continue;
        const int absorbed = shield->Damaged(damage).damagedSp;
        // The ship's total must fall with the single shield, or the two drift apart. The defence
        // is credited to the part that carries the shield, not to the part that was hit.
        thisShip->totalSectionSp -= absorbed;
        thisShip->takenByShields += absorbed;
        shield->shieldParts->totalDefence += absorbed;
        damage -= absorbed;
        hit.shielded = true;
        GetDMHT()->ShowDmgHudText(EDMGHudTextType::eShieldDmg, std::to_string(absorbed), Vec2(hitPos), hit.critical);
    }
    return damage;
}

// Returns the number to show. Even an immortal part falls to a hit that is larger than all it has.
int PartsController::LoseHitPoints(int damage) {
    // In immortal mode, 100 hit points withstand a hit of exactly 100 unchanged, while one of 101
    // takes them all. The full damage is returned in the first case so that a number still
    // appears.
    if (hp >= damage && BattleManager::instance()->bImmortalMode) return damage;
    const int lost = std::min(hp, damage);
    hp -= lost;
    totalDamaged += lost;
    return lost;
}

// A part without hit points still stands for as long as its ship's pool holds points.
bool PartsController::CheckDestroyed(const Missile* attacker) {
    // The test for `IsDestroyed` makes everything below happen once per part, however many hits
    // follow.
    if (thisShip->totalAllTypeSp > 0 || hp > 0 || IsDestroyed()) return false;
    SetDestroyState();
    if (bEnemy && skill) SkillManager::instance()->SetAISkillUseOrDestroy(skill->skillType);
    if (attacker) EndBeamOf(*attacker);
    // Must come after `SetDestroyState`, so that this part already counts as destroyed when the
    // ship is asked whether all its parts are broken.
    CheckBattleEnd();
    return true;
}

void PartsController::CheckBattleEnd() const {
    BattleManager& battle = *BattleManager::instance();
    // In a colony battle only the loss of an enemy part can end the fight, and only once that
    // ship's `GetBrokenAllItct` holds as well as `GetBrokenAllParts`.
    if (battle.IsColonyBattle() && !(bEnemy && thisShip->GetBrokenAllItct())) return;
    if (thisShip->GetBrokenAllParts()) battle.EndBattle(false, bEnemy);
}

void PartsController::ShowHitEffect(Missile& attacker, const Hit& hit, float bombDistance, float bombrotate) {
    BattleManager& battle = *BattleManager::instance();
    if (!hit.shielded) {
        if (!FindMissileKind(attacker.missile_kind).ownImpact)
            battle.ShowEffectImg(attacker, *this, hitPos, bombDistance, bombrotate);
        return;
    }
    if (kind_parts == MON_IC_hangar || kMonsterWeapons.Has(kind_parts)) return;
    const float size = static_cast<float>(std::max(partsSizeX, partsSizeY)) * kShieldFlashPerCell;
    const Vec3 place = object->Position();
    // Turns the distance between the hit and the part's place into an angle, 90 degrees for one
    // full `size`. At size 2.1, a hit 1.05 away tilts the flash by 45 degrees; the clamps below
    // stop it at 90 to either side.
    const Vec3 tilt = (place - hitPos) * 180.0f / (2 * size);
    const Vec3 rotation(Clamp(tilt.y, -90.0f, 90.0f), Clamp(180 + tilt.x, 90.0f, 270.0f), 0);
    battle.ShowEffectSectionShield(*this, place + GetOddOffset(), hitPos, rotation, size, size * kShieldFlashDepthShare,
                                   bombDistance, hit.perfect);
}

// Damage may make the enemy launch its craft, and blows decorations off.
void PartsController::ReportDamage(int fullHp) {
    BattleManager& battle = *BattleManager::instance();
    if (bEnemy && generalLutParts->kind_parts == IC_hangar && fullHp > 0 &&
        static_cast<float>(hp) / static_cast<float>(fullHp) <= kHangarAlarmShare)
        battle.InterceptorGoHangerDamaged();
    battle.InterceptorGoColonyPartsDamaged();
    battle.CheckDecoPartsDestroy(*thisShip);
}

// For what touches the part on many steps: each attacker hits at most once in `perSec`.
void PartsController::DamagedSec(Missile& attacker, int damage, int idAttackObject, float bombDistance, float perSec,
                                 bool bShieldIgnore) {
    // Keyed by attacker, so several attackers do not block each other. With `perSec` 0.5, one that
    // hit at 0.0 is refused at 0.3 and hits again at 0.6; refused attempts do not move the stored
    // time.
    const DamageSecData* last = dicDamageSecData.Find(idAttackObject);
    if (last && !HavePassed(perSec, last->time)) return;
    Damaged(attacker, damage, bombDistance, last ? attacker.object->LocalAngles().z : 0, bShieldIgnore);
    dicDamageSecData[idAttackObject] = {idAttackObject, Clock::Now()};
}

void PartsController::DamageAcidbomb(int damage, Ref<Missile> source) {
    // Acid works only on bare parts: any point left in the pool or in a covering section shield
    // stops it, so the damage below goes straight to the hit points.
    if (IsDestroyed() || GetShieldExist()) return;
    if (const int shown = damage >= 1 ? LoseHitPoints(damage) : 0; shown >= 1) {
        StartAcidbomb();
        GetDMHT()->ShowDmgHudText(EDMGHudTextType::eAcidBomb, std::to_string(shown), PlanePosition(*object), false);
    }
    // By now the shot that left the acid may burn another part.
    CheckDestroyed(source && source->targetParts == this ? source.Get() : nullptr);
    ReportDamage(GetHP());
}

bool PartsController::GetShieldExist() const {
    return thisShip->totalAllTypeSp >= 1 ||
           std::ranges::any_of(listPartsShield, [](const Ref<SectionShield>& shield) { return shield->sp >= 1; });
}

// The parts that feed the pool share what it has lost.
void PartsController::AllShieldDamaged(int value) {
    // Splits the loss evenly, not by the size of each share: 30 points over three charged feeders
    // take 10 from each. The pool itself was already reduced by the caller. Without a charged
    // feeder it returns before the division.
    if (value == 0) return;
    const List<Ref<PartsController>>& feeders = thisShip->listAegisShieldParts;
    const auto charged =
        std::ranges::count_if(feeders, [](const auto& part) { return RoundToInt(part->nAllTypeSp) >= 1; });
    if (charged == 0) return;
    for (const Ref<PartsController>& part : feeders)
        if (part->nAllTypeSp > 0) part->nAllTypeSp -= static_cast<float>(value) / static_cast<float>(charged);
}

void PartsController::SetSectionShield() {
    // The list is a snapshot. A carrier that is under work or destroyed is left out, so this has
    // to run again when a carrier's state changes.
    listPartsShield.clear();
    for (const Ref<SectionShield>& shield : thisShip->listShield)
        if (shield && shield->shieldParts->IsInAction() && shield->IsPartsincludedInThisShield(*this))
            listPartsShield.push_back(shield);
}

int PartsController::RecoveryHP(int value) {
    if (!IsInAction()) return 0;
    // Capped at what is missing: with 180 of 200 hit points, a value of 50 restores 20, and only
    // those 20 are counted.
    const int restored = PartsEquip::RecoveryHP(std::min(value, GetHP() - hp));
    totalRecovered += restored;
    return restored;
}

void PartsController::AegisShieldEquipExecute() {
    if (nShieldRecoveryCount <= 0 || bShieldRecoverying) return;
    bShieldRecoverying = true;
    // The charge is spent when the recovery begins, not when it arrives, so a part destroyed
    // during the delay has used it up.
    --nShieldRecoveryCount;
    StartRoutine(&PartsController::AegisShieldEquipCor);
}

// A recovery that comes too late stays pending, so that no other begins.
Routine PartsController::AegisShieldEquipCor() {
    co_await StepSeconds(nShieldRecoveryDelay);
    const Ref<BattleManager> battle = BattleManager::instance();  // The ship outlasts the battle screen for a moment.
    if (!battle || battle->eGameState != EGameState::EGame_Battle || IsDestroyed()) co_return;
    // Multiplied in 64 bits, since points times percent could overflow an int. 1000 points at 15
    // percent give 150; fractions are dropped.
    const int amount = static_cast<int>(int64_t{GetSP()} * nShieldRecoveryAmount / 100);
    // The pool and this part's share rise together, because `AllShieldDamaged` later charges the
    // shares for what the pool loses.
    thisShip->totalAllTypeSp += amount;
    nAllTypeSp += static_cast<float>(amount);
    nAllTypeMaxSp += static_cast<float>(amount);
    bShieldRecoverying = false;
    if (effectSPRecovery) effectSPRecovery->StartAnimation(*this, false);
    GetDMHT()->ShowDmgHudText(EDMGHudTextType::eRecoverySP, std::to_string(amount), PlanePosition(*object), false);
}

void PartsController::Shake() {
    // With the default values the shake fades from 0.06 by 0.005 a step, so it lasts about twelve
    // fixed steps after the delay.
    shake_intensity = coef_shake_intensity;
    if (objPartsImg) StartRoutine(&PartsController::ShakeUpdate);
}

Routine PartsController::ShakeUpdate() {
    co_await StepSeconds(kShakeDelaySeconds);
    while (shake_intensity > 0) {
        // Each jolt starts from the original place and rotation, not from the last jolt, so the
        // picture cannot wander off. Its depth is kept as it is.
        const Vec3 place = originImgPosition + Random::InSphere(shake_intensity);
        objPartsImg->SetLocalPosition({place.x, place.y, objPartsImg->LocalPosition().z});
        Quat turn = originImgRotation;
        for (int i = 0; i < Quat::length(); ++i)
            turn[i] += Random::Range(-shake_intensity, shake_intensity) * kShakeTurnShare;
        objPartsImg->SetLocalAngles(AnglesFromTurn(turn));
        shake_intensity -= shake_decay;
        co_await FixedStep{};
    }
}

void PartsController::SetDestroyState() {
    StopPartsAnimation();
    m_partsmoveandreoder->DestroyObjectImage();
    // Set before the engines, the power and the ship's equipment are looked at again, so that
    // whatever asks `IsDestroyed` from here on gets the new answer.
    eState = EPartsState::destroyed;
    ShowEngines();
    PartsManager::instance()->CheckPartsPowerOnBattle(*thisShip, false);
    CheckDestroyParts(*this, *thisShip);
    // Only the mini laser's beam goes on without its part.
    if (FindMissileKind(generalLutParts->missile_kind).beam && !IsSmallGun(kind_parts)) {
        // The shot is ended only while it still names this part as its source.
        if (lastFireMissile && lastFireMissile->fromParts == this) lastFireMissile->ImmediatelyDelLaser();
        StopLaser();
    }
    StopSkill();
    // May be null here, so each step that needs the battle tests it first.
    const Ref<BattleManager> battle = BattleManager::instance();
    if (battle && bEnemy) battle->InterceptorGoPartsDestroy();
    PlayBombEffect();
    if (battle && !bEnemy && kind_parts == IC_hangar) battle->uiBattlePanel->SetItctBtnGrayScale();
    if (!arrObjTemp.empty()) arrObjTemp[0]->SetActive(false);
    if (!kMonsterDecorations.Has(kind_parts)) AddBattleNoticePartsDestroy();
}

float PartsController::DrawBombAngle() const {
    // Without flips the angle is 0. X alone gives 0 or 180, Y alone 90 or 270. With both, slots 0
    // to 3 give 0, 180, 90 and 270.
    const int slot = Random::Range(0, 4);
    const bool upright = bAbleBombFlipY && (!bAbleBombFlipX || slot >= 2);
    const bool reversed = (bAbleBombFlipX || bAbleBombFlipY) && slot % 2 == 1;
    return (upright ? 90.0f : 0.0f) + (reversed ? 180.0f : 0.0f);
}

void PartsController::PlayBombEffect() {
    // A part without a bomb effect is destroyed silently too, as the sound is tied to it.
    if (!effBomb) return;
    SoundManager::instance()->PlaySoundDestroyParts();
    effBomb->StartAnimation(DrawBombAngle(), fBombScale);
}

void PartsController::AddBattleNoticePartsDestroy() {
    // Parts that fall outside a running battle, or in the opening one, are not announced.
    const Ref<BattleManager> battle = PublicFunc::instance()->IsBattleIng() ? BattleManager::instance() : nullptr;
    if (!battle || battle->bOpeningBattle || !battle->bnManager) return;
    if (!bEnemy) battle->uiBattlePanel->myGauges->Play("OwnPartLost");
    const auto add = bEnemy ? &BattleNoticeManager::AddYourBattleNotice : &BattleNoticeManager::AddMyBattleNotice;
    ((*battle->bnManager).*add)(EBattleNoticeType::PartsDestroy, dataParts->kind_parts, dataParts->level,
                                generalLutParts->name);
}
