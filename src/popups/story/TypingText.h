// One line of what somebody says. It stands there a moment after it was set. A tap completes it, the next one goes on;
// or it goes on by itself.
#pragma once

#include "engine/widgets/Widgets.h"

using TypingTextDel = std::function<void()>;

class TypingText : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Button> clickBoundBtn;  // takes the taps
    Ref<Label> textContent;
    std::string allStr;
    bool bEnd = false;      // all of it is there
    float typingSpeed = 0;  // seconds until it is there
    float endSpeed = 0;     // seconds until it goes on by itself
    bool bAutoNext = false, bClickNext = false;

    void SetTypingText(const std::string& str, float typingSpeed, bool bAutoNext, bool bClickNext, TypingTextDel del,
                       float endSpeed);
    void ClickText();
    void Clear();  // and forget what was to follow
    FIELDS(clickBoundBtn, textContent)

private:
    TypingTextDel del;
    bool bDelPlay = false;      // it has gone on
    int64_t lpreTouchTime = 0;  // tenths of a second
    Routine TypingCor();
    void ShowAll();
    void GoOn();
};
