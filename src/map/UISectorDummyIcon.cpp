/*
 * Gives a piece of scenery its picture, start, speed and heading, and keeps it moving across the
 * map. SettingDummyObject draws the random values and starts CoDrift, which works out the place
 * anew in each fixed step from the start, the collected pan offset and the time. AddStartPos only
 * adds to that offset, so a pan shows at the next step. All of it needs uiSector, which
 * SettingDummyObject sets; until then enabling the component starts nothing.
 */
#include "map/UISectorDummyIcon.h"

#include "core/RTLOG.h"
#include "core/Utills.h"
#include "engine/basics/Random.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/UISector.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<UISectorDummyIcon>;

namespace {

// By kind. The advert keeps the picture of its layout.
constexpr std::array<const char*, 11> kDecorationSprites = {
    "sector_deco_01",     "sector_deco_02", "sector_deco_03",      "sector_deco_04",      "sector_deco_05",
    "sector_deco_06",     nullptr,          "sector_xmas_deco_01", "sector_xmas_deco_02", "sector_xmas_deco_03",
    "sector_xmas_deco_04"};
// Written to the log at a click. Both tables are indexed by the value of ESectorDummyKind, so a
// new kind needs an entry at the same position in each.
constexpr std::array<const char*, 11> kDecorationNames = {"deco01",      "deco02",        "deco03",   "decorobot01",
                                                          "decorobot02", "alienArtifact", "adobject", "xmasObj1",
                                                          "xmasObj2",    "xmasObj3",      "xmasObj4"};
constexpr float kRobotDecorationScale = 0.33f;
constexpr float kDecorationAlphaPerStep = 0.02f;
constexpr int kChristmasEvent = 1, kChristmasKinds = 4, kPercentPerChristmasKind = 15;

}  // namespace

void UISectorDummyIcon::SettingDummyObject(ESectorDummyKind kind) {
    uiSector = GameManager::instance()->uiSector;
    sectorkind = kind;
    startX = Random::Range(0.0f, PublicVar::mapSizeW);
    startY = Random::Range(0.0f, PublicVar::mapSizeH);
    speed = Random::Range(fMinSpeed, fMaxSpeed);
    angle = Random::Range(0.0f, 359.0f);
    showTime = 0;
    Utills::AddButtonEvent(btnObject, [this] { OnClickObject(); });
    // During the event a draw below 60 replaces the requested kind, whichever it was. A draw of 37
    // gives 37 / 15 = 2 and so xmasObj3; 60 or more gives at least 4 and keeps the kind.
    if (WWWServer::instance()->nx_basic->id_event == kChristmasEvent)
        if (const int drawn = Random::Range(0, 101) / kPercentPerChristmasKind; drawn < kChristmasKinds)
            sectorkind = static_cast<ESectorDummyKind>(static_cast<int>(ESectorDummyKind::xmasObj1) + drawn);

    if (const char* name = kDecorationSprites[static_cast<size_t>(sectorkind)])
        imgIcon->sprite = ResManager::instance()->GetSprite(name);
    imgIcon->SetNativeSize();
    imgIcon->object->SetLocalScale(sectorkind == ESectorDummyKind::decorobot01 ? kRobotDecorationScale : 1);
    SectorIconTimerStartCoroutine();
}

void UISectorDummyIcon::AddStartPos(float x, float y) {
    if (!uiSector) return;
    addposx += x * uiSector->ParallaxOf(0);
    addposy += y * uiSector->ParallaxOf(0);
}

void UISectorDummyIcon::SectorIconTimerStartCoroutine() {
    // Both SettingDummyObject and OnEnable come here. Two routines at once would advance showTime
    // twice per step.
    StopRoutine(&UISectorDummyIcon::CoDrift);
    if (uiSector) StartRoutine(&UISectorDummyIcon::CoDrift);
}

Routine UISectorDummyIcon::CoDrift() {
    imgIcon->object->SetLocalAngles({0, 0, angle});
    while (true) {
        // Computed from the start each time, so no rounding errors add up: at speed 4, after 30
        // seconds, it is 120 units along its heading.
        object->rect->at =
            WrapOnMap(Vec2(startX + addposx, startY + addposy) + HeadingOnMap(angle) * (showTime * speed));
        float& alpha = imgIcon->colour.a;
        // In detail mode it fades out within 50 steps. Otherwise the alpha follows the zoom
        // directly, so it is back at once when the mode ends.
        alpha = uiSector->bDetailMode ? std::max(0.0f, alpha - kDecorationAlphaPerStep) : uiSector->AlphaByZoom();
        co_await FixedStep{};
        showTime += FixedStep::kLength;
    }
}

void UISectorDummyIcon::OnClickObject() {
    // A drag that ends on the picture is not a tap.
    if (uiSector->bMoved) return;
    if (uiSector->bDetailMode) return uiSector->LeaveDetailByTap();  // It is not seen: the tap meant the background.
    RTLOG::CLOGN(" Dummy Icon Click ", kDecorationNames[static_cast<size_t>(sectorkind)]);
    if (sectorkind == ESectorDummyKind::alienArtifact)
        EventManager::instance()->CClickSectorObjcet(OBJ_named, 0, NAMED_relic);
}
