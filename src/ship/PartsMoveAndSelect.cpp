#include "ship/PartsMoveAndSelect.h"

#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

template struct Registered<PartsMoveAndSelect>;

void PartsMoveAndSelect::OnFrame() {
    if (GetTouchUI()) m_vpremouse = Input::Touches()[0].position;
    else MoveByTouch();
}

// A touch that went down on a widget stays with the interface as long as it is over one, or drags the list on which it
// went down. The two fingers of the wheel never went down: what lies between them counts.
bool PartsMoveAndSelect::GetTouchUI() {
    if (Input::TouchCount() == 0) return bMouseUIClick = false;
    const Touch& finger = Input::Touches()[0];
    const bool wheel = finger.finger < 0;
    const Vec2 place = wheel ? (finger.position + Input::Touches().back().position) * 0.5f : finger.position;
    const List<Ref<Object>> widgets = Input::ObjectsAt(place);
    if (wheel || finger.phase == Touch::Phase::Began) {
        bMouseUIClick = !widgets.empty();
        rectScoll = bMouseUIClick ? widgets[0]->GetInParents<ScrollView>() : Ref<ScrollView>();
    }
    if (widgets.empty()) bMouseUIClick = rectScoll && rectScoll->Dragging();
    return bMouseUIClick;
}
