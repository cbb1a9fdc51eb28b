// The hand that points at what the player is to tap next. It covers the whole screen and swallows every touch but one
// on the place that it points at; that one calls back, and never reaches the control below.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"
#include "missions/ClientEventManager.h"

using TutorialTouchEffectPopupDel = Action;

class TutorialTouchEffectPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rtEffect;
    Ref<Button> btnEffect;
    List<Ref<Image>> arrBlackBg;  // darken all but the place
    TutorialTouchEffectPopupDel del;
    E_ANCHOR preAnchor = E_ANCHOR::LEFT_BOTTOM;
    Ref<Object> objTouchImgAndtxt;  // asks in words
    Ref<Object> objHand;

    // At a place of the screen, over an object of the world, or over a control. It stays on these two when they move.
    void ShowTutorialTouchEffectPopup(E_ANCHOR anchor, Vec2 v2Pos, TutorialTouchEffectPopupDel tapped);
    void ShowTutorialTouchEffectPopup(Ref<Object> trans, Vec2 pivot, Vec2 margin, TutorialTouchEffectPopupDel tapped);
    void ShowTutorialTouchEffectPopup(Ref<Rect> rect, Vec2 pivot, Vec2 margin, TutorialTouchEffectPopupDel tapped);
    // These only move it.
    void ShowTutorialTouchEffect(Ref<Object> trans, Vec2 pivot, Vec2 margin);
    void ShowTutorialTouchEffectRect(Ref<Rect> trans, Vec2 pivot, Vec2 margin);
    void SetEffectPos(Vec2 v2Pos) { rtEffect->at = v2Pos; }
    void SetAnchor(E_ANCHOR anchor);

    void TutorialEffectShow() { rtEffect->object->SetActive(true); }
    void TutorialEffectGone();  // The popup stays, and goes on swallowing touches.
    bool IsPointing() const { return rtEffect->object->Active(); }
    void ClickEffect();  // Does nothing while the hand is hidden.
    void SetBlackBgAlpha(float alpha);

    void OnLateFrame() override;
    FIELDS(rtEffect, btnEffect, arrBlackBg, objTouchImgAndtxt, objHand)

private:
    Action follow;  // puts the hand on its target again

    void Begin(E_ANCHOR anchor, TutorialTouchEffectPopupDel tapped);
    void KeepHandOnScreen();
    void LetQuestionsPass();
    Routine BlackBgFadeIn();
};
