// A page of the ranking screen that tells what the best captains, the best guilds or the legends get.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class SubUIListReward;

class SubUIRankingReward : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtRewardTiip, txtRewardTitle;
    List<Ref<SubUIListReward>> arrSubUilistRewardRanking;
    Ref<Button> btnBack;

    // Without `back` the button keeps what it did before.
    void InitTopPlayerReward(Action back);
    void InitTopUnionReward(Action back);
    void InitDeathReward(Action back);
    FIELDS(txtRewardTiip, txtRewardTitle, arrSubUilistRewardRanking, btnBack)

private:
    struct Reward {
        std::string title, value;
    };
    void Fill(const char* titleKey, const std::string& tip, const List<Reward>& rewards, const Sprite* icon,
              Action back);
};
