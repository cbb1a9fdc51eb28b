// The offer to watch an advert. It rolls what the advert will pay and leaves that in PublicVar for the claim. Below it
// stand the rewards for 5, 10, 15 and 20 adverts in a day.
#pragma once

#include "popups/QuestionPopup.h"

class ListAdAccRwd;
struct DoEventGotRewardOutput;

class ADAbleRwdPopup : public QuestionPopup {
public:
    Ref<Label> txtyougot, txtFood, txtIron, txtCore, txtUra, txtItemC, txtRwdCount;
    Ref<Image> imgRwdIcon, imgProgress;
    List<Ref<ListAdAccRwd>> arrListAdAccRwd;

    // The cross and the back key count as `no`.
    void SetAbleRwdPopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                         const std::string& strNo, BasePopupDel ok, BasePopupDel no);
    // `day`: the number of adverts that the reward is for.
    void OnClickAccRwd(int day, int item_id, int item_num, Ref<ListAdAccRwd> listItem);

    FIELDS(txtyougot, txtFood, txtIron, txtCore, txtUra, txtItemC, txtRwdCount, imgRwdIcon, imgProgress,
           arrListAdAccRwd)

    // Nothing calls these at present.
    void InitLocal();

private:
    void RollReward();
    void ShowAccumulated();
    void BeginDraw();
};
