/*
 * Moves a ship and fades it in separate routines that advance by fixed steps. Hovering draws it
 * towards a random goal near centerPos, while the two fades share adAlpha. ShowAD and HideAD stop
 * both fades first, so a new one goes on from the present alpha without the other working against
 * it.
 */
#include "game/home/HoveringShip.h"

#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

static constexpr float kHoverAlphaPerSecond = 4;
static constexpr float kReach = 1;      // around its centre
static constexpr float kNearness = 10;  // it has arrived when no tenth of a unit is missing

void HoveringShip::OnEnable() { RestartRoutine(&HoveringShip::CoHover); }

void HoveringShip::ShowAD() {
    object->SetActive(true);
    // Called directly, so that a ship that is already active also gets a new goal.
    OnEnable();  // around its present centre
    StopFading();
    StartRoutine(&HoveringShip::CoFadeIn);
}

void HoveringShip::HideAD(bool bDelete) {
    StopFading();
    StartRoutine(&HoveringShip::CoFadeOut, bDelete);
}

void HoveringShip::StopFading() {
    StopRoutine(&HoveringShip::CoFadeIn);
    StopRoutine(&HoveringShip::CoFadeOut);
}

void HoveringShip::SetVisible(bool visible) { object->SetActive(visible); }

void HoveringShip::SetAlpha(float alpha) {
    for (const Ref<SpriteRenderer>& picture : object->GetAllInChildren<SpriteRenderer>(Hidden::Include))
        picture->colour = Colour::White.WithAlpha(alpha);
}

Routine HoveringShip::CoFadeIn() {
    while (adAlpha < 1) {
        // At 4 a second, a full fade takes a quarter of a second.
        adAlpha = std::min(adAlpha + kHoverAlphaPerSecond * FixedStep::kLength, 1.0f);
        SetAlpha(adAlpha);
        co_await FixedStep{};
    }
}

Routine HoveringShip::CoFadeOut(bool bDelete) {
    while (adAlpha > 0) {
        adAlpha = std::max(adAlpha - kHoverAlphaPerSecond * FixedStep::kLength, 0.0f);
        SetAlpha(adAlpha);
        co_await FixedStep{};
    }
    if (bDelete) object->Destroy();
    else object->SetActive(false);
}

Routine HoveringShip::CoHover() {
    const auto somewhere = [this] {
        return Vec3(centerPos.x + Random::Range(-kReach, kReach), centerPos.y + Random::Range(-kReach, kReach), 0);
    };
    Vec3 goal = somewhere();
    while (true) {
        co_await FixedStep{};
        if (centerPos == Vec3(0)) continue;
        // A fixed share of the remaining way, so the ship slows down as it comes near its goal.
        const Vec3 place = Lerp(object->Position(), goal, FixedStep::kLength);
        object->SetPosition(place);
        // The steps keep shrinking, so tenths are compared: 2.34 and 2.31 both round to 23 and
        // count as arrived.
        if (Round(place.x * kNearness) == Round(goal.x * kNearness) &&
            Round(place.y * kNearness) == Round(goal.y * kNearness))
            goal = somewhere();
    }
}
