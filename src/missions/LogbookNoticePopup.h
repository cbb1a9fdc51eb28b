// A small note, in the middle of the screen or beside what it tells about.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class LogbookNoticePopup : public Component {
public:
    virtual void SetLogbookNoticePopup(int idx, const std::string& str, Vec2 v2Pos, LogbookNoticePopupDel del) = 0;
    virtual void ClickBg() = 0;
};
