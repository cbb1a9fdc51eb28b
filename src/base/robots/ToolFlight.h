// How robots and tools fly between the construction ship's portal and a part.
#pragma once

#include "engine/basics/Geometry.h"

class Object;

class ToolFlight {
public:
    // Where the portal is now: it drifts with its ship, and is another one after that ship's upgrade.
    static Vec2 Portal();
    // One step towards a goal: the nearer, the shorter.
    static Vec2 Approach(Vec2 from, Vec2 goal);
    // A place that is no number counts as arrived.
    static bool IsFurtherThan(float distance, Vec2 from, Vec2 goal);
    // Puts an object at a point of the world, at the depth of its parent.
    static void Place(Object& object, Vec2 point);
    // Hands an object to another parent without moving it, and whatever size that one has for the moment.
    static void HandOver(Object& object, Object* parent);
};
