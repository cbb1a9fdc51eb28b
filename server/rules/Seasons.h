// The season of the league and of the guilds' raids. At its end the best are paid by mail, and the raids start anew.
#pragma once

#include "server/Captain.h"

constexpr std::array kGuildPrizes = {2000, 1500, 1000, 500, 500, 300, 300, 300, 200, 200};  // uranium, the best first

// Who was away for longer is paid for the season in which she was last here.
void SettleSeason(Captain& captain);
// Attendance begins anew with each month. The gifts for whole weeks that she has left lying come by mail.
void SettleMonth(Captain& captain);
// The time on board and the adverts count anew each day, also for whoever plays on past midnight. Their gifts that she
// has left lying come by mail, too.
void SettleHours(Captain& captain);
void SettleAdverts(Captain& captain);
