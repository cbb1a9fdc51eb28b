// The home camera: what it shows of the ship and its visitors, and its own moves.
#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UICargoPanel.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/KivAD.h"
#include "map/UISector.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/HomeZoom.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "weapons/BattleMath.h"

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

// What the buttons take of the screen, from each side.
constexpr Vec2 kButtonMarginLow{0.09f, 0.265f}, kButtonMarginHigh{0.115f, 0.13f};
// What the construction ship takes around its place. It may fly lower than the player's ship, since the gauges at the
// lower edge don't reach as far to the right.
constexpr Vec2 kBuilderRoom{3.5f, -1};
constexpr Vec2 kAdvertRoom{5, 8};               // what the advert ship takes beyond the upper right corner of the ship
constexpr float kKivRoom = KivAD::kHeight + 2;  // above the ship
constexpr float kAlmostAll = 0.85f;             // of the size at which a view shows all of them
constexpr float kJets = 4;                      // behind the ship

void SetView(GameManager::CameraView view) {
    const Ref<Camera> camera = Camera::Main();
    camera->object->SetPosition({view.place, 0});
    camera->size = view.size;
}

// A straight move of the camera with a change of its zoom.
Routine CoFly(GameManager::CameraView to, float seconds = kCameraReturnSeconds) {
    const GameManager::CameraView from{Camera::Main()->object->Position(), Camera::Main()->size};
    for (float time = FixedStep::kLength; time <= seconds; time += FixedStep::kLength) {
        co_await FixedStep{};
        const float part = time / seconds;
        SetView({from.place + (to.place - from.place) * part, from.size + (to.size - from.size) * part});
    }
    SetView(to);
}

// By the tutorial, or by a part that is selected or being placed.
bool IsCameraLed(GameManager& game) {
    return PublicVar::tutoIdx >= 0 || game.selectParts || game.PM()->tempShopPartscontroller;
}

void MoveTo(Vec3 goal, float step) {
    Object& camera = *Camera::Main()->object;
    camera.SetPosition(MoveTowards(camera.Position(), goal, step));
}

// Width and height of the view in multiples of its height, and what the buttons leave free of it.
Vec2 ViewShape() { return {Camera::Main()->Aspect(), 1}; }
Vec2 FreeShare() { return (Vec2(1) - kButtonMarginLow - kButtonMarginHigh) * ViewShape(); }
// From the middle of the free part to that of the screen.
Vec2 BesideButtons(float cameraSize) { return (kButtonMarginHigh - kButtonMarginLow) * ViewShape() * cameraSize; }

Vec2 MiddleOf(const ShipData& ship) {
    return {ship.firstObjectPosX - ship.shipSizeX * 0.5f, (ship.topObjectPosY + ship.bottomObjectPosY) * 0.5f};
}

}  // namespace

void GameManager::MoveCamera(Routine move) {
    CancelCameraMove();
    StartRoutine(&GameManager::CoMoveCamera, std::move(move));
}

Routine GameManager::CoMoveCamera(Routine move) { co_await std::move(move); }

void GameManager::CancelCameraMove() { StopRoutine(&GameManager::CoMoveCamera); }

bool GameManager::ScreenMovesCamera() const {
    return RoutineRuns(&GameManager::MainShipCenterSetting) || RoutineRuns(&GameManager::CoEndSectorScaleMyShip);
}

void GameManager::ShowWholeShip() {
    CancelCameraMove();
    SetView(HomeView());
}

// The ship lies in the middle between the buttons, as large as the construction ship beside it allows; a long one makes
// way to the left.
GameManager::CameraView GameManager::HomeView(float leastSize) {
    const float size = std::max(std::min(leastSize, m_cameramoveandzoom->maxzoomOrtherSize), HomeViewSize());
    return {HomeViewPlace(size), size};
}

float GameManager::HomeViewSize() {
    if (PM()->bEditLayoutMode) {
        const auto [left, right] = FreeOfLists();
        const float width = PM()->myShip->shipSizeX + kJets;
        return std::max(width / (right - left) / Camera::Main()->Aspect() * 0.5f, kLeastHomeView);
    }
    const Vec2 needed = ShipAndVisitors().size / FreeShare() * 0.5f;
    return std::min(std::max({needed.x, needed.y, kLeastHomeView}), m_cameramoveandzoom->maxzoomOrtherSize);
}

Area GameManager::ShipAndVisitors() {
    const ShipData& ship = *PM()->myShip;
    const Vec2 half = Vec2(ship.shipSizeX, ship.shipSizeY) * 0.5f, middle = MiddleOf(ship),
               builder = constructionShip->topos;
    // The story sends the advert ship, too.
    const Vec2 visitors = home->is_cargo_ad == 1 || cargoAD ? kAdvertRoom : Vec2(0, kKivRoom);
    const Vec2 low = glm::min(middle - half - Vec2(kJets, 0), builder - kBuilderRoom),
               high = glm::max(middle + half + visitors, builder + kBuilderRoom);
    return {low, high - low};
}

bool GameManager::ShowsWholeShip(float cameraSize) { return cameraSize >= kAlmostAll * HomeViewSize(); }

Vec2 GameManager::HomeViewPlace(float cameraSize) {
    const Vec2 middle = MiddleOf(*PM()->myShip);
    if (!ShowsWholeShip(cameraSize)) return middle;
    const Area shown = ShipAndVisitors();
    const Vec2 slack = glm::max(FreeShare() * cameraSize - shown.size * 0.5f, Vec2(0));
    const Vec2 place = glm::clamp(middle, shown.Centre() - slack, shown.Centre() + slack) + BesideButtons(cameraSize);
    if (!IsOnTop(uiCargo)) return place;
    const auto [left, right] = FreeOfLists();  // Nobody flies beside the ship there.
    return {middle.x - (left + right - 1) * Camera::Main()->Aspect() * cameraSize, place.y};
}

// From which to which share of the screen's width the lists of the hold, and of the editor of formations, leave it
// free.
std::pair<float, float> GameManager::FreeOfLists() {
    const float width = Canvas::Of(*uiCargo->object)->Size().x;
    const Rect &hold = *uiCargo->canvasRenderer->object->rect, &aside = *uiCargo->subUICargoLayout->object->rect;
    return {(hold.at.x + hold.size.x) / width, PM()->bEditLayoutMode ? 1 - (aside.size.x - aside.at.x) / width : 1};
}

void GameManager::FitZoomLimits() {
    constexpr float kRoomForPinch = 2;
    TouchCameraControll& touch = *m_cameramoveandzoom;
    touch.maxZoomRate = WidestHomeZoomRate();
    if (PM()->bEditLayoutMode)
        touch.maxZoomRate = std::max(touch.maxZoomRate, (HomeViewSize() + kRoomForPinch) / touch.normalzoomOrtherSize);
    touch.SetMinMaxOrtherSize();
}

Vec2 GameManager::PreviewPlace(float cameraSize) {
    return MiddleOf(*PM()->legendShip) + Vec2(0, BesideButtons(cameraSize).y);
}

float GameManager::PreviewSize() {
    const ShipData& ship = *PM()->legendShip;
    return std::max(ship.shipSizeX / FreeShare().x, ship.shipSizeY / FreeShare().y) * 0.5f;
}

// The view that is wider than home's belongs to the map, whose ship lies in the middle.
GameManager::CameraView GameManager::ViewAtRate(float rate) {
    const float size = m_cameramoveandzoom->maxzoomOrtherSize * rate;
    return {rate > 1 ? Vec2(PM()->fLastDiffX, PM()->fLastDiffY) : HomeViewPlace(size), size};
}

void GameManager::CameraMoveCenter(float rate) { RestartRoutine(&GameManager::MainShipCenterSetting, rate); }

Routine GameManager::MainShipCenterSetting(float rate) {
    const float seconds = bEndBattleAndOpenSector ? kCentringSecondsAfterBattle : kCentringSeconds;
    MoveCamera(CoFly(ViewAtRate(rate), seconds));
    co_await StepSeconds(seconds);
    // The view widens only for the map, which is asked for again when it did not open. Other moves come from the hold,
    // and the player may have left it meanwhile.
    if (rate > 1 && !uiCargo->object->Active() && !uiSector->object->Active()) OpenSector(-1, false, false, -1);
}

void GameManager::EndSectorScaleMyShip(float rate, Action callback) {
    cbEndSectorScaleMyship = callback;
    RestartRoutine(&GameManager::CoEndSectorScaleMyShip, CEndSectorScaleObj{rate, std::move(callback)});
}

Routine GameManager::CoEndSectorScaleMyShip(CEndSectorScaleObj obj) {
    co_await Seconds{kSecondsBeforeCameraReturn};
    if (!PM()->bShowMyShip) FadeMyShip(true);
    ShowMyShip(true);
    MoveCamera(CoFly(ViewAtRate(obj.rate)));
    co_await StepSeconds(kCameraReturnSeconds);
    if (obj.callback) obj.callback();
    co_await FixedStep{};  // The camera takes the last step of its flight.
    // What was selected on the way, such as a legend's part that is offered at the ship's edge.
    if (selectParts && IsMain() && !m_cameramoveandzoom->HoldsParts()) MoveCamera(FocusCamera(selectParts));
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

bool GameManager::ViewSettles() { return IsMain() || (IsOnTop(uiCargo) && !PM()->bEditLayoutMode); }

void GameManager::SettleHomeView() {
    if (PM()->myShip) SettleHomeView(ShowsWholeShip(Camera::Main()->size));  // else it is still on its way
}

void GameManager::SettleHomeView(bool showWholeShip) {
    if (IsCameraLed(*this)) return;
    if (showWholeShip) MoveCamera(CoSettleHomeView());
    else CancelCameraMove();
}

Routine GameManager::CoSettleHomeView() {
    co_await FixedStep{};  // The ship is measured anew meanwhile.
    if (!ViewSettles()) co_return;
    co_await CoFly(HomeView(Camera::Main()->size));
}

void GameManager::FitToWindow() {
    const Vec2 window = App::WindowSize();
    const float before = std::exchange(windowShape, window.x / window.y);
    if (before == windowShape || before == 0 || !home || PublicFunc::instance()->bBattleIng) return;
    FitZoomLimits();
    PM()->CheckShipSizeAndCameraSize();
    if (!PM()->bShowMyShip || PM()->bEquipMode || uiCargo->object->Active() || IsCameraLed(*this)) return;
    ShowWholeShip();
}

void GameManager::KeepView() { keptView = {Camera::Main()->object->Position(), Camera::Main()->size}; }

void GameManager::ReturnToKeptView() { MoveCamera(CoFly(keptView)); }

void GameManager::ReturnToWholeShip() { MoveCamera(CoFly(HomeView())); }

void GameManager::FrameRebuiltShip() {
    if (!RoutineRuns(&GameManager::CoMoveCamera)) MoveCamera(CoFrameRebuiltShip());
}

// Into the middle between the buttons, and back a little from a ship that is too high for the view.
Routine GameManager::CoFrameRebuiltShip() {
    constexpr float kUnitsPerSecond = 60;
    const Ref<Camera> camera = Camera::Main();
    SetView({HomeViewPlace(camera->size), camera->size});
    // 0 is no size, but means that none was saved: a small ship must not send the camera to its widest view.
    const float size = PublicVar::mainCameraSize > 0 ? PublicVar::mainCameraSize : camera->size;
    if (PM()->myShip->shipSizeY <= 2 * size) co_return;
    const float goal = m_cameramoveandzoom->maxzoomOrtherSize;
    while (camera->size <= goal) {
        co_await FixedStep{};
        camera->size += kUnitsPerSecond * FixedStep::kLength;
    }
    camera->size = goal;
}

void GameManager::MoveConstructionShipWhenTutorial(bool reverse) {
    if (!reverse) return MoveCamera(CoMoveConstructionShipWhenTutorial());
    CancelCameraMove();
    Camera::Main()->object->SetPosition(Vec3(0));
}

Routine GameManager::CoMoveConstructionShipWhenTutorial() {
    while (true) {
        co_await FixedStep{};
        MoveTo(constructionShip->object->Position(), kFollowUnitsPerSecond * FixedStep::kLength);
    }
}
