/*
 * Tests and clips boxes and rectangles, and converts between turns and angles in degrees. The
 * turns are computed in double precision and narrowed at the end, and AnglesFromTurn reads back
 * the order that TurnFromAngles builds.
 */
#include "engine/basics/Geometry.h"

#include <algorithm>
#include <cmath>

#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>

bool Box::Contains(Vec3 point) const {
    return glm::all(glm::lessThanEqual(Low(), point)) && glm::all(glm::lessThanEqual(point, High()));
}

Vec3 Box::ClosestPoint(Vec3 point) const { return glm::max(Low(), glm::min(point, High())); }

float Box::SquaredDistance(Vec3 point) const {
    const Vec3 way = point - ClosestPoint(point);
    return glm::dot(way, way);
}

bool Area::Contains(Vec2 point) const {
    return glm::all(glm::lessThanEqual(low, point)) && glm::all(glm::lessThanEqual(point, High()));
}

Area Area::Clipped(const Area& other) const {
    const Vec2 from = glm::max(low, other.low);
    // Areas that don't meet get a size of 0 on that axis instead of a negative one.
    return {from, glm::max(Vec2(0), glm::min(High(), other.High()) - from)};
}

Quat TurnFromAngles(Vec3 degrees) {
    const glm::dvec3 half = glm::radians(glm::dvec3(degrees)) * 0.5;
    const glm::dquat x(std::cos(half.x), std::sin(half.x), 0, 0);
    const glm::dquat y(std::cos(half.y), 0, std::sin(half.y), 0);
    const glm::dquat z(std::cos(half.z), 0, 0, std::sin(half.z));
    // The rightmost factor acts first, hence z, x, y.
    return Quat(y * x * z);
}

// From 0 up to 360. What lies next to a whole number of degrees is that number, so that half and quarter turns stay
// exact.
static float CleanAngle(double radians) {
    double degrees = glm::degrees(radians);
    if (std::abs(degrees - std::nearbyint(degrees)) < 1e-4) degrees = std::nearbyint(degrees);
    if (degrees < 0) degrees += 360;
    return degrees >= 360 ? 0 : static_cast<float>(degrees) + 0.0f;
}

Vec3 AnglesFromTurn(Quat turn) {
    const glm::dmat3 m = glm::mat3_cast(glm::normalize(glm::dquat(turn)));
    // Rounding can push the value just past 1, where asin gives NaN.
    const double sine = std::clamp(-m[2][1], -1.0, 1.0);
    if (std::abs(sine) > 0.9999999)  // looking straight up or down: y and z turn the same way
        return {CleanAngle(std::asin(sine)), CleanAngle(std::atan2(-m[0][2], m[0][0])), 0};
    // Since asin gives only -90 to 90, the same turn may come back with other angles: 120, 0, 0
    // returns as 60, 180, 180.
    return {CleanAngle(std::asin(sine)), CleanAngle(std::atan2(m[2][0], m[2][2])),
            CleanAngle(std::atan2(m[0][1], m[1][1]))};
}
