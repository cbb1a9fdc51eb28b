// The heading of a chapter. It fades in and out by itself and is gone then.
#pragma once

#include "engine/widgets/Canvas.h"
#include "popups/PopupTypes.h"
#include "popups/story/TypingText.h"

class TypoPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgChapter;
    List<const Sprite*> spriteChapter;
    Ref<TypingText> typingText;
    Ref<CanvasGroup> cgThis;
    int id_event = 0;
    TypoPopupDel del;

    void SetTypoPopup(int idx, int event, const std::string& txt, TypoPopupDel ended);
    FIELDS(imgChapter, spriteChapter, typingText, cgThis)

private:
    void EndTypingText();
    Routine TypoTextFadeIn(float sec);
    Routine TypoTextFadeOut(float sec);
};
