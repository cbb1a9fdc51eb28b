// A message of the game's operators.
#pragma once

#include "popups/NoticeBanner.h"

class SystemPopup : public NoticeBanner {
public:
    std::string news;
    void SetNoticePopup(const std::string& str);
    bool Shows() const { return cg->alpha > 0; }
};
