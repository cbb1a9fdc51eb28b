// What src/tools offers by name, though nothing calls it at present.
#include "battle/parts/PartsController.h"
#include "shared/tables/PartRecords.h"
#include "tools/editor/EditModeAddAppearSector.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"
#include "tools/editor/UIShipMaker.h"

// The first button must exist already, as it is marked before the sectors are dealt with.
void EditModeAddAppearSector::ResetAppearSector() {
    arrBtn[0]->SetBtnState(true);
    OnAllSector();
}

// A null part gives all parts their normal colour, which is how the focus is lifted.
void ShipMakerManager::FocusParts(Ref<PartsController> part) {
    for (const Ref<PartsController>& each : listPartsController)
        !part || each == part ? each->SetNormalColor() : each->SetDarkColor();
}

void ShipMakerPartsMoveAndSelect::ReSetTouch() {
    m_ispartselect = bMouseUIClick = false;
    m_ofirstselectobj = m_osecondselectobj = nullptr;
}

// The row comes by value, so the caller's row keeps its own kind and only the copy is changed.
LUTAtkParts UIShipMaker::CopyLUTAtkParts(LUTAtkParts row, EKindParts kind) {
    row.kind_parts = kind;
    return row;
}

// Works on a copy as well, for the guild's table.
LUTGuildParts UIShipMaker::CopyLUTGuildParts(LUTGuildParts row, EKindParts kind) {
    row.kind_parts = kind;
    return row;
}

void UIShipMaker::MakeShipAuto() { MakeShip(mgr->CopyRecords()); }
