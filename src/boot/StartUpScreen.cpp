/*
 * Each frame turns the spinner, lengthens the text and lets the bar run after the load's progress.
 * Follow must have handed over a load before text and bar move. The load is held back until the
 * bar has nearly filled its third.
 */
#include "boot/StartUpScreen.h"

#include "engine/basics/Clock.h"
#include "engine/objects/Screens.h"
#include "shared/Languages.h"

namespace {

constexpr float kSpinnerTurn = 3;  // degrees a frame
constexpr int kTextFrames = 61;
constexpr float kBarWidth = 400, kBarHeight = 16;
constexpr float kLoadReadyShare = 0.9f, kBarThirdFullShare = 0.98f;  // of a load, and of a third of the bar

}  // namespace

void StartUpScreen::ShowLoadingText(int language) {
    const Language& spoken = Language::Of(language);
    std::string text(spoken.starting);
    // Appends and copies in one go, so the entries end in one, two, three and four dots.
    for (std::string& step : strLoadingTxt) step = text += spoken.dot;
    idxLoadingTxt = 0;
    uiLoadingText->text = strLoadingTxt[0];
}

void StartUpScreen::ShowBar(float third) {
    // A value of 1.5, half of the second third, gives 400 * 1.5 / 3 = 200.
    if (rtLoadingFront) rtLoadingFront->SetRealSize({kBarWidth * third / 3, kBarHeight});
}

void StartUpScreen::Follow(Shared<ScreenLoad> load, int thirdsBefore) {
    op = std::move(load);
    op->held = true;
    thirds = thirdsBefore;
}

void StartUpScreen::OnFrame() {
    objLoading->TurnBy({0, 0, kSpinnerTurn * static_cast<float>(Clock::UsualFrames())});
    if (!op) return;
    idx2 += Clock::UsualFrames();
    if (idx2 >= kTextFrames) {
        idx2 = 0;
        if (idxLoadingTxt + 1 < strLoadingTxt.size()) uiLoadingText->text = strLoadingTxt[++idxLoadingTxt];
    }
    timer += Clock::Delta();
    const float progress = op->Progress() >= kLoadReadyShare ? 1 : op->Progress();
    fillAmount += (progress - fillAmount) * std::min(timer, 1.0f);
    // Having caught up, the bar starts its next stretch slowly again.
    if (progress < 1 && fillAmount >= progress) timer = 0;
    ShowBar(static_cast<float>(thirds) + fillAmount);
    op->held = fillAmount < kBarThirdFullShare;
}
