// A curve from one point to another that is drawn towards a third, as craft and spat missiles fly it.
#pragma once

#include "engine/basics/Geometry.h"

class BezierUtills {
public:
    Vec3 p0{0}, p1{0}, p2{0};  // p1 draws

    BezierUtills() = default;
    BezierUtills(Vec3 p0, Vec3 p1, Vec3 p2) : p0(p0), p1(p1), p2(p2) {}

    // t runs from 0 to 1.
    Vec3 GetPointAtTime3(float t) const { return (1 - t) * (1 - t) * p0 + 2 * (1 - t) * t * p1 + t * t * p2; }
    Vec2 GetPointAtTimeV2(float t) const { return Vec2(GetPointAtTime3(t)); }
};
