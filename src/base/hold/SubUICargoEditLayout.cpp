/*
 * Runs the editing of the ship's layout, in which parts are set aside and placed again. A part set
 * aside loses its object on the ship, while its record waits in listTempEidtLayout; tapping its
 * stack makes a new object through uiCargo and takes the record off the list. The scroll view is
 * rebuilt from that list after each such change. Saving requires the list to be empty, while
 * leaving clears it and hands over to uiCargo.
 */
#include "base/hold/SubUICargoEditLayout.h"

#include "base/construction/Repairs.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/UITouchPop.h"

template struct Registered<SubUICargoEditLayout>;

namespace {

// The part has a new object, which knows nothing of the work that goes on or waits.
void ResumeWork(PartsController& part) {
    // A repair still points to the former object, so it is tied to the new one, and the touch
    // menu, if there is one, is told of it.
    const Shared<BrokenParts> repair = Repairs::Of(part.dataParts->id_parts);
    const bool repairing = repair && repair->IsRepiar();
    if (repairing) {
        repair->partscontroller = &part;
        if (part.uiTouchPop) part.uiTouchPop->SettingBrokenParts(repair);
    }
    // The state is worked out from the record, and the one the new object started with is kept as
    // the previous state.
    part.eStatePre = std::exchange(part.eState, Repairs::StateOf(*part.dataParts));
    if (repairing || part.IsUnderWork()) part.ShowTool(false, true);
}

}  // namespace

void SubUICargoEditLayout::InitLayout(Ref<UICargoPanel> panel) {
    uiCargo = panel;
    object->SetActive(false);
    SetLabels();
}

void SubUICargoEditLayout::SetLabels() {
    txtLayoutEditor->text = Localized("STRKEY#TEMPORARYSTORAGE");
    txtBtnSelectAll->text = Localized("STRKEY#SELCTALLPART");
    txtBtnRemoveAll->text = Localized("STRKEY#REMOVEALLPART");
    txtBtnSave->text = Localized("STRKYE#FORMATIONSAVE");
    txtBtnCancel->text = Localized("STRKYE#FORMATIONCANCEL");
}

void SubUICargoEditLayout::DoEditMode() {
    // The label of the select button may still be the one OnSelectAll left, so all texts are
    // written anew.
    SetLabels();
    Utills::AddButtonEvent(btnSelectAll, [this] { OnSelectAll(); });
    Utills::AddButtonEvent(btnRemoveAll, [this] { OnRemoveAll(); });
    Utills::AddButtonEvent(btnSave, [this] { OnSave(); });
    Utills::AddButtonEvent(btnCancel, [this] { OnExit(); });
}

void SubUICargoEditLayout::OnSelectAll() {
    // A single selection is dropped first, so that it does not mix with the selection of the whole
    // ship.
    GameManager::instance()->UnSelectParts();
    GameManager::instance()->DropSelection();
    // The same button now does the opposite; OnUnSelectAll turns it back.
    Utills::AddButtonEvent(btnSelectAll, [this] { OnUnSelectAll(); });
    txtBtnSelectAll->text = Localized("STRKEY#UNSELCTALLPART");
    const Ref<PartsManager> ships = PartsManager::instance();
    ships->bEditLayoutModeAllSelectt = true;
    for (PartsController& part : ships->myShip->AllParts()) part.m_partsmoveandreoder->ShowGrid();
}

void SubUICargoEditLayout::OnUnSelectAll() {
    const Ref<PartsManager> ships = PartsManager::instance();
    // Does nothing unless everything is selected, so the other actions can call it first without
    // asking.
    if (!std::exchange(ships->bEditLayoutModeAllSelectt, false)) return;
    Utills::AddButtonEvent(btnSelectAll, [this] { OnSelectAll(); });
    txtBtnSelectAll->text = Localized("STRKEY#SELCTALLPART");
    for (PartsController& part : ships->myShip->AllParts()) part.m_partsmoveandreoder->HideGrid();
}

void SubUICargoEditLayout::OnRemoveAll() {
    OnUnSelectAll();
    const Ref<PartsManager> ships = PartsManager::instance();
    GameManager::instance()->DropSelection();
    // The loop runs over a copy, because SetAside deletes parts from the ship on the way.
    const List<Ref<PartsController>> parts = ships->myShip->listParts;
    for (const Ref<PartsController>& part : parts | std::views::reverse) {
        if (!part) continue;
        // The command centre stays on the ship and moves to the origin, where the new layout can
        // grow around it.
        if (part->kind_parts == Comandcenter) part->SetPosition(Vec3(0));
        else SetAside(part);
    }
    ships->PartsMoveEnd(nullptr);
    // Power is checked once for the finished result, not after each part.
    ships->CheckPartsPower(*ships->myShip);
    CreateEditLayoutScrollview();
}

void SubUICargoEditLayout::SetAside(Ref<PartsController> part) {
    // The record is marked and listed before DelParts, since the part it is reached through is
    // given up there.
    part->dataParts->is_in_tempLayout = 1;
    listTempEidtLayout.push_back(part->dataParts);
    PartsManager::instance()->DelParts(part);
}

void SubUICargoEditLayout::OnPartsEditLayout(Ref<PartsController> part) {
    const Ref<PartsManager> ships = PartsManager::instance();
    GameManager::instance()->DropSelection();
    SetAside(part);
    ships->CheckPartsPower(*ships->myShip);
    CreateEditLayoutScrollview();
}

void SubUICargoEditLayout::CreateTempParts(Ref<ScrollViewItem> cell) {
    OnUnSelectAll();
    const Ref<PartsController> part = uiCargo->TakeFromStack(*cell);
    // When no part comes out of the stack, its record stays on the list and can be tapped again.
    if (!part) return;
    const Ref<GameManager> game = GameManager::instance();
    // This comes before the selection, so the part already has its state and repair when it is
    // selected.
    ResumeWork(*part);
    game->SelectParts(part, false);
    game->m_cameramoveandzoom->ForcedSelectPartsFromInventory(part->m_partsmoveandreoder, false);
    game->PM()->CheckShipSizeAndCameraSize();
    game->WWWS()->DoPartsRedesignSesCheck();
    // The record leaves the list only now that the part stands on the ship; the rebuilt view then
    // shows one fewer.
    listTempEidtLayout.Remove(part->dataParts);
    CreateEditLayoutScrollview();
}

void SubUICargoEditLayout::CreateEditLayoutScrollview() {
    // All cells are hidden and then shown again from the first: eight pooled cells and three
    // stacks leave the last five hidden.
    HideCellsFrom(listScroll, 0);
    PartsManager::instance()->SortDescendingCargo(listTempEidtLayout);
    size_t used = 0;
    const auto nextCell = [&] { return ShowPooledCell(listScroll, used++, scrollItem, scrollRect->content->object); };
    UICargoPanel::FillStacks(listTempEidtLayout, nextCell,
                             std::bind_front(&SubUICargoEditLayout::CreateTempParts, this));
    txtNothingAside->object->SetActive(listTempEidtLayout.empty());
    // What is set aside needs no power.
    GameManager::instance()->uiMain->ShowGageInfo(PartsManager::instance()->myShip);
}

void SubUICargoEditLayout::OnSave() {
    OnUnSelectAll();
    const Ref<PopupManager> popups = PopupManager::instance();
    const Ref<PartsManager> ships = PartsManager::instance();
    // Nothing may be left aside in a saved formation, so this is asked before power. A ship
    // without parts skips the power test.
    if (!listTempEidtLayout.empty()) return popups->OpenBasePopup(Localized("STRKEY#NOTYETPARTSONEDITLAYOUT"));
    if (!ships->myShip->listParts.empty() && !ships->CheckPartsPower(*ships->myShip))
        return popups->OpenBasePopup(Localized("STRKEY#ERR#MORE#POWER"));
    // The side button returns only once the player agrees; a refusal leaves the editing as it is.
    const auto save = [this] {
        GameManager::instance()->uiFormationSideBtn->object->SetActive(true);
        uiCargo->DoSaveFormation();
    };
    popups->OpenBaseSelectPopup(Localized("STRKEY#ASKSAVEFORMATION"), IfAlive(this, save), {});
}

void SubUICargoEditLayout::OnExit() {
    OnUnSelectAll();
    PopupManager::instance()->OpenBaseSelectPopup(
        Localized("STRKEY#ASKEXITEDITMODE"), IfAlive(this, &SubUICargoEditLayout::Leave), {}, EButtonTone::Destroys);
}

void SubUICargoEditLayout::Leave() {
    // The exchange empties the list before the view is rebuilt, and each record loses its mark, or
    // it would go on counting as set aside after the editing.
    for (const Shared<Parts>& record : std::exchange(listTempEidtLayout, {})) record->is_in_tempLayout = 0;
    CreateEditLayoutScrollview();
    GameManager::instance()->uiFormationSideBtn->object->SetActive(true);
    uiCargo->ExitEditLayout();
}
