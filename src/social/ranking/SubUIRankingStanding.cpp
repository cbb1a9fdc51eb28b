// Where the player stands: her row below the ranking, her league and the season beside it.
#include "core/Caption.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/ranking/ScrollViewRanking.h"
#include "social/ranking/SubUIRankingRanking.h"
#include "social/ranking/UIRanking.h"

namespace {

// The greater bottom margin leaves room for the player's own row.
constexpr float kRankListTop = 30, kRankListBottom = 10, kRankListAboveOwnRow = 110;
constexpr const char *kRankFellInk = "#f7365c", *kRankRoseInk = "#2bf09b";

// Places gained since the first look of the day. A new day, another tier or another player makes this look the first.
int PlacesGainedToday(const std::string& keys, int tier, int rank) {
    const Clock::Date now = Clock::Local();
    const std::string today = std::to_string(now.year * 10'000 + now.month * 100 + now.day);
    const std::string day = Preferences::GetText(keys + "LAST_DATE", "none");
    const int id_user = WWWServer::instance()->id_user;
    // A stored rank counts only for the same tier and player. If no player was stored, the default
    // makes the present one match.
    const bool comparable = day != "none" && Preferences::GetInt(keys + "NOW_TIER") == tier &&
                            Preferences::GetInt(keys + "ID_USER", id_user) == id_user;
    // Must be read before the stored rank is replaced below. Stored 12 and now 9 gives 3 places
    // gained; stored 9 and now 12 gives -3. The first look of a new day is still measured against
    // the older rank, which is then overwritten.
    const int gained = comparable ? Preferences::GetInt(keys + "NOW_RANK") - rank : 0;
    if (!comparable || day != today) {
        Preferences::SetText(keys + "LAST_DATE", today);
        Preferences::SetInt(keys + "NOW_TIER", tier);
        Preferences::SetInt(keys + "NOW_RANK", rank);
        Preferences::SetInt(keys + "ID_USER", id_user);
        Preferences::Save();
    }
    return gained;
}

}  // namespace

// Redraws from the remembered values without asking the server. As in ReqRank, the guild comes
// second because it overwrites the labels that SetItem has filled.
void SubUIRankingRanking::InitItem() {
    SetItem(GameManager::instance()->home, myRank);
    if (is_league_rank == UIRanking::eUnion) CheckMyGuild(myGuildRank, myGuildPoints);
    SetRemainSeason();
}

// Without home data nothing changes, not even the remembered rank. Tier and medals come from the
// server object, so callers must have updated it first.
void SubUIRankingRanking::SetItem(const Shared<NxHomeData>& home, int rank) {
    if (!home) return;
    WWWServer& server = *WWWServer::instance();
    myRank = rank;
    ShowLeague(server.my_tier);
    txtMyName->text = PlayerText(server.GetUserName());
    txtMyRangking->text = rank < 0 ? "" : std::to_string(rank);
    txtMyMedal->text = Utills::GetComma1000(server.my_medal);
    SetDiffRank(server.my_tier, rank);
    if (server.nx_basic) ShowPicture(*imgFlag, ResManager::instance()->GetFlag(server.nx_basic->national_flag));
}

void SubUIRankingRanking::ShowLeague(int tier) {
    ScrollViewRanking::ShowTier(*imgEmblem, *imgBadge, tier);
    ScrollViewRanking::ShowTier(*imgEmblem2, *imgBadge2, tier);
    int grade = 0, level = 0;
    PublicFunc::instance()->GetGradeAndGradeLv(std::max(tier, 0), grade, level);
    const ResManager& pictures = *ResManager::instance();
    ShowInOwnSize(*imgLeague, PictureAt(pictures.spriteTxtEmblem, grade - 1));
    ShowInOwnSize(*imgLeagueLv, PictureAt(pictures.spriteEmblemLevel, level - 1));
    const auto& names = PublicVar::arrTierName();
    // The check keeps grade - 1 inside the list of names; for a grade outside it the former name
    // stays.
    if (grade >= 1 && grade <= std::ssize(names))
        txtLeagueName->text = Concat(Localized(names[static_cast<size_t>(grade - 1)]), " ", level);

    const auto& table = WWWServer::instance()->dicLUTRank;
    const Shared<LUTRank>* row = table.Find(tier);
    if (!row) return;
    const Shared<LUTRank>* next = table.Find(tier + 1);
    // The range runs from this tier's lower bound to the medals that lead into the next: 1200 and
    // 1400 give "1200~1400". With no next tier, or 0 medals for it, the end stays open as "1200~".
    txtLeagueScore->text = Concat((*row)->tier_down_medal, "~");
    if (next && (*next)->tier_up_medal != 0) txtLeagueScore->text += Concat((*next)->tier_up_medal);
    txtFood->text = "+" + Utills::GetComma1000((*row)->bonus_food);
    txtIron->text = "+" + Utills::GetComma1000((*row)->bonus_iron);
}

// An unknown rank must not reach PlacesGainedToday, which would store -1 as the day's first rank.
// Falling from 15 to 20 gives -5: the arrow is turned over by its negative scale and the label
// shows 5. With no change the arrow stays upright and the number is hidden.
void SubUIRankingRanking::SetDiffRank(int tier, int rank) {
    const bool known = rank >= 0;  // Until then an arrow would be that of the last list.
    const bool league = is_league_rank == UIRanking::eLeagueRanking;
    // Separate keys keep the league rank and the overall rank from being compared with each other.
    const int gained = known ? PlacesGainedToday(league ? "KEY_LEAGUE_" : "KEY_WHOLE_", tier, rank) : 0;
    const char* ink = gained < 0 ? kRankFellInk : kRankRoseInk;
    imgArrow->object->SetActive(known);
    imgArrow->colour = *Colour::Parse(ink);
    imgArrow->object->SetLocalScale({1, gained < 0 ? -1 : 1, 1});
    txtChangeMyRangking->object->SetActive(gained != 0);
    txtChangeMyRangking->text = Concat("<color=", ink, ">", std::abs(gained), "</color>");
}

// Called with zeros when the list is requested and again with the reply. Both values are kept for
// InitItem.
void SubUIRankingRanking::CheckMyGuild(int rank, int points) {
    GuildManager& guild = *GuildManager::instance();
    myGuildRank = rank;
    myGuildPoints = points;
    imgFlag->object->SetActive(false);
    objBottomInfo->SetActive(guild.IsHaveGuild());
    if (guild.IsHaveGuild()) {
        guild.GetMyGuildEmblem(imgGuildEmblem);
        txtMyName->text = PlayerText(guild.guild_name);
        txtMyRangking->text = Utills::GetComma1000(rank);
        txtMyMedal->text = Utills::GetComma1000(points);
    }
    // Has to follow the change of objBottomInfo, whose visibility decides how far down the list
    // reaches.
    ResizeRectScrollView();
}

void SubUIRankingRanking::ResizeRectScrollView() {
    const Ref<Rect> view = rectScrollView->object->rect;
    PublicFunc::instance()->RTSetTop(view, kRankListTop);
    PublicFunc::instance()->RTSetBottom(view, objBottomInfo->Active() ? kRankListAboveOwnRow : kRankListBottom);
}

// Writes the time left as it is at the call; ReqRank, each page received and InitItem bring it up
// to date.
void SubUIRankingRanking::SetRemainSeason() {
    const Shared<NxBasic>& player = WWWServer::instance()->nx_basic;
    if (!player) return;
    const std::string left = Utills::GetTime(player->GetRemineTime());
    for (const Ref<Label>& label : {txtSeasonTime, txtRemindTop, txtRemindMy, txtRemindUnion})
        label->text = Concat(Caption("STRKEY#REMAINSEASON"), " ", left);
}
