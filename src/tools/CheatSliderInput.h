// A row of the QA panel: a slider whose value is a fraction, and an input that shows the same value in per cent.
#pragma once

#include "engine/widgets/Widgets.h"

class CheatSliderInput : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Callback = std::function<void(float value)>;
    Ref<Slider> slider;
    Ref<InputField> input;

    // `percent` is only shown; the callback hears of later changes.
    void SetItem(Callback changed, int percent);
    void SetValue(float value);
    void OnValueChangedSlider(float value);
    void OnValueChangedInput(const std::string& text);
    void CallValue() const;
    FIELDS(slider, input)

private:
    Callback callback;
};
