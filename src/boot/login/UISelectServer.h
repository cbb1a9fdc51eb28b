// The player picks the region whose server keeps her game. Testers unlock one more.
#pragma once

#include "core/widgets/UICheckBoxButton.h"

class UISelectServer : public Component {
public:
    Ref<UICheckBoxButton> btnAsia, btnEu, btnEtc;
    Ref<Button> btnOk;
    Ref<Label> txtContinent;
    Ref<InputField> hiddenInput;  // for the testers' code
    Ref<Button> btnHidden;

    // Hides the panel; `callBack` runs once a region has been confirmed.
    void InitSelectServer(Action callBack);
    void OnOk();
    FIELDS(btnAsia, btnEu, btnEtc, btnOk, txtContinent, hiddenInput, btnHidden)

private:
    Action callBack;
    int hiddentouchCnt = 0;
    void ShowChoice();
    void OnSelectItem(int region);
    void OnUnSelectItem();
    void ClickHiddenButn();
    void CompliteInputPwd(const std::string& code);
};
