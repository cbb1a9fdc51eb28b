/*
 * Moves a count by one for each tap, redraws it and then reports it to the callback. The range is
 * kept by locking the buttons at its ends, not by clamping the count.
 */
#include "core/widgets/SubUIPlusAndMinusBtn.h"

#include "core/Utills.h"
#include "engine/basics/Format.h"

template struct Registered<SubUIPlusAndMinusBtn>;

constexpr int kLastDigit = 9;

void SubUIPlusAndMinusBtn::ResetBtn(int minimum, int maximum, int value, std::function<void(int)> changed) {
    minCount = minimum;
    maxCount = maximum;
    count = value;
    callBack = std::move(changed);
    Utills::AddButtonEvent(btnPlus, [this] { OnPlus(); });
    Utills::AddButtonEvent(btnMinus, [this] { OnMinus(); });
    Show();
}

// Holds only until the next Show, which sets both buttons from the range again. The callback is a
// fitting place to call it, as it runs after Show.
void SubUIPlusAndMinusBtn::ChangeBtnEnable(bool plus, bool minus) {
    btnPlus->interactable = plus && count < kLastDigit;
    btnMinus->interactable = minus && count > 0;
}

void SubUIPlusAndMinusBtn::Step(int by) {
    count += by;
    Show();
    // Calls a copy, so the callback may replace itself through ResetBtn while it runs.
    if (const auto call = callBack) call(count);
}

void SubUIPlusAndMinusBtn::Show() {
    txtCount->text = Concat(count);
    btnPlus->interactable = count < maxCount;
    btnMinus->interactable = count > minCount;
}
