/*
 * Keeps a slider and a number field in step and hands the slider's value to one callback.
 * Whichever of the two the user changes writes the other silently and then reports.
 */
#include "tools/CheatSliderInput.h"

#include "engine/basics/Format.h"
#include "engine/basics/ReadNumber.h"

template struct Registered<CheatSliderInput>;

void CheatSliderInput::SetItem(Callback changed, int percent) {
    callback = std::move(changed);
    input->Set(Concat(percent), false);
    slider->onChange = [this](float value) { OnValueChangedSlider(value); };
    input->onChange = [this](const std::string& text) { OnValueChangedInput(text); };
}

void CheatSliderInput::SetValue(float value) {
    slider->Set(value);
    input->Set(Format("{0}", value * 100));
}

void CheatSliderInput::OnValueChangedSlider(float value) {
    // Keeps one decimal: 0.1234 gives round(123.4) / 10 = 12.3.
    input->Set(Concat(std::round(value * 1000) / 10), false);
    CallValue();
}

// The slider follows in silence: its listener would rewrite the number while it is being typed.
void CheatSliderInput::OnValueChangedInput(const std::string& text) {
    float percent = 0;
    ReadNumber(text, percent);
    slider->Set(percent / 100, false);
    CallValue();
}

void CheatSliderInput::CallValue() const {
    // Reads the slider and not the typed text, so both ways report a fraction.
    if (callback) callback(slider->value);
}
