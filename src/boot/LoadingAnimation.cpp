/*
 * Fades a dark sheet and a turning sign in and out. ShowLoading and HideLoading set a pair of
 * flags and restart one of two routines, which change the same two alphas and stop when their flag
 * is cleared. ShowAgain turns a running fade-out round from the alphas it has reached.
 */
#include "boot/LoadingAnimation.h"

#include "engine/basics/Clock.h"

template struct Registered<LoadingAnimation>;

static constexpr float kLoadingTurn = -3;  // degrees a frame
static constexpr float kDarkFadeOut = 0.02f;
static constexpr float kCorner = 90, kCornerScale = 0.8f;  // where it stands on the login screen

void LoadingAnimation::OnFrame() {
    rect->object->TurnBy({0, 0, kLoadingTurn * static_cast<float>(Clock::UsualFrames())});
}

void LoadingAnimation::ShowLoading(float firstDelay, bool LoginScene) {
    rectParent->SetActive(true);
    imgBackground->touchable = true;
    isAlphaInc = true;
    isAlphaDec = false;
    // Both alphas begin at 0, so nothing is seen until firstDelay has passed.
    bgCurAlpha = loadingCurAlpha = 0;
    bLoinScene = LoginScene;
    Draw();
    const Vec2 half = background->RealSize() * 0.5f;
    // A background of 800 by 600 gives a half of (400, 300), which puts the sign at (310, -210) on
    // the login screen.
    rect->at = bLoinScene ? Vec2(half.x - kCorner, kCorner - half.y) : Vec2(0);
    rect->object->SetLocalScale(bLoinScene ? kCornerScale : 1);
    background->object->SetActive(!bLoinScene);
    RestartRoutine(&LoadingAnimation::AlphaInc, firstDelay);
}

void LoadingAnimation::HideLoading() {
    imgBackground->touchable = false;
    isAlphaInc = false;
    isAlphaDec = true;
    RestartRoutine(&LoadingAnimation::AlphaDec);
}

bool LoadingAnimation::ShowAgain() {
    // isAlphaDec stays set after a fade-out has finished, so the alpha has to tell whether one is
    // still under way. On false nothing has changed, and the caller needs ShowLoading.
    if (!isAlphaDec || bLoinScene || loadingCurAlpha <= 0) return false;
    imgBackground->touchable = true;
    isAlphaInc = true;
    isAlphaDec = false;
    RestartRoutine(&LoadingAnimation::AlphaInc, 0.0f);
    return true;
}

void LoadingAnimation::Draw() {
    imgBackground->colour = {0, 0, 0, bgCurAlpha};
    imgRect->colour = {1, 1, 1, loadingCurAlpha};
}

static void Grow(float& alpha, float most, float step) { alpha = std::min(alpha + step, most); }
static void Shrink(float& alpha, float step) { alpha = std::max(alpha - step, 0.0f); }

Routine LoadingAnimation::AlphaInc(float firstDelay) {
    co_await Seconds{firstDelay};
    // With the default values the dark reaches 0.5 after about 25 steps and the sign reaches 1
    // after about 50, so the loop waits for the slower one.
    while (isAlphaInc && (bgCurAlpha < bgAlphaMax || loadingCurAlpha < loadingAlphaMax)) {
        Grow(bgCurAlpha, bgAlphaMax, bgAlphaAddValue);
        Grow(loadingCurAlpha, loadingAlphaMax, loadingAlphaAddValue);
        Draw();
        co_await FixedStep{};
    }
}

Routine LoadingAnimation::AlphaDec() {
    while (isAlphaDec) {
        co_await FixedStep{};
        // ShowAgain or ShowLoading may have cleared the flag during the wait; another step would
        // then work against the fade-in.
        if (!isAlphaDec) co_return;
        Shrink(bgCurAlpha, kDarkFadeOut);
        Shrink(loadingCurAlpha, loadingAlphaAddValue);
        Draw();
        if (bgCurAlpha > 0 || loadingCurAlpha > 0) continue;
        rectParent->SetActive(false);
        co_return;
    }
}
