// A small note, in the middle of the screen or beside what it tells about. A tap anywhere takes it away. Unless another
// one follows, the next taps still end here for a moment, since she may be tapping through them.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class Button;
class CanvasGroup;
class UICenterTxtBg;

class LogbookNoticePopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<UICenterTxtBg> uiCenterNoti, uiCursorNoti;
    Ref<Button> btnBg;
    Ref<CanvasGroup> canvasgroup;

    // `v2Pos` counts from the lower left corner; (0, 0) is the middle of the screen.
    virtual void SetLogbookNoticePopup(int number, const std::string& str, Vec2 v2Pos, LogbookNoticePopupDel closed);
    virtual void ClickBg();

    FIELDS(uiCenterNoti, uiCursorNoti, btnBg, canvasgroup)

private:
    int idx = 0;
    LogbookNoticePopupDel del;
    Routine CoHide();
};
