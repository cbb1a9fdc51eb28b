#include "ship/PartsMoveAndSelect.h"

#include "engine/Input.h"
#include "engine/Widgets.h"

static const Registered<PartsMoveAndSelect> registered;

void PartsMoveAndSelect::OnFrame() {
    if (GetTouchUI()) m_vpremouse = Input::Touches()[0].position;
    else MoveByTouch();
}

// A touch that went down on a widget stays with the interface as long as it is over one, or drags the list on which it
// went down.
bool PartsMoveAndSelect::GetTouchUI() {
    if (Input::TouchCount() == 0) return bMouseUIClick = false;
    const Touch& finger = Input::Touches()[0];
    const List<Ref<Object>> widgets = Input::ObjectsAt(finger.position);
    if (finger.phase == Touch::Phase::Began) {
        bMouseUIClick = !widgets.empty();
        rectScoll = bMouseUIClick ? widgets[0]->GetInParents<ScrollView>() : Ref<ScrollView>();
    }
    if (widgets.empty()) bMouseUIClick = rectScoll && rectScoll->Dragging();
    return bMouseUIClick;
}
