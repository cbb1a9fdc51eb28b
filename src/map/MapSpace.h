// The plane of the sector map: 3840 units square, counted from its lower left corner, and wrapping around both ways.
#pragma once

#include "core/PublicVar.h"
#include "engine/widgets/Input.h"

inline constexpr Vec2 kMapCentre{PublicVar::mapHalfSizeW, PublicVar::mapHalfSizeH};

inline float WrapOnMap(float value) {
    constexpr float size = PublicVar::mapSizeW;
    if (value > size) return std::fmod(value, size);
    return value < 0 ? size - std::fmod(-value, size) : value;
}

inline Vec2 WrapOnMap(Vec2 place) { return {WrapOnMap(place.x), WrapOnMap(place.y)}; }

// The direction of a heading in degrees, counter-clockwise from the right.
inline Vec2 HeadingOnMap(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

// By how many pixels the first two fingers have parted in this frame. Two must be down.
inline float PinchedPixels() {
    const Touch &one = Input::Touches()[0], &other = Input::Touches()[1];
    return glm::distance(one.position, other.position) -
           glm::distance(one.position - one.moved, other.position - other.moved);
}
