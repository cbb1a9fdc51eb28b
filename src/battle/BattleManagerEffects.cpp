// What a hit looks like, decorations that are blown off as a ship weakens, and close-ups of parts at work. All effects
// are pooled while the battle loads.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleFocusCamera.h"
#include "battle/screens/UIBattlePanel.h"
#include "core/PublicVar.h"
#include "resources/ResManager.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/EffectPoolManager.h"
#include "weapons/Missile.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// The crews' command centres and the shield parts bring shield effects along.
constexpr KindRange kShieldEffectKinds[] = {{2, 8}, {DEF_all, DEF_section}};
// Copies of each of the two shield effects for one matching part; three such parts add 90 of each.
constexpr int kShieldEffectCopies = 30;
// The flash is drawn at one and a half times the shield's size. The spark that goes with a flash
// is given a size of at least 2.
constexpr float kShieldFlashScale = 1.5f, kSmallestShieldSpark = 2;

// A roll of exactly 30 still opens the window, so the chance is 31 in 100.
constexpr int kHighestCloseUpRoll = 30;  // of 0 to 99
constexpr float kHealerCloseUpSeconds = 1;

// May come back empty, so both users test it before they touch the effect.
Ref<EffectAnimation> NextPooled(const char* path) {
    return EffectPoolManager::instance()->GetFreeEffectAnimation(EffectAnimation::Pattern(path));
}

// The lambda is generic because the two lists hold references to different types. Empty slots do
// not count as targets.
bool HasTarget(const PartsController& part) {
    const auto there = [](const auto& target) { return static_cast<bool>(target); };
    return std::ranges::any_of(part.arrTargetParts, there) || std::ranges::any_of(part.arrTargetInter, there);
}

}  // namespace

// Called per part while loading: shield effects if the kind calls for them, then the explosions of
// the part's missile through the other overload. Fresh copies are stopped at once so that they
// wait in the pool without playing.
void BattleManager::AddEffectAnimatonPool(PartsController& parts) {
    if (AnyHas(kShieldEffectKinds, parts.kind_parts))
        for (const char* path : {ResManager::effBlockSectionSheild, ResManager::effSheildBomb}) {
            const Ref<EffectAnimation> pattern = EffectAnimation::Pattern(path);
            for (int i = 0; i < kShieldEffectCopies; ++i)
                EffectPoolManager::instance()->AddEffectPool(pattern, transEffectmissile)->StopAnimtion();
        }
    AddEffectAnimatonPool(parts.missile);
}

// The number of copies comes from the missile's table row. ParkCraft calls this for each craft
// too, so the pool grows with the fleet. A missile without an explosion adds nothing.
void BattleManager::AddEffectAnimatonPool(Ref<Missile> mis) {
    if (!mis || !mis->effBomb) return;
    for (int left = FindMissileKind(mis->missile_kind).explosions; left > 0; --left)
        EffectPoolManager::instance()->AddEffectPool(mis->effBomb, transEffectmissile)->StopAnimtion();
}

// A copy may still hang on the craft that it struck last.
Ref<EffectAnimation> BattleManager::GetEffectBomb(Missile& missile, float bombDistance, float bombRotate) {
    const Ref<EffectAnimation> explosion = EffectPoolManager::instance()->GetFreeEffectAnimation(missile.effBomb);
    if (!explosion) return {};
    // ShowEffectImg for craft can leave the effect parented to its victim. Without the move back,
    // a reused copy would follow that craft.
    if (explosion->object->Parent() != transEffectmissile) explosion->object->SetParent(transEffectmissile, false);
    // A distance of 0 or less stands for the normal size, 1.
    explosion->SetEffectSize(bombDistance > 0 ? bombDistance : 1);
    explosion->SetEffectRotate(bombRotate);
    return explosion;
}

void BattleManager::ShowEffectImg(Missile& missile, PartsController& up, Vec3 pos, float bombDistance,
                                  float bombRotate) {
    // Shots fired by craft leave no explosion on a part that is already destroyed; other missiles
    // still do.
    if (up.IsDestroyed() && FindMissileKind(missile.missile_kind).FiredByCraft()) return;
    const Ref<EffectAnimation> explosion = GetEffectBomb(missile, bombDistance, bombRotate);
    if (!explosion) return;
    // The look of the impact is chosen before the animation starts.
    missile.ChooseImpact(*explosion);
    explosion->object->SetPosition(pos);
    explosion->StartAnimation();
}

void BattleManager::ShowEffectImg(Missile& missile, InterceptorController& ic, Vec3 pos, float bombDistance,
                                  float bombRotate) {
    const Ref<EffectAnimation> explosion = GetEffectBomb(missile, bombDistance, bombRotate);
    if (!explosion) return;
    explosion->StartAnimation();
    Object& effect = *explosion->object;
    // These two kinds stick to the craft: the effect becomes its child, moves with it and takes
    // the turn of the missile.
    if (missile.missile_kind == Missile_monster_tentacle || missile.missile_kind == Missile_parts_vulcan) {
        effect.SetParent(ic.object, false);
        effect.SetTurn(missile.object->Turn());
    }
    // Everything but the vulcan explodes at the point of the hit, the tentacle included, although
    // that effect is already a child of the craft.
    if (missile.missile_kind != Missile_parts_vulcan) return effect.SetPosition(pos);
    const float x = Random::Range(-1.0f, 1.0f), y = Random::Range(-1.0f, 1.0f);
    // Vulcan hits are scattered up to 1 unit from the craft's centre on both axes, in the craft's
    // own coordinates, so pos goes unused.
    effect.SetLocalPosition({x, y, 0});
}

// For explosions that belong to no part or craft.
void BattleManager::ShowEffectImg(Missile& missile, Vec3 pos, float bombDistance, float bombRotate) {
    const Ref<EffectAnimation> explosion = GetEffectBomb(missile, bombDistance, bombRotate);
    if (!explosion) return;
    explosion->object->SetPosition(pos);
    explosion->StartAnimation();
    // The nuclear skill sets the scale of the object itself to the blast distance, after the start
    // of the animation: a distance of 5 gives scale 5.
    if (missile.missile_kind == Missile_skill_nuclear) explosion->object->SetLocalScale(bombDistance);
}

// Shows a flash on the shield and a spark at the point of the hit. The two come from separate
// pools, so either may appear without the other when its pool has no free copy.
void BattleManager::ShowEffectSectionShield(PartsController& pc, Vec3 v3Pos, Vec3 v3HitPos, Vec3 v3Rotation,
                                            float shieldSize, float childZ, float bombDistance, bool bPerfectDefence) {
    if (pc.IsDestroyed()) return;
    if (const Ref<EffectAnimation> flash = NextPooled(ResManager::effBlockSectionSheild)) {
        Object& effect = *flash->object;
        flash->SetParticleMainColor(bPerfectDefence ? PublicVar::colorPerfectShiled : PublicVar::colorShield);
        flash->SetParticleMainScaleFixedValue(shieldSize * kShieldFlashScale);
        effect.TurnBy(v3Rotation);
        effect.SetPosition(v3Pos);
        flash->StartAnimation();
        if (effect.ChildCount() > 0) effect.Child(0)->SetLocalPosition({0, 0, childZ});
        // The flash is turned, placed and started first, and then handed to the part as its child.
        effect.SetParent(pc.object);
        // Raises small sparks only when there is a flash: a distance of 1 becomes 2, while 3 stays
        // 3.
        bombDistance = std::max(bombDistance, kSmallestShieldSpark);
    }
    if (const Ref<EffectAnimation> spark = NextPooled(ResManager::effSheildBomb)) {
        spark->ChangeEffectEquip(!bPerfectDefence);
        spark->object->SetPosition(v3HitPos);
        spark->StartAnimationWithSize(bombDistance);
    }
}

// It goes by the hit points that the HUD showed last. In a colony battle those are 0 of 0, which is no loss.
void BattleManager::CheckDecoPartsDestroy(ShipData& sd) {
    const UIBattlePanel& hud = *uiBattlePanel;
    const int hp = sd.bEnemy ? hud.lastEmHp : hud.lastMyHp, full = sd.bEnemy ? hud.lastEmMaxHP : hud.lastMyMaxHP;
    // The division needs a maximum above 0; without one the share is 1, so no threshold is passed.
    const float share = full > 0 ? static_cast<float>(hp) / static_cast<float>(full) : 1;
    // Half counts as reached. Calling this again at later hits is harmless, since LaunchOnce
    // remembers that it has launched.
    if (sd.bEnemy && share <= 0.5f) InterceptorGoHpHalf();
    // The flag serves as the index: 0 is the player's side, 1 the enemy's.
    List<Ref<PartsController>>& decorations = listDeco[sd.bEnemy];
    List<int>& thresholds = listDecoDestoryHp[sd.bEnemy];
    // Only the first threshold is compared, so the list has to run from high to low. With 80, 60
    // and 40 left and 500 of 1000 hit points, the share is 50: two decorations go, and 40 stays
    // for later.
    while (!thresholds.empty() && share * 100 < static_cast<float>(thresholds[0])) {
        // Which decoration falls is random, while thresholds go in order. The index is drawn from
        // the thresholds but used on the decorations, so both lists must be equally long; each
        // round takes one from both.
        const auto index = static_cast<size_t>(Random::Range(0, thresholds.Count()));
        const Ref<PartsController> decoration = decorations[index];
        decorations.RemoveAt(index);
        thresholds.RemoveAt(0);
        if (decoration && !decoration->IsDestroyed()) decoration->SetDestroyState();
    }
}

void BattleManager::SetPartsFocusCamera(PartsController& parts, bool enemy) {
    // An attacking part is worth a close-up if it has something to shoot at. ATK_tron is let
    // through without a target, and defence parts need none.
    const bool attacks = parts.parts_type == EPartsType::attack && (parts.kind_parts == ATK_tron || HasTarget(parts));
    if (!attacks && parts.parts_type != EPartsType::defence) return;
    const Ref<BattleFocusCamera> window = enemy ? battleCameraEm : battleCameraMy;
    if (Random::Range(0, 100) > kHighestCloseUpRoll || !window) return;
    window->SetFocusParts(parts);
    if (parts.kind_parts == DEF_nightingale) StartRoutine(&BattleManager::CoEndEffect, &parts, enemy);
}

// A healer has no end of an attack that would close its window.
Routine BattleManager::CoEndEffect(Ref<PartsController> parts, bool enemy) {
    // The routine holds a reference that it tests after the wait, as the part may be gone by then.
    co_await StepSeconds(kHealerCloseUpSeconds);
    if (parts) UnSetPartsFocusCamera(*parts, enemy);
}

// Must be given the same side as SetPartsFocusCamera, because the side selects the window.
void BattleManager::UnSetPartsFocusCamera(PartsController& parts, bool enemy) {
    if (const Ref<BattleFocusCamera> window = enemy ? battleCameraEm : battleCameraMy) window->UnSetFocusParts(parts);
}
