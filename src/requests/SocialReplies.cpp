/*
 * Words the age of a chat line for display, through a localized pattern.
 */
#include "requests/SocialReplies.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

std::string NxChat::GetTime() const {
    // A line with `is_pre_data` 1 was already `dt_input` old at `timeGetChat`.
    const int64_t age = GetUTCSec() - timeGetChat + (is_pre_data == 1 ? dt_input : 0);
    return Format(ResManager::instance()->GetLocalizingStringWithKey("STRKEY#LOGBOOK#BATTLELOG#LIST#BEFORE"),
                  Utills::GetTimeMinute(age));
}
