// A counter with a plus and a minus button. Several in a row make a number, a counter for each digit.
#pragma once

#include "engine/widgets/Widgets.h"

class SubUIPlusAndMinusBtn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnPlus, btnMinus;
    Ref<Label> txtCount;
    int count = 0, minCount = 0, maxCount = 0;

    void ResetBtn(int minimum, int maximum, int value, std::function<void(int count)> changed);
    // Locks a button although the digit itself could still change.
    void ChangeBtnEnable(bool plus, bool minus);
    void OnPlus() { Step(1); }
    void OnMinus() { Step(-1); }
    FIELDS(btnPlus, btnMinus, txtCount)

private:
    std::function<void(int)> callBack;
    void Step(int by);
    void Show();
};
