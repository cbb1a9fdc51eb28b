// Offers to charge a skill part at once for uranium. The price falls while it is open.
#pragma once

#include "popups/Popup.h"

struct Parts;

class SkillReloadPopup : public Popup {
public:
    Ref<Label> strTitleText, strReloadText, strCostText, strOkText, strNoText;
    Ref<Label> skillLevelText, skillNameText, skillDescText, reloadTimeText, costValueText;
    Ref<Image> imgSkillIcon;
    Ref<Button> btnExit, btnOk, btnNo;

    // The popup sends nothing itself: `delOk` does.
    void SetSkillReloadPopup(Shared<Parts> dataParts, BasePopupDel delOk);
    void ClickOk() { HideAfter(delOk); }
    void ClickNo() { Hide(); }

    void OnFrame() override;
    FIELDS(strTitleText, strReloadText, strCostText, strOkText, strNoText, skillLevelText, skillNameText, skillDescText,
           reloadTimeText, costValueText, imgSkillIcon, btnExit, btnOk, btnNo)

private:
    Shared<Parts> dataParts;
    BasePopupDel delOk;
    float updateTime = 0;  // of the last refresh

    void InitLocalizing();
    void RefreshTimeAndCost();
};
