#include "boot/StartUpScreen.h"

#include "engine/basics/Clock.h"
#include "engine/objects/Screens.h"

namespace {

constexpr float kSpinnerTurn = 3;  // degrees a frame
constexpr int kTextFrames = 61;
constexpr float kBarWidth = 400, kBarHeight = 16;
constexpr float kLoadReadyShare = 0.9f, kBarThirdFullShare = 0.98f;  // of a load, and of a third of the bar

// It is shown before any file of texts has been read.
struct LoadingText {
    int language;
    std::string_view text, dot;
    int dots;  // at first
};
constexpr LoadingText kTexts[] = {{10, "Ship under construction", ".", 2},
                                  {6, "船艦建造中", ".", 2},
                                  {14, "Vaisseau en cours de construction", ".", 2},
                                  {15, "Schiff im Bau", ".", 2},
                                  {22, "船艦建造中", "。", 1},
                                  {23, "함선 구축 중입니다", ".", 1},
                                  {28, "Nave em construção", ".", 1},
                                  {30, "Корабль в процессе строительства", ".", 2},
                                  {36, "ยานกำลังก่อสร้าง", ".", 2}};

}  // namespace

void StartUpScreen::ShowLoadingText(int language) {
    const auto found = std::ranges::find(kTexts, language, &LoadingText::language);
    const LoadingText& form = found == std::end(kTexts) ? kTexts[0] : *found;
    std::string text(form.text);
    for (int dots = 1; dots < form.dots; ++dots) text += form.dot;
    for (std::string& step : strLoadingTxt) step = text += form.dot;
    idxLoadingTxt = 0;
    uiLoadingText->text = strLoadingTxt[0];
}

void StartUpScreen::ShowBar(float third) {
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
    if (progress < 1 && fillAmount >= progress) timer = 0;
    ShowBar(static_cast<float>(thirds) + fillAmount);
    op->held = fillAmount < kBarThirdFullShare;
}
