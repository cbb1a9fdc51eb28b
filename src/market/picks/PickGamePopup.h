// The game in which each player enters one number a round. It shows the number that the player has entered, or asks for
// one. It is there as soon as it is made, and destroys itself when it is closed.
#pragma once

#include "engine/widgets/Widgets.h"

struct ReqPickGameOutput;

class PickGamePopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> uiText;
    Ref<InputField> inputTxt;
    Ref<Button> inputBtn, closeBtn;
    Shared<ReqPickGameOutput> output;
    std::string strInput;  // what was submitted last

    void SetPickGamePopup(const ReqPickGameOutput& round);
    void OnSendMsg();
    void ClosePopup() { object->DestroyNow(); }

    FIELDS(uiText, inputTxt, inputBtn, closeBtn)

private:
    void ShowRound();
};
