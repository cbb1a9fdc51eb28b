/*
 * Brings a captain up to his present moment and writes his mails. Settle trims old mails, then
 * runs the settling steps of the other rules in a fixed order on the same Captain. A captain
 * without parts is left untouched. Both mail functions append to captain.mails.
 */
#include "server/rules/Time.h"

#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Guilds.h"
#include "server/rules/Occasions.h"
#include "server/rules/Repairs.h"
#include "server/rules/Seasons.h"
#include "server/rules/Space.h"
#include "server/rules/Story.h"

// The game also lists the mails that were taken or have expired, but nobody misses the oldest of them.
static void ForgetOldMails(Captain& captain) {
    constexpr int64_t kept = 100;
    const auto old = [&captain](const Mail& mail) { return !Waits(mail, captain); };
    // New mails join at the end, so the oldest are erased first: of 130 old ones the first 30 go,
    // of 100 or fewer none.
    int64_t surplus = std::ranges::count_if(captain.mails, old) - kept;
    std::erase_if(captain.mails, [&](const Mail& mail) { return old(mail) && surplus-- > 0; });
}

Mail& SendPermanentMail(Captain& captain, const std::string& title, const std::string& msg) {
    Mail& mail = captain.mails.emplace_back();
    mail.id_mail = captain.NewId();
    mail.type = mail.is_permanent = 1;
    mail.title = title;
    mail.msg = msg;
    return mail;
}

Mail& SendMail(Captain& captain, const std::string& title, const std::string& msg) {
    Mail& mail = SendPermanentMail(captain, title, msg);
    mail.is_permanent = 0;
    mail.dt_del_scheduled = captain.now + kMailSeconds;
    return mail;
}

void Settle(Captain& captain) {
    if (captain.parts.empty()) return;
    ForgetOldMails(captain);
    SettleRepairs(captain);
    HelpStranded(captain);
    SettleCraft(captain);
    SettleColonies(captain);
    SettleSeason(captain);
    SettleMonth(captain);
    SettleHours(captain);
    SettleAdverts(captain);
    captain.tier = TierOf(captain);
    SettleGuild(captain);
    SettleWorldQuest(captain);
    // Last, so that it counts what the steps before it have changed.
    CountDeeds(captain);
}
