// Asks how much food or iron goes into a new piece of equipment, digit by digit and never more than the player has.
#pragma once

#include "popups/Popup.h"

class SubUIPlusAndMinusBtn;

class SubUICraftEquipAddRes : public Popup {
public:
    List<Ref<SubUIPlusAndMinusBtn>> arrSubUIpm;  // the millions first
    Ref<Button> btnOk, btnExit;
    Ref<Image> imgIcon;
    Ref<Label> txtTitle, txtStock;
    std::array<int, 7> arrNum{};
    int totalNum = 0;
    bool bFood = true;

    // OK leaves the closing to `callBackOk`. A value of 0 starts with the least amount.
    void ResetPop(bool food, std::function<void(int)> callBackOk, BasePopupDel callBackExit, int value);
    void SetTotalNum();
    void OnClickBG() { HideAfter(exitCallback); }
    FIELDS(arrSubUIpm, btnOk, btnExit, imgIcon, txtTitle, txtStock)

private:
    BasePopupDel exitCallback;
};
