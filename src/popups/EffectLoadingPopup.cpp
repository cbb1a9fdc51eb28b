/*
 * Plays the closing and opening plates of a change of screens step by step, with a picture and a
 * hint. Entering keeps a callback in del, and the closing routine calls it once the last plate is
 * shown. Leaving drops it, then plays the opening steps and switches the object off, or keeps the
 * plates closed. Each way stops the other's routine first, as both write imgEffectBg.
 */
#include "popups/EffectLoadingPopup.h"

#include "core/PublicVar.h"
#include "engine/app/App.h"
#include "resources/Pictures.h"

template struct Registered<EffectLoadingPopup>;

static constexpr int kEnterSteps = 12, kExitSteps = 11;
static constexpr float kBeyondScreen = 5000;  // the picture keeps its shape and is cut where it is too long

void EffectLoadingPopup::OnCreate() { SetImage(); }

void EffectLoadingPopup::SetImage() {
    const Vec2 window = App::WindowSize();
    // Were the map 1600 by 900, a window of 800 by 900 would give 0.5 < 1 and count as tall: the
    // height is filled and the width overflows.
    const bool tall = window.x / PublicVar::originMapW < window.y / PublicVar::originMapH;
    Rect& rect = *imgLoading->object->rect;
    rect.anchorMin = tall ? Vec2(0.5f, 0) : Vec2(0, 0.5f);
    rect.anchorMax = tall ? Vec2(0.5f, 1) : Vec2(1, 0.5f);
    rect.size = tall ? Vec2(kBeyondScreen, 0) : Vec2(0, kBeyondScreen);
    rect.at = Vec2(0);
}

void EffectLoadingPopup::ShowPicture(int idx) {
    SetImage();  // The window may have got another shape.
    // A number beyond the list leaves the picture from before.
    if (const Sprite* picture = PictureAt(arrSpriteLoadingImage, idx)) imgLoading->sprite = picture;
}

void EffectLoadingPopup::EnterEffectLoading(EffectLoadingPopupDel covered, const std::string& str, int idx,
                                            float delay) {
    del = std::move(covered);
    delaySec = delay;
    ShowPicture(idx);
    SetTip(str);
    StopRoutine(&EffectLoadingPopup::ExitEffectBgAniamtion);  // it would hide what covers now
    RestartRoutine(&EffectLoadingPopup::EnterEffectBgAniamtion);
}

void EffectLoadingPopup::ExitEffectLoading(bool bStartAnimation, const std::string& str, int idx, float delay) {
    del = {};
    delaySec = delay;
    ShowPicture(idx);
    SetTip(str);
    StopRoutine(&EffectLoadingPopup::EnterEffectBgAniamtion);
    StopRoutine(&EffectLoadingPopup::ExitEffectBgAniamtion);
    if (bStartAnimation) StartRoutine(&EffectLoadingPopup::ExitEffectBgAniamtion);
    else imgEffectBg->sprite = arrSpriteBgEnter[kEnterSteps - 1];
}

Routine EffectLoadingPopup::CoPlay(List<const Sprite*> steps, int count) {
    float timer = 0;
    // A step lasts totaltime / count, by default 0.8 / 12 or about 0.067 s when closing, rounded
    // up to whole fixed steps. The last one gets a single fixed step before the routine ends.
    for (int step = 0; step < count; timer -= FixedStep::kLength) {
        if (timer <= 0) {
            imgEffectBg->sprite = steps[static_cast<size_t>(step++)];
            timer = totaltime / static_cast<float>(count);
        }
        co_await FixedStep{};
    }
}

Routine EffectLoadingPopup::EnterEffectBgAniamtion() {
    imgEffectBg->sprite = arrSpriteBgEnter[0];
    co_await Seconds{delaySec};
    co_await CoPlay(arrSpriteBgEnter, kEnterSteps);
    // Emptied before the call, so that the callback may start another change and set del again.
    if (const EffectLoadingPopupDel covered = std::exchange(del, {})) covered();
}

Routine EffectLoadingPopup::ExitEffectBgAniamtion() {
    co_await CoPlay(arrSpriteBgExit, kExitSteps);
    object->SetActive(false);
}
