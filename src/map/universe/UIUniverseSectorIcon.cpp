/*
 * Turns the rings around a sector's picture on each frame and moves the picture between its normal
 * and its selected size. OnCreate collects the rings that OnFrame turns. The select methods stop
 * whatever still runs before they set a new size, so that a growing and a shrinking CoScale do not
 * pull against each other.
 */
#include "map/universe/UIUniverseSectorIcon.h"

#include "core/Utills.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Random.h"
#include "resources/ResManager.h"

template struct Registered<UIUniverseSectorIcon>;

static constexpr float kSelectedSectorScale = 1.2f, kSectorGrowthPerStep = 1.05f, kSectorShrinkPerStep = 0.95f;

void UIUniverseSectorIcon::OnCreate() {
    ChangeSectorName();
    for (const Ref<Image>& image : object->GetAllInChildren<Image>(Hidden::Include))
        if (image->object->name == "btn_universe_02" || image->object->name == "btn_universe_03")
            listImgRotate.push_back({image, Random::Range(-1.0f, 1.0f)});
}

void UIUniverseSectorIcon::OnFrame() {
    const auto frames = static_cast<float>(Clock::UsualFrames());
    for (const Ring& ring : listImgRotate) ring.image->object->TurnBy({0, 0, ring.degreesPerFrame * frames});
}

void UIUniverseSectorIcon::SetButtonAction(SectorIconDel del) {
    // The id is read at the click, so a sectorId that is set later still counts.
    Utills::AddButtonEvent(btnSector, [this, del] { del(sectorId); });
}

// Reads sectorId as it stands, so it has to run again when the id changes after OnCreate.
void UIUniverseSectorIcon::ChangeSectorName() { txtSectorName->text = ResManager::instance()->GetSectorName(sectorId); }

void UIUniverseSectorIcon::SetSelect() {
    imgSeclet->object->SetActive(true);
    StopAllRoutines();
    StartRoutine(&UIUniverseSectorIcon::CoScale, kSectorGrowthPerStep, kSelectedSectorScale);
}

void UIUniverseSectorIcon::SetDeSelect() {
    StopAllRoutines();
    StartRoutine(&UIUniverseSectorIcon::CoScale, kSectorShrinkPerStep, 1.0f);
}

void UIUniverseSectorIcon::SetNoneSelect() {
    StopAllRoutines();
    rectScaleObject->object->SetLocalScale(1);
    imgSeclet->object->SetActive(false);
}

Routine UIUniverseSectorIcon::CoScale(float factorPerStep, float goal) {
    Object& body = *rectScaleObject->object;
    while (body.LocalScale().x != goal) {
        // The clamp lands exactly on the goal, which the != test needs to end the loop. Growing
        // goes 1, 1.05, 1.1025, 1.1576, 1.2; shrinking goes 1.2, 1.14, 1.083, 1.0289, 1.
        body.SetLocalScale(Clamp(body.LocalScale().x * factorPerStep, 1.0f, kSelectedSectorScale));
        co_await FixedStep{};
    }
}

void UIUniverseSectorIcon::SetAlpha(float alpha, float seconds) {
    for (const Ref<Graphic>& graphic : object->GetAllInChildren<Graphic>(Hidden::Include))
        graphic->FadeTo(alpha, seconds);
    // The button goes dead at the call with alpha 0, not when the fade ends.
    btnSector->interactable = alpha != 0;
}
