// Countdowns and ages, in the player's language.
#pragma once

#include "core/Utills.h"
#include "resources/ResManager.h"

// A countdown that has run out stays at zero: -5 is raised to 0.
inline std::string TimeLeftText(int64_t seconds) {
    return Format(Localized("STRKEY#MODAL#REMAINING#TIME"), Utills::GetTime(std::max<int64_t>(0, seconds)));
}

// Expects zero or more, as nothing is clamped here.
inline std::string TimeAgoText(int64_t seconds) {
    return Format(Localized("STRKEY#LOGBOOK#BATTLELOG#LIST#BEFORE"), Utills::GetTime(seconds));
}
