// Events, attendance and time rewards, presented by Kiv.
#pragma once

#include "core/UIBase.h"

struct ReqEventOutput;

class UIKivPannel : public UIBase {
public:
    // One more day of this month's attendance.
    void AddMontlyAccCount();
    // Rebuilds a page of the events, -1 for all.
    void ReceivedEvent(int type, const ReqEventOutput& events);
};
