// What comes round now and then: a world quest, a sale of uranium, a festival. Their calendar begins with the captain's
// first day, so nothing depends on the date, and a newcomer is left in peace.
#pragma once

#include "server/Captain.h"
#include "shared/tables/StoryRecords.h"

enum class Occasion { WorldQuest, Sale, Festival };

// 0 while it is not running.
int64_t SecondsLeft(const Captain& captain, Occasion occasion);

struct WorldQuestState {
    std::string title;  // a text key
    int sector = 0;
    int secondsLeft = 0;
    bool open = false;  // she has yet to finish it
};
// The world quest that the captain was given last; all zero when there is none.
WorldQuestState WorldQuestOf(const Captain& captain);
// What somebody of the crew wants today. What she has not done by then goes with the day.
void OfferDailyErrand(Captain& captain);
// Only at the start of a session, because the game is told the quest's time and sector at no other moment.
void OfferWorldQuest(Captain& captain);
// A world quest counts only the ships that are beaten in its sector, which the game leaves out of its report.
bool CountsHere(const Captain& captain, const LUTBlackBoxGoal& goal);
// Takes back a world quest that was not finished in time.
void SettleWorldQuest(Captain& captain);

// The server's cards for the notice drawer, as they travel.
std::string PackNotices(const Captain& captain);
