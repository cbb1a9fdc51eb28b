// The three equipment slots of the selected part.
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/Fades.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

template struct Registered<EquipSlotView>;

namespace {

constexpr Colour kChosenSlotColour{0.31f, 0.91f, 0.9f, 1};
constexpr float kSlotBlinkAlphaPerSecond = 2;

}  // namespace

// The mark of an empty slot shows exactly when there is no item. Icon and grade are switched off
// first, so a slot that has lost its item keeps nothing of it.
void EquipSlotView::ShowItem(const Shared<MyItem>& item) {
    imgSlotbg->object->SetActive(!item);
    imgSlot->object->SetActive(false);
    imgRank->object->SetActive(false);
    if (!item) return;
    ShowIcon(item->id_lut_item);
    Equipment::ShowBadges(*item, {}, imgRank);
}

// Touches the icon alone and leaves the grade and the empty mark as they are, so it can preview an
// item that is not fitted yet.
void EquipSlotView::ShowIcon(int id_lut_item) {
    imgSlot->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    imgSlot->object->SetActive(true);
}

// Needs a part to be set, since partsController is used without a test.
void UIPartsSideInfo::ShowSlots() {
    // The part's list gets one entry for each view: a shorter list gains empty entries, a longer
    // one loses its tail.
    partsController->dataParts->arr_my_item.resize(slots.size());
    int slot = 0;
    for (const Ref<EquipSlotView>& view : slots) {
        const Shared<MyItem> item = Equipment::InSlot(*partsController, ++slot);
        view->ShowItem(item);
        view->btnSlot->interactable = PublicFunc::CheckAblePartsEquipSlot(partsController->kind_parts);
        // The handler keeps the item that the slot holds now, so the slots have to be shown again
        // after a change, or a tap would act on the old item.
        Utills::AddButtonEvent(view->btnSlot, [this, item, slot] { OnSlotBtn(item, slot); });
    }
    HighlightSlot(0);
}

// The blinking stops first, because its next step would tint the highlights again. The colour is
// set anew since the blinking leaves its own alpha behind. With slot 2 only the second view lights
// up; 0 matches none, as the count starts at 1.
void UIPartsSideInfo::HighlightSlot(int slot) {
    StopRoutine(&UIPartsSideInfo::CoEquipNeedSelect);
    nSelectBtn = slot;
    int number = 0;
    for (const Ref<EquipSlotView>& view : slots) {
        view->imgSlotGreen->object->SetActive(++number == slot);
        view->imgSlotGreen->colour = kChosenSlotColour;
    }
}

void UIPartsSideInfo::OnSlotBtn(Shared<MyItem> item, int slot) {
    if (!partsController) return;
    const Ref<GameManager> game = GameManager::instance();
    const Ref<PartsManager> ships = PartsManager::instance();
    const auto refuse = [](const char* key) { PopupManager::instance()->OpenNoticePopup(Localized(key), false); };
    if (partsController->eState == EPartsState::building) return refuse("STRKEY#CANTINPUTEQUIPWHENBUILDING");
    if (ships->objLegendShip && ships->objLegendShip->Active()) return;
    if (ships->bCargoMode) return refuse("STRKEY#CANTEQUIPWHENCARGO");
    if (!game->uiEquip->object->Shown()) return game->OpenEquip(game->selectParts, slot);

    // Kept for filled and empty slots alike, because ChangeIcon uses it later to find the view.
    tempSelectHole = slot;
    if (item) {
        HighlightSlot(0);
        // The left block makes room for the item's details; ChangeIcon brings it back.
        rectLeft->object->SetActive(false);
        return game->uiEquip->ShowSlotItem(item, [this, item] { TakeOut(item); });
    }
    // A second tap on the highlighted slot clears it: with nSelectBtn at 2, slot 2 gives 0. The
    // step below runs in both cases.
    HighlightSlot(slot == nSelectBtn ? 0 : slot);
    // Only the piece that is chosen in the grid goes in: the waiting item may be one that sits in another slot.
    if (tempSelectItem && tempSelectItem == game->uiEquip->selectEquip->selectItem)
        Equipment::PutIn(*partsController, Shared<MyItem>(tempSelectItem), slot);
}

// The argument is not used: the first slot gets the icon of one fixed item.
void UIPartsSideInfo::OnSlotBtn1ForTuto(Shared<MyItem>) {
    StopRoutine(&UIPartsSideInfo::CoEquipNeedSelect);
    slots[0]->ShowIcon(eSteel_bulletproof_pad_ver_1);
    SetParts(partsController, false);
}

// Runs from a later tap in the item's details, so the part is tested again here.
void UIPartsSideInfo::TakeOut(const Shared<MyItem>& item) {
    if (partsController && GameManager::instance()->CheckInventoryEmpty(0, {}, 1))
        Equipment::TakeOut(*partsController, item);
}

void UIPartsSideInfo::OnAllEquipOff() {
    if (!partsController) return;
    const int id_parts = partsController->dataParts->id_parts;
    // Counts the pieces on this part to ask for that many places at once: with three fitted and no
    // room for three, none is taken out.
    const auto fitted =
        PublicFunc::instance()->GetMyItemList([=](const MyItem& item) { return item.id_parts == id_parts; });
    if (GameManager::instance()->CheckInventoryEmpty(0, {}, fitted.Count())) Equipment::TakeAllOut(*partsController);
}

void UIPartsSideInfo::ShowMaskImage(Shared<MyItem> item) {
    tempSelectItem = std::move(item);
    imgMask->object->SetActive(true);
}

void UIPartsSideInfo::HideMaskImage() {
    tempSelectItem = nullptr;
    imgMask->object->SetActive(false);
    // Only the blinking is ended here; a slot that was highlighted by a tap stays so.
    if (RoutineRuns(&UIPartsSideInfo::CoEquipNeedSelect)) HighlightSlot(0);
}

void UIPartsSideInfo::ChangeIcon(const MyItem& item) {
    // Slots count from 1 and the list from 0, so slot 3 is index 2. Before the first tap the value
    // is 0 and no icon changes.
    if (tempSelectHole >= 1 && tempSelectHole <= slots.Count())
        slots[static_cast<size_t>(tempSelectHole - 1)]->ShowIcon(item.id_lut_item);
    rectLeft->object->SetActive(true);
}

void UIPartsSideInfo::StartEquipNeedSelectAnimation() { RestartRoutine(&UIPartsSideInfo::CoEquipNeedSelect); }

// All slots blink until one is chosen.
Routine UIPartsSideInfo::CoEquipNeedSelect() {
    for (const Ref<EquipSlotView>& view : slots) view->imgSlotGreen->object->SetActive(true);
    // One blink serves all views, so they pulse in step. The loop has no end of its own and runs
    // until the routine is stopped.
    BlinkingAlpha blink{.alpha = 0};
    while (true) {
        blink.Step(kSlotBlinkAlphaPerSecond);
        for (const Ref<EquipSlotView>& view : slots) view->imgSlotGreen->colour = blink.Tint();
        co_await FixedStep{};
    }
}
