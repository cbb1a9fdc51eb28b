// The player's colonies. One page tells what the selected colony produces and withstands; on the other the player sends
// interceptors from her hangar to guard it. She can also give it up.
#pragma once

#include "core/widgets/UIBase.h"

class Button;
class Image;
class Label;
class PartsController2DIcon;
class ScrollViewItem;
class UIMyColony;
struct ColonyItct;
struct ReqColonyOutput;
struct ReqMyColonyOutput;

class UIColonyPanel : public UIBase {
public:
    Ref<Rect> rectColonyIcon;
    Ref<Label> txtColonyName, txtDescript;
    Ref<Button> btnBack, btnDeploy, btnConfirm, btnCancel, btnGiveUp;
    List<Ref<UIMyColony>> arrMyColony;
    List<Ref<Button>> arrBtnMyColony;
    Ref<Object> objPageInfo, objPageItct;
    Ref<Image> imgIconPd;
    Ref<Label> txtValuePd, txtValueDp, txtValueHp;
    Ref<Label> txtColonyInfoCount, txtColonyDeployCount, txtGarageCount;
    // The patterns of three lists: the guard on both pages, and the hangar.
    Ref<ScrollViewItem> objListItctColonyInfo, objListItctColonyDeploy, objListItctGabage;

    Shared<ReqMyColonyOutput> colonyOutput;
    int selectConlonyId = 0, selectidx = 0;
    // Working copies of the guard and of the hangar. Taps change these until the player confirms.
    Shared<ColonyItct> colonyItct, strgItct;
    Shared<ColonyItct> arrTempColonyItct;  // The guard as the server knows it. These craft can't be taken back.
    List<Ref<PartsController2DIcon>> list2DParts;
    bool bFromShowMain = true;  // Opened from the home screen, not over the map.

    void Init();
    void SetMyColony(const ReqMyColonyOutput& output);
    void OnClickMyColony(int idx);
    void SetColonyItct(Shared<ColonyItct> arr_colony_itct);
    void RefreshScrollView();
    void SectBatchItct(int type);    // Sends one craft of that kind to the colony.
    void SectBatchedItct(int type);  // Takes one back.
    void OnDeploy() { ShowPage(objPageItct); }
    void OnConfirm();
    void OnGiveUp();
    void WithdrawColonyEnd(ReqColonyOutput& output);
    void OnBack();

    UIColonyPanel();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(rectColonyIcon, txtColonyName, txtDescript, btnBack, btnDeploy, btnConfirm, btnCancel, btnGiveUp,
           arrMyColony, objPageInfo, objPageItct, imgIconPd, txtValuePd, txtValueDp, txtValueHp, txtColonyInfoCount,
           txtColonyDeployCount, txtGarageCount, objListItctColonyInfo, objListItctColonyDeploy, objListItctGabage)

private:
    void ShowPage(const Ref<Object>& page);
    void ShowFacts(const UIMyColony& slot);
    void ShowPicture(const UIMyColony& slot);
    void FillCraftList(const Ref<ScrollViewItem>& pattern, ColonyItct& craft, void (UIColonyPanel::*tapped)(int));
    void SendGuard();
};
