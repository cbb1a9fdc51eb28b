/*
 * Moves a pooled robot with one routine at a time, either work at a part or the flight home.
 * StartMove ends whatever ran before and goes from one welding spot to the next until the part is
 * gone; MoveToPortal ends that work and takes the robot into the portal. Both routines advance by
 * one ToolFlight step per fixed step and work out their goal anew each time, since part and portal
 * can move meanwhile.
 */
#include "base/robots/ConstructRobot.h"

#include "base/robots/ToolFlight.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

template struct Registered<ConstructRobot>;

namespace {

constexpr float kRobotArrivedWithin = 0.2f, kRobotTurnsInWithin = 1;  // cells
constexpr float kRobotShortestWeld = 2, kRobotLongestWeld = 3;        // seconds
constexpr float kRobotStepsIntoPortal = 100;
constexpr float kTorchAhead = 0.5f, kRepairTorchHigher = 0.04f;  // cells from the robot's middle

}  // namespace

void ConstructRobot::StartMove(Ref<Object> parts, Vec2 size, START_MODE startMode, bool builds) {
    bBusy = true;
    bMoveToPortal = false;
    bConstructRobot = builds;
    formParts = parts;
    v2PartsGrid = size;
    // MoveRobotCor flips the half before it draws a spot, so a robot that doesn't start on the
    // part welds on the left half first.
    rndMinusX = 1;
    object->SetActive(true);
    // The old routine must end before the robot is placed, or two routines would move it in turn.
    StopAllCor();
    if (startMode == START_MODE::PORTAL_START) ToolFlight::Place(*object, ToolFlight::Portal());
    if (startMode == START_MODE::PARTS_START) {
        rndMinusX = Random::Range(0, 2) == 0 ? -1 : 1;
        ToolFlight::Place(*object, Vec2(parts->Position()) + DrawWorkSpot());
        rndMinusX = -rndMinusX;  // its first weld is on the half where it appears
    }
    StartRoutine(&ConstructRobot::MoveRobotCor);
}

Vec2 ConstructRobot::DrawWorkSpot() const {
    // For a part of 3 by 2 cells, `below` is {1, 1} and `above` {2, 1}: x lies within 0 to 2.5 on
    // the right half or -1.5 to 0 on the left, and y within 0 to 1.
    const Vec2 below = glm::floor(v2PartsGrid / 2.0f), above = glm::ceil(v2PartsGrid / 2.0f);
    const float x = rndMinusX > 0 ? Random::Range(0.0f, above.x + 0.5f) : Random::Range(-below.x - 0.5f, 0.0f);
    return {x, Random::Range(1 - below.y, above.y)};
}

void ConstructRobot::Face(bool left) {
    spriteRenderer->flipX = left;
    effect->object->SetLocalPosition({left ? -kTorchAhead : kTorchAhead, bConstructRobot ? 0 : kRepairTorchHigher, 0});
}

// Its goal rides with the part, which may be dragged meanwhile.
Routine ConstructRobot::MoveRobotCor() {
    while (formParts) {
        effect->object->SetActive(false);
        rndMinusX = -rndMinusX;
        const Vec2 spot = DrawWorkSpot();
        const auto goal = [&] { return Vec2(formParts->Position()) + spot; };
        Face(object->Position().x > goal().x);
        // The part can go during any wait, so it is tested before goal() reads its position again.
        while (formParts && ToolFlight::IsFurtherThan(kRobotArrivedWithin, object->Position(), goal())) {
            ToolFlight::Place(*object, ToolFlight::Approach(object->Position(), goal()));
            co_await FixedStep{};
        }
        if (!formParts) break;
        ToolFlight::Place(*object, goal());
        // At work it looks towards the part's middle: on the right half it faces left, and the
        // torch moves to its left side.
        Face(spot.x > 0);
        effect->object->SetActive(true);
        co_await Seconds{Random::Range(kRobotShortestWeld, kRobotLongestWeld)};
    }
}

void ConstructRobot::MoveToPortal() {
    bMoveToPortal = true;
    StopAllCor();
    if (object->Shown()) StartRoutine(&ConstructRobot::MoveToPortalCor);
    else object->SetActive(false);
}

// It makes for a point before the portal, and from there follows a guide that slides inside.
Routine ConstructRobot::MoveToPortalCor() {
    const auto inside = [this] { return ToolFlight::Portal() + v2PortalBackAdd; };
    effect->object->SetActive(false);
    Vec2 place = object->Position();
    Face(place.x > ToolFlight::Portal().x);
    Vec2 guide = ToolFlight::Portal() + v2PortalFrontAdd;
    // With the default offsets the way inside is about 10.2 cells long, so the guide slides about
    // 0.1 cells per step.
    const float slide = glm::distance(guide, inside()) / kRobotStepsIntoPortal;
    bool sliding = false;
    while (ToolFlight::IsFurtherThan(kRobotArrivedWithin, place, inside())) {
        // Once begun, the slide goes on even when the guide gets further ahead than a cell.
        sliding |= !ToolFlight::IsFurtherThan(kRobotTurnsInWithin, place, guide);
        if (sliding) {
            guide = MoveTowards(guide, inside(), slide);
            Face(place.x > guide.x);
        }
        place = ToolFlight::Approach(place, guide);
        ToolFlight::Place(*object, place);
        co_await FixedStep{};
    }
    ToolFlight::Place(*object, inside());
    // Cleared before the robot is hidden, so that OnDisable doesn't take this for a flight cut
    // short.
    bMoveToPortal = false;
    object->SetActive(false);
}

// One whose way home was cut short stays hidden when its parent is shown again.
void ConstructRobot::OnDisable() {
    if (std::exchange(bMoveToPortal, false)) object->SetActive(false);
}

List<Ref<ParticleSystem>> ConstructRobot::GetEffect() {
    // The torch is switched off during flights, so hidden objects have to be searched too.
    return effect->object->GetAllInChildren<ParticleSystem>(Hidden::Include);
}
