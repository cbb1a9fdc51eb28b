/*
 * Turns one drag on the list into either a scroll or the carrying of a part. The press notes the
 * touched cell and clears the state of the last drag; the moves then decide once, by distance,
 * which of the two it is. From then on a non-null partsController means carrying, and the end of
 * the drag hands that part over and lets the list scroll again.
 */
#include "base/ScrollViewEvent.h"

#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/UITouchPop.h"

template struct Registered<ScrollViewEvent>;

void ScrollViewEvent::OnBeginDrag(const Pointer& pointer) {
    const List<Ref<Object>> touched = Input::ObjectsAt(pointer.pressedAt);
    pressedCell = touched.empty() ? nullptr : touched.front()->GetInParents<ScrollViewItem>();
    partsController = nullptr;
    firstpos = pointer.pressedAt;
    bBuild = bScrolleditem = false;
}

void ScrollViewEvent::OnDrag(const Pointer& pointer) {
    const Vec3 place = Utills::GetWorldpositionFromUIposion(Vec3(pointer.position, 0));
    if (partsController) return Carry(place);
    if (!pressedCell || bScrolleditem || bBuild) return;
    const Vec2 way = pointer.position - firstpos;
    // Up and down is tested first, so 40 right and 120 up scrolls, while 40 right and 60 up takes
    // a part out; until a limit is passed, the drag stays undecided.
    if (std::abs(way.y) > swallowY) {
        bScrolleditem = true;
    } else if (way.x > swallowX) {
        bBuild = true;
        TakeOut(*pressedCell, place);
        if (partsController) Input::Carry(pointer.finger);
    }
}

void ScrollViewEvent::TakeOut(ScrollViewItem& cell, Vec3 place) {
    const Ref<GameManager> game = GameManager::instance();
    if (!game->PM()->bCargoMode) return;  // The hold has been left since the finger went down.
    game->DropSelection();
    partsController = game->uiCargo->TakeFromStack(cell);
    if (!partsController) return;
    rectScroll->SetEnabled(false);  // The list stands still while the part is carried.
    if (cell.duplicateParts.empty()) game->uiCargo->ResetCargo({});
    else cell.SetItctQueueCount(cell.duplicateParts.Count());
    game->m_cameramoveandzoom->ForcedSelectPartsFromInventory(partsController->m_partsmoveandreoder, true);
    partsController->m_partsmoveandreoder->OnSelectedParts(place);
    game->PM()->CargoOutEnd(partsController);
}

void ScrollViewEvent::Carry(Vec3 place) {
    PartsManager::instance()->ShowPartsRedGrid();
    partsController->m_partsmoveandreoder->MoveTheObject(place);
    if (partsController->uiTouchPop) partsController->uiTouchPop->SetVisible(false);
}

// The part is put down like any dragged part; with that move it joins the formation.
void ScrollViewEvent::OnEndDrag(const Pointer&) {
    rectScroll->SetEnabled(true);
    // Emptied before the part is handed over, so a later move can't carry it again; a drag that
    // took nothing out ends here.
    const Ref<PartsController> part = std::exchange(partsController, {});
    if (!part) return;
    const Ref<GameManager> game = GameManager::instance();
    game->m_cameramoveandzoom->bPartSelect = false;
    game->EndDragParts();
    game->uiCargo->ResetCargo({});
}
