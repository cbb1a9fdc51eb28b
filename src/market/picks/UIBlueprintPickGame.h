// The show of a random draw. A jar shakes and possible prizes flicker above it until the server has answered; then the
// prize comes out, or several cards that the player turns over. Its clips (assets/Clips/Pick.xml) lead it.
//
// Whoever opens it (GameManager::ShowBluePlrintPick, ShowItemPick) owes it either SetPickItem or CancelPick.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class SubUIBPPick;

class UIBlueprintPickGame : public UIBase {
public:
    Ref<Button> btnExit;  // fills the screen behind everything else
    Ref<Label> txtTitle, txtCount;
    Ref<Image> imgJar, imgBluePrint, imgSlotBg;
    const Sprite *spSlotBp = nullptr, *spSlotItem = nullptr, *spBg = nullptr;
    Ref<SubUIBPPick> subUIBPPick;

    bool bAnimate = false;  // it can't be closed yet
    bool bSetItem = false;  // the result has come
    bool bUseBpPick11 = false;
    bool bFromMail = false;  // it lies over a panel that stays as it is
    int reward_id = 0, reward_count = 0;
    List<int> listAbleItem;  // what flickers

    void Init();
    void ReadyReward(const Sprite* spjar, bool mail, const List<int>& list);
    // Opens it as soon as no other panel is on its way.
    void Open();
    void SetPickItem(const List<int>& arr_item);
    void SetPickItem(int reward_bp, int count);
    void SetPickItem(int reward_bp);
    // No result will come: the jar stops and the screen closes.
    void CancelPick();
    // Runs once, when it has closed the next time.
    void WhenClosed(Action closed) { whenClosed = std::move(closed); }

    // Called by its clips
    void ChangeBpIcon();
    void SetBpIcon();
    void EndAnimation() { bAnimate = false; }

    void OnBg();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void ClosePopMultiAnimation(Action action);

    FIELDS(btnExit, txtTitle, txtCount, imgJar, imgBluePrint, imgSlotBg, spSlotBp, spSlotItem, spBg, subUIBPPick)
    OPERATIONS(OnBg)

    // Nothing calls these at present.
    void InitLocalizing() {}  // its fixed labels are text keys
    bool IsGetPickItem() const { return bSetItem; }
    bool IsBPPick11() const { return bUseBpPick11; }

private:
    Action whenClosed;

    void Close(EUiAnimation clip, Action action);
    Routine CoOpen();
    Routine CoCancel();
};
