/*
 * Plays a ship's way through a portal on the map with a copy of its icon. Showing and hiding both
 * let Begin copy the icon, then place portal and mask and start a routine that pushes the copy
 * along until it is through; End calls back and destroys the effect. Pans of the map are gathered
 * by AddStartPos and applied in the next fixed step. An arriving icon stays marked as playing
 * until OnDisable releases it.
 */
#include "map/PortalEffectObject.h"

#include "core/RTLOG.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/ObjectNames.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"

template struct Registered<PortalEffectObject>;

namespace {

constexpr float kPortalPictureScale = 0.45f;  // Of the ship's picture, for all distances here.
constexpr float kLeavingRunUp = 50, kLeavingMaskDepth = 30;
constexpr int kCargoShipSubType = 2, kFirstPortalMonster = 100'001;

// The containers that the cargo ships of crews 1 to 7 tow: the first of three part kinds, and their places.
struct CargoTrain {
    // The containers use this kind and the next two, so crew 2 can tow 2021, 2022 and 2023.
    int firstKind;
    std::array<Vec2, 3> places;
};
// clang-format off
constexpr CargoTrain kCargoTrains[] = {
    {2061, {{{-387, -76}, {-612, -73}, {-806, -73}}}},
    {2021, {{{-256, -18}, {-482, -14}, {-674, -14}}}},
    {2051, {{{-227, -21}, {-453, -18}, {-646, -17}}}},
    {2031, {{{-189,   0}, {-414,   3}, {-607,   4}}}},
    {2041, {{{-236,   0}, {-461,   3}, {-655,   4}}}},
    {2011, {{{-297, -24}, {-522, -22}, {-715, -22}}}},
    {2001, {{{-265,   0}, {-490,   3}, {-682,   3}}}},
};
// clang-format on

}  // namespace

void PortalEffectObject::ShowSectorIconEffect(Ref<UISectorIcon> sectoricon, Action callback) {
    if (!Begin(sectoricon, std::move(callback))) return;
    bShowPotal = true;
    // Portal and mask start at the ship's nose: a picture 400 wide gives 400 * 0.45 * 0.5 = 90.
    const float nose = imgIcon->object->rect->size.x * kPortalPictureScale * 0.5f;
    PlacePortal(nose, nose);
    sectoricon->SetPlayPortalAnim(true);
    StartRoutine(&PortalEffectObject::CoShow);
}

void PortalEffectObject::HideSectorIconEffect(Ref<UISectorIcon> sectoricon, Action callback) {
    if (!Begin(sectoricon, std::move(callback))) return;
    // The portal stands 50 ahead of the nose and the mask 30 further: 140 and 170 for a picture
    // 400 wide.
    const float portalX = kLeavingRunUp + imgIcon->object->rect->size.x * kPortalPictureScale * 0.5f;
    PlacePortal(portalX, portalX + kLeavingMaskDepth);
    // Begin has copied place, heading and look by now, and CoHide doesn't read the icon again.
    sectoricon->SetGone();
    StartRoutine(&PortalEffectObject::CoHide, portalX);
}

// Takes the icon's place, heading, size and look, or destroys the effect.
bool PortalEffectObject::Begin(Ref<UISectorIcon> icon, Action callback) {
    if (icon && !icon->sectorObject) Log::Error("SetObjectImg   obj  is  NULL  ");
    // Without an icon, its record or a picture the effect ends here, and the new callback is not
    // called.
    if (!icon || !icon->sectorObject || !SetObjectImg(*icon->sectorObject)) {
        object->DestroyNow();
        return false;
    }
    if (iconKind == Comandcenter) {  // Its plain picture is a small one for lists, and only stands in for other kinds.
        if (!icon->bUserCCColor) imgIcon->sprite = icon->imgIcon->sprite;
        // Has to be settled before the callers place the portal, since they and Reach measure by
        // this size.
        imgIcon->object->rect->size = icon->imgIcon->object->rect->size;
    }
    uiSectorIcon = icon;
    callBack = std::move(callback);
    object->rect->at = icon->rectTransform->at;
    object->SetLocalAngles({0, 0, icon->sectorObject->angle});
    rtShipIconSet->object->SetLocalScale(icon->imgIcon->object->LocalScale());
    return true;
}

bool PortalEffectObject::SetObjectImg(const SectorObject& obj) {
    // Set before ShowCargo, which moves it on to the last container in use; without cargo the ship
    // is its own last part.
    rtLastParts = imgIcon->object->rect;
    ShowCargo(obj);
    if (obj.object_type == OBJ_npc) iconKind = CentreKindOfCrew(obj.npc_type);
    // Levels up to 3 take 100001, 4 to 6 take 100002 and higher ones 100003.
    if (obj.object_type == OBJ_monster)
        iconKind = kFirstPortalMonster + (obj.object_level >= 4) + (obj.object_level >= 7);
    if (obj.object_type == OBJ_player || obj.object_type == OBJ_dummy) iconKind = Comandcenter;
    if (obj.object_type == OBJ_colony && ColonyKindOf(obj.sub_type).kind_parts != 0)
        iconKind = ColonyKindOf(obj.sub_type).kind_parts;
    const Sprite* picture = ResManager::instance()->GetPartsIcon(iconKind, obj.object_level);
    if (!picture)
        RTLOG::CLOGN("KIND ", iconKind, "  LV ", obj.object_level, "  TYPE ", obj.object_type, " SUB ", obj.sub_type);
    ShowInOwnSize(*imgIcon, UISectorIcon::AsSeenByPlayer(obj, picture));
    return picture != nullptr;
}

void PortalEffectObject::ShowCargo(const SectorObject& obj) {
    // The range check also keeps the index npc_type - 1 inside the table.
    const bool tows = obj.object_type == OBJ_npc && obj.sub_type == kCargoShipSubType && obj.npc_type >= 1 &&
                      obj.npc_type <= std::ssize(kCargoTrains);
    const int count = tows ? UINpcIcon::CargoCount(obj.object_level) : 0;
    for (int i = 0; const Ref<Image>& cargo : {imgCargo1, imgCargo2, imgCargo3}) {
        cargo->object->SetActive(false);
        if (i >= count) continue;
        const CargoTrain& train = kCargoTrains[obj.npc_type - 1];
        ShowInOwnSize(*cargo, ResManager::instance()->GetPartsIcon(train.firstKind + i, 1));
        rtLastParts = cargo->object->rect;
        rtLastParts->at = train.places[static_cast<size_t>(i++)];
    }
}

// The ship starts exactly where its icon is.
void PortalEffectObject::PlacePortal(float x, float maskX) {
    rtPortalBack->at = rtPortalFront->at = {x, 0};
    rtMask2d->at = {maskX, 0};
    rtShipIconSet->at = {-maskX, 0};
}

float PortalEffectObject::Reach() const {
    return (imgIcon->object->rect->size.x + rtLastParts->size.x) * kPortalPictureScale + std::abs(rtLastParts->at.x);
}

// The hidden icon hurries along with its copy, so that it takes over at the same place.
Routine PortalEffectObject::CoShow() {
    // Holding the record keeps its address from being reused, so the comparison in the loop
    // reliably notices when the icon has been given another object.
    const Shared<SectorObject> ship = uiSectorIcon->sectorObject;
    const float reach = Reach();
    rtMask2d->size.x = reach;
    Vec2 before = uiSectorIcon->GetCurPos();
    while (rtShipIconSet->at.x <= reach) {
        co_await FixedStep{};
        if (uiSectorIcon->sectorObject != ship) break;
        uiSectorIcon->AddMoveTime(FixedStep::kLength * shipMoveSpeed);
        const Vec2 now = uiSectorIcon->GetCurPos();
        rtShipIconSet->at.x += glm::distance(std::exchange(before, now), now);
    }
    End();
}

Routine PortalEffectObject::CoHide(float portalX) {
    while (rtShipIconSet->at.x <= Reach() + kLeavingRunUp - portalX) {
        // Here shipMoveSpeed is a distance per fixed step, while CoShow uses it as a factor on
        // time.
        rtShipIconSet->at.x += shipMoveSpeed;
        co_await FixedStep{};
    }
    End();
}

void PortalEffectObject::End() {
    // The callback is a member, so it has to run before the object is destroyed.
    if (callBack) callBack();
    object->DestroyNow();
}

void PortalEffectObject::AddStartPos(float x, float y) {
    if (!uiSectorIcon) return;
    const float share = uiSectorIcon->uiSector->ParallaxOf(uiSectorIcon->movelayerID);
    // At a parallax of 0.5 a pan of 10 moves the effect by 5. Several pans add up until the next
    // fixed step.
    addposx += x * share;
    addposy += y * share;
}

void PortalEffectObject::OnFixedStep() {
    // The exchange empties the sums, so a pan counts once. A place of 3850 wraps to 10.
    object->rect->at = WrapOnMap(object->rect->at + Vec2(std::exchange(addposx, 0.0f), std::exchange(addposy, 0.0f)));
}

// Whatever ends the effect, a ship that was arriving is there afterwards.
void PortalEffectObject::OnDisable() {
    // The flag is cleared as it is read, so the icon is released once, and only after an arrival.
    if (std::exchange(bShowPotal, false) && uiSectorIcon) uiSectorIcon->SetPlayPortalAnim(false);
    CallLater(0.1f, [this] { object->Destroy(); });
}

void PortalEffectObject::OnDestroy() {
    // IsCreate is asked before instance(), so the list is only touched while there is a manager.
    // Empty references leave it along with this one.
    if (GameManager::IsCreate() && GameManager::instance()->uiSector)
        std::erase_if(GameManager::instance()->uiSector->listPortal,
                      [this](const Ref<PortalEffectObject>& portal) { return !portal || portal == this; });
}
