// The ranking screen: all captains, those of the player's league, the guilds and the legend ships. All four tabs share
// one list page; the league table, the rewards and a guild's card take its place for a while.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class SubUIGuildInfo;
class SubUIRankingLeague;
class SubUIRankingRanking;
class SubUIRankingReward;
class UIButton;

class UIRanking : public UIBase {
public:
    static constexpr bool kOnCanvas = true;
    enum ETab { eRanking, eLeagueRanking, eUnion, eDeath, eLeague, eReward };  // The last two have no tab.
    enum class EList { Loading, Shown, Failed };

    Ref<Button> btnBack;
    List<Ref<UIButton>> btnsRadioTap;
    List<Ref<Label>> txtRadioTap;
    Ref<SubUIRankingRanking> subUiRanking;
    Ref<SubUIRankingLeague> subUiLeague;
    Ref<SubUIRankingReward> subUiRewardLeague, subUiRewardUnion, subUiRewardDeath;
    Ref<SubUIGuildInfo> subUIGuildInfo;
    Ref<Object> objScrollList, uiLoading, objFailed;  // one of them is shown
    List<Ref<Object>> arrObjLeft;                     // what stands beside the list, by tab
    Ref<Object> objTopNormar, objTopDeath;            // the headings of the list's columns
    Ref<Object> objLeagueRwd, objUnionRwd, objDeathRwd;
    Ref<Button> btnInfoLeague, btnLeagueRwd, btnUnionRwd, btnDeathRwd, btnUnionInfoBack, btnLeagueInfoBack, btnRetry;
    int curTab = -1;
    bool bFromShowMain = false;  // it lies over the home screen, not over the sector map

    void Init();
    void InitLocal();
    // Before it opens. Who is in no league gets the guilds.
    void ResetRanking(int tab);
    void OnRadioButton(int tab);
    void ShowList(EList state);

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    // The panel makes way for somebody's ship, and comes back.
    void ShowLegendShipAnimation(Action shown);
    void HideLegendShipAnimation(Action hidden);

    void GetGuildInfo(int id_guild);
    void OpenLeagueRwd();
    void OpenUnionRwd();
    void OpenDeathRwd();
    void ResetLeague();
    void ResetUnion();
    void ResetDeath();
    void CloseLeague();
    void CloseGuild();
    void CloseRewardLeague();

    FIELDS(btnBack, btnsRadioTap, txtRadioTap, subUiRanking, subUiLeague, subUiRewardLeague, subUiRewardUnion,
           subUiRewardDeath, subUIGuildInfo, objScrollList, uiLoading, objFailed, arrObjLeft, objTopNormar, objTopDeath,
           objLeagueRwd, objUnionRwd, objDeathRwd, btnInfoLeague, btnLeagueRwd, btnUnionRwd, btnDeathRwd,
           btnUnionInfoBack, btnLeagueInfoBack, btnRetry)

    // Nothing calls these at present.
    void CloseRewardUnion() { CloseRewardLeague(); }
    void CloseRewardDeath() { CloseRewardLeague(); }

private:
    int guildOfList = 0, medalsOfList = 0;  // the player's own when the list was asked for

    bool ListStillHolds() const;
    void AskForList();
    void OpenLeague();
    void ShowRewards(Object& page, Object& heading, bool shown);
    void ExplainLeagueOnce();
};
