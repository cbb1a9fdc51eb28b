/*
 * Compares the height of the canvas with a fixed limit and switches the direct children on or off
 * together, whatever state they had before.
 */
#include "core/widgets/TabletOnly.h"

#include "engine/widgets/Canvas.h"

template struct Registered<TabletOnly>;

static constexpr float kTabletHeight = 900;

void TabletOnly::OnEnable() { OnLateFrame(); }

void TabletOnly::OnLateFrame() {
    const bool high = Canvas::Of(*object)->Size().y >= kTabletHeight;
    for (const Ref<Object>& child : object->Children()) child->SetActive(high);
}
