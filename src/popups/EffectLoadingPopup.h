// Covers a change of screens: plates close over the old one, a picture and a hint stay, and plates open over the new
// one.
#pragma once

#include "popups/Popup.h"

class EffectLoadingPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgEffectBg, imgLoading;
    List<const Sprite*> arrSpriteBgEnter, arrSpriteBgExit;  // 12 and 11 steps
    List<const Sprite*> arrSpriteLoadingImage;
    Ref<Label> txtTip;
    float totaltime = 0.8f;  // seconds that the steps take together
    float delaySec = 0;
    EffectLoadingPopupDel del;

    void EnterEffectLoading(EffectLoadingPopupDel covered, const std::string& str, int idx, float delay);
    void ExitEffectLoading(bool bStartAnimation, const std::string& str, int idx, float delay);
    void SetTip(const std::string& str) { txtTip->text = str; }
    void OnCreate() override;
    FIELDS(imgEffectBg, imgLoading, arrSpriteBgEnter, arrSpriteBgExit, arrSpriteLoadingImage, txtTip, totaltime)

private:
    void SetImage();
    void ShowPicture(int idx);
    Routine EnterEffectBgAniamtion();
    Routine ExitEffectBgAniamtion();
    Routine CoPlay(List<const Sprite*> steps, int count);
};
