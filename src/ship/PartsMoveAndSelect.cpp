#include "ship/PartsMoveAndSelect.h"

#include "engine/Input.h"

static const Registered<PartsMoveAndSelect> registered;

void PartsMoveAndSelect::OnFrame() {
    if (GetTouchUI()) m_vpremouse = Input::Touches()[0].position;
    else MoveByTouch();
}

// A touch that went down on a widget stays with the interface as long as it is over one.
bool PartsMoveAndSelect::GetTouchUI() {
    if (Input::TouchCount() == 0) return bMouseUIClick = false;
    const Touch& finger = Input::Touches()[0];
    if (!Input::OverWidget(finger.position)) bMouseUIClick = false;
    else if (finger.phase == Touch::Phase::Began) bMouseUIClick = true;
    return bMouseUIClick;
}
