/*
 * Gives the steps of a flight in the plane: Portal names one end, Approach and IsFurtherThan work
 * on bare points, and Place writes a point to an object, as HandOver does after a change of
 * parent.
 */
#include "base/robots/ToolFlight.h"

#include "base/robots/ConstructionShipController.h"
#include "game/GameManager.h"

static constexpr float kToolBrakingDistance = 10;  // from this far away a step is half a cell long

Vec2 ToolFlight::Portal() {
    const ConstructionShipController& ship = *GameManager::instance()->constructionShip;
    const Ref<Object> portal = ship.GetPortalObject();
    return portal ? portal->Position() : ship.object->Position();
}

Vec2 ToolFlight::Approach(Vec2 from, Vec2 goal) {
    // The step is d / (d + 10) cells long: 0.75 at 30 cells, 0.5 at 10, and 0 on the goal itself.
    return from + (goal - from) / (glm::distance(from, goal) + kToolBrakingDistance);
}

bool ToolFlight::IsFurtherThan(float distance, Vec2 from, Vec2 goal) {
    const float way = glm::distance(from, goal);
    return std::isfinite(way) && way > distance;
}

void ToolFlight::Place(Object& object, Vec2 point) {
    object.SetPosition(Vec3(point, 0));
    object.SetLocalPosition(Vec3(Vec2(object.LocalPosition()), 0));
}

void ToolFlight::HandOver(Object& object, Object* parent) {
    const Vec2 place = object.Position();
    object.SetParent(parent, false);
    Place(object, place);
}
