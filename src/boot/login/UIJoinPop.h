// The player chooses a name. It destroys itself once the name is taken.
#pragma once

#include "popups/Popup.h"

struct BaseOutput;

class UIJoinPop : public Popup {
public:
    Ref<InputField> inputNickName;
    Ref<Button> btnOk, btnExit;
    Ref<Label> txtReqSubName;

    void InitJoinPop(UIJoinPopDel named);
    void OnOkNickName();
    FIELDS(inputNickName, btnOk, btnExit, txtReqSubName)

private:
    UIJoinPopDel del;
    std::string tempUsername;  // the name that the server is asked for
    char32_t ValidateInput(int place, char32_t letter);
    void NicknameChangeComplete(const BaseOutput& reply);
};
