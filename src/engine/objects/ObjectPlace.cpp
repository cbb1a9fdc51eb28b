/*
 * Converts places, turns and scales between an object's own measure, its parent's and the world's.
 * World values are worked out anew at each call by walking up the parents, so nothing has to be
 * refreshed after a change. With a Rect, x and y come from its layout and z from its depth; the
 * position field plays no part then.
 */
#include <glm/gtc/quaternion.hpp>

#include "engine/objects/Object.h"
#include "engine/objects/Rect.h"

Vec3 Object::LocalPosition() const { return rect ? Vec3(rect->Place(), rect->depth) : position; }

void Object::SetLocalPosition(Vec3 newPosition) {
    if (!rect) {
        position = newPosition;
        return;
    }
    // Place() is at plus a part that depends only on anchors, pivots and the parent, so the
    // difference passes to at unchanged: at 10, place 60 and a wanted 75 give at 25.
    rect->at += Vec2(newPosition) - rect->Place();
    rect->depth = newPosition.z;
}

Vec3 Object::LocalAngles() const { return AnglesFromTurn(turn); }

void Object::SetLocalAngles(Vec3 degrees) { turn = TurnFromAngles(degrees); }

// Most objects on the way to the world are not turned at all.
static Vec3 TurnedBy(const Quat& turn, Vec3 point) { return turn == Quat(1, 0, 0, 0) ? point : turn * point; }

Vec3 Object::ToWorld(Vec3 local) const {
    // Each level scales, turns, then shifts: x 2 with scale 3, no turn and position 5 gives 11.
    for (const Object* from = this; from; from = from->parent)
        local = TurnedBy(from->turn, local * from->scale) + from->LocalPosition();
    return local;
}

Vec3 Object::ToLocal(Vec3 world) const {
    // The outermost level must be undone first; below, the conjugate undoes a turn only while it
    // has unit length.
    if (parent) world = parent->ToLocal(world);
    const Vec3 turned = TurnedBy(glm::conjugate(turn), world - LocalPosition());
    if (scale == Vec3(1)) return turned;
    // An axis without extent has no way back; everything on it lies at its start.
    return {scale.x == 0 ? 0 : turned.x / scale.x, scale.y == 0 ? 0 : turned.y / scale.y,
            scale.z == 0 ? 0 : turned.z / scale.z};
}

Vec3 Object::Position() const { return parent ? parent->ToWorld(LocalPosition()) : LocalPosition(); }

void Object::SetPosition(Vec3 newPosition) { SetLocalPosition(parent ? parent->ToLocal(newPosition) : newPosition); }

Quat Object::Turn() const { return parent ? parent->Turn() * turn : turn; }

void Object::SetTurn(Quat newTurn) { turn = parent ? glm::conjugate(parent->Turn()) * newTurn : newTurn; }

Vec3 Object::Angles() const { return AnglesFromTurn(Turn()); }

void Object::SetAngles(Vec3 degrees) { SetTurn(TurnFromAngles(degrees)); }

Vec3 Object::WorldScale() const { return parent ? parent->WorldScale() * scale : scale; }

void Object::MoveBy(Vec3 own) { SetPosition(Position() + Turn() * own); }

// Multiplying on the right turns about its own axes; normalizing stops rounding errors from adding
// up.
void Object::TurnBy(Vec3 degrees) { turn = glm::normalize(turn * TurnFromAngles(degrees)); }

Mat4 Object::LocalMatrix() const {
    Mat4 matrix = glm::mat4_cast(turn);
    for (int axis = 0; axis < 3; ++axis) matrix[axis] *= scale[axis];
    matrix[3] = glm::vec4(LocalPosition(), 1);
    return matrix;
}

Mat4 Object::WorldMatrix() const { return parent ? parent->WorldMatrix() * LocalMatrix() : LocalMatrix(); }
