// Vectors, turns and boxes in the game's single precision.
#pragma once

#include <glm/ext/quaternion_float.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// A box along the axes. Its edges belong to it.
struct Box {
    Vec3 centre{0};
    Vec3 size{0};

    static Box FromCorners(Vec3 low, Vec3 high) { return {(low + high) * 0.5f, high - low}; }
    Vec3 Low() const { return centre - size * 0.5f; }
    Vec3 High() const { return centre + size * 0.5f; }
    bool Contains(Vec3 point) const;
    Vec3 ClosestPoint(Vec3 point) const;
    float SquaredDistance(Vec3 point) const;
};

// A flat rectangle by its lower left corner.
struct Area {
    Vec2 low{0};
    Vec2 size{0};

    Vec2 High() const { return low + size; }
    Vec2 Centre() const { return low + size * 0.5f; }
    bool Contains(Vec2 point) const;
    Area Clipped(const Area& other) const;
};

// Turns given as three angles in degrees: first about z, then x, then y. A half turn about y mirrors.
Quat TurnFromAngles(Vec3 degrees);
Vec3 AnglesFromTurn(Quat turn);
