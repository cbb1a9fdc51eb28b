// Flat pictures of whole ships are as large as the ship, and are scaled down to their frame.
#pragma once

#include <algorithm>

#include "engine/objects/Rect.h"

inline float ScaleToFit(Vec2 picture, const Rect& frame, float largest) {
    const Vec2 fit = frame.RealSize() / glm::max(picture, Vec2(1));
    return std::min({fit.x, fit.y, largest});
}
