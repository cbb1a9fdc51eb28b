// The sign-in account belongs to another game account: which of the two ships shall it be?
#pragma once

#include "popups/Popup.h"

class PopAccountConnect : public Popup {
public:
    Ref<Label> txtNowAccInfo, txtOldAccInfo;
    Ref<Button> btnExit, btnOld, btnNow;

    void SetBasePopup(int lv, const std::string& oldname, BasePopupDel delOld, BasePopupDel delNow,
                      BasePopupDel delExit);
    void ClickOld() { HideAfter(delOld); }
    void ClickNow() { HideAfter(delNow); }
    void ClickExit() { HideAfter(delExit); }
    void OnFrame() override;
    FIELDS(txtNowAccInfo, txtOldAccInfo, btnExit, btnOld, btnNow)

private:
    BasePopupDel delOld, delNow, delExit;
};
