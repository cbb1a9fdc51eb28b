/*
 * Runs what surrounds one part from the start of the work to its end. ShowTool gets a robot from
 * the pool and lets the tools out one by one; CloseTool sends them home, holds the construction
 * ship still meanwhile, and leads to the holder's destruction. The robot stays the pool's and may
 * pass to another holder, so after FlyRobot it is reached through OwnRobot alone. When the holder
 * goes early, OnDestroy still frees the robot and lets the ship drift again.
 */
#include "base/robots/ConstructToolParent.h"

#include "base/robots/ConstructRobot.h"
#include "base/robots/ConstructToolObject.h"
#include "base/robots/ConstructionShipController.h"
#include "base/robots/ToolFlight.h"
#include "engine/basics/Log.h"
#include "engine/basics/Random.h"
#include "game/GameManager.h"

template struct Registered<ConstructToolParent>;

namespace {

constexpr float kShortestPauseBetweenTools = 0.2f, kLongestPauseBetweenTools = 0.4f;  // seconds
constexpr float kSecondsUntilShipDrifts = 1, kSecondsUntilHolderEnds = 1;

}  // namespace

Ref<ConstructRobot> ConstructToolParent::OwnRobot() const {
    return constructRobot && constructRobot->holder.Get() == this ? constructRobot : nullptr;
}

void ConstructToolParent::ShowTool(Ref<Object> parts, bool bStart, bool builds) {
    // A repeated call while the robot is at work changes nothing, so the work isn't started over.
    if (const Ref<ConstructRobot> robot = OwnRobot(); robot && robot->object->Active() && robot->bBusy) return;
    objParts = parts;
    bEndAnimation = false;
    bConstruct = builds;
    objPlan->SetActive(builds);
    // Collected once, hidden ones included, since tools that wait for their turn are switched off.
    if (arrObjects.empty()) arrObjects = object->GetAllInChildren<ConstructToolObject>(Hidden::Include);
    // Without a flight the tools stay as the template placed them, and the robot appears on the
    // part.
    if (!bStart || !Shown()) return FlyRobot(false);
    for (const Ref<ConstructToolObject>& tool : arrObjects)
        if (tool) tool->object->SetActive(false);
    StartRoutine(&ConstructToolParent::FlyTools);
}

void ConstructToolParent::FlyRobot(bool bPortalStart) {
    using enum ConstructRobot::START_MODE;
    // The object handed to ShowTool must carry a PartsController, whose size in cells bounds the
    // robot's welding spots.
    const PartsController& part = *objParts->Get<PartsController>();
    constructRobot = GameManager::instance()->GetRobot(bConstruct);
    constructRobot->holder = this;
    ToolFlight::HandOver(*constructRobot->object, objParts.Get());
    // A robot from the pool sets off from wherever it was left.
    const auto mode = !bPortalStart ? PARTS_START : constructRobot->bNewCopy ? PORTAL_START : MOVE_START;
    constructRobot->StartMove(objParts, Vec2(part.partsSizeX, part.partsSizeY), mode, bConstruct);
}

Routine ConstructToolParent::FlyTools() {
    FlyRobot(true);
    for (const Ref<ConstructToolObject>& tool : arrObjects) {
        // The pause comes before each tool, the first one too: with five tools the last sets off 1
        // to 2 seconds after the robot.
        co_await Seconds{Random::Range(kShortestPauseBetweenTools, kLongestPauseBetweenTools)};
        if (!tool) break;
        tool->object->SetActive(true);
        tool->StartMove();
    }
}

void ConstructToolParent::CloseTool(bool bRobotDelete) {
    if (bRobotDelete || !Shown()) return DestroyNow();
    if (std::exchange(bEndAnimation, true)) return;
    // Otherwise further tools would still come out while the first ones fly home.
    StopRoutine(&ConstructToolParent::FlyTools);
    objPlan->SetActive(false);
    // Freed at once and not on arrival, so that another holder can take the robot while it flies
    // home.
    RobotBusyFree();
    if (const Ref<ConstructRobot> robot = OwnRobot(); robot && robot->object->Active()) robot->MoveToPortal();

    shipWaits = true;
    GameManager::instance()->constructionShip->SetSpeedStop();
    // The first tool that flies reports its arrival. When none flies, the end begins at once.
    ConstructToolObject::MoveToPortalEndDel end = [this] { CloseToolAnimationEnd(); };
    // The exchange leaves `end` empty after its first use. If the first of three tools is hidden,
    // the second gets the callback and the third an empty one.
    for (const Ref<ConstructToolObject>& tool : arrObjects)
        if (tool && tool->Shown()) tool->MoveToPortal(object->Position(), std::exchange(end, {}));
    if (end) end();
}

void ConstructToolParent::CloseToolAnimationEnd() { StartRoutine(&ConstructToolParent::DestroyWaitSec); }

Routine ConstructToolParent::DestroyWaitSec() {
    // The two waits start when the one reporting tool is home. The others have these 2 seconds to
    // follow, as they are children of the holder and go with it.
    co_await Seconds{kSecondsUntilShipDrifts};
    ResumeShipDrift();
    co_await Seconds{kSecondsUntilHolderEnds};
    object->Destroy();
}

void ConstructToolParent::ResumeShipDrift() {
    // The flag is taken down first, so the drift resumes once, though both DestroyWaitSec and
    // OnDestroy call this. The game manager may be gone already when everything is torn down.
    if (!std::exchange(shipWaits, false) || !GameManager::IsCreate()) return;
    if (const auto ship = GameManager::instance()->constructionShip) ship->SetNewRandomTween();
}

// It may go with its part at any moment: the pool must not wait for its robot, nor the ship for its tools.
void ConstructToolParent::OnDestroy() {
    RobotBusyFree();
    ResumeShipDrift();
}

void ConstructToolParent::ChangeParentToWorld() {
    if (!objParts) return Log::Error("The tools of a part that is gone can't leave it.");
    // Holder and robot move up to the part's own parent, or they would be destroyed along with the
    // part.
    Object* ship = objParts->Parent().Get();
    ToolFlight::HandOver(*object, ship);
    if (const Ref<ConstructRobot> robot = OwnRobot()) ToolFlight::HandOver(*robot->object, ship);
}

void ConstructToolParent::ResetConstructTool() {
    // Tools on their way home have no place at the part to return to, so a holder that is closing
    // vanishes at once.
    if (bEndAnimation) return CloseTool(true);
    StopRoutine(&ConstructToolParent::FlyTools);
    for (const Ref<ConstructToolObject>& tool : arrObjects) {
        if (!tool) continue;
        tool->object->SetActive(true);
        // This moves just those that had set off; the rest already stand at their places.
        tool->ForceArrive();
    }
}

void ConstructToolParent::DestroyNow() {
    // The robot is only hidden, because the pool will use it again.
    if (const Ref<ConstructRobot> robot = OwnRobot()) robot->object->SetActive(false);
    object->DestroyNow();
}

void ConstructToolParent::RobotBusyFree() {
    if (const Ref<ConstructRobot> robot = OwnRobot()) robot->bBusy = false;
}

List<Ref<ParticleSystem>> ConstructToolParent::GetEffect() {
    const Ref<ConstructRobot> robot = OwnRobot();
    return robot ? robot->GetEffect() : List<Ref<ParticleSystem>>();
}
