// The home camera's own moves, and what flies beside the ship.
#include "base/hold/UICargoPanel.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/animation/Fades.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"
#include "game/home/KivAD.h"
#include "map/UISector.h"
#include "ship/HomeZoom.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"

namespace {

constexpr float kCentringSeconds = 0.6f, kCentringSecondsAfterBattle = 0.1f, kCameraReturnSeconds = 0.3f,
                kSecondsBeforeCameraReturn = 0.4f;
constexpr float kEdge = 0.1f;  // how far inside the view a part comes to lie
constexpr float kFocusRim = 10, kFocusDepth = 30;
// A part that is being placed has two buttons above it, below the stocks, and no menu. The rest of the ship must not
// sink behind the gauges, since the player looks for a place on it.
constexpr float kPlacingMarginY = 185;
constexpr Vec3 kEquipOffset{5, -1, 0};  // the equipment covers the other side
constexpr float kFlightUnitsPerSecond = 500, kCameraFlightSeconds = 0.4f, kFollowUnitsPerSecond = 50;
constexpr float kConstructionAlphaPerSecond = 4;
constexpr Vec2 kConstructionPlace{16, -10};
constexpr Vec2 kKivPlace{-12, KivAD::kHeight};

// A straight move of the camera with a change of its zoom.
class Flight {
public:
    Flight(Vec2 to, float size)
        : from(Camera::Main()->object->Position()), to(to), fromSize(Camera::Main()->size), toSize(size) {}
    void Go(float part) const { Set(from + (to - from) * part, fromSize + (toSize - fromSize) * part); }
    void End() const { Set(to, toSize); }

private:
    Vec2 from, to;
    float fromSize, toSize;
    static void Set(Vec2 place, float size) {
        const Ref<Camera> camera = Camera::Main();
        camera->object->SetPosition({place, 0});
        camera->size = size;
    }
};

Routine CoReturn(Flight flight) {
    for (float time = FixedStep::kLength; time <= kCameraReturnSeconds; time += FixedStep::kLength) {
        co_await FixedStep{};
        flight.Go(time / kCameraReturnSeconds);
    }
    flight.End();
}

// By the tutorial, or by a part that is selected or being placed.
bool IsCameraLed(GameManager& game) {
    return PublicVar::tutoIdx >= 0 || game.selectParts || game.PM()->tempShopPartscontroller;
}

// Half a part in whole cells.
float HalfOf(int cells) { return Round(static_cast<float>(cells) * 0.5f); }

void MoveTo(Vec3 goal, float step) {
    Object& camera = *Camera::Main()->object;
    camera.SetPosition(MoveTowards(camera.Position(), goal, step));
}

}  // namespace

void GameManager::CameraMoveCenter(float rate) {
    StopRoutine(&GameManager::CoLeavePlacedParts);
    StopRoutine(&GameManager::MainShipCenterSetting);
    StartRoutine(&GameManager::MainShipCenterSetting, rate);
}

Routine GameManager::MainShipCenterSetting(float rate) {
    const Flight flight({PM()->fLastDiffX, PM()->fLastDiffY}, m_cameramoveandzoom->maxzoomOrtherSize * rate);
    const float length = bEndBattleAndOpenSector ? kCentringSecondsAfterBattle : kCentringSeconds;
    co_await FixedStep{};
    for (float time = FixedStep::kLength; time <= length; time += FixedStep::kLength) {
        flight.Go(time / length);
        co_await FixedStep{};
    }
    flight.End();
    // The view widens only for the map, which is asked for again when it did not open. Other moves come from the hold,
    // and the player may have left it meanwhile.
    if (rate > 1 && !uiCargo->object->Active() && !uiSector->object->Active()) OpenSector(-1, false, false, -1);
}

void GameManager::EndSectorScaleMyShip(float rate, Action callback) {
    cbEndSectorScaleMyship = callback;
    StopRoutine(&GameManager::CoEndSectorScaleMyShip);
    StartRoutine(&GameManager::CoEndSectorScaleMyShip, CEndSectorScaleObj{rate, std::move(callback)});
}

Routine GameManager::CoEndSectorScaleMyShip(CEndSectorScaleObj obj) {
    co_await Seconds{kSecondsBeforeCameraReturn};
    if (!PM()->bShowMyShip) FadeMyShip(true);
    ShowMyShip(true);
    const float size = m_cameramoveandzoom->maxzoomOrtherSize * obj.rate;
    const bool goesHome = obj.rate <= 1 && !uiCargo->object->Active();  // The other moves are those of the hold.
    const Flight flight(goesHome ? HomeViewPlace(size) : Vec2(PM()->fLastDiffX, PM()->fLastDiffY), size);
    co_await FixedStep{};
    for (float time = FixedStep::kLength; time <= kCameraReturnSeconds; time += FixedStep::kLength) {
        flight.Go(time / kCameraReturnSeconds);
        co_await FixedStep{};
    }
    flight.End();
    if (obj.callback) obj.callback();
    // A legend's part, offered at the ship's edge meanwhile, would lie with its button below the stocks.
    if (const Ref<PartsController>& offered = PM()->tempShopPartscontroller; offered && IsMain()) {
        CancelCameraMove();
        StartRoutine(&GameManager::FocusCamera, offered);
    }
}

// How far a view has to move until a part's stretch lies inside it.
static float ShiftInto(float viewLow, float viewHigh, float low, float high, bool highWins) {
    const float up = viewHigh < high ? high - viewHigh + kEdge : 0, down = viewLow > low ? low - viewLow - kEdge : 0;
    return highWins ? (up != 0 ? up : down) : (down != 0 ? down : up);
}

Routine GameManager::FocusCamera(Ref<PartsController> up) {
    const Ref<Camera> camera = Camera::Main();
    const Vec3 start = camera->object->Position();
    const float marginy = up == PM()->tempShopPartscontroller ? kPlacingMarginY : partsMoveMarginy;
    const Vec2 rim = 2.0f * Vec2(partsMoveMarginx, marginy) / CellOnCanvas();
    const float height = 2 * camera->size;
    focusBounds = {start, {height * camera->Aspect() - rim.x - kFocusRim, height - rim.y, kFocusDepth}};
    if (focusBounds.Contains(up->bounds.Low()) && focusBounds.Contains(up->bounds.High())) co_return;

    const Vec3 ship = PM()->objMyShip->Position();
    const Vec3 low = up->bounds.Low() + ship, high = up->bounds.High() + ship;
    const Vec3 shift(ShiftInto(focusBounds.Low().x, focusBounds.High().x, low.x, high.x, false),
                     ShiftInto(focusBounds.Low().y, focusBounds.High().y, low.y, high.y, true), 0);
    const float step = glm::length(shift) * FixedStep::kLength / focusTime;
    for (float time = 0; time <= focusTime; time += FixedStep::kLength) {
        co_await FixedStep{};
        if (!up) co_return;
        MoveTo(start + shift, step);
    }
}

Routine GameManager::FocusCameraWhenEquip(Ref<PartsController> up) {
    const Ref<Camera> camera = Camera::Main();
    const Vec3 goal = up->object->Position() + kEquipOffset;
    const float share = FixedStep::kLength / focusTime,
                step = glm::distance(Vec2(camera->object->Position()), Vec2(goal)) * share;
    const float size = m_cameramoveandzoom->normalzoomOrtherSize, zoom = (size - camera->size) * share;
    for (float time = 0; time <= focusTime; time += FixedStep::kLength) {
        co_await FixedStep{};
        if (!up) co_return;
        camera->size = std::abs(camera->size - size) > kEdge ? camera->size + zoom : size;
        MoveTo(goal, step);
    }
}

Routine GameManager::MoveCameraToParts(Ref<PartsController> parts) {
    const Vec3 goal = parts->object->Position();
    for (float time = 0; time <= kCameraFlightSeconds; time += FixedStep::kLength) {
        co_await FixedStep{};
        MoveTo(goal, kFlightUnitsPerSecond * FixedStep::kLength);
    }
}

// Whoever saw the whole ship before a part took the camera along sees it so again.
Routine GameManager::CoLeavePlacedParts() {
    co_await FixedStep{};  // The ship is measured anew meanwhile.
    const float size = Camera::Main()->size;
    if (!IsMain() || !ShowsWholeShip(size)) co_return;
    const Flight flight(HomeViewPlace(size), size);
    co_await CoReturn(flight);
}

void GameManager::SettleHomeView() {
    if (IsCameraLed(*this)) return;
    CancelCameraMove();
    StartRoutine(&GameManager::CoLeavePlacedParts);
}

void GameManager::FitToWindow() {
    const Vec2 window = App::WindowSize();
    const float before = std::exchange(windowShape, window.x / window.y);
    if (before == windowShape || before == 0 || !home || PublicFunc::instance()->bBattleIng) return;
    m_cameramoveandzoom->maxZoomRate = WidestHomeZoomRate();
    m_cameramoveandzoom->SetMinMaxOrtherSize();
    PM()->CheckShipSizeAndCameraSize();
    if (!PM()->bShowMyShip || PM()->bEquipMode || uiCargo->object->Active() || IsCameraLed(*this)) return;
    CancelCameraMove();
    StartRoutine(&GameManager::CoShowWholeShip);
}

void GameManager::KeepView() {
    keptViewPlace = Camera::Main()->object->Position();
    keptViewSize = Camera::Main()->size;
}

void GameManager::ReturnToWholeShip() {
    keptViewSize = HomeViewSize();
    keptViewPlace = HomeViewPlace(keptViewSize);
    ReturnToKeptView();
}

void GameManager::ReturnToKeptView() {
    StopRoutine(&GameManager::FocusCameraWhenEquip);
    CancelCameraMove();
    StartRoutine(&GameManager::CoReturnToKeptView);
}

Routine GameManager::CoReturnToKeptView() {
    const Flight flight(keptViewPlace, keptViewSize);
    co_await CoReturn(flight);
}

void GameManager::CancelCameraMove() {
    StopRoutine(&GameManager::FocusCamera);
    StopRoutine(&GameManager::CoLeavePlacedParts);
    StopRoutine(&GameManager::CoReturnToKeptView);
}

void GameManager::ConstructionShipReposition() {
    const ShipData& ship = *PM()->myShip;
    Vec2 placed(0);  // the corner of a part that is being placed
    if (const Ref<PartsController>& part = PM()->tempShopPartscontroller)
        placed = Vec2(part->object->Position()) + Vec2(HalfOf(part->partsSizeX), HalfOf(part->partsSizeY));
    constructionShip->topos = {std::max(placed.x, ship.firstObjectPosX) + kConstructionPlace.x, kConstructionPlace.y,
                               0};
    if (kivAD)
        kivAD->SetCenterPos(
            {ship.shipSizeX * 0.5f + kKivPlace.x, std::max(placed.y, ship.topObjectPosY + kKivPlace.y), 0});
}

void GameManager::MoveConstructionShipWhenTutorial(bool reverse) {
    StopRoutine(&GameManager::CoMoveConstructionShipWhenTutorial);
    if (reverse) Camera::Main()->object->SetPosition(Vec3(0));
    else StartRoutine(&GameManager::CoMoveConstructionShipWhenTutorial);
}

Routine GameManager::CoMoveConstructionShipWhenTutorial() {
    while (true) {
        co_await FixedStep{};
        MoveTo(constructionShip->object->Position(), kFollowUnitsPerSecond * FixedStep::kLength);
    }
}

Routine GameManager::ConstructionFadeIn() {
    constructionShip->object->SetActive(true);
    const auto show = [this](float alpha) { constructionShip->SetColor(constructionShip->colorTemp.WithAlpha(alpha)); };
    co_await CoTween(0, 1, 1 / kConstructionAlphaPerSecond, show);
}

Routine GameManager::ConstructionFadeOut() {
    constructionShip->object->SetActive(false);
    const auto show = [this](float alpha) { constructionShip->SetColor(constructionShip->colorTemp.WithAlpha(alpha)); };
    co_await CoTween(1, 0, 1 / kConstructionAlphaPerSecond, show);
}
