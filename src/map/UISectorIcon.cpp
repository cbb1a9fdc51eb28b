// How an icon drifts, fades and blinks.
#include "map/UISectorIcon.h"

#include "core/Utills.h"
#include "map/MapSpace.h"
#include "map/SectorManager.h"
#include "map/UISector.h"

template struct Registered<UISectorIcon>;

namespace {

constexpr float kIconAlphaPerStep = 0.02f;
constexpr float kTimerLineSeconds = 0.2f;
// Wide enough that a picture whose middle is already outside doesn't vanish while its edge can
// still be seen.
constexpr float kIconSightMargin = 220;  // Map units beyond the screen within which an icon is still drawn.
constexpr Vec2 kIconParkingPlace{5000, 5000};

}  // namespace

void UISectorIcon::OnStart() {
    if (btnSector) Utills::AddButtonEvent(btnSector, [this] { OnSelectObject(); });
}

void UISectorIcon::OnEnable() {
    // An icon may be enabled before it has been given a sector and an object; then there is
    // nothing to move or label.
    if (!uiSector || !sectorObject) return;
    imgIcon->SetEnabled(true);
    SectorIconTimerStartCoroutine();
    StartRoutine(&UISectorIcon::CoRefreshTexts);
}

// The lines come back from the object, which may have been replaced between the two steps.
Routine UISectorIcon::CoRefreshTexts() {
    co_await FixedStep{};
    for (const Ref<Label>& line : {txtName, txtText2, txtText3, txtText4, txtText5}) line->text = "";
    co_await FixedStep{};
    if (sectorObject) ShowNameTag(*sectorObject);
}

// The place by time alone, without the pan offset and not wrapped; SectorObjectMove adds both.
Vec2 UISectorIcon::GetCurPos() const {
    if (!sectorObject) return Vec2(0);
    const SectorObject& obj = *sectorObject;
    return GetCurPos(obj.first_x, obj.first_y, SectorObject::GetShowTime(), obj.speed, obj.angle);
}

// Nothing is added up from step to step, so an icon that takes over an object finds its place from
// the time: at speed 3, after 50 seconds with addTime 0, 150 units from the start.
Vec2 UISectorIcon::GetCurPos(int startX, int startY, float seconds, int speed, int angle) const {
    return Vec2(startX, startY) +
           HeadingOnMap(static_cast<float>(angle)) * ((seconds + addTime) * static_cast<float>(speed));
}

// Layers shift by different shares of a pan: with a parallax of 0.5, 10 units move the icon by 5.
// uiSector must be set by now.
void UISectorIcon::AddStartPos(float x, float y) {
    addposx += x * uiSector->ParallaxOf(movelayerID);
    addposy += y * uiSector->ParallaxOf(movelayerID);
}

void UISectorIcon::SectorIconTimerStartCoroutine() {
    for (const auto routine : {&UISectorIcon::SectorIconTimer, &UISectorIcon::CoTimerLine}) RestartRoutine(routine);
}

Routine UISectorIcon::SectorIconTimer() {
    // SetGone clears the object, which ends this loop and that of CoTimerLine.
    while (sectorObject) {
        imgIcon->object->SetLocalAngles({0, 0, sectorObject->angle});
        SectorObjectMove();
        co_await FixedStep{};
        dt_shield -= FixedStep::kLength;
        SetShiled(dt_shield > 0);
        if (uiSector->bDetailMode) SetAlpha(0);
    }
}

Routine UISectorIcon::CoTimerLine() {
    while (sectorObject && sectorObject->id_object != 0) {
        // Fetched anew after each wait, because the object may be replaced or cleared in the
        // meantime.
        const SectorObject& obj = *sectorObject;
        object->name = Concat("ID : ", obj.id_sector_object, " / NAME : ", obj.object_name,
                              " /GONE :", obj.GetGoneRemainTimeStr(), " /FLAG :", obj.pvp_flag);
        txtText2->text = obj.pvp_flag == NAMED_billboard ? AdvertWaitText() : obj.GetGoneRemainTimeStr();
        txtText2->object->SetActive(!txtText2->text.empty());
        co_await Seconds{kTimerLineSeconds};
    }
}

void UISectorIcon::SectorObjectMove() {
    if (!sectorObject) return;
    const Vec2 place = WrapOnMap(GetCurPos() + Vec2(addposx, addposy));
    // The exchange stores the new place and returns the old one. A pan or a jump across the map's
    // edge counts as distance too.
    shipMoveDistance = glm::distance(std::exchange(rectTransform->at, place), place);
    // Negative inside the screen. With a canvas 1280 wide, an icon 800 from the centre is 160
    // beyond and still drawn; at 900 it is 260 beyond and not. Only objLook is switched off, so
    // the icon itself stays active and keeps moving.
    const Vec2 beyond = glm::abs(place - kMapCentre) - uiSector->rectCanvas->size * 0.5f;
    objLook->SetActive(std::max(beyond.x, beyond.y) < kIconSightMargin);

    FadeNameTag();
    if (SectorManager::instance()->selectSectorRect == this)
        uiSector->rectIcon->object->SetPosition(object->Position());
    BlinkOverlay();
    // Comes after FadeNameTag, whose alpha it replaces: an advert is either fully visible or not
    // at all.
    if (sectorObject->pvp_flag == NAMED_billboard)
        SetAlpha(!uiSector->bDetailMode && CheckAdvertisement() ? 1.0f : 0.0f);
}

// The crew's emblem stands on the name tag and fades with it.
void UISectorIcon::FadeNameTag() {
    float& tagAlpha = canvasGroupNameTag->alpha;
    if (uiSector->bDetailMode) {
        tagAlpha = std::max(0.0f, tagAlpha - kIconAlphaPerStep);
    } else if (bPlayPotarAnim) {
        tagAlpha = 0;
    } else {
        tagAlpha = uiSector->AlphaByZoom();
        // The icon comes back gradually after detail mode, in 50 steps from 0 to 1, while its tag
        // follows the zoom at once.
        if (bUsed) SetAlpha(std::min(1.0f, GetAlpha() + kIconAlphaPerStep));
    }
}

void UISectorIcon::BlinkOverlay() {
    if (!img2ndIcon->object->Active() || bUserCCColor) {
        img2ndIcon->colour.a = 1;
        return;
    }
    const float alpha = img2ndIcon->colour.a + (bImg2ndShow ? -Clock::Delta() : Clock::Delta());
    // The direction turns only at the ends: at 1 the flag is set and the overlay fades, at 0 it is
    // cleared and the overlay returns. Each way takes about a second.
    if (alpha <= 0 || alpha >= 1) bImg2ndShow = alpha >= 1;
    img2ndIcon->colour = Colour::White.WithAlpha(Clamp01(alpha));
}

void UISectorIcon::SetGone() {
    rectTransform->at = kIconParkingPlace;
    sectorObject = nullptr;
    bUsed = false;
    object->SetActive(false);
}

void UISectorIcon::SetPlayPortalAnim(bool show) {
    SetAlpha(show ? 0.0f : 1.0f);
    // While this is set, FadeNameTag keeps the tag hidden and doesn't raise the icon's alpha.
    bPlayPotarAnim = show;
}
