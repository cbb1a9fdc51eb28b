/*
 * Switches on and off at a click and keeps the mark in step, even when code sets on directly.
 */
#include "engine/Widgets.h"

static const Registered<Toggle> registered;

void Toggle::Set(bool value, bool tell) {
    const bool changed = on != value;
    on = value;
    if (mark) mark->SetActive(on);
    if (!changed || !tell || !onChange) return;
    // The copy stays alive if the handler replaces onChange.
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
}
