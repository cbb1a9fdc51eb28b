// A question below a picture from the net, which leads to the game's page in the store. It asks before the game is
// left.
#pragma once

#include "popups/QuestionPopup.h"

class UrlImagePopup : public QuestionPopup {
public:
    Ref<Image> imgUrl, imgLoading;
    Ref<Button> btnImg;

    void SetBasePopup(const std::string& url, const std::string& strQuestion, BasePopupDel ok, BasePopupDel no,
                      EUraniumBuyType type, int uranium);
    void OnFrame() override;
    FIELDS(imgUrl, imgLoading, btnImg)

private:
    Routine CoImageLoadFromUrl(std::string url);
    bool ShowPicture();
};
