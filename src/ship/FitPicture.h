// Flat pictures of whole ships are as large as the ship, and are scaled down to their frame.
#pragma once

#include <algorithm>

#include "engine/basics/List.h"
#include "engine/objects/Rect.h"

class PartsController2DIcon;
struct Parts;

constexpr float kLargestShipInFrame = 0.2f;  // A small ship doesn't fill its frame.

inline float ScaleToFit(Vec2 picture, const Rect& frame, float largest) {
    const Vec2 fit = frame.RealSize() / glm::max(picture, Vec2(1));
    return std::min({fit.x, fit.y, largest});
}

// Draws a ship that the player is looking at before an attack. `icons` receives its parts.
void DrawShipInFrame(const List<Shared<Parts>>& ship, Rect& picture, const Rect& frame,
                     List<Ref<PartsController2DIcon>>& icons, bool myship, int painting, int is_influencer);
