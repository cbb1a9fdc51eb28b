/*
 * Builds the construction ship's look for its level and keeps the ship moving. Two routines share
 * the work: UpdateShipPosition glides the whole object to `topos`, while UpdateShipLocalPosition
 * lets the look drift within it and aims the light at the part being worked on. Init must come
 * first, as it makes the look that drift and light rely on. After a change of level EnterMain
 * brings the ship in from outside with its new look, and a second ship with the previous look
 * leaves the other way.
 */
#include "base/robots/ConstructionShipController.h"

#include "base/robots/ConstructToolParent.h"
#include "core/PublicVar.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/templates/Templates.h"
#include "net/WWWServer.h"
#include "resources/TemplateText.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/TouchCameraControll.h"

template struct Registered<ConstructionShipController>;

namespace {

constexpr const char *kLooks = "Prefabs/ConstructionShip/construction_ship_lv",
                     *kWholeShip = "Prefabs/ConstructionShip/ConstructionShip", *kLeaving = "OutAniSpt";
constexpr float kBeside = 10, kBelow = -10;  // from the bow of the player's ship, and from its middle
constexpr float kArrived = 0.5f, kBrake = 10, kLongestStep = 0.5f;

std::string PictureOf(int level) {
    // Level 1 gives "sp_construction_01", level 2 "sp_construction_lv02_01", and from level 4 on
    // the picture stays "sp_construction_lv04_01".
    constexpr int kPictures = 4;
    const int picture = std::min(level, kPictures);
    return Concat("sp_construction_", picture > 1 ? Concat("lv0", picture, "_") : "", "01");
}

// It grows with its level.
std::string MakeLook(const std::string& path) {
    // The level is what follows the prefix in the path: a path ending in "lv3" gives 3. Without a
    // number atoi returns 0, and no look is made.
    const int level = std::atoi(path.c_str() + std::string_view(kLooks).size());
    if (level < 1) return "";
    // Level 1 gives 0.84, level 5 gives 1, and from level 10 on it stays at 1.2.
    const float size = 0.8f + 0.04f * static_cast<float>(std::min(level, 10));
    // The order of the children matters: InitTweenShip takes the first child as the portal, and
    // Shine takes the portal's first child as the light and that one's first child as the beam.
    return Element()
        .Set("scale", Join(size))
        .Add(Element()
                 .Set("name", "Portal")
                 .Set("at", "-2.4 0")
                 .Add(Element()
                          .Set("name", "Light")
                          .Set("active", "false")
                          .Add(Element("SpriteRenderer")
                                   .Set("name", "Beam")
                                   .Set("sprite", "builder-light")
                                   .Set("size", "1 1")
                                   .Set("layer", "TOP_PART")
                                   .Set("order", "-1"))
                          .Add(Element("SpriteRenderer")
                                   .Set("sprite", "glow-teal")
                                   .Set("size", "1.4 1.4")
                                   .Set("layer", "EFFECT"))))
        .Add(Element("SpriteRenderer")
                 .Set("name", "Ship")
                 .Set("sprite", PictureOf(level))
                 .Set("scale", "0.5")
                 .Set("flipX", "true")
                 .Set("layer", "EFFECT"))
        .Text();
}
// The comma expression makes the call part of a constant's initialisation, so the looks are
// announced as the program starts, without anyone calling a function here.
const bool announced = (Templates::Generate(kLooks, MakeLook), true);

}  // namespace

void ConstructionShipController::OnEnable() {
    // Before Init there is no look to drift and no portal to shine from. A ship made by SendAway
    // never gets past this line, as Init isn't called for it.
    if (!bInit) return;
    SetNewRandomTween();
    StartFlying();
}

void ConstructionShipController::StartFlying() {
    // Both routines may still be running, and a second pair would move the ship twice per step.
    StopAllRoutines();
    StartRoutine(&ConstructionShipController::UpdateShipLocalPosition);
    StartRoutine(&ConstructionShipController::UpdateShipPosition);
}

void ConstructionShipController::Init(const ShipData& ship) {
    bLevelChangeAnimation = bOutAnimation = false;
    topos = {ship.firstObjectPosX + kBeside, kBelow, 0};
    SetPosition(topos);
    InitConstructionShipWithLv(WWWServer::instance()->nx_basic->spt_level);
    // Has to follow the making of the look, from which it takes the drifting object and the
    // portal.
    InitTweenShip();
    bInit = true;
    StartFlying();
}

void ConstructionShipController::EnterMain(const ShipData& ship, int sptLv) {
    // A ship still leaving from an earlier change goes first, even if hidden, so there is at most
    // one of them.
    if (const Ref<Object> leaving = Object::FindAnywhere(kLeaving, Hidden::Include)) leaving->Destroy();
    // Taking the flag down here makes the exchange of ships happen once per change of level.
    if (!std::exchange(bLevelChangeAnimation, false)) return;
    // Read before the ship is moved outside, because the old look has to set off from this place.
    const Vec3 before = object->Position();
    const Vec3 outside{3 * TouchCameraControll::windowMaxX, ship.shipSizeY * 0.5f - 50, 0};
    SetPosition(outside);
    topos = {ship.firstObjectPosX + kBeside, ship.shipSizeY * 0.5f + kBelow, 0};
    InitConstructionShipWithLv(sptLv);
    InitTweenShip();
    RestartRoutine(&ConstructionShipController::UpdateShipPosition);
    // The ship that leaves shows the level below: at level 3 it looks like level 2. At level 1
    // there is no earlier look to send away.
    if (sptLv > 1) SendAway(sptLv - 1, before, outside);
}

void ConstructionShipController::SendAway(int lv, Vec3 from, Vec3 to) {
    const Ref<ConstructionShipController> old = Instantiate<ConstructionShipController>(kWholeShip);
    if (!old) return;
    // The name is how the next EnterMain finds this ship.
    old->object->name = kLeaving;
    old->InitConstructionShipWithLv(lv);
    old->SetPosition(from);
    old->SetOutAnimation();
    old->SetConstructionMoveTo(to);
    // Started last, because UpdateShipPosition destroys a leaving ship as soon as Glide finds it
    // at its goal. The drift routine isn't started, so this ship neither sways nor shines.
    old->StartRoutine(&ConstructionShipController::UpdateShipPosition);
}

void ConstructionShipController::InitConstructionShipWithLv(int lv) {
    lv = std::max(lv, 1);
    // The same level keeps its look. After a new one the drift and the portal still refer to the
    // old object until InitTweenShip is called.
    if (lv == lastConstructionLv) return;
    if (objShipSprite) objShipSprite->Destroy();
    lastConstructionLv = lv;
    objShipSprite = Instantiate(kLooks + std::to_string(lv), object);
}

void ConstructionShipController::InitTweenShip() {
    tweenPositionObject = {};
    tweenPositionObject.obj = objShipSprite;
    objPortal = objShipSprite->Child(0);
    SetNewRandomTween();
}

void ConstructionShipController::SetNewRandomTween() {
    // Restoring the speed is also what ends a standstill, so this must happen even when there is
    // nothing to drift yet.
    shipSpeed = shipSpeedDefault;
    if (!tweenPositionObject.obj) return;
    const Vec3 goal{Random::Range(v2RndShipMoveMin.x, v2RndShipMoveMax.x),
                    Random::Range(v2RndShipMoveMin.y, v2RndShipMoveMax.y), 0};
    const float way = glm::distance(Vec2(tweenPositionObject.curPos), Vec2(goal));
    // This easing swings a little past both ends, so the look can briefly leave the range its
    // goals are drawn from.
    tweenPositionObject.Start(goal, way * shipSpeed, MyEase::EaseInOutBack);
}

Routine ConstructionShipController::UpdateShipLocalPosition() {
    while (true) {
        // A speed of 0 halts only the drift; the light is still aimed at each step, as the part
        // may be dragged.
        if (shipSpeed != 0 && tweenPositionObject.obj) Drift();
        Shine();
        co_await FixedStep{};
    }
}

void ConstructionShipController::Drift() {
    constexpr float kStepsPerCell = 100;
    // When one drift is over the next is drawn, and the look rests for this step.
    if (!tweenPositionObject.Run()) return SetNewRandomTween();
    const Vec3 place = tweenPositionObject.prePos + tweenPositionObject.curPos;
    // Places are rounded to hundredths of a cell: 1.234 becomes 1.23.
    tweenPositionObject.obj->SetLocalPosition(
        {Round(place.x * kStepsPerCell) / kStepsPerCell, Round(place.y * kStepsPerCell) / kStepsPerCell, 0});
}

// Its light reaches to what is being built, and is as wide as that at its end.
void ConstructionShipController::Shine() {
    const PartsController* work = nullptr;
    if (const Shared<ShipData> ship = PartsManager::instance()->myShip)
        for (const PartsController& part : ship->AllParts())
            if (part.constructToolParent && !part.constructToolParent->bEndAnimation) work = &part;
    const Ref<Object> light = objPortal->Child(0);
    light->SetActive(work);
    if (!work) return;
    const Vec2 way = work->object->Position() + work->GetOddOffset() - objPortal->Position();
    light->SetAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
    const float width = static_cast<float>(std::min(work->partsSizeX, work->partsSizeY));
    // The beam measures 1 by 1, so its scale is its size in cells. It lies inside the scaled look,
    // hence the division: at level 1 a way of 10 cells needs 10 / 0.84, about 11.9. A part of 3 by
    // 2 cells gets a beam 2 wide.
    light->Child(0)->SetLocalScale(Vec3(glm::length(way), width, 1) / objShipSprite->LocalScale().x);
}

Routine ConstructionShipController::UpdateShipPosition() {
    while (Glide() || !bOutAnimation) co_await FixedStep{};
    // Reached only by a ship that leaves. For one that stays the loop never ends, so it sets off
    // again whenever `topos` changes.
    object->Destroy();
}

// The nearer, the slower. False once it has arrived.
bool ConstructionShipController::Glide() {
    const Vec2 place = object->Position(), way = Vec2(topos) - place;
    const float length = glm::length(way);
    if (length < kArrived) return false;
    // With 10 cells to go the step is 10 / (10 + 10) = 0.5, with 2 to go 2 / 12, about 0.17.
    SetPosition(Vec3(place + glm::min(way / (length + kBrake), Vec2(kLongestStep)), 0));
    return true;
}
