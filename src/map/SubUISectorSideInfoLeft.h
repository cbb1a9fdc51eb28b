// The left side of the map's target view: what a win or a loss brings. It also writes the target into the title bar.
#pragma once

#include "engine/widgets/Label.h"
#include "map/TargetInfo.h"

class SubUISectorSideInfoLeft : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtPoints, txtWhenVictory, txtWhenDefeat, txtVictoryScore, txtDefeatScroe;
    Ref<Label> txtExpectationReward, txtFoodReward, txtIronReward;
    Ref<Label> txtSystemMsg;  // Says that small ships give no medals.
    Ref<Object> objVictoryScore, objDefeatScore, objReward;
    Ref<Object> objPlate;  // Behind all of it; hidden when there is nothing to say.

    void InitLocalizing();
    void SetLeftInfo(const TargetInfo& target);
    FIELDS(txtPoints, txtWhenVictory, txtWhenDefeat, txtVictoryScore, txtDefeatScroe, txtExpectationReward,
           txtFoodReward, txtIronReward, txtSystemMsg, objVictoryScore, objDefeatScore, objReward, objPlate)

private:
    void ShowRewards(const TargetInfo& target, bool withBonus);
};
