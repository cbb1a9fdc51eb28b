/*
 * Turns touches into panning, gliding and zooming of the camera over the ships, and plays the
 * camera's approach to a colony battle. In each frame one finger pans, two pinch, and with none
 * the view glides on. Panning and gliding only collect their way in mapMove; the fixed step spends
 * it on the main camera, within limits that depend on the ships, and turns the sky box by scroll
 * if the camera has moved. A pinch changes the camera at once. cameraScale, the normal size
 * divided by the present one, links both halves and is renewed in each fixed step.
 */
#include "ship/TouchCameraControll.h"

#include "battle/BattleManager.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/SkyBoxMovement.h"

namespace {

constexpr float kGlideRate = 0.05f;  // of the speed with which the finger left
constexpr float kZoomMargin = 1;     // cells that a pinch keeps from the limits
constexpr float kRim = 3;            // cells of the ship that always stay in view

bool IsFinite(Vec2 value) { return std::isfinite(value.x) && std::isfinite(value.y); }

}  // namespace

void TouchCameraControll::OnCreate() { SetMinMaxOrtherSize(); }

// A camera's size is half the height it shows. A map height of 720 with cells of 40 gives 720 / 40
// * 0.5 = 9, so 18 cells are in view at normal zoom. The rates then scale this to the smallest and
// largest size.
void TouchCameraControll::SetMinMaxOrtherSize() {
    normalzoomOrtherSize = PublicVar::originMapH / gridsize * 0.5f;
    minzoomOrtherSize = normalzoomOrtherSize * minZoomRate;
    maxzoomOrtherSize = normalzoomOrtherSize * maxZoomRate;
    const Ref<Camera> camera = object->Get<Camera>();
    mapwidth = 2 * minmapwidth;
    mapheight = camera ? 2 * minmapwidth / camera->Aspect() : mapwidth;
    // Remembers the present values, so that CheckMapSize doesn't take them for changes made by
    // others.
    lastMinZoomRate = minZoomRate;
    lastMaxZoomRate = maxZoomRate;
    lastminmapwidth = minmapwidth;
    lastMinOrtherSize = minzoomOrtherSize;
    lastMaxOrtherSize = maxzoomOrtherSize;
}

void TouchCameraControll::SetMapSize(const ShipData& ship) {
    SetMapSize(ship.shipSizeX + PublicVar::addMapSizeToShipSizeX, ship.shipSizeY + PublicVar::addMapSizeToShipSizeY);
}

void TouchCameraControll::SetMapSize(float sizex, float sizey) {
    const Ref<Camera> camera = Camera::Main();
    // The map is at least as large as the view at its widest: a largest size of 20 and an aspect
    // of 1.5 ask for 60 by 40 cells.
    mapwidth = std::max(sizex, 2 * maxzoomOrtherSize * camera->Aspect());
    mapheight = std::max(sizey, 2 * maxzoomOrtherSize);
    mapdiagonal = std::hypot(mapwidth, mapheight) * 0.5f;
    cameraScale = normalzoomOrtherSize / camera->size;
}

// Others set either the rates or the sizes; the one follows the other.
void TouchCameraControll::CheckMapSize() {
    // Compares and stores in one go, so asking uses the change up. Only the first change found is
    // handled in a call; the checks behind it aren't reached, and their changes wait for the next
    // one.
    const auto changed = [](float value, float& last) { return std::exchange(last, value) != value; };
    // The last value of the size is set along with it; otherwise the next call would see the
    // derived size as a change of its own.
    if (changed(minZoomRate, lastMinZoomRate))
        lastMinOrtherSize = minzoomOrtherSize = minZoomRate * normalzoomOrtherSize;
    else if (changed(maxZoomRate, lastMaxZoomRate))
        lastMaxOrtherSize = maxzoomOrtherSize = maxZoomRate * normalzoomOrtherSize;
    else if (changed(minzoomOrtherSize, lastMinOrtherSize))
        lastMinZoomRate = minZoomRate = minzoomOrtherSize / normalzoomOrtherSize;
    else if (changed(maxzoomOrtherSize, lastMaxOrtherSize))
        lastMaxZoomRate = maxZoomRate = maxzoomOrtherSize / normalzoomOrtherSize;
    else if (changed(minmapwidth, lastminmapwidth)) {
        mapwidth = 2 * minmapwidth;
        mapheight = mapwidth / Camera::Main()->Aspect();
    }
}

void TouchCameraControll::OnFrame() { MoveByTouch(); }

void TouchCameraControll::MoveByTouch() {
    CheckMapSize();
    if (PublicVar::bDontMoveBattleCameara) return;
    const int fingers = Input::TouchCount();
    if (GameManager::IsCreate() && GameManager::instance()->ScreenMovesCamera()) {
        IgnoreTouch();
    } else if (fingers == 0) {
        if (scrollvelocity != 0) Glide();
        // The flag is cleared in any case, so the home view settles once after zooming out and not
        // in each frame without a finger.
        if (std::exchange(zoomsOut, false) && GameManager::IsCreate() && !PublicFunc::instance()->IsBattleIng())
            GameManager::instance()->SettleHomeView();
        // Only now may a single finger pan again. While one finger of a pinch stays down, panning
        // would jump from an outdated position.
        bZoom = false;
    } else if (fingers == 2) {
        Pinch();
    } else if (fingers == 1 && !bZoom) {
        Pan();
    }
}

// The view must not jump when the camera follows the finger again.
void TouchCameraControll::IgnoreTouch() {
    scrollvelocity = 0;
    if (Input::TouchCount() == 0) bZoom = false;
    else m_vpremouse = Input::Touches()[0].position;
}

// Whatever the finger moves goes through here first, so that a camera move started by the game
// doesn't pull against it.
void TouchCameraControll::TakeOver() {
    if (GameManager::IsCreate()) GameManager::instance()->CancelCameraMove();
}

void TouchCameraControll::Glide() {
    TakeOver();
    // The speed falls evenly to 0 over inertiaduration: a velocity of 20 and a duration of 1 leave
    // 15 after a quarter of that time.
    const float share = Clamp01((Clock::Now() - timetouchphaseended) / inertiaduration);
    const float speed = Lerp(scrollvelocity, 0.0f, share);
    scroll = scrolldirection * speed * Clock::Delta();
    // Only the camera's way is slowed by the rate; scroll, which turns the sky box, keeps the full
    // step.
    mapMove += scroll * kGlideRate;
    if (share >= 1) scrollvelocity = 0;
}

void TouchCameraControll::Pinch() {
    const bool tutorialBattle = PublicFunc::instance()->IsBattleIng() && PublicVar::tutoIdx != -1;
    if (tutorialBattle || PublicVar::bDontZoomBattleCameara) return;
    bZoom = true;
    const Touch &first = Input::Touches()[0], &second = Input::Touches()[1];
    // These are sums of two positions, twice the point between the fingers. That is why the whole
    // window size, twice its centre, is taken off below.
    const Vec2 before = first.position - first.moved + second.position - second.moved,
               after = first.position + second.position;
    const float spread = glm::distance(first.position, second.position);
    const float spreadBefore = glm::distance(first.position - first.moved, second.position - second.moved);
    // Fingers that move apart make this negative, which shrinks the camera's size and so zooms in.
    const float change = (spreadBefore - spread) * m_orthozoomspeed;
    if (change != 0) zoomsOut = change > 0;
    TakeOver();
    Camera& camera = *Camera::Main();
    // At the limit the size is set to its last allowed value and the view isn't shifted. With a
    // smallest size of 5, a camera at 6 or less is set to 6.
    if (change < 0 && camera.size - kZoomMargin <= minzoomOrtherSize) {
        camera.size = minzoomOrtherSize + kZoomMargin;
        return;
    }
    if (change >= 0 && camera.size + kZoomMargin >= maxzoomOrtherSize) {
        camera.size = maxzoomOrtherSize - kZoomMargin;
        return;
    }
    // What lies between the fingers stays there.
    const Vec2 screen = App::WindowSize();
    // Moves the camera to the point between the fingers at the old size; the move after the zoom
    // goes back by their new offset at the new size, so the order matters. A pixel is 2 * size /
    // height units, and the doubled offset has the 2 in it already: at size 10 and height 1000,
    // 100 pixels off centre give 200 * 0.01 = 2 units.
    camera.object->MoveBy(Vec3((before - screen) * (camera.size / screen.y), 0));
    camera.size = Clamp(camera.size + change, minzoomOrtherSize + kZoomMargin, maxzoomOrtherSize - kZoomMargin);
    ZoomSkyBox(change);
    camera.object->MoveBy(Vec3((after - screen) * (-camera.size / screen.y), 0));
}

void TouchCameraControll::Pan() {
    const Touch& finger = Input::Touches()[0];
    const Vec2 pointer = finger.position;
    // The velocity of the last move is kept, and Glide counts its time from here.
    if (finger.phase == Touch::Phase::Ended) {
        timetouchphaseended = Clock::Now();
        return;
    }
    // A new touch stops the glide. No way is worked out yet, since m_vpremouse still belongs to
    // the last touch; it is set below.
    if (finger.phase == Touch::Phase::Began) {
        scrollvelocity = 0;
    } else {
        if (pointer != m_vpremouse) TakeOver();
        // The camera goes against the finger, hence the old position minus the new one. Zoomed
        // out, a pixel covers more: 80 pixels with cells of 40 and a scale of 0.5 are 80 / 40 /
        // 0.5 = 4 cells.
        const Vec2 way = (m_vpremouse - pointer) / gridsize / cameraScale;
        scroll = way * Vec2(invertmovex ? -m_moveSensitivityx : m_moveSensitivityx,
                            invertmovey ? -m_moveSensitivityy : m_moveSensitivityy);
        // Added up rather than set, because several frames can pass before a fixed step uses it.
        mapMove += scroll;
        // Despite its name, m_mousedeltatime holds the moment of the last call, so the difference
        // is the time this way took.
        const float length = glm::length(way), seconds = Clock::Now() - m_mousedeltatime;
        scrolldirection = length > 0 ? way / length : Vec2(0);
        scrollvelocity = seconds > 0 ? length / seconds : 0;
        // A finger that was almost at rest when it left causes no glide.
        if (scrollvelocity <= minimumscrollvelocity) scrollvelocity = 0;
    }
    m_vpremouse = pointer;
    m_mousedeltatime = Clock::Now();
}

void TouchCameraControll::OnFixedStep() {
    if (!WWWServer::instance()->bLoadData) return;
    const Ref<Camera> camera = Camera::Main();
    // Must come before MoveCamera, whose limits use it.
    cameraScale = normalzoomOrtherSize / camera->size;
    const Vec3 before = camera->object->Position();
    MoveCamera();
    // If the camera is held at a limit, the sky box stands still too.
    if (camera->object->Position() != before) RotateMoveSkyBox();
}

// At home the ship stays in reach, at any zoom; in battle the camera may go to the far end of either ship.
TouchCameraControll::Limits TouchCameraControll::FindLimits(float size, float aspect) const {
    const PartsManager& all = *PartsManager::instance();
    const Vec2 mine = all.myShip ? Vec2(all.myShip->shipSizeX, all.myShip->shipSizeY) : Vec2(0);
    if (!PublicFunc::instance()->IsBattleIng()) {
        // size * cameraScale is the normal size whatever the zoom. With a normal size of 9, an
        // aspect of 2 and a ship of 10 by 6, x may go to 18 + 5 - 3 = 20 and y to 9 + 3 - 3 = 9
        // either way.
        const Vec2 reach = size * cameraScale * Vec2(aspect, 1) + mine * 0.5f - kRim;
        return {-reach.x, reach.x, -reach.y, reach.y};
    }
    const Vec2 enemy = all.enemyShip ? Vec2(all.enemyShip->shipSizeX, all.enemyShip->shipSizeY) : Vec2(0);
    const Ref<BattleManager> battle = BattleManager::instance();
    // Here the width follows the zoom. Size 10, aspect 2 and ships 60 apart give 20 + 30 - 3 = 47;
    // own and enemy lengths of 10 and 12 extend that to -57 and 59.
    const float across = size * aspect + (battle ? battle->distanceShip / 2 : 40) - kRim;
    const float up = size * cameraScale + std::max(mine.y, enemy.y) * 0.5f - kRim;
    return {-across - mine.x, across + enemy.x, -up, up};
}

void TouchCameraControll::MoveCamera() {
    const Camera& camera = *Camera::Main();
    const Limits limits = FindLimits(camera.size, camera.Aspect());
    Vec3 place = camera.object->Position();
    // Somebody else took the camera beyond its limits: the finger doesn't slide along them.
    if (place.x < limits.left || place.x > limits.right) scroll.x = scrollvelocity = mapMove.y = 0;
    // On the limit itself only the sky box's turn is stopped; mapMove can still lead the camera
    // back inside.
    if (place.x == limits.left || place.x == limits.right) scroll.x = 0;
    if (place.y < limits.bottom || place.y > limits.top) scroll.y = scrollvelocity = mapMove.x = 0;
    if (place.y == limits.bottom || place.y == limits.top) scroll.y = 0;
    // A step that isn't finite is dropped, as it would spoil the position. The others are scaled
    // by the window: if it is twice as wide as originMapW, a pixel counts half.
    if (IsFinite(mapMove))
        place += Vec3(mapMove * Vec2(PublicVar::originMapW, PublicVar::originMapH) / App::WindowSize(), 0);
    place.x = Clamp(place.x, limits.left, limits.right);
    place.y = Clamp(place.y, limits.bottom, limits.top);
    windowMaxX = limits.right;
    camera.object->SetPosition(place);
    // Spent now; left standing, it would move the camera again in each step.
    mapMove = Vec2(0);
}

void TouchCameraControll::ZoomSkyBox(float value) {
    if (!skyBox) return;
    skyBox->SkyBoxMove(0, -value * backgroundZoomRate);
    skyBox->SkyBoxCameraZoom(value * backgroundZoomRate, true);
}

void TouchCameraControll::RotateMoveSkyBox() {
    // The axes cross: moving sideways turns the sky box about y, moving up or down about x.
    if (IsFinite(scroll) && skyBox)
        skyBox->object->TurnBy({-scroll.y * backgroundMoveRate, scroll.x * backgroundMoveRate, 0});
    // Cleared so that one movement doesn't turn the sky box twice.
    scroll = Vec2(0);
}

void TouchCameraControll::SetColonyBattleMove(float cameraWaitTime) {
    StartRoutine(&TouchCameraControll::ColonyBattleStart, cameraWaitTime);
}

// Each step takes a growing share of the way that is left.
Routine TouchCameraControll::ColonyBattleStart(float cameraWaitTime) {
    constexpr float kStartX = -100, kDepth = -10, kLongestGlide = 8, kArrivedX = -0.01f;
    object->SetPosition({kStartX, 0, kDepth});
    co_await StepSeconds(cameraWaitTime);
    // x only closes in on 0, so it counts as arrived from -0.01 on. Once time reaches 8 the share
    // is 1 and x becomes 0, which ends the loop at the latest.
    for (float x = kStartX, time = 0; x < kArrivedX; time += FixedStep::kLength) {
        // A share of 0.1 takes x from -100 to -90. The first step has a share of 0 and doesn't
        // move.
        x = Lerp(x, 0.0f, time / kLongestGlide);
        object->SetPosition({x, 0, kDepth});
        co_await FixedStep{};
    }
    // Takes up the small rest that the loop leaves; the battle's controls appear only after that.
    object->SetPosition({0, 0, kDepth});
    if (const Ref<BattleManager> battle = BattleManager::instance()) battle->UIVisible(true);
}
