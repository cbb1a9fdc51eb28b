// The report of a raid on the result screen: what is left of the boss, how much of it the player has taken in all her
// battles, and her rank in the guild.
#pragma once

#include <array>

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class UIBattleResultRaid : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtTitle, txtYouRank, txtName, txtHp, txtSp, txtDps, txtPercent, txtRank;
    Ref<Image> imgMark, imgHp, imgSp, imgDp, imgDestroyed, imgSituation;
    Ref<CanvasGroup> canvasbar;

    std::array<float, 3> arrVar{};  // where the three bars end
    float rankVar = 0;              // the percentage that is counted up to
    int toRank = 0;

    void Init();
    void SetResult(int kind, int lv, const std::string& shipname, int hp, int sp, int dps, float maxhp, float maxsp,
                   float maxdps, int rank, float damaged);
    static std::string GetRrank(int rank);
    FIELDS(txtTitle, txtYouRank, txtName, txtHp, txtSp, txtDps, txtPercent, txtRank, imgMark, imgHp, imgSp, imgDp,
           imgDestroyed, imgSituation, canvasbar)

private:
    Routine CoReport(int hp);
    void Tween(float from, float to, float seconds, std::function<void(float)> set);
};
