/*
 * Plays a draw from the shaking jar to the prize and back. ReadyReward resets the state and must
 * come first; Open shows the screen, and SetPickItem or CancelPick settles the draw. While
 * bAnimate is set, a tap on the background does nothing. Both closing methods end in Close, which
 * chooses the clips by where the screen was opened.
 */
#include "market/picks/UIBlueprintPickGame.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "engine/basics/Random.h"
#include "engine/templates/ClipPlayer.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/UIBlackMarketPanel.h"
#include "market/picks/SubUIBPPick.h"
#include "net/WWWServer.h"

template struct Registered<UIBlueprintPickGame>;

static constexpr Colour kDarknessOverMail{0, 0, 0, 0.8f};

void UIBlueprintPickGame::Init() {
    Utills::AddButtonEvent(btnExit, [this] { OnBg(); });
}

void UIBlueprintPickGame::ReadyReward(const Sprite* spjar, bool mail, const List<int>& list) {
    Init();
    imgJar->sprite = spjar;
    txtCount->text.clear();
    listAbleItem = list;
    bFromMail = mail;
    bSetItem = bUseBpPick11 = false;
    bAnimate = true;

    Image& background = *btnExit->object->Get<Image>();
    // Over the mail there is no picture, only black at 80 percent, so that the panel beneath still
    // shows through.
    background.sprite = mail ? nullptr : spBg;
    background.colour = mail ? kDarknessOverMail : Colour::White;
    subUIBPPick->InitBpSet();
    subUIBPPick->object->SetActive(false);
    ChangeBpIcon();
}

// The game controller runs this routine and the next, since the screen is still hidden when they begin.
void UIBlueprintPickGame::Open() { GM()->StartRoutine(CoOpen()); }

Routine UIBlueprintPickGame::CoOpen() {
    while (GM()->bChangeUIAnimation) co_await NextFrame{};
    // If a cancel got through during the wait, bAnimate is already off and the screen isn't shown
    // at all.
    if (bAnimate) GM()->ShowPanel(object);
}

void UIBlueprintPickGame::CancelPick() { GM()->StartRoutine(CoCancel()); }

Routine UIBlueprintPickGame::CoCancel() {
    while (GM()->bChangeUIAnimation) co_await NextFrame{};
    EndAnimation();
    // With the screen not shown, or another panel over it, clearing bAnimate is all that a cancel
    // does.
    if (!GM()->IsOnTop(this)) co_return;
    Queue().uianimation->Stop(NameOf(EUiAnimation::bppick_ghacha));
    // Not by the back key, which would close the message of the refusal instead.
    ClosePopAnimation({});
}

void UIBlueprintPickGame::SetPickItem(const List<int>& arr_item) {
    if (arr_item.empty()) return CancelPick();
    // One item comes out of the jar alone, two or more go to the cards. The first item fills the
    // slot either way.
    bUseBpPick11 = arr_item.size() > 1;
    if (bUseBpPick11) subUIBPPick->SetItem(arr_item);
    SetPickItem(arr_item.front());
}

void UIBlueprintPickGame::SetPickItem(int reward_bp, int count) {
    reward_count = count;
    SetPickItem(reward_bp);
}

void UIBlueprintPickGame::SetPickItem(int reward_bp) {
    if (const Shared<LUTItem> row = WWWS()->GetLUTItem(reward_bp))
        imgSlotBg->sprite = row->is_bp > 0 ? spSlotBp : spSlotItem;
    txtTitle->text = Goods::NameOf(reward_bp);
    reward_id = reward_bp;
    bSetItem = true;
}

void UIBlueprintPickGame::ChangeBpIcon() {
    if (listAbleItem.empty()) return;
    imgBluePrint->sprite = RESM()->GetItemIcon(listAbleItem[Random::Range(0, listAbleItem.Count())]);
}

void UIBlueprintPickGame::SetBpIcon() {
    imgBluePrint->sprite = RESM()->GetItemIcon(reward_id);
    // Only the overload with a count sets reward_count, and Close puts it back to 0, so a prize
    // without a count shows none.
    txtCount->text = reward_count >= 1 ? Concat("x", reward_count) : "";
}

void UIBlueprintPickGame::OnBg() {
    if (!bAnimate) GM()->OnBack();
}

void UIBlueprintPickGame::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // Opened from the mail, the home view isn't hidden, so Close has nothing to bring back there
    // unless the market is open.
    if (!bFromMail) Queue().AddAnimation(EUiAnimation::main_hide);
    PlayOpening({EUiAnimation::bppick_ready});
}

void UIBlueprintPickGame::ClosePopAnimation(Action action) { Close(EUiAnimation::bppick_hide, std::move(action)); }

void UIBlueprintPickGame::ClosePopMultiAnimation(Action action) {
    Close(EUiAnimation::bppick_hide2, std::move(action));
}

// What the opening took away comes back: the title and the stocks over a panel, or the whole home view.
void UIBlueprintPickGame::Close(EUiAnimation clip, Action action) {
    const Ref<GameManager> game = GM();
    btnExit->RemoveHandlers();
    reward_count = 0;
    if (!action) action = IfAlive(game.Get(), &GameManager::SettingUI);
    // Emptying whenClosed here, before the callback runs, makes it serve one closing only; what is
    // registered while the callback runs waits for the next one.
    closeCallback = [action, closed = std::exchange(whenClosed, {})] {
        action();
        if (closed) closed();
    };

    const bool overMarket = game->IsOpen(game->uiBlackMarket);
    if (overMarket) game->uiBlackMarket->PickEnd();
    // Behind a single prize the market's bars are back before the stage fades; the cards go first.
    if (overMarket && clip == EUiAnimation::bppick_hide) PlayClosing({EUiAnimation::main_show_bppick, clip});
    else if (bFromMail && !overMarket) PlayClosing({clip});
    else PlayClosing({clip, game->m_uistack.size() > 1 ? EUiAnimation::main_show_bppick : EUiAnimation::main_show});
}
