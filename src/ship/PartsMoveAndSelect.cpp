#include "ship/PartsMoveAndSelect.h"

#include "battle/PartsController.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "ship/PartsMoveAndReOder.h"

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

void PartsMoveAndSelect::ForcedSelectParts(Ref<PartsMoveAndReOder> select) {
    firstSelectObj = secondSelectObj = select;
    select->OnSelectedParts(Vec3(0));
}

void PartsMoveAndSelect::ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> select, bool bMoving) {
    bPartSelect = bMoving;
    firstSelectObj = secondSelectObj = select;
}

void PartsMoveAndSelect::ForcedUnSelectParts() {
    if (secondSelectObj) secondSelectObj->OnUnSelectParts();
    ReSetTouch();
    GameManager::instance()->UnSelectParts();
}

void PartsMoveAndSelect::PowerSelectParts(Ref<PartsController> pc) {
    firstSelectObj = secondSelectObj = pc->m_partsmoveandreoder;
}

void PartsMoveAndSelect::ReSetTouch() {
    bPartSelect = false;
    firstSelectObj = secondSelectObj = nullptr;
}

Routine PartsMoveAndSelect::CoPressAnimation(Ref<Object>) { co_return; }
Routine PartsMoveAndSelect::CoPressAnimationPress(Ref<Object>) { co_return; }
Routine PartsMoveAndSelect::CoPressAnimationUp(Ref<Object>) { co_return; }
