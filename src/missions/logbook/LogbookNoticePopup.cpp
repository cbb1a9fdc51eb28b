/*
 * Shows a note in one of two boxes and reports its number once when it is tapped away. The tap
 * only makes it transparent; CoHide turns the object off later, and until then it goes on catching
 * taps.
 */
#include "missions/logbook/LogbookNoticePopup.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/widgets/UICenterTxtBg.h"
#include "engine/widgets/Widgets.h"

template struct Registered<LogbookNoticePopup>;

static constexpr float kHurriedTapsSeconds = 0.7f;

void LogbookNoticePopup::SetLogbookNoticePopup(int number, const std::string& str, Vec2 v2Pos,
                                               LogbookNoticePopupDel closed) {
    // A hide still running from the note before would turn this one off.
    StopRoutine(&LogbookNoticePopup::CoHide);
    idx = number;
    del = std::move(closed);
    object->SetActive(true);
    canvasgroup->alpha = 0;  // until the box has found its size
    const bool centred = v2Pos == Vec2(0);
    uiCenterNoti->object->SetActive(centred);
    uiCursorNoti->object->SetActive(!centred);
    uiCursorNoti->object->rect->at = Vec2(PublicVar::marginUIX, PublicVar::marginUIY) + v2Pos;
    UICenterTxtBg& box = centred ? *uiCenterNoti : *uiCursorNoti;
    box.InitText(str);
    box.SetText(str);
    Utills::AddButtonEvent(btnBg, [this] { ClickBg(); });
    CallLater(FixedStep::kLength, [this] { canvasgroup->alpha = 1; });
}

void LogbookNoticePopup::ClickBg() {
    if (RoutineRuns(&LogbookNoticePopup::CoHide)) return;
    canvasgroup->alpha = 0;
    StartRoutine(&LogbookNoticePopup::CoHide);
    // The hide is started and `del` emptied before this call, so the callback may show the next
    // note, which stops that hide and sets its own `del`.
    if (const LogbookNoticePopupDel closed = std::exchange(del, {})) closed(idx);
}

Routine LogbookNoticePopup::CoHide() {
    co_await Seconds{kHurriedTapsSeconds};
    object->SetActive(false);
}
