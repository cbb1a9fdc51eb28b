// Events, attendance and time rewards, presented by Kiv.
#pragma once

#include "core/PlainPanel.h"

class Label;
class ScrollViewNewEvent;
struct ReqEventOutput;

class UIKivPannel : public PlainPanel {
public:
    bool bAbleMonthRwd = false;  // a reward of the month waits
    bool bOpenDialog = false;
    int showDialogId = 0;
    OptionalRef<Label> txtEvent, txtChannel;
    OptionalRef<Object> objKivDialog;
    List<Ref<ScrollViewNewEvent>> arrScrollViewLvUP;  // a row for each reward of a level

    UIKivPannel() : PlainPanel(EUiAnimation::kiv_show, EUiAnimation::kiv_hide) {}
    // One more day of this month's attendance.
    void AddMontlyAccCount();
    // Rebuilds a page of the events, -1 for all.
    void ReceivedEvent(int type, const ReqEventOutput& events);
    void StartDialog(int /*id_lut_dialog*/, Action ended) { ended(); }
    void SetPage(int) {}
    void ChangeCCiconAndSlider(int /*lv*/) {}
};
