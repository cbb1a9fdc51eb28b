/*
 * Flies a single tool between the portal and its place at the part. Both ways use the same trick:
 * a guide point starts far off to the side and approaches the goal, while the tool approaches the
 * guide, so its path bends into an arc. StartMove has to come first, as it stores the place and
 * angle that ForceArrive restores. MoveToPortal ends a flight still under way and finishes by
 * destroying the tool.
 */
#include "base/robots/ConstructToolObject.h"

#include "base/robots/ToolFlight.h"
#include "engine/basics/Random.h"
#include "engine/objects/Object.h"

template struct Registered<ConstructToolObject>;

namespace {

constexpr float kToolArrivedWithin = 0.5f;  // cells
constexpr int kToolStepsOutOfPortal = 10;
// How far from its goal the point lies that a tool first heads for, which bends its way into an arc.
constexpr Vec2 kToolNearestDetour{15, 10}, kToolFurthestDetour{30, 20};

Vec2 DrawToolDetour() {
    const float x = Random::Range(kToolNearestDetour.x, kToolFurthestDetour.x);
    return {x, Random::Range(kToolNearestDetour.y, kToolFurthestDetour.y)};
}

float DrawToolSide() { return Random::Range(0, 2) == 0 ? -1 : 1; }

}  // namespace

void ConstructToolObject::StartMove() {
    // Only the first start reads the template's place; on a later one the tool may be anywhere
    // along its flight.
    if (!std::exchange(bStartMove, true)) {
        v2PreLocalPos = object->LocalPosition();
        preRotationZ = object->LocalAngles().z;
    }
    v2CurPos = ToolFlight::Portal() + v2PortalBackAdd;
    ToolFlight::Place(*object, v2CurPos);
    StartRoutine(&ConstructToolObject::MoveToolCor);
}

void ConstructToolObject::ForceArrive() {
    // A tool that never started has no stored place, and zeros would move it away from where the
    // template put it.
    if (!bStartMove) return;
    object->SetLocalPosition(Vec3(v2PreLocalPos, 0));
    object->SetLocalAngles({0, 0, preRotationZ});
}

// Its nose points at the goal.
void ConstructToolObject::FlyTo(Vec2 place, Vec2 goal) {
    v2CurPos = place;
    ToolFlight::Place(*object, place);
    // The picture points down at angle 0. For a goal straight to the right atan2 gives 180
    // degrees, less 90 makes 90, which turns the nose from down to right. Without a distance there
    // is no direction, and the old angle stays.
    if (place != goal)
        object->SetLocalAngles({0, 0, glm::degrees(std::atan2(place.y - goal.y, place.x - goal.x)) - 90});
}

Routine ConstructToolObject::MoveToPotarlFront() {
    const Vec2 front = ToolFlight::Portal() + v2PortalFrontAdd;
    const Vec2 step = (front - v2CurPos) / static_cast<float>(kToolStepsOutOfPortal);
    for (int i = 0; i < kToolStepsOutOfPortal; ++i) {
        // The nose aims one step beyond the front point, because at the last step the tool stands
        // on that point itself.
        FlyTo(v2CurPos + step, front + step);
        co_await FixedStep{};
    }
}

// Its place rides with the part, which may be dragged meanwhile.
Routine ConstructToolObject::MoveToolCor() {
    co_await MoveToPotarlFront();
    const auto place = [this] { return Vec2(object->Parent()->ToWorld(Vec3(v2PreLocalPos, 0))); };
    // The guide starts 15 to 30 cells to the left of the tool's place and 10 to 20 above it.
    Vec2 guide = place() + DrawToolDetour() * Vec2(-1, 1);
    while (ToolFlight::IsFurtherThan(kToolArrivedWithin, v2CurPos, place())) {
        guide = ToolFlight::Approach(guide, place());
        FlyTo(ToolFlight::Approach(v2CurPos, guide), guide);
        co_await FixedStep{};
    }
    ForceArrive();
}

void ConstructToolObject::MoveToPortal(Vec2 parts, MoveToPortalEndDel moveToPortalEndDel) {
    StopAllCor();
    StartRoutine(&ConstructToolObject::MoveToPortalCor, parts, std::move(moveToPortalEndDel));
}

Routine ConstructToolObject::MoveToPortalCor(Vec2 parts, MoveToPortalEndDel arrived) {
    v2CurPos = object->Position();
    const float sideX = DrawToolSide(), sideY = DrawToolSide();
    Vec2 guide = parts + DrawToolDetour() * Vec2(sideX, sideY);
    bool turnedIn = false;
    const auto goal = [&] { return ToolFlight::Portal() + (turnedIn ? v2PortalBackAdd : v2PortalFrontAdd); };
    // Being near the front point doesn't end the flight: the tool must also have turned in and
    // come close to the point inside.
    while (!turnedIn || ToolFlight::IsFurtherThan(kToolArrivedWithin, v2CurPos, goal())) {
        // The guide decides when to turn in, not the tool behind it. goal() sees the change at
        // once, so the guide heads inside from this very step.
        turnedIn |= !ToolFlight::IsFurtherThan(kToolArrivedWithin, guide, goal());
        guide = ToolFlight::Approach(guide, goal());
        v2CurPos = ToolFlight::Approach(v2CurPos, guide);
        ToolFlight::Place(*object, v2CurPos);
        co_await FixedStep{};
    }
    // Only one tool of a holder gets a callback; for the others it is empty.
    if (arrived) arrived();
    object->Destroy();
}
