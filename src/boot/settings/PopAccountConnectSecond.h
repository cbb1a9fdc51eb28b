// A question so weighty that its answer has to be typed: to take an account over, or to end a guild. A plain form asks
// before the player changes to another ship.
#pragma once

#include "popups/Popup.h"

class PopAccountConnectSecond : public Popup {
public:
    Ref<Label> titleText, questionText;
    Ref<InputField> inputText;
    Ref<Button> btnExit, btnOk, btnNo;

    // Type 1 has to be typed.
    void SetBasePopup(int type, BasePopupDel delOk, BasePopupDel delNo, BasePopupDel delExit);
    void SetBasePopup(const std::string& title, const std::string& msg, BasePopupDel delOk, BasePopupDel delNo,
                      BasePopupDel delExit);
    void ClickOk() { HideAfter(delOk); }
    void ClickNo() { HideAfter(delNo); }
    void ClickExit() { HideAfter(delExit); }
    void OnFrame() override;
    FIELDS(titleText, questionText, inputText, btnExit, btnOk, btnNo)

private:
    BasePopupDel delOk, delNo, delExit;
    void Ask(const std::string& title, const std::string& question, bool typed);
    void Answer(BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    void CompliteInputPwd(const std::string& word);
};
