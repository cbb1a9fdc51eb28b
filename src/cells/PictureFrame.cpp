/*
 * Recomputes the frame's scale and place every late frame, so a changed picture needs no call to
 * be fitted again.
 */
#include "cells/PictureFrame.h"

#include "engine/objects/Object.h"
#include "engine/objects/Rect.h"

template struct Registered<PictureFrame>;

void PictureFrame::OnLateFrame() {
    for (const auto& child : object->RawChildren()) {
        if (!child->Active() || !child->rect) continue;
        const Vec2 ownScale = child->LocalScale();
        const Vec2 size = child->rect->RealSize() * glm::abs(ownScale);
        // An empty size would divide by zero below; the frame then keeps its last scale and place.
        if (size.x <= 0 || size.y <= 0) return;
        // With a rim of 5, a picture of 200 by 100 in a frame of 110 by 110 gives 0.5 and 1; the
        // smaller one, 0.5, lets it fit both ways.
        const Vec2 room = (object->rect->RealSize() - 2 * rim) / size;
        const float scale = std::min({room.x, room.y, largest});
        object->SetLocalScale(scale);
        object->rect->at = -(child->rect->Place() + child->rect->Own().Centre() * ownScale) * scale;
        return;
    }
}
