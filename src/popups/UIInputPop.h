// Asks for a name, such as a formation's.
#pragma once

#include "popups/Popup.h"

class UIInputPop : public Popup {
public:
    Ref<InputField> inputNickName;
    Ref<Button> btnOk, btnExit;
    Ref<Label> txtBtnOk, txtReqName;
    // Receives the typed name on OK. The exit button only hides the popup and does not call it.
    UIJoinPopDel del;

    void InitJoinPop(UIJoinPopDel entered);
    void ShowInputName();
    void HideInputName() { Hide(); }
    void OnOkNickName();
    FIELDS(inputNickName, btnOk, btnExit, txtBtnOk, txtReqName)

private:
    // Started by ShowInputName each time the popup is shown.
    Routine CoFocus();
};
