// A row of the wanted list: the bounty for all outlaws brought in, the outlaw who is next, or one who comes later.
#pragma once

#include "engine/widgets/Widgets.h"

struct DoArrestGetMissionOutput;
struct LUTArrest;
struct ReqArrestListOutput;

class ScrollViewWanted : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtReward, txtRewardAmount, txtRewardItemCount, txtCollectReward;
    Ref<Object> objResReward, objItemReward;
    Ref<Image> imgResIcon, imgItemIcon;
    Ref<Button> btnFuncion;
    // The bounty
    OptionalRef<Label> txtTotlaCount, txtCount, txtProgressCount;
    OptionalRef<Image> imgProgress;
    // An outlaw
    OptionalRef<Label> txtAKA, txtNpcName, txtSectorName;
    OptionalRef<Object> rectShip;
    OptionalRef<Object> objUnknown;  // stands in for the ship of a later outlaw

    // The rows change the list in place when the server has agreed to something.
    void SetItem1st(Shared<ReqArrestListOutput> list);
    void SetItem2nd(Shared<ReqArrestListOutput> list);
    void SetItem3rd(const LUTArrest& outlaw);
    void SetBtnUse(bool use) { btnFuncion->interactable = use; }
    void OnHunt(Shared<ReqArrestListOutput> list);
    void OnCollect(Shared<ReqArrestListOutput> list);
    static bool GetAbleHunt(const Shared<ReqArrestListOutput>& list);

    FIELDS(txtReward, txtRewardAmount, txtRewardItemCount, txtCollectReward, objResReward, objItemReward, imgResIcon,
           imgItemIcon, btnFuncion, txtTotlaCount, txtCount, txtProgressCount, imgProgress, txtAKA, txtNpcName,
           txtSectorName, rectShip, objUnknown)

private:
    using Amounts = std::array<int64_t, 4>;  // food, iron, core and uranium

    // The item, or else the first resource of which there is any.
    void ShowReward(int id_lut_item, int count, const Amounts& resources);
    void ShowShip(const ReqArrestListOutput& list);
    void ShowHuntButton(Shared<ReqArrestListOutput> list);
};
