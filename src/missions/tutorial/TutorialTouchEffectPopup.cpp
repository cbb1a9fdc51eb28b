/*
 * Puts a hand on a place of the screen, an object or a control, darkens the rest, and calls back
 * when the place is tapped. The three ways to show it share Begin, which resets the target, the
 * tap area and the fade; the two with a target then store in follow how to find it again. Each
 * late frame runs follow and turns the hand to fit the screen. Whether rtEffect is active decides
 * if the hand points: while it is hidden, taps do nothing and the hand stays put.
 */
#include "missions/tutorial/TutorialTouchEffectPopup.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/Fades.h"
#include "core/player/PublicFunc.h"
#include "game/home/ResBuyPopup.h"
#include "market/PopBM.h"
#include "popups/BasePopup.h"
#include "popups/BasePopupSelect.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/LevelupEffect.h"
#include "popups/celebrations/TierUpDownEffect.h"

template struct Registered<TutorialTouchEffectPopup>;

namespace {

constexpr float kDarkestAroundHand = 0.6f;
constexpr Vec2 kSmallestTapArea{140, 140};
constexpr Vec2 kRoomForHand{150, 150};  // It lies to the lower right of its fingertip, unless the screen ends there.

// As shares of the screen, from its lower left corner.
Vec2 PointOfAnchor(E_ANCHOR anchor) {
    // The anchors count in rows of three from the upper left. Value 0 gives (0, 1), value 5 gives
    // (1, 0.5) and value 6 gives (0, 0), so the order of the enum matters.
    const int column = static_cast<int>(anchor) % 3, row = static_cast<int>(anchor) / 3;
    return Vec2(column, 2 - row) / 2.0f;
}

}  // namespace

void TutorialTouchEffectPopup::Begin(E_ANCHOR anchor, TutorialTouchEffectPopupDel tapped) {
    del = std::move(tapped);
    // Otherwise the target of the last call would pull the hand back in the next late frame.
    follow = {};
    Utills::AddButtonEvent(btnEffect, [this] { ClickEffect(); });
    btnEffect->object->rect->size = kSmallestTapArea;
    SetAnchor(anchor);
    TutorialEffectShow();
    RestartRoutine(&TutorialTouchEffectPopup::BlackBgFadeIn);
}

void TutorialTouchEffectPopup::ShowTutorialTouchEffectPopup(E_ANCHOR anchor, Vec2 v2Pos,
                                                            TutorialTouchEffectPopupDel tapped) {
    Begin(anchor, std::move(tapped));
    const Vec2 point = PointOfAnchor(anchor);
    // The side margin pushes inwards: with a margin of 40, x moves by 40 at the left, 0 in the
    // middle and -40 at the right. The other margin counts only at the lower edge.
    SetEffectPos(v2Pos + Vec2((1 - 2 * point.x) * PublicVar::marginUIX, point.y == 0 ? PublicVar::marginUIY : 0));
}

void TutorialTouchEffectPopup::ShowTutorialTouchEffectPopup(Ref<Object> trans, Vec2 pivot, Vec2 margin,
                                                            TutorialTouchEffectPopupDel tapped) {
    Begin(E_ANCHOR::LEFT_BOTTOM, std::move(tapped));
    follow = [=, this] { ShowTutorialTouchEffect(trans, pivot, margin); };
    follow();
}

void TutorialTouchEffectPopup::ShowTutorialTouchEffectPopup(Ref<Rect> rect, Vec2 pivot, Vec2 margin,
                                                            TutorialTouchEffectPopupDel tapped) {
    // Begin sets the smallest tap area, so the larger one has to come after it. Each side is
    // compared alone: a button of 300 by 80 gets an area of 300 by 140.
    Begin(E_ANCHOR::LEFT_BOTTOM, std::move(tapped));
    // Players tap anywhere on a large button.
    if (rect) btnEffect->object->rect->size = glm::max(kSmallestTapArea, rect->RealSize());
    follow = [=, this] { ShowTutorialTouchEffectRect(rect, pivot, margin); };
    follow();
}

void TutorialTouchEffectPopup::ShowTutorialTouchEffect(Ref<Object> trans, Vec2 pivot, Vec2 margin) {
    // Without an object the hand stays where it was last.
    if (trans) PublicFunc::instance()->MovetAtherObjectWithUI(trans, rtEffect, pivot.x, pivot.y, margin.x, margin.y);
}

void TutorialTouchEffectPopup::ShowTutorialTouchEffectRect(Ref<Rect> trans, Vec2 pivot, Vec2 margin) {
    PublicFunc::instance()->MovetAtherObjectWithUI(trans, rtEffect, pivot.x, pivot.y, margin.x, margin.y);
}

void TutorialTouchEffectPopup::SetAnchor(E_ANCHOR anchor) {
    preAnchor = anchor;
    rtEffect->anchorMin = rtEffect->anchorMax = PointOfAnchor(anchor);
}

void TutorialTouchEffectPopup::TutorialEffectGone() {
    // A fade still running would darken the screen again after the next line.
    StopRoutine(&TutorialTouchEffectPopup::BlackBgFadeIn);
    SetBlackBgAlpha(0);
    rtEffect->object->SetActive(false);
}

void TutorialTouchEffectPopup::ClickEffect() {
    // A copy, since the call may point at the next thing.
    if (const Action tapped = del; tapped && IsPointing()) tapped();
}

void TutorialTouchEffectPopup::SetBlackBgAlpha(float alpha) {
    for (const Ref<Image>& dark : arrBlackBg) dark->colour.a = alpha;
}

Routine TutorialTouchEffectPopup::BlackBgFadeIn() {
    const float seconds = kDarkestAroundHand;  // The alpha rises by 1 a second.
    return CoTween(0, kDarkestAroundHand, seconds, [this](float alpha) { SetBlackBgAlpha(alpha); });
}

void TutorialTouchEffectPopup::OnLateFrame() {
    // Comes before the check, since the popup swallows touches even while the hand is hidden. The
    // hand is turned last, because that depends on where follow has just put it.
    LetQuestionsPass();
    if (!IsPointing()) return;
    if (follow) follow();
    KeepHandOnScreen();
}

void TutorialTouchEffectPopup::KeepHandOnScreen() {
    const Vec2 screen = object->rect->RealSize(), tip = rtEffect->anchorMin * screen + rtEffect->at;
    // On a screen of 1000 by 600, a tip at (900, 100) leaves 100 to the right and 100 below, both
    // under 150, so the hand is mirrored both ways and lies to the upper left.
    objHand->SetLocalScale({screen.x - tip.x < kRoomForHand.x ? -1 : 1, tip.y < kRoomForHand.y ? -1 : 1, 1});
}

// What waits for an answer of the player must not lie behind a popup that swallows her touches.
void TutorialTouchEffectPopup::LetQuestionsPass() {
    const PopupManager& popups = *PopupManager::instance();
    const Ref<Component> questions[] = {popups.levelupEffect, popups.tierUpDownEffect, popups.uiPopbm,
                                        popups.resBuyPopup,   popups.basePopupSelect,  popups.basePopup};
    // Only a question behind this popup is moved, so those already in front keep their order. If
    // several are moved, the last of the list ends on top.
    for (const Ref<Component>& question : questions)
        if (PopupManager::IsOpenPop(question) && question->object->SiblingIndex() < object->SiblingIndex())
            question->object->SetAsLastSibling();
}
