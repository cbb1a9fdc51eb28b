// What the first two screens share: something that turns, a text whose dots grow, and one loading bar that fills in
// thirds across both.
#pragma once

#include "boot/BIAnimation.h"
#include "engine/widgets/Label.h"

class ScreenLoad;

class StartUpScreen : public Component {
public:
    Ref<BIAnimation> biAnim;
    Ref<Object> objLoading;
    Ref<Label> uiLoadingText;
    OptionalRef<Rect> rtLoadingFront;
    void OnFrame() override;
    FIELDS(biAnim, objLoading, uiLoadingText, rtLoadingFront)

protected:
    void ShowLoadingText(int language);
    void ShowBar(float thirds);
    // The next screen comes once the bar has followed its load to the end of the next third.
    void Follow(Shared<ScreenLoad> load, int thirdsBefore);

private:
    std::array<std::string, 4> strLoadingTxt;
    size_t idxLoadingTxt = 0;
    int idx2 = 0;  // frames of the present text
    float timer = 0, fillAmount = 0;
    int thirds = 0;
    Shared<ScreenLoad> op;
};
