/*
 * Closes what has run out, be it a season, a month or a day: it mails what was earned but not
 * collected and sets the counters back. Each Settle function compares a mark stored with the
 * captain to the present and returns at once while they agree, so it can be called as often as one
 * likes. The mark is moved on in the same call, or the same gifts would go out twice.
 */
#include "server/rules/Seasons.h"

#include "engine/basics/Clock.h"
#include "server/rules/Guilds.h"
#include "server/rules/Numbers.h"
#include "server/rules/Raids.h"
#include "server/rules/Rivals.h"
#include "server/rules/Time.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

void PayCaptain(Captain& captain, int64_t season) {
    // The season is a count from the start of the clock, so the product is its first moment. The
    // rank is thus taken in the league of the season that ended, not in the present one.
    const int rank = RankOf(captain.medals, Rivals::SeasonAt(season * Rules::kSeasonSeconds));
    for (const auto& [id, row] : Numbers().dicLUTRankRwd) {
        // The first row that reaches down to her rank pays, so the table has to run from the best
        // rank to the worst. With rows for 1, 3 and 10, rank 2 gets that of 3. Beyond the last row
        // no mail is sent.
        if (rank > row->rank) continue;
        SendMail(captain, "STRKEY#MAIL#LEAGUE#TITLE", "STRKEY#RANKING#REWARD#TIPS").uranium_num = row->rwd_uranium_num;
        return;
    }
}

// Its members share the prize.
void PayGuild(Captain& captain) {
    const auto place = static_cast<size_t>(GuildRank(captain, captain.guild) - 1);
    if (place >= kGuildPrizes.size()) return;
    // Whole uranium only: a prize of 1000 for seven members gives 142 to her, and the rest is
    // dropped.
    SendMail(captain, "STRKEY#RANKING#TITLETOPUNION", "STRKEY#RANKING#REWARD#TIPS3").uranium_num =
        kGuildPrizes[place] / captain.guild.members.Count();
}

constexpr const char *kReward = "STRKEY#WANTED#REWARD", *kTimeWellSpent = "STRKEY#EVENTSTAYTITLE";

// For a gift of the day that she has left lying. One mail gathers all of a kind, however many days that goes on. Random
// blueprints come one by one, since each is drawn when its mail is opened.
Mail& MailWithGift(Captain& captain, int item) {
    const auto gathers = [item](const Mail& mail) {
        return !mail.is_get && mail.msg == kTimeWellSpent && mail.id_item == item && !Trade::IsRandomBlueprint(item);
    };
    const auto found = std::ranges::find_if(captain.mails, gathers);
    if (found != captain.mails.end()) return *found;
    Mail& mail = SendPermanentMail(captain, kReward, kTimeWellSpent);
    mail.id_item = item;
    return mail;
}

std::pair<int, int> MonthOf(int64_t day) {
    const Clock::Date date = Clock::Utc(day * 86'400);
    // The year belongs to it, or somebody who returns after exactly a year would seem to be in the
    // same month.
    return {date.year, date.month};
}

}  // namespace

void SettleSeason(Captain& captain) {
    // Moves the mark on before anything is paid. After several seasons away she is paid for the
    // one in which she was last seen, and not for those between.
    const int64_t season = captain.now / Rules::kSeasonSeconds, last = std::exchange(captain.season, season);
    if (last == 0 || last == season) return;  // 0: she has only just begun.
    PayCaptain(captain, last);
    if (captain.guild.id != 0) PayGuild(captain);
    // Comes last, because it replaces the guild's waves and points.
    BeginRaidsAnew(captain);
}

void SettleMonth(Captain& captain) {
    if (captain.attendDay == 0 || MonthOf(captain.attendDay) == MonthOf(Today(captain))) return;
    for (const auto& [day, row] : Numbers().dicLUTAttendMonthly) {
        // Skips days without a gift, days that she didn't reach and gifts that she has taken.
        if (row->acc_item_id == 0 || day > captain.attendedMonth || captain.monthTaken.Contains(day)) continue;
        Mail& mail = SendPermanentMail(captain, kReward, "STRKEY#MAIL#SEVENDAYS");
        mail.id_item = row->acc_item_id;
        mail.item_num = row->acc_item_num;
    }
    captain.attendedMonth = 0;
    captain.monthTaken.clear();
    // Zero says that no month is open, so further calls return at the top until she attends again.
    captain.attendDay = 0;
}

void SettleHours(Captain& captain) {
    if (captain.stayDay == Today(captain)) return;
    for (const auto& [id, row] : Numbers().dicLUTStay) {
        if (!captain.stayReached.Contains(id)) continue;
        Mail& mail = MailWithGift(captain, row->rwd_item_id);
        // Added, as the mail may already hold the same gift from earlier days.
        mail.item_num += row->rwd_item_num;
        mail.food_num += row->rwd_food_num;
        mail.iron_num += row->rwd_iron_num;
        mail.core_num += row->rwd_core_num;
        mail.uranium_num += row->rwd_uranium_num;
    }
    captain.stayDay = Today(captain);
    captain.stay = 0;
    captain.stayReached.clear();
    captain.stayTaken.clear();
}

void SettleAdverts(Captain& captain) {
    if (captain.advertDay == Today(captain)) return;
    // With gifts at three and five adverts and four seen, the one at three is sent if she hasn't
    // taken it.
    for (const auto& [adverts, row] : Numbers().dicLUTAd)
        if (adverts <= captain.adverts && !captain.adTaken.Contains(adverts))
            MailWithGift(captain, row->acc_item_id).item_num += row->acc_item_num;
    // The counters are cleared after the loop, which still needs those of the old day.
    captain.advertDay = Today(captain);
    captain.adverts = 0;
    captain.adTaken.clear();
}
