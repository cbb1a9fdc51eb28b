/*
 * Draws one cell in any of its roles; the SetItem overload that is called chooses the role. Owned
 * items and rewards end in ShowEquipment or ShowStack, which switch each other's node off. Recipes
 * fill name, description and icon. Slots work out a state, which ShowSlot turns into texts,
 * colours and greyness, and a slot in the making also runs CoCountdown. Cells are filled again and
 * again, so each role sets or stops what an earlier call may have left.
 */
#include "market/inventory/ScrollViewInventoryItem.h"

#include "core/PublicVar.h"
#include "core/SetGrey.h"
#include "core/ShowIfThere.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "market/ListLimitBreaker.h"
#include "market/Shopping.h"
#include "market/picks/PickTicket.h"
#include "net/WWWServer.h"
#include "partsui/paint/ListPainting.h"
#include "resources/Pictures.h"
#include "shared/replies/FormationReplies.h"

template struct Registered<ScrollViewInventoryItem>;

namespace {
constexpr float kItemIconMargin = 5;
constexpr Colour kCheckedItemTint{0, 1, 0.6f, 1};
constexpr Colour kLockedSlotColour{0.62f, 0.71f, 0.8f, 1}, kBusySlotColour = kLockedSlotColour;
constexpr Colour kDoneSlotColour{0.21f, 0.97f, 0.68f, 1};

struct SlotLook {
    const char *name, *contents;
    Colour ink;
};
// In the order of ScrollViewInventoryItem::Slot.
constexpr SlotLook kSlotLooks[] = {{"STRKEY#EQUIPITEMSLOTLOCK", "STRKEY#EQUIPITEMSLOTLOCKMENT", kLockedSlotColour},
                                   {"STRKEY#EQUIPABLEMAKE", "STRKEY#EQUIPABLEMAKEMENT", PublicVar::colorDefaultWhite},
                                   {"STRKEY#EQUIPCREATING", "STRKEY#EQUIPCREATINGMENT", kBusySlotColour},
                                   {"STRKEY#EQUIPCREATECOM", "STRKEY#EQUIPCREATECOMMENT", kDoneSlotColour}};

}  // namespace

void ScrollViewInventoryItem::SetItem(Shared<LUTItem> row, Shared<MyItem> item, Action tapped) {
    lutItem = row;
    myItem = item;
    // The copy has to come before `tapped` is moved into the button below.
    callBack = tapped;
    ShowIfThere(imgNewMark, item->bNew);
    ShowIfThere(imgEquip, item->bused_formation);

    const bool equipment = Goods::IsEquipment(row->id_lut_item);
    // Equipment has a button of its own, since its node replaces that of the stack. Without an
    // action the handlers stay as they are.
    if (tapped) Utills::AddButtonEvent(equipment ? btnEquipFrame : btnItem, std::move(tapped));
    if (!equipment) return ShowStack(row->id_lut_item, item->item_num);
    const auto* values = WWWServer::instance()->dicLUTEquip.Find(item->id_lut_item);
    // Equipment without a row of values is shown with rank 0.
    ShowEquipment(row->id_lut_item, values ? item->GetEquipGrade(**values) : 0);
}

void ScrollViewInventoryItem::SetItem(int id_lut_item, int count) {
    ShowIfThere(imgNewMark, false);
    callBack = {};
    if (Goods::IsEquipment(id_lut_item)) ShowEquipment(id_lut_item, count);
    else ShowStack(id_lut_item, count);
}

// For a cell that is kept for later use: it lets go of its data and of the handlers, which may
// hold the former item. The pictures stay, so the caller has to hide the cell.
void ScrollViewInventoryItem::SetNull() {
    lutItem = nullptr;
    myItem = nullptr;
    btnItem->RemoveHandlers();
    if (btnEquipFrame) btnEquipFrame->RemoveHandlers();
}

void ScrollViewInventoryItem::ShowEquipment(int id_lut_item, int rank) {
    const Ref<ResManager> pictures = ResManager::instance();
    const auto* values = WWWServer::instance()->dicLUTEquip.Find(id_lut_item);
    objEquipgrid->SetActive(true);
    objInventory->SetActive(false);
    ShowInOwnSize(*imgEquipIcon, pictures->GetItemIcon(id_lut_item));
    ShowPicture(*imgEquipKind, values ? pictures->GetEquipKind((*values)->kind_equip) : nullptr);
    ShowPicture(*imgEquipRank, pictures->GetEquipRank(rank));
}

void ScrollViewInventoryItem::ShowStack(int id, int count) {
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id);
    const bool module = PublicFunc::IsUpgradeModule(id), ticket = Goods::IsPickTicket(id), paint = Goods::IsPaint(id);
    objInventory->SetActive(true);
    objEquipgrid->SetActive(false);
    imgIconBg->sprite = row && row->is_bp == 1 ? spriteBpbg : spriteNmbg;

    listLimitBreaker->object->SetActive(module);
    objPick->object->SetActive(ticket);
    objPainting->object->SetActive(paint);
    // The plain look is what remains when the id is none of the three special kinds.
    objNormal->SetActive(!module && !ticket && !paint);
    objBppick->SetActive(id == kBlueprintTicket);
    if (module) listLimitBreaker->SetItem(ResManager::instance()->GetItemIcon(id));
    if (ticket) objPick->SetTicket(id);
    if (paint) objPainting->SetPainting(id);

    txtName->text = Format("x {0}", Utills::GetComma1000(count));
    ShowIcon(id);
}

void ScrollViewInventoryItem::ShowIcon(int id_lut_item) {
    const Vec2 frame = imgIcon->object->Parent()->rect->RealSize();
    // The margin is taken off the size once, not per side: a frame of 100 by 100 leaves 95 by 95
    // for the icon. The size is read from the parent at each call, so it follows the layout.
    Shopping::ShowWithin(*imgIcon, ResManager::instance()->GetItemIcon(id_lut_item), frame - kItemIconMargin);
}

void ScrollViewInventoryItem::SetItem(Shared<LUTItemMix> recipe, Action tapped) {
    lutMix = recipe;
    lutItem = WWWServer::instance()->GetLUTItem(recipe->id_lut_item);
    if (tapped) Utills::AddButtonEvent(btnItem, std::move(tapped));
    txtName->text = Goods::NameOf(recipe->id_lut_item);
    txtContents->text = Goods::DescriptionOf(recipe->id_lut_item);
    ShowIcon(recipe->id_lut_item);
    if (spnormal) Plate().sprite = spnormal;
}

void ScrollViewInventoryItem::SetItem(int slot, Shared<CreateEquip> making, bool locked,
                                      std::function<void(Ref<ScrollViewInventoryItem>)> tapped) {
    equipItem = making;
    bLocked = locked;
    nIndex = slot;
    // The handler passes the cell itself, from which the caller can read nIndex, bLocked and
    // equipItem.
    Utills::AddButtonEvent(btnItem, [this, tapped] {
        if (tapped) tapped(this);
    });

    // The order of the tests counts. A lock wins over anything in the slot, and `making` must be
    // known to be there before its time is read. dt_create_end holds the seconds that are left,
    // not a moment: 30 gives Making, 0 gives Done.
    const Slot state = locked                      ? Slot::Locked
                       : !making                   ? Slot::Empty
                       : making->dt_create_end > 0 ? Slot::Making
                                                   : Slot::Done;
    Plate().sprite = locked ? spLocked : spnormal;
    ShowSlot(state);
    // A countdown from an earlier call must end first. It reads equipItem at each step, which may
    // now be null or another piece, and a second one would run beside it.
    StopRoutine(&ScrollViewInventoryItem::CoCountdown);
    if (state == Slot::Making) StartRoutine(&ScrollViewInventoryItem::CoCountdown);
}

void ScrollViewInventoryItem::ShowSlot(Slot state) {
    // The state is the index, so the table and the enum must keep the same order.
    const SlotLook& look = kSlotLooks[static_cast<size_t>(state)];
    const bool making = state == Slot::Making;
    txtName->text = Localized(look.name);
    txtContents->text = Localized(look.contents);
    txtName->colour = txtContents->colour = imgLine->colour = look.ink;
    Plate().colour = state == Slot::Done ? kDoneSlotColour : Colour::White;
    Plate().grey = imgLine->grey = imgIcon->grey = making;
    imgBG->grey = making || state == Slot::Locked;
    ShowInOwnSize(*imgIcon, state == Slot::Locked ? spKey : spDefault);
    txtTime->object->SetActive(making);
    // Only Making reads equipItem, which is null for an empty slot.
    if (making) txtTime->text = Utills::GetTime(equipItem->dt_create_end);
}

// By the clock, since the work goes on while the game is in the background.
Routine ScrollViewInventoryItem::CoCountdown() {
    // The end is fixed once and the rest is measured against it. Started at 1000 with 30 seconds
    // left, it ends at 1030; if the next step comes only at 1050, the rest is cut from -20 to 0
    // and the slot is done.
    const int64_t end = Utills::GetTimeStamp() + equipItem->dt_create_end;
    while (equipItem->dt_create_end > 0) {
        co_await FixedStep{};
        const int64_t left = std::max<int64_t>(0, end - Utills::GetTimeStamp());
        // The exchange stores the new rest in the shared CreateEquip, so its other holders see it
        // too. The text is written only when the second has changed, not at every step.
        if (left != std::exchange(equipItem->dt_create_end, left)) txtTime->text = Utills::GetTime(left);
    }
    ShowSlot(Slot::Done);
}

void ScrollViewInventoryItem::SetSelect() {
    Plate().sprite = spSelect;
    // A locked slot loses its tint while it is selected; SetUnSelect puts it back.
    if (bLocked) Plate().colour = Colour::White;
}

void ScrollViewInventoryItem::SetUnSelect() {
    Plate().sprite = spnormal;
    if (bLocked) Plate().colour = txtContents->colour = txtName->colour = imgLine->colour = kLockedSlotColour;
}

void ScrollViewInventoryItem::SetCheck(bool checked) {
    bChecked = checked;
    // Templates with a sprite for the normal state swap sprites; the others have none and are
    // tinted instead.
    if (spnormal) Plate().sprite = checked ? spSelect : spnormal;
    else Plate().colour = checked ? kCheckedItemTint : Colour::White;
    if (btnEquipFrame) btnEquipFrame->object->Get<Image>()->sprite = checked ? spEquipSelect : spEquipNormal;
    ShowIfThere(imgCheck, checked);
}

void ScrollViewInventoryItem::SetCheckMode(bool shown) { ShowIfThere(objCheckbox, shown); }

void ScrollViewInventoryItem::SetBtnGrayScale() { SetGrey(*object, true); }

void ScrollViewInventoryItem::UnSetBtnGrayScale() { SetGrey(*object, false); }
