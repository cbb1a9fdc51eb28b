#include "popups/story/TypingText.h"

#include "core/RTLOG.h"
#include "engine/basics/Clock.h"

template struct Registered<TypingText>;

static constexpr int64_t kBetweenTaps = 3;  // tenths of a second

// Of the time that passes for the player, also while the game stands still.
static int64_t Tenths() { return static_cast<int64_t>(Clock::Running() * 10); }

void TypingText::SetTypingText(const std::string& str, float speed, bool autoNext, bool clickNext, TypingTextDel next,
                               float pause) {
    StopRoutine(&TypingText::TypingCor);  // that of the line before would go on from this one
    allStr = str;
    typingSpeed = speed;
    bAutoNext = autoNext;
    bClickNext = clickNext;
    del = std::move(next);
    endSpeed = pause;
    bEnd = bDelPlay = false;
    RTLOG::CLOGN("bClickNext !! ", bClickNext ? "True" : "False");
    if (bClickNext && clickBoundBtn) {
        clickBoundBtn->RemoveHandlers();
        clickBoundBtn->AddHandler([this] { ClickText(); });
    }
    lpreTouchTime = Tenths();
    if (Clock::Scale() == 0) ShowAll();  // nothing comes by itself while the game stands still
    StartRoutine(&TypingText::TypingCor);
}

Routine TypingText::TypingCor() {
    co_await Seconds{typingSpeed};
    ShowAll();
    if (!bAutoNext) co_return;
    co_await Seconds{endSpeed};
    GoOn();
}

void TypingText::ShowAll() {
    textContent->text = allStr;
    bEnd = true;
}

void TypingText::GoOn() {
    if (bDelPlay || !del) return;
    bDelPlay = true;
    const TypingTextDel next = del;
    next();
}

void TypingText::Clear() {
    StopRoutine(&TypingText::TypingCor);
    del = {};
    allStr.clear();
    textContent->text.clear();
}

void TypingText::ClickText() {
    const int64_t now = Tenths();
    if (now - lpreTouchTime < kBetweenTaps) return;
    lpreTouchTime = now;
    if (!bClickNext) return;
    if (bEnd && textContent->text != allStr) return;  // cleared, since the popup closes
    StopRoutine(&TypingText::TypingCor);
    if (bEnd) GoOn();
    else ShowAll();
}
