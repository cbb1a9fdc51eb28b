// What is seen in the opening: drifting skies, fades, the camera's shots, and the ship that falls apart.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/OpeningManager.h"
#include "boot/sound/SoundManager.h"
#include "core/animation/Fades.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Graphic.h"
#include "shared/PartKinds.h"
#include "ship/HomeZoom.h"
#include "ship/PartsManager.h"
#include "weapons/SkyBoxMovement.h"

namespace {

constexpr float kShortestSkySeconds = 2, kLongestSkySeconds = 4;
constexpr int kSkySwaps = 100, kPartSwaps = 20;
constexpr float kOpeningCameraDepth = -10, kBattleViewSize = 24;
// Each ship moves this far, so the gap between them shrinks by 10.
constexpr float kApproachCellsPerShip = 5;
constexpr int kRandomExplosions = 30;
constexpr float kUsualEffectVolume = 0.6f;

// Shuffles the list in place. Both indices may be the same, which leaves the list as it was for
// that turn. An empty list has no index to draw, so the loop does not run.
template <class T>
void SwapAtRandom(List<T>& list, int swaps) {
    for (; swaps > 0 && !list.empty(); --swaps) {
        const int one = Random::Range(0, list.Count()), other = Random::Range(0, list.Count());
        std::swap(list[one], list[other]);
    }
}

Vec2 OpeningCameraPlace() { return Camera::Main()->object->Position(); }

void PlaceOpeningCamera(Vec2 place) { Camera::Main()->object->SetPosition({place, kOpeningCameraDepth}); }

// Moves and zooms the main camera together. The starting place and size are read when this is
// called, so a cut to another place has to be made before the call. From size 10 to 24, a share of
// 0.5 gives 17.
Routine CoGlide(Vec2 place, float size, float seconds) {
    return CoTween(0, 1, seconds, [=, from = OpeningCameraPlace(), fromSize = Camera::Main()->size](float share) {
        PlaceOpeningCamera(Lerp(from, place, share));
        Camera::Main()->size = Lerp(fromSize, size, share);
    });
}

// What the player begins the game with holds out longest.
bool IsKeptToTheEnd(const PartsController& part) {
    // A PD_food counts only where the x of its data is 1; the other three kinds count wherever
    // they stand.
    const int kind = part.kind_parts;
    return kind == Comandcenter || kind == PD_iron || kind == ATK_large_vulcan ||
           (kind == PD_food && part.dataParts->x == 1);
}

}  // namespace

void OpeningManager::StartBgEffect() {
    // Ends an earlier run first, so that two drifts never move the same camera.
    StopBgEffect();
    StartRoutine(&OpeningManager::BgScrollAndChange);
}

void OpeningManager::StopBgEffect() { StopRoutine(&OpeningManager::BgScrollAndChange); }

Routine OpeningManager::BgScrollAndChange() {
    // The shuffle gives each run another order of skies. It works on the member itself, so a later
    // run shuffles the order that this one left.
    SwapAtRandom(arrRndBgIdx, kSkySwaps);
    return SkyBoxMovement::CoDrift(bgCamera, arrRndBgIdx, kShortestSkySeconds, kLongestSkySeconds);
}

// It goes on from the darkness that there is: a skip may come in the middle of a fade.
Routine OpeningManager::OpeningBlackFadeIn(float sec) {
    // Both fades write the same alpha, so the opposite one has to stop first.
    StopRoutine(&OpeningManager::OpeningBlackFadeOut);
    objBlackSprite->object->SetActive(true);
    // From an alpha of 0.4, half the time gives 0.7. The fade takes the full sec however dark it
    // was at the start.
    return CoTween(0, 1, sec, [this, from = objBlackSprite->colour.a](float share) {
        objBlackSprite->colour.a = Lerp(from, 1.0f, share);
    });
}

Routine OpeningManager::OpeningBlackFadeOut(float sec) {
    StopRoutine(&OpeningManager::OpeningBlackFadeIn);
    // Unlike the fade to black, this one starts from full black whatever the alpha was. At a share
    // of 1 the sheet is switched off.
    return CoTween(0, 1, sec, [this](float share) {
        objBlackSprite->colour.a = 1 - share;
        objBlackSprite->object->SetActive(share < 1);
    });
}

// Plays the shots in turn: two pans, the zoom to the whole ship, the view of both ships and their
// approach. OpeningCor2 has made the screen dark before this starts, so the first camera place is
// set unseen.
Routine OpeningManager::StartOpeningShowCor() {
    const Shared<ShipData> ship = PartsManager::instance()->myShip;
    bgCamera->object->SetAngles(Vec3(0));
    PlaceOpeningCamera(ship->GetLeftUpPartsPos());
    co_await Seconds{loadingAndNextBeforeFadeIn};
    // Not awaited: the lines run beside the shots, and the battle does not wait for their end.
    Narrate(kOnTheBridge, listLutDialog2);
    co_await OpeningCameraMove1(ship->GetLeftUpPartsPos(), cameraMoveTime);
    co_await OpeningCameraMove1(ship->GetRightDownPartsPos(), cameraMoveTime);
    // Started, not awaited, so the dark lifts while the zoom is already running.
    StartRoutine(&OpeningManager::OpeningBlackFadeOut, fadeTime);
    co_await OpeningCameraMove2(cameraZoomTime);
    co_await OpeningCameraMove3(1);
    co_await OpeningShipMove(1);
    // Comes last, since the ships have to be in their places when the battle begins.
    if (const Ref<BattleManager> battle = BattleManager::instance()) battle->StartBattle(0, 0);
}

// firstpos is a copy and serves as the running place. The way covered depends on the number of
// fixed steps, cameraMoveSpeed for each, and not on the distance to some goal.
Routine OpeningManager::OpeningCameraMove1(Vec2 firstpos, float sec) {
    StartRoutine(&OpeningManager::OpeningBlackFadeOut, fadeTime);
    bool darkening = false;
    for (float time = 0; time < sec; time += FixedStep::kLength) {
        firstpos.x += cameraMoveSpeed;
        PlaceOpeningCamera(firstpos);
        // The dark begins to return as soon as the fade-out has had its time. With a fadeTime of
        // 0.5 and a pan of 2 seconds, it is black again after about 1 second, and the cut to the
        // next shot stays hidden. The exchange lets this happen once in a pan.
        if (time > fadeTime && !std::exchange(darkening, true))
            StartRoutine(&OpeningManager::OpeningBlackFadeIn, fadeTime);
        co_await FixedStep{};
    }
}

Routine OpeningManager::OpeningCameraMove2(float sec) {
    if (!PublicFunc::instance()->bBattleIng) return {};
    // The pan has ended beside the ship; the cut to its middle happens in the dark.
    const Vec2 middle = PartsManager::instance()->myShip->objShip->Position();
    // Has to come before CoGlide, which takes the present place as its start. As start and goal
    // are then the same, only the size changes.
    PlaceOpeningCamera(middle);
    return CoGlide(middle, BattleManager::instance()->GetCameraSizeOfShipSize(false), sec);
}

// A screen narrower than 16:9 shows the same width and more height, or both ships would be cut off there.
Routine OpeningManager::OpeningCameraMove3(float sec) { return CoGlide(Vec2(0), kBattleViewSize * Narrowness(), sec); }

Routine OpeningManager::OpeningCameraMove4(Vec2 centre, float sec) {
    // The present size is also the goal, so the camera moves without a zoom.
    return CoGlide(centre, Camera::Main()->size, sec);
}

Routine OpeningManager::OpeningShipMove(float sec) {
    const Ref<Object> mine = PartsManager::instance()->myShip->objShip;
    const Ref<Object> enemy = PartsManager::instance()->enemyShip->objShip;
    // Each place is worked out from the captured start and not from the last step, so no error
    // adds up. At a share of 0.5 the player's ship is 2.5 cells to the right of its start and the
    // enemy 2.5 to the left.
    return CoTween(0, 1, sec, [=, myStart = Vec2(mine->Position()), enemyStart = Vec2(enemy->Position())](float share) {
        const Vec2 way(kApproachCellsPerShip * share, 0);
        mine->SetPosition({myStart + way, 0});
        enemy->SetPosition({enemyStart - way, 0});
    });
}

Routine OpeningManager::OpeningPartsFadOut1() {
    // A reference: the shuffle changes the order in the ship's own list. Both lists made from it
    // below take over that order.
    PartList& parts = PartsManager::instance()->myShip->listParts;
    SwapAtRandom(parts, kPartSwaps);
    PartList kept, blown;
    for (const Ref<PartsController>& part : parts) (IsKeptToTheEnd(*part) ? kept : blown).push_back(part);
    // The lists are passed by value because this routine ends while the two it starts are still
    // running. The second starts a second later, so both groups explode side by side for a time.
    StartRoutine(&OpeningManager::OpeningPartsFadOut2, blown);
    co_await Seconds{1};
    StartRoutine(&OpeningManager::OpeningPartsFadOut3, kept);
}

Routine OpeningManager::OpeningPartsFadOut2(PartList parts) {
    co_await Seconds{0.1f};
    // Thirty waits of 0.1 to 0.2 seconds take 3 to 6 seconds. The same part may be drawn more than
    // once.
    for (int left = kRandomExplosions; left > 0 && !parts.empty(); --left) {
        parts[Random::Range(0, parts.Count())]->TutorialFadeOutParts();
        co_await Seconds{Random::Range(0.1f, 0.2f)};
    }
    // Reaches the parts that chance has left out. Those already hit are called again, so
    // TutorialFadeOutParts has to bear repeated calls.
    for (const Ref<PartsController>& part : parts) part->TutorialFadeOutParts();
}

Routine OpeningManager::OpeningPartsFadOut3(PartList parts) {
    for (const Ref<PartsController>& part : parts) {
        part->TutorialFadeOutParts();
        // Slower than the random explosions: four parts take between 1.2 and 2.4 seconds, as the
        // wait also follows the last one.
        co_await Seconds{Random::Range(0.3f, 0.6f)};
    }
    co_await Seconds{1};
    const Ref<SoundManager> sound = SoundManager::instance();
    sound->BgmSoundFadeOut();
    sound->feffRate = kUsualEffectVolume;
    while (sound->feffRate > 0) {  // The title screen turns the effects up again.
        // Falls by the length of a step in each step, so 0.6 is gone after about 0.6 seconds. The
        // max stops it at exactly 0, which ends the loop.
        sound->feffRate = std::max(sound->feffRate - FixedStep::kLength, 0.0f);
        co_await FixedStep{};
    }
}
