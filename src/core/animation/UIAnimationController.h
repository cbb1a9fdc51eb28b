// The queue of clips by which panels open and close on the game screen's canvas. One clip hides the home side, the next
// shows the panel, and so on. After the last one the game controller hears that its top panel has opened or closed.
// It brings a ClipPlayer along that knows these clips, and panels below "UIPanel" get what it takes to fade them.
#pragma once

#include "core/Action.h"
#include "core/HeldFlag.h"
#include "core/animation/EUiAnimation.h"
#include "engine/objects/Component.h"

class ClipPlayer;
class Sprite;

class UIAnimationController : public Component {
public:
    OptionalRef<ClipPlayer> uianimation;  // its own object's, unless bound
    std::vector<std::string> listanim;    // queued clips that have not started
    std::vector<Action> listClipAction;   // one for each queued clip, run as they end
    bool bOpenAnimation = false, bCloseAnimation = false;
    Action endAction;  // once, when the last clip has ended

    void AddAnimation(EUiAnimation clip, Action ended = {});
    void SetEndAction(Action action) { endAction = std::move(action); }
    void PlayOpenAnimation();
    void PlayCloseAnimation();
    // For a sequence that neither opens nor closes a panel.
    void PlayAnimation() { NextAnimationCallBack(); }

    // The next queued clip starts, beside those that still run; a clip has ended.
    void NextAnimationCallBack();
    void FinishPopAnimation();

    // Called by a few special clips
    void OpenUniverseCallBack();
    void CBBattleResultLine();
    void CBBattleResultDamage();
    void CBBattleResultWinOrLose();
    void CBBattleResultMoney();
    void CBBattleAddBonus();
    void CBEndPickAnim();
    void CBEndpickAnim11();
    void CBChangePickBP();
    void CBGachaAnim();
    void CBSetPickBP();
    void CBBPPickSoundPlay();
    void CBChangeGachaShow(const Sprite* picture);
    void CBEnd11GachaOpenAnimation();

    void OnCreate() override;
    void OnEnable() override;
    FIELDS(uianimation)
    OPERATIONS(NextAnimationCallBack, FinishPopAnimation, OpenUniverseCallBack, CBBattleResultLine,
               CBBattleResultDamage, CBBattleResultWinOrLose, CBBattleResultMoney, CBBattleAddBonus,
               CBLevelupPopEndOpenAnimation, CBLevelupPopEndCloseAnimation, CBEndPickAnim, CBEndpickAnim11,
               CBChangePickBP, CBGachaAnim, CBSetPickBP, CBBPPickSoundPlay, CBChangeGachaShow,
               CBEnd11GachaOpenAnimation)

    // Nothing calls these at present.

    // For whoever works on the clip "testani1": while anything plays, it jumps to its next whole second.
    void MoveAnimationFrame(int frame);
    void CBLevelupPopEndOpenAnimation();
    void CBLevelupPopEndCloseAnimation();

private:
    std::vector<std::string> running;  // clips of the queue that have started
    HoldOfFlag panelsMove;             // from the first clip to the end of the last one
    void ClipEnded(const std::string& clip);
};
