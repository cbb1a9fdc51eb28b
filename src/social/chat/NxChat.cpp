/*
 * Puts the age of a chat line into words.
 */
#include "shared/replies/SocialReplies.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

std::string NxChat::GetTime() const {
    constexpr int kMinute = 60;
    // With is_pre_data 1 the line was already dt_input seconds old on arrival: 45 then and 30
    // since make 75.
    const int64_t age = GetUTCSec() - timeGetChat + (is_pre_data == 1 ? dt_input : 0);
    if (age < kMinute) return Utills::GetTimeMinute(age);  // "just now" is never "ago"
    return Format(Localized("STRKEY#LOGBOOK#BATTLELOG#LIST#BEFORE"), Utills::GetTimeMinute(age));
}
