// Something turns while the game waits for the server; behind it nothing can be touched.
#pragma once

#include "engine/widgets/Graphic.h"

class LoadingAnimation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Object> rectParent;  // everything that is seen
    Ref<Rect> background, rect;
    Ref<Image> imgBackground, imgRect;
    bool isAlphaInc = false, isAlphaDec = false;
    float bgCurAlpha = 0, loadingCurAlpha = 0;
    float bgAlphaMax = 0.5f, bgAlphaAddValue = 0.02f;
    float loadingAlphaMax = 1, loadingAlphaAddValue = 0.02f;
    bool bLoinScene = false;

    // The login screen has it small in its corner, and stays bright.
    void ShowLoading(float firstDelay, bool LoginScene);
    void HideLoading();
    // The next wait follows before the sign of the last one has gone; without this it would blink.
    bool ShowAgain();
    void OnFrame() override;
    FIELDS(rectParent, background, rect, imgBackground, imgRect, bgAlphaMax, bgAlphaAddValue, loadingAlphaMax,
           loadingAlphaAddValue)

private:
    void Draw();
    Routine AlphaInc(float firstDelay);
    Routine AlphaDec();
};
