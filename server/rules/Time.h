// What happens by itself. The game reports neither finished repairs nor finished interceptors: both sides reckon.
#pragma once

#include "server/Captain.h"

// Brings the player's affairs up to his present moment.
void Settle(Captain& captain);
// The day of that moment. Attendance, adverts, offers and raid tickets begin anew with each.
inline int64_t DayOf(int64_t moment) { return moment / 86'400; }
inline int64_t Today(const Captain& captain) { return DayOf(captain.now); }

inline constexpr int64_t kMailSeconds = 14 * 86'400;  // that a mail waits, unless it is permanent
inline bool Expired(const Mail& mail, const Captain& captain) {
    return !mail.is_permanent && mail.dt_del_scheduled < captain.now;
}
inline bool Waits(const Mail& mail, const Captain& captain) { return !mail.is_get && !Expired(mail, captain); }
Mail& SendMail(Captain& captain, const std::string& title, const std::string& msg);
Mail& SendPermanentMail(Captain& captain, const std::string& title, const std::string& msg);
