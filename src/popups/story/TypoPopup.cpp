/*
 * Shows one chapter heading and removes itself. SetTypoPopup starts the fade in and the text
 * together; when the text has stood long enough, its callback starts the fade out, which destroys
 * the popup and then tells the caller.
 */
#include "popups/story/TypoPopup.h"
#include "core/animation/Fades.h"
#include "resources/Pictures.h"

template struct Registered<TypoPopup>;

static constexpr float kSecondsBeforeHeading = 0.05f, kHeadingStaysSeconds = 4, kHeadingFadeSeconds = 0.5f;

void TypoPopup::SetTypoPopup(int idx, int event, const std::string& txt, TypoPopupDel ended) {
    id_event = event;
    del = std::move(ended);
    ShowInOwnSize(*imgChapter, PictureAt(spriteChapter, idx - 1));
    // It goes on by itself and takes no taps. The fade out starts about 4.05 seconds after this
    // call, long after the fade in of 0.5 seconds is over.
    typingText->SetTypingText(
        txt, kSecondsBeforeHeading, true, false, [this] { EndTypingText(); }, kHeadingStaysSeconds);
    StartRoutine(&TypoPopup::TypoTextFadeIn, kHeadingFadeSeconds);
}

void TypoPopup::EndTypingText() { StartRoutine(&TypoPopup::TypoTextFadeOut, kHeadingFadeSeconds); }

Routine TypoPopup::TypoTextFadeIn(float sec) {
    return CoTween(0, 1, sec, [this](float alpha) { cgThis->alpha = alpha; });
}

Routine TypoPopup::TypoTextFadeOut(float sec) {
    const auto show = [this](float alpha) { cgThis->alpha = alpha; };
    co_await CoTween(1, 0, sec, show);
    // Copied because the members mustn't be touched after DestroyNow.
    const TypoPopupDel ended = del;
    const int event = id_event;
    object->DestroyNow();  // what follows may be the next heading, on a popup of its own
    if (ended) ended(event);
}
