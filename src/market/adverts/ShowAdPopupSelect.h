// Before a reward of the events panel is taken: would the player like to watch an advert for it? It only reports the
// choice. The cross reports none, and the reward stays where it is.
#pragma once

#include "engine/widgets/Widgets.h"
#include "popups/Popup.h"

class ShowAdPopupSelect : public Popup {
public:
    Ref<Label> titleText, okText, noText, itemNameText, itemScrText, itemCountText;
    Ref<Image> imgIcon;
    Ref<Button> btnExit, btnOk, btnNo;

    // `id_lut_item` may be that of a resource.
    void SetShowAdPopup(int id_lut_item, int count, BasePopupDel ok, BasePopupDel no);
    void ClickOk() { HideAfter(delOk); }
    void ClickNo() { HideAfter(delNo); }
    void ClickExit() { Hide(); }

    void OnFrame() override;
    FIELDS(titleText, okText, noText, itemNameText, itemScrText, itemCountText, imgIcon, btnExit, btnOk, btnNo)

private:
    BasePopupDel delOk, delNo;
};
