#include "server/rules/Seasons.h"

#include "engine/basics/Clock.h"
#include "server/rules/Guilds.h"
#include "server/rules/Numbers.h"
#include "server/rules/Raids.h"
#include "server/rules/Rivals.h"
#include "server/rules/Time.h"
#include "shared/Rules.h"

namespace {

void PayCaptain(Captain& captain, int64_t season) {
    const int rank = RankOf(captain.medals, Rivals::SeasonAt(season * Rules::kSeasonSeconds));
    for (const auto& [id, row] : Numbers().dicLUTRankRwd) {
        if (rank > row->rank) continue;
        SendMail(captain, "STRKEY#MAIL#LEAGUE#TITLE", "STRKEY#RANKING#REWARD#TIPS").uranium_num = row->rwd_uranium_num;
        return;
    }
}

// Its members share the prize.
void PayGuild(Captain& captain) {
    const auto place = static_cast<size_t>(GuildRank(captain.guild) - 1);
    if (place >= kGuildPrizes.size()) return;
    SendMail(captain, "STRKEY#RANKING#TITLETOPUNION", "STRKEY#RANKING#REWARD#TIPS3").uranium_num =
        kGuildPrizes[place] / captain.guild.members.Count();
}

std::pair<int, int> MonthOf(int64_t day) {
    const Clock::Date date = Clock::Utc(day * 86'400);
    return {date.year, date.month};
}

}  // namespace

void SettleSeason(Captain& captain) {
    const int64_t season = captain.now / Rules::kSeasonSeconds, last = std::exchange(captain.season, season);
    if (last == 0 || last == season) return;  // 0: she has only just begun.
    PayCaptain(captain, last);
    if (captain.guild.id == 0) return;
    PayGuild(captain);
    BeginRaidsAnew(captain);
}

void SettleMonth(Captain& captain) {
    if (captain.attendDay == 0 || MonthOf(captain.attendDay) == MonthOf(Today(captain))) return;
    for (const auto& [day, row] : Numbers().dicLUTAttendMonthly) {
        if (row->acc_item_id == 0 || day > captain.attendedMonth || captain.monthTaken.Contains(day)) continue;
        Mail& mail = SendPermanentMail(captain, "STRKEY#WANTED#REWARD", "STRKEY#MAIL#SEVENDAYS");
        mail.id_item = row->acc_item_id;
        mail.item_num = row->acc_item_num;
    }
    captain.attendedMonth = 0;
    captain.monthTaken.clear();
    captain.attendDay = 0;
}
