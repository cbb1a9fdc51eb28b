/*
 * Turns the finger's place along the width into a value between low and high, and each frame
 * places knob and filling by that value. Both pressing and dragging go through Follow and Set.
 */
#include "engine/basics/Numbers.h"
#include "engine/widgets/Widgets.h"

template struct Registered<Slider>;

void Slider::Set(float newValue, bool tell) {
    // The bounds are sorted first, so a slider may run backwards with low above high.
    newValue = Clamp(whole ? Round(newValue) : newValue, std::min(low, high), std::max(low, high));
    if (newValue == value) return;
    value = newValue;
    if (!tell || !onChange) return;
    const auto call = onChange;  // handlers set sliders again, this one too
    call(value);
}

float Slider::Part() const { return InverseLerp(low, high, value); }

void Slider::OnPointerDown(const Pointer& pointer) {
    Control::OnPointerDown(pointer);
    if (!Works()) return;
    // A finger that takes the knob does not move it; elsewhere the knob jumps to the finger.
    const Area own = object->rect->Own();
    const float way = object->rect->FromScreen(pointer.position).x - (own.low.x + own.size.x * Part());
    // On a width of 200 with the knob at 100 and 20 wide, a finger at 108 keeps the offset 8 and
    // the value stays; at 150 the offset is 0 and the knob jumps to 0.75.
    grabbed = knob && std::abs(way) <= knob->Width() / 2 ? way : 0;
    Follow(pointer);
}

void Slider::OnDrag(const Pointer& pointer) {
    if (Works()) Follow(pointer);
}

void Slider::Follow(const Pointer& pointer) {
    const Area own = object->rect->Own();
    if (own.size.x <= 0) return;
    const float part = (object->rect->FromScreen(pointer.position).x - grabbed - own.low.x) / own.size.x;
    Set(Lerp(low, high, part));
}

void Slider::OnLateFrame() {
    Control::OnLateFrame();
    const float part = Part();
    if (filling) filling->anchorMax.x = part;
    if (knob) knob->anchorMin.x = knob->anchorMax.x = part;
}
