// A curve from one point to another, as craft and spat missiles fly it. Along it t runs from 0 to 1.
#pragma once

#include <array>

#include "engine/basics/Geometry.h"

class BezierUtills {
public:
    Vec3 p0{0}, p1{0}, p2{0}, p3{0};

    BezierUtills() = default;
    // A quadratic curve from p0 to p2 that is drawn towards p1.
    BezierUtills(Vec3 p0, Vec3 p1, Vec3 p2) : p0(p0), p1(p1), p2(p2) {}
    // A cubic curve from p0 to p3. Its handles p1 and p2 are offsets from these two.
    BezierUtills(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) : p0(p0), p1(p1), p2(p2), p3(p3) {}

    // On the quadratic curve.
    Vec3 GetPointAtTime3(float t) const { return (1 - t) * (1 - t) * p0 + 2 * (1 - t) * t * p1 + t * t * p2; }
    Vec2 GetPointAtTimeV2(float t) const { return Vec2(GetPointAtTime3(t)); }

    // On the cubic curve.
    Vec3 GetPointAtTime(float t) {
        CheckConstant();
        return ((A * t + B) * t + C) * t + p0;
    }

private:
    Vec3 A{0}, B{0}, C{0};              // the coefficients of the cubic curve
    std::array<Vec3, 4> computedFor{};  // the points that they belong to

    void CheckConstant() {
        const std::array points = {p0, p1, p2, p3};
        if (points == computedFor) return;
        SetConstant();
        computedFor = points;
    }
    void SetConstant() {
        C = 3.0f * p1;
        B = 3.0f * (p3 + p2 - (p0 + p1)) - C;
        A = p3 - p0 - C - B;
    }
};
