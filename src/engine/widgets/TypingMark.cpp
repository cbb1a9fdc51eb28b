/*
 * Each frame puts the mark 4 units behind the last letter shown, and hides it once all letters are
 * out or the count is negative.
 */
#include "engine/widgets/Widgets.h"

template struct Registered<TypingMark>;

void TypingMark::OnLateFrame() {
    if (!mark || !writing) return;
    constexpr float kGap = 4;
    const bool typing = writing->shown >= 0 && writing->shown < writing->LetterCount();
    mark->object->SetActive(typing);
    if (!typing) return;
    const Area caret = writing->CaretBefore(writing->shown);
    mark->at = caret.Centre() - writing->object->rect->Own().Centre() + Vec2(kGap + mark->Width() / 2, 0);
}
