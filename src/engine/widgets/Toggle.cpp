/*
 * Switches between on and off by tap or code, and each frame brings mark and knob in line with the
 * state.
 */
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Widgets.h"

template struct Registered<Toggle>;

constexpr float kSlideSeconds = 0.1f;

void Toggle::Set(bool value, bool tell) {
    const bool changed = on != value;
    on = value;
    if (mark) mark->SetActive(on);
    if (!changed || !tell || !onChange) return;
    const auto call = onChange;
    call(on);
}

void Toggle::OnClick(const Pointer&) {
    if (Works()) Set(!on);
}

const Sprite* Toggle::Look() const { return on && whileOn && interactable ? whileOn : Control::Look(); }

void Toggle::OnLateFrame() {
    Control::OnLateFrame();
    if (mark && mark->Active() != on) mark->SetActive(on);
    if (!knob) return;
    const double now = Clock::Running();
    const float step = static_cast<float>(now - lastTime) / kSlideSeconds;
    // The first frame puts the knob in place without a slide. Later a frame of 0.02 seconds moves
    // it by 0.2.
    const float part = lastTime == 0 ? on : MoveTowards(knob->anchorMin.x, on ? 1.0f : 0.0f, step);
    lastTime = now;
    // Moving the pivot along with the anchors keeps the knob inside the track at both ends.
    knob->anchorMin.x = knob->anchorMax.x = knob->pivot.x = part;
}
