// What is kept in the preferences and read in more than one place. The keys are those of every installed copy.
#pragma once

#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"

namespace StoredKeys {

inline constexpr const char *kAbleQa = "KEY_ABLEQA", *kLanguage = "KEY_LANGUAGE", *kOpenDrawer = "KEY_OPEN_MODALPOP",
                            *kPvpIntroduced = "PRE_PVP_MENU_OPEN", *kReviewAsked = "PRE_OPEN_REVIEW_POP";

inline std::string Attendance() { return Concat("KEY_USERATTENDDATA", WWWServer::instance()->id_user); }

}  // namespace StoredKeys

// Red dots, kept for each account: what is new to the player until she has seen it.
namespace StoredMarks {

enum Mark { None, Due, Seen };  // as they are stored

inline std::string KeyOf(const char* family, int id) { return Concat(family, WWWServer::instance()->id_user, id); }

inline bool IsDue(const char* family, int id) { return Preferences::GetInt(KeyOf(family, id)) == Due; }

inline void Set(const char* family, int id, Mark mark) {
    Preferences::SetInt(KeyOf(family, id), mark);
    Preferences::Save();
}

}  // namespace StoredMarks
