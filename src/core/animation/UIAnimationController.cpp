/*
 * Plays queued clips in sequence. AddAnimation fills the queue, then one of the Play methods notes
 * whether a panel opens or closes and starts the first clip. The player reports each end to
 * ClipEnded, which has FinishPopAnimation run that clip's action and then starts the next one.
 * When nothing is queued any more, the end action runs and the game manager hears of the opened or
 * closed panel. The CB methods stand apart from the queue: clips call them for sounds and for
 * steps of the battle result and the pick game.
 */
#include "core/animation/UIAnimationController.h"

#include "battle/BattleManager.h"
#include "battle/screens/UIBattleResult.h"
#include "boot/sound/SoundManager.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/objects/World.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/universe/UIUniverse.h"
#include "market/picks/SubUIBPPick.h"
#include "market/picks/UIBlueprintPickGame.h"

template struct Registered<UIAnimationController>;

namespace {

Ref<UIBlueprintPickGame> PickGame() { return GameManager::instance()->uiBlueprintPickGame; }

// BattleWon uses the battle manager without a test, so its callers ask this first.
bool InBattle() { return PublicFunc::instance()->bBattleIng && BattleManager::instance(); }
bool BattleWon() { return BattleManager::instance()->bWin; }

// The drum roll of the pick game is meant to be the loudest of all.
constexpr float kGachaVolume = 5;

}  // namespace

void UIAnimationController::OnCreate() {
    if (!uianimation) uianimation = object->Get<ClipPlayer>();
    if (!uianimation) uianimation = object->Add<ClipPlayer>();
    if (uianimation->clips.empty()) uianimation->clips = "Panels Pick";
    uianimation->onEnd = [this](const std::string& clip) { ClipEnded(clip); };
    if (const Ref<Object> panels = object->Find("UIPanel"))
        for (const Ref<Object>& panel : panels->Children())
            if (!panel->Get<CanvasGroup>()) panel->Add<CanvasGroup>();
    // Whatever was queued before creation is dropped here, so sequences have to be built
    // afterwards.
    listanim.clear();
    listClipAction.clear();
}

// The canvas is switched off while a video fills the screen. What it was playing then begins again, so that panels
// don't stay half open.
void UIAnimationController::OnEnable() {
    for (const std::string& clip : running) uianimation->PlayBeside(clip);
}

// A clip's end is reported before the next one starts. And only one that was queued before that report follows: the end
// of a sequence may begin another, which starts its own first clip.
void UIAnimationController::ClipEnded(const std::string& clip) {
    // The same clip can stand in running twice, and erase takes out all its entries at once. One
    // pass for each entry keeps the actions in step: two entries, two actions.
    for (auto ended = std::erase(running, clip); ended > 0; --ended) {
        const bool more = !listanim.empty();
        World::Guard(this, [&] { FinishPopAnimation(); });
        if (more) NextAnimationCallBack();
    }
}

// An empty action is stored too, as the two lists are matched by order alone. A name leaves
// listanim when its clip starts, an action leaves listClipAction when a clip ends: with two clips
// queued and the first one running, they hold 1 and 2 entries.
void UIAnimationController::AddAnimation(EUiAnimation clip, Action ended) {
    listanim.push_back(NameOf(clip));
    listClipAction.push_back(std::move(ended));
}

void UIAnimationController::PlayOpenAnimation() {
    bOpenAnimation = true;
    bCloseAnimation = false;
    NextAnimationCallBack();
}

void UIAnimationController::PlayCloseAnimation() {
    bOpenAnimation = false;
    bCloseAnimation = true;
    NextAnimationCallBack();
}

void UIAnimationController::NextAnimationCallBack() {
    if (listanim.empty()) return;
    // Renewed with each clip, and let go in FinishPopAnimation once the queue is empty.
    panelsMove = GameManager::instance()->bChangeUIAnimation.Hold();
    RTLOG::CLOGN("[", listanim.size(), "] Play Animation ", listanim.front());
    const std::string clip = listanim.front();
    listanim.erase(listanim.begin());
    // Noted before the clip is played, so that ClipEnded finds it however soon the end is
    // reported.
    running.push_back(clip);
    if (uianimation->Playing()) uianimation->PlayBeside(clip);
    else uianimation->Play(clip);
}

// The clip that ended has left listanim long ago, so an empty list marks the end of the sequence.
// With three clips that run one at a time, the list holds 2, 1 and 0 names at their ends.
void UIAnimationController::FinishPopAnimation() {
    if (listanim.empty()) {
        const Ref<GameManager> game = GameManager::instance();
        // Let go before the end action: a sequence begun there takes a hold of its own, which a
        // later reset would drop.
        panelsMove.reset();
        // An end action may queue the next sequence, whose marks must not be lost.
        const Action ended = std::exchange(endAction, {});
        const bool opened = std::exchange(bOpenAnimation, false), closed = std::exchange(bCloseAnimation, false);
        if (ended) ended();
        if (opened) game->ContinuePanel();
        if (closed) game->ClosePanel();
    }
    if (listClipAction.empty()) return;
    // The last clip's own action runs after the end action and the panel calls. Clips queued by
    // those add their actions behind it, so the front is still the right one. It is taken out
    // before it runs, because it may call AddAnimation and change the list.
    const Action ended = std::move(listClipAction.front());
    listClipAction.erase(listClipAction.begin());
    if (ended) ended();
}

void UIAnimationController::OpenUniverseCallBack() { GameManager::instance()->uiUniverse->StartMoveToSector(); }

void UIAnimationController::CBBattleResultLine() {
    if (!InBattle()) return;
    const Ref<SoundManager> sound = SoundManager::instance();
    if (!BattleWon()) return sound->PlaySoundLoseLine();
    sound->PlaySoundWinBgm();
    sound->PlaySoundWinLine();
}

void UIAnimationController::CBBattleResultDamage() { SoundManager::instance()->PlaySoundDamage(); }

void UIAnimationController::CBBattleResultWinOrLose() {
    if (!InBattle()) return;
    if (BattleWon()) SoundManager::instance()->PlaySoundWin();
    else SoundManager::instance()->PlaySoundLose();
}

void UIAnimationController::CBBattleResultMoney() {
    if (InBattle() && BattleWon()) SoundManager::instance()->PlaySoundWinMoney();
}

void UIAnimationController::CBBattleAddBonus() {
    const Ref<BattleManager> battle = BattleManager::instance();
    // The routine is started on the result screen, not on this controller.
    if (battle) battle->uiBattleResult->StartRoutine(&UIBattleResult::BonusAnimaition);
}

void UIAnimationController::CBEndPickAnim() { PickGame()->EndAnimation(); }

void UIAnimationController::CBEndpickAnim11() {
    PickGame()->EndAnimation();
    PickGame()->OnBg();
}

void UIAnimationController::CBChangePickBP() { PickGame()->ChangeBpIcon(); }

// Chooses bppick_ghacha until bSetItem is set, and then one of the two selection clips. The choice
// is played past the queue and is not noted in running, so its end alone sets off no queued
// action.
void UIAnimationController::CBGachaAnim() {
    const Ref<UIBlueprintPickGame> game = PickGame();
    const EUiAnimation next = !game->bSetItem      ? EUiAnimation::bppick_ghacha
                              : game->bUseBpPick11 ? EUiAnimation::bppick_select2
                                                   : EUiAnimation::bppick_select;
    uianimation->PlayBeside(NameOf(next));  // the clip that calls this has yet to end
    game->ChangeBpIcon();
}

void UIAnimationController::CBSetPickBP() { PickGame()->SetBpIcon(); }

void UIAnimationController::CBBPPickSoundPlay() {
    SoundManager::instance()->PlayEffSound("Event_Gacha", kGachaVolume, false);
}

void UIAnimationController::CBChangeGachaShow(const Sprite* picture) { PickGame()->subUIBPPick->ShowMask(picture); }

void UIAnimationController::CBEnd11GachaOpenAnimation() { PickGame()->subUIBPPick->bEndGacha11OpenAnimation = true; }
