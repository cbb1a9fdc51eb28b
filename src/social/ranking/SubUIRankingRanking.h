// The list of the ranking screen. It fetches ten entries at a time, more when it is pulled past its end, and shows in a
// row of its own where the player or her guild stands.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class ScrollViewLoading;
class ScrollViewRanking;
class UIRanking;
struct BattleLogShipOutput;
struct LegendaryDeath;
struct NxGuildInfo;
struct NxHomeData;
struct NxRank;
struct RankOutput;
struct ReqGuildRankingOutput;

class SubUIRankingRanking : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Object> objList;  // all but what stands at the left
    Ref<ScrollView> rectScrollView;
    Ref<Object> objEmpty;
    Ref<ScrollViewRanking> scrollItem;
    Ref<ScrollViewLoading> scrollLoadingItem;
    List<Ref<ScrollViewRanking>> listScrollRank;

    // The player's own row
    Ref<Object> objBottomInfo, objGuild, objLeague;
    Ref<Label> txtBottomInfo, txtMyRangking, txtChangeMyRangking, txtMyName, txtMyMedal;
    Ref<Image> imgArrow, imgFlag, imgGuildEmblem, imgBottomMedal, imgEmblem2, imgBadge2, imgLeague, imgLeagueLv;
    const Sprite *spLeagueMedal = nullptr, *spUnionMedal = nullptr;

    // Beside the list
    Ref<Image> imgEmblem, imgBadge;
    Ref<Label> txtLeagueName, txtLeagueScore, txtFood, txtIron;
    Ref<Label> txtSeasonTime, txtRemindTop, txtRemindMy, txtRemindUnion;

    void OnStart() override;
    // Begins anew with the first page of a tab.
    void ReqRank(int is_total_rank);
    // These two follow a change of the language.
    void InitItem();
    void LocalizingScrollView();

    void SetItem(const Shared<NxHomeData>& home, int rank);  // -1: not known yet
    // How far the player has risen or fallen since she first looked today.
    void SetDiffRank(int tier, int rank);
    void CheckMyGuild(int rank, int points);
    void ResizeRectScrollView();
    void SetRemainSeason();

    void DragScrollView();
    void EndDragScrollView();

    FIELDS(objList, rectScrollView, objEmpty, scrollItem, scrollLoadingItem, objBottomInfo, objGuild, objLeague,
           txtBottomInfo, txtMyRangking, txtChangeMyRangking, txtMyName, txtMyMedal, imgArrow, imgFlag, imgGuildEmblem,
           imgBottomMedal, imgEmblem2, imgBadge2, imgLeague, imgLeagueLv, spLeagueMedal, spUnionMedal, imgEmblem,
           imgBadge, txtLeagueName, txtLeagueScore, txtFood, txtIron, txtSeasonTime, txtRemindTop, txtRemindMy,
           txtRemindUnion)

private:
    // What a reply was asked for. Lists are counted, since a tab may have been left and chosen again meanwhile.
    struct Asked {
        int tab, list;
        bool first;
    };
    Ref<ScrollViewLoading> scrollViewLoading;
    int is_league_rank = 0;  // the tab
    int listNumber = 0;
    int startidx = 0;  // entries asked for so far
    int myRank = -1, myGuildRank = 0, myGuildPoints = 0;
    int lastrank = 0, lastmedal = 0;  // of the last row; a next one with the same score shares its rank
    bool bLoadingStart = false;       // the list was pulled past its end
    bool bReqLegendShip = false;      // a further page is on its way

    UIRanking& Screen() const;
    void ReqPage();
    void ReceivedCaptains(Asked asked, const RankOutput& reply);
    void ReceivedGuilds(Asked asked, const ReqGuildRankingOutput& reply);
    template <class Entry>
    bool ReceivedPage(Asked asked, const List<Shared<Entry>>& entries);
    void PageFailed(Asked asked);
    void CreateScrollView();
    Ref<ScrollViewRanking> NewRow();
    int RankOfNewRow(int score);
    void AddRow(const NxRank& captain);
    void AddRow(const NxGuildInfo& guild);
    void AddRow(const LegendaryDeath& legend);

    void ShowLeague(int tier);
    void Visit(Ref<ScrollViewRanking> row, int id, bool is_ai_user);
    void ShowShip(const BattleLogShipOutput& ship, const std::string& name);
};
