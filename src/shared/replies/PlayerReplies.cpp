#include "shared/replies/PlayerReplies.h"

#include "engine/basics/Clock.h"

void NxBasic::AddEventValue(int count) {
    const int today = Clock::Utc(Clock::Unix()).dayOfYear;
    if (eventday == 0) eventday = today;
    if (eventday != today) {
        eventday = today;
        event_value = 0;
    }
    event_value += count;
}

int64_t NxBasic::GetRemineTime() const { return std::abs(int64_t{dt_reset}) - (int64_t{GetUTCSec()} - timeGet); }
