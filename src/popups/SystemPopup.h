// A message of the game's operators.
#pragma once

#include "popups/NoticeBanner.h"

class SystemPopup : public NoticeBanner {
public:
    void SetNoticePopup(const std::string& str);
    void Hold(bool held);  // out of sight, to go on later
};
