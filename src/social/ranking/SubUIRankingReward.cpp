/*
 * Fills the reward pages for captains, guilds and legends. Each public method turns its own
 * source, a server table, the player's data or a fixed list, into pairs of title and value, and
 * Fill puts these into the page's rows. They can be called again to change the language, with an
 * empty action that leaves the back button alone.
 */
#include "social/ranking/SubUIRankingReward.h"

#include "core/Utills.h"
#include "core/widgets/SubUIListReward.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<SubUIRankingReward>;

namespace {

constexpr int kFirstSharedReward = 10;  // From this rank on, a row of the table stands for all ranks since the last.

std::string RewardedRank(int rank) { return Format(Localized("STRKEY#RANK"), rank); }
const Sprite* RewardUranium() { return ResManager::instance()->GetResIcon(EResType::uranium); }

}  // namespace

void SubUIRankingReward::Fill(const char* titleKey, const std::string& tip, const List<Reward>& rewards,
                              const Sprite* icon, Action back) {
    txtRewardTitle->text = Localized(titleKey);
    txtRewardTiip->text = tip;
    // The loop runs over the rows of the page: those without a reward are hidden, and rewards
    // beyond the last row are not shown.
    for (int i = 0; i < arrSubUilistRewardRanking.Count(); ++i) {
        SubUIListReward& row = *arrSubUilistRewardRanking[i];
        row.object->SetActive(i < rewards.Count());
        row.imgResIcon->object->SetActive(icon != nullptr);
        if (i < rewards.Count()) row.SetItem(rewards[i].title, icon, rewards[i].value);
    }
    if (back) Utills::AddButtonEvent(btnBack, std::move(back));
}

// Uses only table rows with lut_tier 0 and relies on their coming in rising order of rank, since
// each range starts after the rank before it. Ranks 3, 10, 50 give "3", "4 ~ 10" and "11 ~ 50".
void SubUIRankingReward::InitTopPlayerReward(Action back) {
    List<Reward> rewards;
    int before = 0;
    for (const auto& [key, row] : WWWServer::instance()->dicLUTRankRwd) {
        if (row->lut_tier != 0) continue;
        const std::string from = row->rank < kFirstSharedReward ? "" : RewardedRank(before + 1) + "\n ~ ";
        rewards.push_back({from + RewardedRank(row->rank), std::to_string(row->rwd_uranium_num)});
        before = row->rank;
    }
    Fill("STRKEY#RANKING#TITLETOPPLYER", Localized("STRKEY#RANKING#REWARD#TIPS"), rewards, RewardUranium(),
         std::move(back));
}

void SubUIRankingReward::InitTopUnionReward(Action back) {
    List<Reward> rewards;
    // Without player data the list stays empty, and Fill then hides every row. The rank is the
    // position in the array, counted from one.
    if (const Shared<NxBasic>& player = WWWServer::instance()->nx_basic)
        for (const int uranium : player->rwd_rank_guild)
            rewards.push_back({RewardedRank(rewards.Count() + 1), std::to_string(uranium)});
    Fill("STRKEY#RANKING#TITLETOPUNION",
         Localized("STRKEY#RANKING#REWARD#TIPS2") + "\n" + Localized("STRKEY#RANKING#REWARD#TIPS3"), rewards,
         RewardUranium(), std::move(back));
}

void SubUIRankingReward::InitDeathReward(Action back) {
    constexpr struct {
        const char *colour, *ship, *crown;
    } kLegends[] = {{"#ff8000", "STRKEY#DESTROYER", "STRKEY#PARTS#REAPER"},
                    {"#fdfd00", "STRKEY#BLOODSHIP", "STRKEY#PARTS#SWORD"},
                    {"#2bf09b", "STRKEY#PAINSHIP", "STRKEY#PARTS#MARK"}};
    const std::string wears = Concat("<color=#ff8000>", Localized("STRKEY#RANKING#PROVIED"), "</color>");
    List<Reward> rewards;
    // The crown's name is put into the sentence after the colour tags, so the whole sentence has
    // one colour, while each ship's name has its own.
    for (const auto& [colour, ship, crown] : kLegends)
        rewards.push_back(
            {Concat("<color=", colour, ">", Localized(ship), "</color>"), Format(wears, Localized(crown))});
    Fill("STRKEY#BLACK#MIDDLETAP#LEGEND", Localized("STRKEY#RANKING#REWARD#TIPS4"), rewards, nullptr, std::move(back));
}
