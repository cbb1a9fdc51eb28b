/*
 * Types out a chapter heading while it fades in, fades it out when the typing text reports its
 * end, then destroys the popup and hands the event's id to the caller.
 */
#include "popups/TypoPopup.h"
#include "resources/Pictures.h"

template struct Registered<TypoPopup>;

static constexpr float kSecondsBeforeHeading = 0.05f, kHeadingStaysSeconds = 4, kHeadingFadeSeconds = 0.5f;

void TypoPopup::SetTypoPopup(int idx, int event, const std::string& txt, TypoPopupDel ended) {
    id_event = event;
    del = std::move(ended);
    // Chapters count from 1, the pictures from 0.
    ShowInOwnSize(*imgChapter, PictureAt(spriteChapter, idx - 1));
    typingText->SetTypingText(
        txt, kSecondsBeforeHeading, true, false, [this] { EndTypingText(); }, kHeadingStaysSeconds);
    StartRoutine(&TypoPopup::TypoTextFadeIn, kHeadingFadeSeconds);
}

void TypoPopup::EndTypingText() { StartRoutine(&TypoPopup::TypoTextFadeOut, kHeadingFadeSeconds); }

Routine TypoPopup::TypoTextFadeIn(float sec) {
    cgThis->alpha = 0;
    while (cgThis->alpha < 1) {
        // Each step adds its share of the whole fade: with steps of 0.02 s, 0.5 s would take 25
        // steps of 0.04. The cap lets the loop end at exactly 1.
        cgThis->alpha = std::min(cgThis->alpha + FixedStep::kLength / sec, 1.0f);
        co_await FixedStep{};
    }
}

Routine TypoPopup::TypoTextFadeOut(float sec) {
    cgThis->alpha = 1;
    while (cgThis->alpha > 0) {
        cgThis->alpha = std::max(cgThis->alpha - FixedStep::kLength / sec, 0.0f);
        co_await FixedStep{};
    }
    // Copied first, since the members go with the popup.
    const TypoPopupDel ended = del;
    const int event = id_event;
    object->DestroyNow();  // what follows may be the next heading, on a popup of its own
    if (ended) ended(event);
}
