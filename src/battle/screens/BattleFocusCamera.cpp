/*
 * Runs the close-up window with two routines side by side: CoAnimation slides it in, waits and
 * slides it out, while CoFocusParts keeps the camera on the part. `bShow` is the lock between them
 * and the callers: it is set when a close-up starts, and CloseWindow clears it at the end, which
 * also stops the camera loop.
 */
#include "battle/screens/BattleFocusCamera.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "shared/parts/MissileTable.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"

template struct Registered<BattleFocusCamera>;

namespace {

constexpr float kFocusSlideInSeconds = 0.1f, kFocusSlideOutSeconds = 0.3f;
constexpr float kFocusBeamSeconds = 2, kFocusLingerSeconds = 1;
constexpr float kFocusSmallPartSize = 3, kFocusTallPartSize = 5, kFocusCameraDepth = -10;
constexpr int kFocusTallPartCells = 6;

}  // namespace

// While the HUD is hidden the window could not open, nor close again.
void BattleFocusCamera::SetFocusParts(PartsController& parts) {
    if (BattleManager::instance()->eGameState != EGameState::EGame_Battle) {
        rectTrans->at.x = Round(toHidePosx);
        return;
    }
    if (bShow || !object->Shown()) return;
    selectParts = &parts;
    bUnFocusParts = false;
    bShow = true;
    rectTrans->object->SetActive(true);
    StartRoutine(&BattleFocusCamera::CoAnimation);
    StartRoutine(&BattleFocusCamera::CoFocusParts);
}

void BattleFocusCamera::UnSetFocusParts(PartsController& parts) {
    // Only the part in view can end the close-up. The window still lingers before it slides out.
    if (selectParts == &parts) bUnFocusParts = true;
}

// A hidden window costs no second drawing of the world.
void BattleFocusCamera::CloseWindow() {
    selectParts = nullptr;
    bShow = false;
    rectTrans->object->SetActive(false);
}

// Hiding the HUD has ended the routines of the close-up that was on.
void BattleFocusCamera::OnEnable() {
    if (!bShow) return;
    // Without this slide-out `bShow` would stay true and SetFocusParts would turn down every later
    // part.
    bUnFocusParts = true;
    StartRoutine(&BattleFocusCamera::CoSlideOut);
}

Routine BattleFocusCamera::CoAnimation() {
    // A kind that fades doesn't wait for its part to finish: it rests for two seconds. Others wait
    // until the part asks to end or is destroyed, and then rest for one.
    const bool beam = FindMissileKind(selectParts->generalLutParts->missile_kind).fades;
    co_await CoMoveAnimation(0, kFocusSlideInSeconds);
    while (!beam && !bUnFocusParts && selectParts && !selectParts->IsDestroyed()) co_await FixedStep{};
    const float rest = beam ? kFocusBeamSeconds : kFocusLingerSeconds;
    co_await StepSeconds(rest);
    co_await CoSlideOut();
}

Routine BattleFocusCamera::CoSlideOut() {
    co_await CoMoveAnimation(toHidePosx, kFocusSlideOutSeconds);
    CloseWindow();
}

Routine BattleFocusCamera::CoFocusParts() {
    while (bShow && selectParts) {
        const PartsManager& ships = *PartsManager::instance();
        const float scale = selectParts->bEnemy ? ships.fEnemyShipScale : ships.fMyShipScale;
        const Vec2 middle = selectParts->object->Position() + selectParts->GetOddOffset() * scale;
        battleFocusCamera->object->SetPosition(Vec3(middle, kFocusCameraDepth));
        // At a scale of 0.5, a part 4 cells tall gives a size of 1.5, and one of 6 cells gives
        // 2.5.
        battleFocusCamera->size =
            scale * (selectParts->partsSizeY < kFocusTallPartCells ? kFocusSmallPartSize : kFocusTallPartSize);
        co_await FixedStep{};
    }
}

Routine BattleFocusCamera::CoMoveAnimation(float topos, float ftime) {
    const float from = rectTrans->at.x;
    for (float time = FixedStep::kLength; time < ftime; time += FixedStep::kLength) {
        rectTrans->at.x = Round(Lerp(from, topos, time / ftime));
        co_await FixedStep{};
    }
    // The loop stops short of `ftime`, so this sets the exact end.
    rectTrans->at.x = topos;
}
