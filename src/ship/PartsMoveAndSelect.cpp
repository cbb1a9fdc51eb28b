#include "ship/PartsMoveAndSelect.h"

#include "engine/Input.h"

static const Registered<PartsMoveAndSelect> registered;

void PartsMoveAndSelect::OnFrame() {
    if (GetTouchUI()) m_vpremouse = Input::PointerPosition();
    else MoveByTouch();
}

// A touch that went down on a widget stays with the interface as long as it is over one.
bool PartsMoveAndSelect::GetTouchUI() {
    const bool over = Input::OverWidget(Input::PointerPosition());
    if (!over) bMouseUIClick = false;
    else if (Input::PointerDown()) bMouseUIClick = true;
    return bMouseUIClick;
}
