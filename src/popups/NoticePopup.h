// The banner on which notices appear, one after the other.
#pragma once

#include "popups/NoticeBanner.h"

class NoticePopup : public NoticeBanner {
public:
    Colour colorRedText{0.96862745f, 0.21176471f, 0.21176471f, 1},
        colorGreenText{0.21176471f, 0.96862745f, 0.2784314f, 1};
    Ref<Image> imgBad, imgGood;  // its two plates

    // `call` runs when the notice has gone, unless another one has taken its place.
    void SetNoticePopup(const std::string& str, bool bGreen, std::function<void()> call);
    void CBEndNotipop();  // its clip has ended
    void EndNow();
    FIELDS(colorRedText, colorGreenText, imgBad, imgGood)
    OPERATIONS(CBEndNotipop)

private:
    std::function<void()> callback;
};
