/*
 * Compares the width of the canvas with a fixed limit and switches the direct children on or off
 * together, whatever state they had before.
 */
#include "core/widgets/LongPhoneOnly.h"

#include "engine/widgets/Canvas.h"

template struct Registered<LongPhoneOnly>;

static constexpr float kLongPhoneWidth = 1400;

void LongPhoneOnly::OnEnable() { OnLateFrame(); }

void LongPhoneOnly::OnLateFrame() {
    const bool wide = Canvas::Of(*object)->Size().x >= kLongPhoneWidth;
    for (const Ref<Object>& child : object->Children()) child->SetActive(wide);
}
