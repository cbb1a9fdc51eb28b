// How fingers pan and zoom the map. The mouse wheel arrives as a pinch.
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/PortalEffectObject.h"
#include "map/UISector.h"
#include "map/UISectorDummyIcon.h"
#include "map/UISectorIcon.h"
#include "map/universe/UIUniverse.h"
#include "missions/tutorial/TutorialManager.h"
#include "popups/PopupManager.h"
#include "social/guild/GuildManager.h"
#include "weapons/SkyBoxMovement.h"

namespace {

// Turns finger pixels into the units of moveSensitivityx and moveSensitivityy.
constexpr float kPixelsPerDragUnit = 32;
constexpr float kDragStartsAtPixels = 10;
constexpr float kDetailTapPixels = 50, kDetailTapSeconds = 0.3f;
constexpr float kShipIsHomeWithin = 10;  // Map units from the centre.
constexpr float kPictureZoomRate = 0.1f, kSkyZoomRate = -10;

// True only for a single finger, so lifting one of two does not count as a release.
bool PointerWasReleased() { return Input::TouchCount() == 1 && Input::Touches()[0].phase == Touch::Phase::Ended; }

// Brings a value back by whole widths, however far it has gone: between 0 and 100, 130 becomes 30
// and -20 becomes 80. The range must not be empty, as its width is a divisor.
float WrapDot(float value, float low, float high) {
    if (value >= low && value <= high) return value;
    return value - (high - low) * std::floor((value - low) / (high - low));
}

}  // namespace

// Each early return leaves the map still for this frame. What lies above a return, such as placing
// the name tags, goes on during animations and tutorials.
void UISector::OnFrame() {
    if (arrSectorIcon.empty()) return;
    PlaceNameTags();
    objGuildOnly->SetActive(GuildManager::instance()->id_guild <= 0);

    // A release may fall into a frame in which the map does not look at it.
    if (Input::TouchCount() == 0) bTouchStart = bMoved = bTouchChat = false;
    if (bDetailModeAnimationIng) return;
    if (bDetailMode && POPM()->IsShowPop() == 0) GetTouchChatUIDetail();
    // A press that began on a control belongs to it until the finger is lifted, even if it slides
    // onto the map.
    if (bTouchChat || GetTouchChatUI()) {
        bTouchChat = !PointerWasReleased();
        return;
    }
    UpdateCursors();
    if (imgBlockSectorTouch->Active() || PublicVar::tutoIdx != -1) return;
    // Touches wait until the player's ship has come within 10 units of the centre.
    if (bMyShipMoving) {
        if (mySectorIcon && glm::distance(mySectorIcon->rectTransform->at, kMapCentre) < kShipIsHomeWithin)
            bMyShipMoving = false;
        return;
    }

    if (bDetailMode) {
        scrollPosX = scrollPosY = 0;
        if (!rectDetailFrame->object->Active()) bDetailMode = false;
        if (Input::TouchCount() >= 2 && !bMoved) Pinch();
    } else if (GM()->IsOnTop(this) && !ReadMapTouches()) {
        return;
    }
    // Runs once after a pinch, when the last finger has left. Until then bZoom keeps that finger
    // from dragging.
    if (bZoom && Input::TouchCount() == 0) {
        selectSectorIcon = nullptr;
        bZoom = false;
    }
    MoveObject();
}

// False when the finger came down somewhere else.
bool UISector::ReadMapTouches() {
    if (Input::TouchCount() == 0) {
        Glide();
    } else if (Input::TouchCount() >= 2) {
        // Once a drag is under way, a second finger does not turn it into a zoom.
        if (!bMoved) Pinch();
    } else if (bZoom) {
        // The last finger of a pinch does not drag.
    } else if (Input::PointerDown() || !bTouchStart) {
        // Also reached by a finger whose press was not seen here. Its position is taken afresh
        // each frame, and since bTouchStart stays false it never drags.
        v2PreMouse = v3firstTouch = Input::PointerPosition();
        mouseDeltaTime = Clock::Now();
        scrollPosX = scrollPosY = 0;
        if (!Input::PointerDown()) return false;
        bTouchStart = true;
        selectSectorIcon = CheckSectorIconTouched(v2PreMouse);
        scrollvelocity = 0;
    } else if (PointerWasReleased()) {
        bMoved = bTouchStart = false;
        // Glide measures its slowing down from this moment.
        timetouchphaseended = Clock::Now();
    } else {
        Drag();
    }
    return true;
}

// Pans by the way since the last frame and keeps direction and speed for Glide.
void UISector::Drag() {
    const Vec2 pointer = Input::PointerPosition();
    // Stays set until the release, so returning to the start does not turn a drag back into a tap.
    if (glm::distance(pointer, v3firstTouch) > kDragStartsAtPixels) bMoved = true;
    // Points against the finger. Dividing by the scale keeps the pan in step with the finger at
    // any zoom: 64 pixels to the right at scale 2 and canvas factor 1 give -1.
    const Vec2 way = (v2PreMouse - pointer) / kPixelsPerDragUnit / currentScale / canvas->ScaleFactor();
    scrollPosX = (invertmovex ? -way.x : way.x) * moveSensitivityx;
    scrollPosY = (invertmovey ? -way.y : way.y) * moveSensitivityy;

    const float length = glm::length(way), seconds = Clock::Now() - mouseDeltaTime;
    scrolldirection = length > 0 ? way / length : Vec2(0);
    // A finger that rests before it lifts falls below the minimum and leaves no glide. Zero
    // seconds must not reach the division.
    scrollvelocity = seconds > 0 && length / seconds > minimumscrollvelocity ? length / seconds : 0;
    v2PreMouse = pointer;
    mouseDeltaTime = Clock::Now();
}

void UISector::Glide() {
    if (bSelectShip || scrollvelocity == 0) return;
    const float done = (Clock::Now() - timetouchphaseended) / inertiaduration;
    // The minus undoes the reversed direction that Drag stored, so the map runs on the way the
    // finger went. A speed of 10 has fallen to 5 halfway through inertiaduration.
    const Vec2 way = -scrolldirection * Clock::Delta() * Lerp(scrollvelocity, 0.0f, done) * scrollvelocyRate;
    scrollPosX = way.x;
    scrollPosY = way.y;
    if (done >= 1) scrollvelocity = 0;
}

// What lies under the pointer stays there.
void UISector::Pinch() {
    bZoom = true;
    // With the contents at 0 and the pointer at 100, going from scale 1 to 2 turns map point 100
    // into 50. The shift of -50 moves the object from 100 to 50, which scale 2 shows at 100 again.
    // In detail mode currentScale does not change, so the shift is zero.
    const Vec2 before = GetPosionWOnScroll(Input::PointerPosition());
    Zoom(PinchedPixels() * zoomSpeed);
    const Vec2 shift = GetPosionWOnScroll(Input::PointerPosition()) - before;
    scrollPosX = shift.x;
    scrollPosY = shift.y;
    selectSectorIcon = nullptr;
}

void UISector::Zoom(float increment) {
    if (increment == 0) return;
    if (bDetailMode) {
        Object& picture = *rectShipContents->object;
        const float scale = Clamp(picture.LocalScale().x + increment * kPictureZoomRate, mmmmmnscale, mmmmmxscale);
        return picture.SetLocalScale({scale, scale, 1});
    }
    currentScale = Clamp(currentScale + increment, minScale, maxScale);
    // At either limit the sky stops too; otherwise it would go on zooming behind a map that stands
    // still.
    if (currentScale > minScale && currentScale < maxScale) ZoomSkyBox(increment);
    ScaleContents(currentScale);
}

// Goes past minScale and maxScale on purpose of the caller; the next Zoom brings the scale back
// between them.
void UISector::OverZoom(float increment) {
    currentScale += increment;
    ScaleContents(currentScale);
}

void UISector::ScaleContents(float scale) { rectContents->object->SetLocalScale({scale, scale, 1}); }

void UISector::ZoomSkyBox(float value) {
    GM()->skyBox->SkyBoxMove(0, value * kSkyZoomRate);
    GM()->skyBox->SkyBoxCameraZoom(value * kSkyZoomRate, false);
}

// Undoes the place and scale of the contents, so currentScale must not be 0.
Vec2 UISector::GetPosionWOnScroll(Vec2 pixels) const {
    return (canvas->FromScreen(pixels) - rectContents->at) / currentScale;
}

void UISector::Pan(Vec2 way) {
    scrollPosX = way.x;
    scrollPosY = way.y;
    MoveObject();
}

// Moves the whole map, not the ship alone: a ship 30 units right of the centre pans everything by
// -30.
void UISector::CentreOnMyShip() {
    if (mySectorIcon) Pan(kMapCentre - mySectorIcon->rectTransform->at);
}

void UISector::MoveObject() {
    // Taking the values out makes sure that each pan is applied once.
    const Vec2 way(std::exchange(scrollPosX, 0.0f), std::exchange(scrollPosY, 0.0f));
    // Pans add up in every icon, so a single value that is not finite would spoil their places for
    // good.
    if (way == Vec2(0) || !std::isfinite(way.x) || !std::isfinite(way.y)) return;
    if (GM()->skyBox && PublicVar::tutoIdx == -1)
        GM()->skyBox->object->TurnBy(Vec3(way.y, -way.x, 0) * skyDegreesPerUnit);
    AddPanToObjects(way);
    // In this step of the tutorial its monster is panned separately from the icons of the pool.
    if (PublicVar::tutoIdx == TutorialManager::kChoosesMonster && sectorIconTutorialMonster)
        sectorIconTutorialMonster->AddStartPos(way.x, way.y);
    for (const Ref<Image>& dot : listRectDot) {
        Vec2& place = dot->object->rect->at;
        place = {WrapDot(place.x + way.x, dotStartPosX, dotEndPosX),
                 WrapDot(place.y + way.y, dotStartPosY, dotEndPosY)};
    }
}

void UISector::AddPanToObjects(Vec2 way) {
    // Free icons are left out, so they gather no pans while they wait in the pool.
    for (const Ref<UISectorIcon>& icon : arrSectorIcon)
        if (icon->object->Active()) icon->AddStartPos(way.x, way.y);
    for (const Ref<PortalEffectObject>& portal : listPortal)
        if (portal) portal->AddStartPos(way.x, way.y);
    for (const Ref<UISectorDummyIcon>& decoration : arrSectorDummyIcon) decoration->AddStartPos(way.x, way.y);
}

// The player's ship is asked first and wins where icons overlap; after it the first hit in the
// pool's order counts. The area is centred on the icon, so a picture of 80 by 40 reaches from
// (-40, -20) to (40, 20).
Ref<UISectorIcon> UISector::CheckSectorIconTouched(Vec2 pixels) const {
    if (!mySectorIcon) return {};
    const auto isHit = [pixels](const Ref<UISectorIcon>& icon) {
        return icon->sectorObject &&
               Area{icon->PictureSize() * -0.5f, icon->PictureSize()}.Contains(icon->rectTransform->FromScreen(pixels));
    };
    if (isHit(mySectorIcon)) return mySectorIcon;
    const auto hit = std::ranges::find_if(arrSectorIcon, isHit);
    return hit == arrSectorIcon.end() ? Ref<UISectorIcon>() : *hit;
}

// Only the control in front counts, since the map lies behind all of them.
bool UISector::GetTouchChatUI() const {
    // Only the frame of the press is judged; OnFrame remembers the answer in bTouchChat.
    if (!Input::PointerDown()) return false;
    const List<Ref<Object>> hit = Input::ObjectsAt(Input::PointerPosition());
    if (hit.empty() || hit[0]->name == "moveRect" || hit[0]->name == "blackBG") return false;
    // Climbs to the root, because the tag sits on the detail view and not on each control inside
    // it.
    for (Ref<Object> control = hit[0]; control; control = control->Parent())
        if (control->tag == "SECTORDETAILVIEW") return false;
    return true;
}

// A short tap beside the buttons and the target's parts leaves detail mode.
void UISector::GetTouchChatUIDetail() {
    if (Input::TouchCount() != 1) return;
    const Vec2 pointer = Input::PointerPosition();
    if (Input::PointerDown()) {
        const List<Ref<Object>> hit = Input::ObjectsAt(pointer);
        const auto takesTap = [](const Ref<Object>& control) {
            return control->Get<Button>() || control->tag == "PART";
        };
        // Remembered until the release, which may happen over something else.
        touchOnControl = std::ranges::any_of(hit, takesTap);
        touchDwTime = Clock::Now();
        detailfirstTouch = pointer;
    } else if (PointerWasReleased() && !touchOnControl) {
        LeaveDetailByTap();
    }
}

// Both limits must hold: less than 50 pixels along each axis and less than 0.3 seconds. It
// compares with the press that GetTouchChatUIDetail recorded.
void UISector::LeaveDetailByTap() {
    const Vec2 moved = glm::abs(Input::PointerPosition() - detailfirstTouch);
    if (moved.x < kDetailTapPixels && moved.y < kDetailTapPixels && Clock::Now() - touchDwTime < kDetailTapSeconds)
        EndDetailMode(true);
}
