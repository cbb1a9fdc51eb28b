/*
 * Rolls the credits upwards and leaves the panel when they have passed. StartMoveScroll puts the
 * text back at its start and restarts the routine, so that opening again begins from the top.
 */
#include "boot/settings/UICredits.h"

#include "core/Utills.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"

template struct Registered<UICredits>;

void UICredits::Init() {
    Utills::AddButtonEvent(btnBg, [this] { GM()->OnBack(); });
    rectTxts->at = Vec2(0);
}

void UICredits::StartMoveScroll() {
    object->SetActive(true);
    rectTxts->at = Vec2(0);
    RestartRoutine(&UICredits::MoveScroll);
}

Routine UICredits::MoveScroll() {
    // The roll covers the text's height plus the screen's: 1500 and 1000 units at speed 10 take
    // about 250 seconds.
    const float total = rectTxts->Height() + Canvas::Of(*object)->Size().y;
    while (rectTxts->at.y <= total) {
        co_await FixedStep{};
        rectTxts->at.y += scrollSpeed * FixedStep::kLength;
    }
    GM()->LeavePanel();
}

void UICredits::OpenPopAnimation(Action action) {
    UIBase::OpenPopAnimation(std::move(action));
    PlayOpening({EUiAnimation::credits_show});
}

void UICredits::ClosePopAnimation(Action action) {
    UIBase::ClosePopAnimation(std::move(action));
    PlayClosing({EUiAnimation::credits_hide});
}
