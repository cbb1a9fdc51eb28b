// The guild's raid: its waves at the left, the boss of the chosen one in the middle, those who have fought it at the
// right. One button challenges the boss, or collects the reward once it has fallen.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/replies/GuildReplies.h"

class ScrollViewGuildBattleBuff;
class ScrollViewGuildBattlePerson;
class ScrollViewGuildBattleWave;
class ScrollViewInventoryItem;
class UIRaidSummarySituation;

class SubUIGuildBattle : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Object> objLeft, objName, objCenter, objRight, objLoading;
    // Waves
    Ref<ScrollViewGuildBattleWave> objScrollBattleWave;  // the pattern of their cells
    Ref<ScrollView> scrollBattleWave;
    Ref<Label> txtWave, txtPerson, txtResetTime;
    // The boss
    Ref<Label> txtRaidName, txtHp, txtRaidPoint;
    Ref<Image> imgRaidEmblem, imgHp, imgDestroyed;  // the parent of imgHp is the frame of the bar
    // Those who fought
    Ref<ScrollViewGuildBattlePerson> objScrollBattlePerson;  // the pattern of their cells
    Ref<ScrollView> scrollBattlePerson;
    Ref<Label> txtNoUser;
    OptionalRef<UIRaidSummarySituation> uiSituation;  // lies over the whole screen, which binds it
    // What the player can do
    Ref<Button> btnFunc, btnRef;
    Ref<Label> txtCollect, txtCount, txtResetTiket;
    Ref<Image> imgCollect;  // a lock

    SubUIGuildBattle();
    void Init();
    // Loads a wave. Without one (0) the page begins anew, at the wave that the guild is fighting.
    void Reset(int id_wave);
    Ref<ScrollViewGuildBattleWave> GetRaidWaveScrollView(int id_wave) const;
    // Adds rewards to what the player owns, and shows them.
    void GetRwdAndShowPop(const List<Shared<NxRaidRwd>>& rewards);
    FIELDS(objLeft, objName, objCenter, objRight, objLoading, objScrollBattleWave, scrollBattleWave, txtWave, txtPerson,
           txtResetTime, txtRaidName, txtHp, txtRaidPoint, imgRaidEmblem, imgHp, imgDestroyed, objScrollBattlePerson,
           scrollBattlePerson, txtNoUser, uiSituation, btnFunc, btnRef, txtCollect, txtCount, txtResetTiket, imgCollect)

private:
    List<Ref<ScrollViewGuildBattleWave>> listWave;
    List<Ref<ScrollViewGuildBattleBuff>> listBuff;
    List<Ref<ScrollViewInventoryItem>> listRwd;
    int lastWave = 0;  // the highest that the guild was seen to have reached
    int loads = 0;     // only the answer to the last one is shown

    void ShowSections(bool shown);
    void RecievedRaidInfo(ReqRaidOutput& op, bool forcedMove);
    void CreateLeftList(const ReqRaidOutput& op, bool forcedMove);
    void SetContents(const Shared<NxRaidInfo>& info);
    void CreateRightList(const NxRaidInfo& info);
    void SetBtnState(const Shared<NxRaidInfo>& info, const Shared<NxRaidTicket>& ticket);
    void SetTicket(const NxRaidTicket& ticket);
    void SetResetTicket();
    void ScrollBattleWaveVerticalPosition();
    void ScrollBattlePersonVerticalPosition() { scrollBattlePerson->SetPosition({0, 1}); }
    void Challenge(const Shared<NxRaidInfo>& info, const Shared<NxRaidTicket>& ticket);
    void Collect(int id_wave, const Shared<NxRaidTicket>& ticket);
    void OpenSummary(const NxRaidRank& member);
};
