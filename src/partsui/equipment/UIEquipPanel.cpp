/*
 * Keeps three things in step: the row of part cells, the selected part and the grid of spare
 * equipment. A selection comes from a tap on a cell (OnClickEquipItem) or from the ship
 * (ChangeSelectparts), and both paths end in FollowPart, which closes the slot pane and refits the
 * grid to the part. lastScrollItem is the one highlighted cell, and it is changed through
 * Highlight. Whoever opens the screen for a certain part or slot must set showParts and showIndex
 * before the opening ends, because SelecFirstParts uses them up.
 */
#include "partsui/equipment/UIEquipPanel.h"

#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/SubUIEquipGrid.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "ship/PartsManager.h"

template struct Registered<UIEquipPanel>;

// Distance per step is this times FixedStep::kLength: a step of 0.02 s would move the row 400
// units.
static constexpr float kPartListUnitsPerSecond = 20000;

void UIEquipPanel::Init() {
    Utills::AddButtonEvent(btnMyShip, [this] { GM()->OnBack(); });
    canvasGroup->alpha = 0;
}

void UIEquipPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::main_hide, EUiAnimation::equip_show}, [this] { CallbackAnim(); });
}

void UIEquipPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::equip_hide, EUiAnimation::main_show});
}

void UIEquipPanel::CallbackAnim() {
    if (!Shown()) return SelecFirstParts();
    RestartRoutine(&UIEquipPanel::CoSelecFirstParts);
}

// The panel stack lays out the screen first, and hides the side panel as it does.
Routine UIEquipPanel::CoSelecFirstParts() {
    co_await FixedStep{};
    SelecFirstParts();
}

void UIEquipPanel::SelecFirstParts() {
    // Taking the request out of the fields makes it count once; an opening without a new one falls
    // back to the command centre and slot 0.
    Ref<PartsController> part = std::exchange(showParts, {});
    const int slot = std::exchange(showIndex, 0);
    if (!part) part = PM()->GetMyCCPartsController();
    if (!part) return;
    GM()->SelectParts(part, false);
    if (const Shared<MyItem> item = Equipment::InSlot(*part, slot)) {
        GM()->uiPartsSideInfo->tempSelectItem = item;
        GM()->uiPartsSideInfo->OnSlotBtn(item, slot);
    }
}

void UIEquipPanel::ResetMyEquip() {
    CloseSlotPane();
    gridView->ResetEquip(this);  // It also hides the pane of the chosen item.
    HideMaskImage();
    CreatePartsList();
}

void UIEquipPanel::CreatePartsList() {
    const Ref<Object> content = scrollVeiwParts->content->object;
    // The old cells must be gone before new ones are added, and the list is emptied with them
    // because it refers to the same cells.
    content->DestroyChildrenNow();
    listPartsScrollView.clear();
    for (PartsController& part : PM()->myShip->AllParts()) {
        // A part under construction gets no cell, which is why ChangeSelectparts stops early for
        // such a part.
        if (part.eState == EPartsState::building) continue;
        const Ref<ScrollViewItem> cell = listPartsScrollView.emplace_back(AddCell(listScrollViewParts, content));
        FillCell(cell, &part);
        // The part may still be selected from before the rebuild, so its new cell takes over the
        // highlight.
        if (&part == GM()->selectParts) Highlight(cell);
    }
}

void UIEquipPanel::FillCell(Ref<ScrollViewItem> cell, Ref<PartsController> part) {
    // The handler holds the cell and not the part, so OnClickEquipItem reads the cell's part at
    // the time of the tap and can notice that it is gone.
    cell->SetEquipParts(part, part->dataParts->arr_my_item, [this, cell] { OnClickEquipItem(cell); });
}

void UIEquipPanel::RefreshSelectedCell() {
    if (lastScrollItem && lastScrollItem->equipPartsController)
        FillCell(lastScrollItem, lastScrollItem->equipPartsController);
}

void UIEquipPanel::Highlight(Ref<ScrollViewItem> cell) {
    // The old cell is released before the new one is marked, so at most one stays highlighted; an
    // empty `cell` leaves none.
    if (lastScrollItem) lastScrollItem->UnSelectPartsOnEquipManagement();
    lastScrollItem = cell;
    if (cell) cell->SelectPartsOnEquipManagement();
}

void UIEquipPanel::OnClickEquipItem(Ref<ScrollViewItem> cell) {
    // A part gets a new object when its upgrade ends.
    if (!cell->equipPartsController) return CreatePartsList();
    Highlight(cell);
    GM()->SelectParts(cell->equipPartsController, true);
    FollowPart(cell->equipPartsController);
}

void UIEquipPanel::ChangeSelectparts(Ref<PartsController> parts) {
    // Both resets stand before the check for construction, so that a part without a cell does not
    // leave the former part's highlight and slot pane behind.
    Highlight(nullptr);
    CloseSlotPane();
    if (parts->eState == EPartsState::building) return;
    const auto cell = std::ranges::find(listPartsScrollView, parts,
                                        [](const Ref<ScrollViewItem>& each) { return each->equipPartsController; });
    if (cell != listPartsScrollView.end()) {
        Highlight(*cell);
        ScrollTo(*(*cell)->object->rect);
    }
    FollowPart(parts);
}

void UIEquipPanel::FollowPart(Ref<PartsController> parts) {
    CloseSlotPane();  // Its item belongs to the part that was selected before.
    // A tap on the background hides this button as well as the grid's, so a new selection has to
    // bring it back.
    slotEquip->ShowEquipButton();
    selectEquip->CheckAbleEquip(parts->kind_parts);
    gridView->ReArrayGrid(parts);
}

void UIEquipPanel::OnClickBG() {
    Highlight(nullptr);
    selectEquip->HideEquipButton();
    slotEquip->HideEquipButton();
}

// Moves the row just far enough to show the whole cell. With a viewport of 1000 and nothing
// scrolled, a cell from 1200 to 1400 gives the target 1000 - 1400 = -400, which puts its right
// edge at the viewport's. If 1500 were scrolled, the target would be -1200, the cell's left edge.
void UIEquipPanel::ScrollTo(const Rect& cell) {
    const Rect& content = *scrollVeiwParts->content;
    // The offsets read below are valid only after layout, and the cells may have been created a
    // moment ago.
    Layout::Rebuild(content.object);
    const float left = cell.OffsetMin().x, right = left + cell.Width();
    const float scrolled = std::abs(content.at.x), width = scrollVeiwParts->viewport->Width();
    // Stopped even when the cell is already in view, or an earlier scroll could carry it out
    // again.
    StopRoutine(&UIEquipPanel::CoMoveScrollIvew);
    if (left > scrolled && right < scrolled + width) return;
    StartRoutine(&UIEquipPanel::CoMoveScrollIvew, scrolled > left ? -left : width - right);
}

Routine UIEquipPanel::CoMoveScrollIvew(float targetX) {
    scrollVeiwParts->StopMovement();
    // A first cell at 0 with nothing scrolled fails the strict test in ScrollTo; with a width of
    // 200 in a viewport of 1000 its target is 800. The limit of 0 keeps the row from leaving its
    // left end.
    const float goal = std::min(targetX, 0.0f);
    while (true) {
        float& x = scrollVeiwParts->content->at.x;
        x = MoveTowards(x, goal, kPartListUnitsPerSecond * FixedStep::kLength);
        if (std::abs(x - goal) < 1) co_return;
        co_await FixedStep{};
    }
}

void UIEquipPanel::ShowSlotItem(Shared<MyItem> item, Action takeOut) {
    slotEquip->object->SetActive(true);
    slotEquip->SetEquipItem(std::move(item), true, Localized("STRKEY#INPUTEQUIP"), std::move(takeOut),
                            [this] { CloseSlotPane(); });
}

// The pane stands in place of the side panel's left block.
void UIEquipPanel::CloseSlotPane() {
    // Several paths close the pane in turn; only a pane that was open may bring back the left
    // block.
    if (!slotEquip->object->Active()) return;
    slotEquip->object->SetActive(false);
    slotEquip->selectItem = nullptr;
    GM()->uiPartsSideInfo->rectLeft->object->SetActive(true);
}

void UIEquipPanel::ShowMaskImage(Shared<MyItem> item) { GM()->uiPartsSideInfo->ShowMaskImage(std::move(item)); }

void UIEquipPanel::HideMaskImage() { GM()->uiPartsSideInfo->HideMaskImage(); }

void UIEquipPanel::StartEquipSelectAnimation() { GM()->uiPartsSideInfo->StartEquipNeedSelectAnimation(); }
