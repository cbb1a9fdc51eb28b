// The pages of the list, and what a tap on a row does.
#include "social/ranking/SubUIRankingRanking.h"

#include "core/CellPool.h"
#include "core/IfAlive.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/Visit.h"
#include "game/home/ScrollViewLoading.h"
#include "game/home/UIMainPanel.h"
#include "map/UISector.h"
#include "market/BlackMarketScrollViewEvent.h"
#include "net/WWWServer.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "social/ranking/ScrollViewRanking.h"
#include "social/ranking/UIRanking.h"

template struct Registered<SubUIRankingRanking>;

namespace {

constexpr int kRanksPerPage = 10;

}  // namespace

UIRanking& SubUIRankingRanking::Screen() const { return *object->GetInParents<UIRanking>(); }

void SubUIRankingRanking::OnStart() {
    const Ref<BlackMarketScrollViewEvent> scrollViewEvent =
        object->GetInChildren<BlackMarketScrollViewEvent>(Hidden::Include);
    scrollViewEvent->SetDragCallBack([this] { DragScrollView(); }, [this] { EndDragScrollView(); });
    // The wheel has no release of its own, so it sets the flag a pull would have set and goes
    // straight through the same ending.
    ScrollViewLoading::OnWheelNearEnd(*scrollViewEvent, rectScrollView, [this] {
        bLoadingStart = true;
        EndDragScrollView();
    });
}

// The new number makes replies to earlier lists recognisable as stale, so it has to be raised
// before ReqPage copies it into `asked`.
void SubUIRankingRanking::ReqRank(int is_total_rank) {
    is_league_rank = is_total_rank;
    ++listNumber;
    startidx = 0;
    bLoadingStart = bReqLegendShip = false;
    const bool guilds = is_league_rank == UIRanking::eUnion;
    // Rank -1 blanks the rank and hides the arrow until the reply comes. CheckMyGuild must follow,
    // because it writes the guild's name and points over the captain's in the same labels.
    SetItem(GameManager::instance()->home, -1);
    objBottomInfo->SetActive(is_league_rank != UIRanking::eDeath);
    objGuild->SetActive(guilds);
    objLeague->SetActive(false);
    imgBottomMedal->sprite = guilds ? spUnionMedal : spLeagueMedal;
    txtBottomInfo->text = guilds ? "STRKEY#MYUNIONRAKING" : "STRKEY#MYRAKING";
    if (guilds) CheckMyGuild(0, 0);
    ResizeRectScrollView();
    SetRemainSeason();
    ReqPage();
}

// Each callback carries its own copy of `asked`, since the tab, the list number and startidx may
// all have changed by the time the reply arrives.
void SubUIRankingRanking::ReqPage() {
    WWWServer& server = *WWWServer::instance();
    const Asked asked{is_league_rank, listNumber, startidx == 0};
    // With startidx 0 the captains and legends are asked for from 0 and the guilds from 1; the
    // second page starts at 11 for all of them.
    const int from = asked.first && asked.tab != UIRanking::eUnion ? 0 : startidx + 1;
    const auto failed = IfAlive(this, [this, asked](const DefaultMsg&) { PageFailed(asked); });
    const auto captains = IfAlive(this, [this, asked](RankOutput& reply) { ReceivedCaptains(asked, reply); });
    const auto guilds = IfAlive(this, [this, asked](ReqGuildRankingOutput& reply) { ReceivedGuilds(asked, reply); });
    const auto legends =
        IfAlive(this, [this, asked](ReqLegendaryShipOutput& reply) { ReceivedPage(asked, reply.arr_pvp); });
    switch (asked.tab) {
        case UIRanking::eRanking: return server.ReqRankTotal(from, kRanksPerPage, false, captains, failed);
        case UIRanking::eLeagueRanking: return server.ReqRankLeague(from, kRanksPerPage, true, captains, failed);
        case UIRanking::eUnion: return server.ReqGuildRanking(from, kRanksPerPage, guilds, failed);
        default: return server.ReqLegendaryShip(from, kRanksPerPage, legends, failed);
    }
}

// A first page tells of the player's standing even when its tab has been left.
void SubUIRankingRanking::ReceivedCaptains(Asked asked, const RankOutput& reply) {
    // Later pages of an abandoned list are dropped whole. A first page passes, so that tier and
    // medals are stored, and is then stopped by ReceivedPage before it can touch the rows.
    if (!asked.first && asked.list != listNumber) return;
    WWWServer& server = *WWWServer::instance();
    server.my_tier = reply.my_tier;
    server.my_medal = reply.my_medal;
    if (asked.first && asked.tab == UIRanking::eRanking) server.my_rank = reply.my_rank;
    if (!ReceivedPage(asked, reply.arr_rank)) return;
    // SetItem reads tier and medals from the server object, so it has to come after they are
    // stored above.
    SetItem(GameManager::instance()->home, reply.my_rank);
    objLeague->SetActive(asked.tab == UIRanking::eRanking);
}

void SubUIRankingRanking::ReceivedGuilds(Asked asked, const ReqGuildRankingOutput& reply) {
    if (!ReceivedPage(asked, reply.arr_rank)) return;
    if (reply.arr_guild) CheckMyGuild(reply.arr_guild->rank, reply.arr_guild->raid_point);
    else CheckMyGuild(0, 0);
}

// False when the page belongs to a list that is no longer shown.
template <class Entry>
bool SubUIRankingRanking::ReceivedPage(Asked asked, const List<Shared<Entry>>& entries) {
    // The season and the home data are refreshed even for a stale reply; everything below the
    // check on the list number belongs to the visible list alone.
    SetRemainSeason();
    GameManager& game = *GameManager::instance();
    if (game.home) game.SetHomeData(game.home);
    if (asked.list != listNumber) return false;
    bLoadingStart = bReqLegendShip = false;
    if (asked.first) CreateScrollView();
    for (const Shared<Entry>& entry : entries) AddRow(*entry);
    objEmpty->SetActive(listScrollRank.empty());
    scrollViewLoading->RestAtEnd();
    // Advances by the page size, not by the number of entries received, and only after success: a
    // failed page is asked for again at the next pull.
    startidx += kRanksPerPage;
    return true;
}

// A failed first page leaves nothing to show, so the whole list gives way to the failure panel.
// After a later one the rows stay and just the loading row disappears.
void SubUIRankingRanking::PageFailed(Asked asked) {
    if (asked.list != listNumber) return;
    bLoadingStart = bReqLegendShip = false;
    if (asked.first) Screen().ShowList(UIRanking::EList::Failed);
    else scrollViewLoading->object->SetActive(false);
}

// Runs on the first page only. The old loading row is a child of the content and is destroyed with
// the rows, hence the new one at the end; the references in listScrollRank must go as well.
void SubUIRankingRanking::CreateScrollView() {
    Screen().ShowList(UIRanking::EList::Shown);
    rectScrollView->content->object->DestroyChildrenNow();
    rectScrollView->StopMovement();
    rectScrollView->content->at.y = 0;
    listScrollRank.clear();
    lastrank = lastmedal = 0;
    scrollViewLoading = Instantiate(scrollLoadingItem, rectScrollView->content->object);
}

Ref<ScrollViewRanking> SubUIRankingRanking::NewRow() {
    const Ref<ScrollViewRanking> row = AddCell(scrollItem, rectScrollView->content->object);
    listScrollRank.push_back(row);
    return row;
}

// Expects the row to be in listScrollRank already, as the count serves as its rank. Scores 500,
// 500, 400 give ranks 1, 1, 3. The last score outlives a page, so a tie across two pages still
// shares its rank.
int SubUIRankingRanking::RankOfNewRow(int score) {
    if (std::exchange(lastmedal, score) != score) lastrank = listScrollRank.Count();
    return lastrank;
}

void SubUIRankingRanking::AddRow(const NxRank& captain) {
    const Ref<ScrollViewRanking> row = NewRow();
    row->SetItem(
        RankOfNewRow(captain.medal), captain, [this, row, id = captain.id_user] { Visit(row, id, false); },
        is_league_rank);
}

void SubUIRankingRanking::AddRow(const NxGuildInfo& guild) {
    const Ref<ScrollViewRanking> row = NewRow();
    row->SetItem(RankOfNewRow(guild.raid_point), guild, [this, id = guild.id_guild] {
        if (!GameManager::instance()->bChangeUIAnimation) Screen().GetGuildInfo(id);
    });
}

// Legends are numbered by position alone, without shared ranks. An entry with no user id is looked
// up by its dummy id, and the flag tells the server which of the two it gets.
void SubUIRankingRanking::AddRow(const LegendaryDeath& legend) {
    const Ref<ScrollViewRanking> row = NewRow();
    const bool dummy = legend.id_user == 0;
    row->SetItem(listScrollRank.Count(), legend,
                 [this, row, dummy, id = dummy ? legend.id_dummy : legend.id_user] { Visit(row, id, dummy); });
}

void SubUIRankingRanking::LocalizingScrollView() {
    for (const Ref<ScrollViewRanking>& row : listScrollRank) row->Localizing();
}

// The flag stays set until the release, even if the list is pushed back before then;
// EndDragScrollView decides what comes of it.
void SubUIRankingRanking::DragScrollView() {
    if (scrollViewLoading && scrollViewLoading->FollowPull(*rectScrollView)) bLoadingStart = true;
}

void SubUIRankingRanking::EndDragScrollView() {
    if (!scrollViewLoading) return;
    if (!bLoadingStart) return scrollViewLoading->object->SetActive(false);
    // The exchange sets the flag and tests its former value at once, so a second pull during a
    // request sends nothing. ReceivedPage and PageFailed clear it.
    if (std::exchange(bReqLegendShip, true)) return;
    scrollViewLoading->object->SetActive(true);
    scrollViewLoading->StartLoadingAnimation();
    ReqPage();
}

// The name is read from the row now and kept in the callback, because a new list may have
// destroyed the row before the ship arrives.
void SubUIRankingRanking::Visit(Ref<ScrollViewRanking> row, int id, bool is_ai_user) {
    if (GameManager::instance()->bChangeUIAnimation) return;
    WWWServer::instance()->ReqBattleLogShip(
        id, is_ai_user,
        IfAlive(this, [this, name = row->ProfileName()](BattleLogShipOutput& ship) { ShowShip(ship, name); }));
}

void SubUIRankingRanking::ShowShip(const BattleLogShipOutput& ship, const std::string& name) {
    if (ship.arrParts.empty()) return;
    // If the ranking was opened over the sector screen, that screen is still active and has to
    // make way for the ship.
    if (!Screen().bFromShowMain) GameManager::instance()->uiSector->object->SetActive(false);
    VisitShip(&GameManager::ShowLeagueShip, ship, name);
}
