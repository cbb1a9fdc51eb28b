// Ships that come and go, darkness over the screen, and what glows behind a raid.
#include "base/robots/ConstructToolParent.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/UIOption.h"
#include "core/animation/Fades.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/widgets/Graphic.h"
#include "game/GameManager.h"
#include "game/home/KivAD.h"
#include "missions/logbook/UILogBook.h"
#include "ship/PartsManager.h"
#include "social/ranking/UIRanking.h"

namespace {

// Fades the home ship and its companions, lays black over the screen, and grows or shrinks the
// effect behind a raid. Public methods stop rival routines where needed and start a coroutine that
// changes a value step by step. Ship fades gather their pictures first and then pass through
// SetAlpha, which also reaches the parts of the player's ship and their tool effects. Hiding by
// ShowMyShip is separate: it moves the ship far away instead of changing its alpha.
constexpr Vec3 kOutOfSight{0, 0, -10000};
constexpr float kShipFadeSeconds = 0.5f, kMapFadeSeconds = 0.25f;
constexpr float kBeforeReset = 0.1f;
constexpr float kRaidSize = 6, kRaidViewSize = 19;  // The latter is the camera's size for which the former is meant.

using Pictures = List<Ref<SpriteRenderer>>;

// Empty references are skipped, so callers may pass objects that don't exist. Inactive children
// are gathered too, so that they have the right alpha if they are switched on later.
Pictures Below(std::initializer_list<Ref<Object>> objects) {
    Pictures all;
    for (const Ref<Object>& from : objects) {
        if (!from) continue;
        const auto pictures = from->GetAllInChildren<SpriteRenderer>(Hidden::Include);
        // A coat of paint has an alpha of its own, which is none on an unpainted ship. It fades with its part.
        std::ranges::copy_if(pictures, std::back_inserter(all),
                             [](const auto& picture) { return !picture->object->tag.starts_with("coat_"); });
    }
    return all;
}

// The ship, and those that fly beside it.
Pictures WithCompany(GameManager& game) {
    // The Kiv object may be missing and then becomes an empty reference for Below, but the
    // construction ship is dereferenced unchecked and must exist.
    return Below(
        {game.kivAD ? game.kivAD->object : Ref<Object>(), game.PM()->objMyShip, game.constructionShip->object});
}

// The picture list limits only the first loop. Parts of the player's ship and their tool effects
// are set on every call, whichever pictures were passed. Pictures are checked again here because a
// fade holds its list over many steps.
void SetAlpha(GameManager& game, const Pictures& pictures, float alpha, float toolAlpha) {
    for (const Ref<SpriteRenderer>& picture : pictures)
        if (picture) picture->colour.a = alpha;
    for (PartsController& part : game.PM()->myShip->AllParts()) {
        part.partsAlphaVal = alpha;
        if (!part.constructToolParent) continue;
        for (const Ref<ParticleSystem>& effect : part.constructToolParent->GetEffect())
            effect->startColour.a = toolAlpha;
    }
}

// The list is gathered once, before the first step, and the coroutine keeps its own copy. Pictures
// added during the fade are not in it.
Routine CoFade(GameManager& game, Pictures pictures, float from, float to) {
    // Tool effects get half the alpha of the pictures: 0.25 when the ship is at 0.5.
    const auto show = [&](float alpha) { SetAlpha(game, pictures, alpha, alpha * 0.5f); };
    co_await FixedStep{};
    co_await CoTween(from, to, kShipFadeSeconds, show);
}

// The wormhole behind a raid lies in the middle of the view and fills it, wherever the map has taken the camera. It
// opens and closes in height only.
void SetRaidHeight(ParticleSystem& effect, float share) {
    // The camera is read on each call, so the effect follows it while it moves or zooms. At a
    // camera size of 38 the parent's scale is 38 / 19 = 2.
    const Ref<Camera> camera = Camera::Main();
    effect.object->Parent()->SetPosition({Vec2(camera->object->Position()), 0});
    effect.object->Parent()->SetLocalScale(camera->size / kRaidViewSize);
    effect.object->SetLocalScale({kRaidSize, kRaidSize * share, kRaidSize});
}

}  // namespace

void GameManager::ShowMyShip(bool bVisible) {
    const Ref<PartsManager> ships = PM();
    // A call that changes nothing ends here, so tools aren't opened or closed twice.
    if (std::exchange(ships->bShowMyShip, bVisible) == bVisible) return;
    if (ships->objMyShip) ships->objMyShip->SetPosition(bVisible ? Vec3(0) : kOutOfSight);
    SetColonyPdShipVisible(bVisible);
    for (PartsController& part : ships->myShip->AllParts()) {
        if (part.dataParts->is_in_cargo == 1) continue;
        if (!bVisible) part.CloseTool(true, false);
        else if (part.dataParts->IsBuildAndUpgrade()) part.ShowTool(false, true);
        else if (part.eState == EPartsState::repairing) part.ShowTool(false, false);
    }
    if (bVisible) return;
    // The member list is emptied before anything is destroyed, so it holds no reference to tools
    // that are gone.
    for (const Ref<ConstructToolParent>& tools : std::exchange(listConstructToolParent, {}))
        if (tools) tools->DestroyNow();
}

// Both directions write the same alphas, so either one must end before another begins.
void GameManager::StopShipFades() {
    StopRoutine(&GameManager::CoHideMyShipAndConstructionAndKiv);
    StopRoutine(&GameManager::CoShowMyShipAndConstructionAndKiv);
}

// The flag is set at once, but the coroutine may take it back: if none of the three panels is
// active one step later, alpha 1 is restored and the flag cleared.
void GameManager::HideMyShipAndConstructionAndKiv() {
    bHideMyShipAndConstructionAndKiv = true;
    StopShipFades();
    StartRoutine(&GameManager::CoHideMyShipAndConstructionAndKiv);
}

void GameManager::ShowMyShipAndConstructionAndKiv() {
    bHideMyShipAndConstructionAndKiv = false;
    StopShipFades();
    StartRoutine(&GameManager::CoShowMyShipAndConstructionAndKiv);
}

void GameManager::HideMyShip() { RestartRoutine(&GameManager::CoHideMyShip); }

void GameManager::FadeMyShip(bool in) { RestartRoutine(&GameManager::CoFadeMyShip, in); }

Routine GameManager::CoFadeMyShip(bool in) {
    const Pictures ships = Below({PM()->objMyShip, constructionShip->object});
    const auto show = [&](float alpha) { SetAlpha(*this, ships, alpha, alpha * 0.5f); };
    // Fading in runs from 0 to 1, fading out from 1 to 0.
    const float from = in ? 0.0f : 1.0f;
    co_await CoTween(from, 1 - from, kMapFadeSeconds, show);
}

void GameManager::SetMyShipAndKivAndConstructionShipAlpha(float alpha) {
    StopShipFades();
    RestartRoutine(&GameManager::CoSetMyShipAndKivAndConstructionShipAlpha, alpha);
}

Routine GameManager::CoHideMyShipAndConstructionAndKiv() {
    co_await FixedStep{};  // the panel that wants this is about to appear
    if (!uiOption->object->Active() && !uiRanking->object->Active() && !uiLogBook->object->Active())
        co_return SetMyShipAndKivAndConstructionShipAlpha(1);
    co_await CoFade(*this, WithCompany(*this), 1, 0);
}

Routine GameManager::CoShowMyShipAndConstructionAndKiv() { co_await CoFade(*this, WithCompany(*this), 0, 1); }

Routine GameManager::CoHideMyShip() {
    const Pictures ship = Below({PM()->objMyShip});
    co_await CoFade(*this, ship, 1, 0);
}

// The flag changes together with the alpha, after the wait: 1 clears it, 0.5 sets it. Tool effects
// get the full alpha here, not half.
Routine GameManager::CoSetMyShipAndKivAndConstructionShipAlpha(float alpha) {
    co_await Seconds{kBeforeReset};
    bHideMyShipAndConstructionAndKiv = alpha < 1;
    SetAlpha(*this, WithCompany(*this), alpha, alpha);
}

void GameManager::FadeInBlackSprite(float sec) {
    imgBlackSprite->object->SetActive(true);
    // Cleared before the first tween step, so a colour left by an earlier fade doesn't show.
    imgBlackSprite->colour = Colour::Black.WithAlpha(0);
    StartRoutine(&GameManager::BlackFadeIn, sec);
}

void GameManager::FadeOutBlackSprite(float sec) {
    imgBlackSprite->object->SetActive(true);
    imgBlackSprite->colour = Colour::Black;
    StartRoutine(&GameManager::BlackFadeOut, sec);
}

// The picture stays active and black at the end; BlackFadeOut is what switches it off.
Routine GameManager::BlackFadeIn(float sec) {
    return CoTween(0, 1, sec, [this](float alpha) { imgBlackSprite->colour = Colour::Black.WithAlpha(alpha); });
}

Routine GameManager::BlackFadeOut(float sec) {
    const auto show = [this](float alpha) { imgBlackSprite->colour = Colour::Black.WithAlpha(alpha); };
    co_await CoTween(1, 0, sec, show);
    imgBlackSprite->object->SetActive(false);
}

void GameManager::PlayRaidBgEffect() {
    effRaidParticle->object->Parent()->SetLocalAngles(Vec3(0));
    // Flattened before it is activated, so the effect doesn't appear at its former height.
    effRaidParticle->object->SetLocalScale({1, 0, 1});
    effRaidParticle->object->SetActive(true);
    StopRoutine(&GameManager::CoStopRaidBgEffect);  // It would hide the effect at its end.
    StartRoutine(&GameManager::CoPlayRaidBgEffect);
}

void GameManager::StopRaidBgEffect() {
    // Growth must end first, or both routines would set the height in turn.
    StopRoutine(&GameManager::CoPlayRaidBgEffect);
    RestartRoutine(&GameManager::CoStopRaidBgEffect);
}

Routine GameManager::CoPlayRaidBgEffect() {
    for (float time = 0; time <= 1; time += FixedStep::kLength) {
        SetRaidHeight(*effRaidParticle, time);
        co_await FixedStep{};
    }
    // The steps may not land exactly on 1, so the full height is set explicitly.
    SetRaidHeight(*effRaidParticle, 1);
}

// It may not have grown to its full height yet.
Routine GameManager::CoStopRaidBgEffect() {
    // The share is recovered from the current height: 3 of 6 gives 0.5, so closing takes half as
    // long as from full height. At height 0 the loop is skipped and the effect is just switched
    // off.
    for (float share = effRaidParticle->object->LocalScale().y / kRaidSize; share > 0; share -= FixedStep::kLength) {
        SetRaidHeight(*effRaidParticle, share);
        co_await FixedStep{};
    }
    SetRaidHeight(*effRaidParticle, 0);
    effRaidParticle->object->SetActive(false);
}
