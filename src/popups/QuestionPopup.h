// Base of the popups that ask: two buttons with answers of their own, and a cross.
#pragma once

#include "popups/Popup.h"

class QuestionPopup : public Popup {
public:
    Ref<Label> titleText, questionText, okText, noText;
    Ref<Button> btnExit, btnOk, btnNo;
    BasePopupDel delExit, delOk, delNo;
    EUraniumBuyType uraniumType = EUraniumBuyType::None;
    int uraniumNum = 0;  // what the first answer spends; 0: nothing to report

    void ClickOk();
    void ClickNo();
    void ClickExit();
    static void ReportSpending(EUraniumBuyType type, int amount);
    FIELDS(titleText, questionText, okText, noText, btnExit, btnOk, btnNo)

protected:
    void Ask(const std::string& question, BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    // The title and the answers of a question that has none of its own.
    void SetUsualTexts();
};
