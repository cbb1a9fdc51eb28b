#include "shared/replies/PlayerReplies.h"

#include "engine/basics/Clock.h"
#include "shared/Rules.h"

void NxBasic::AddEventValue(int count) {
    const int today = Clock::Utc(Clock::Unix()).dayOfYear;
    if (eventday == 0) eventday = today;
    if (eventday != today) {
        eventday = today;
        event_value = 0;
    }
    event_value += count;
}

// A server may tell the season's rest as a number below zero, though the one on this machine never does. The season may
// end while the game is open; then the next one runs.
int64_t NxBasic::GetRemineTime() const {
    const int64_t left = std::abs(int64_t{dt_reset}) - (GetUTCSec() - timeGet);
    return left > 0 ? left : Rules::kSeasonSeconds + left % Rules::kSeasonSeconds;
}
