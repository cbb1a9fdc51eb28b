/*
 * Lists the spare equipment and leads a chosen piece into a slot. CreateGridview fills the cells
 * from the inventory, and ReArrayGrid orders and hides them for the selected part. A tap opens the
 * detail pane, whose button runs PutIn. That goes to Add for a free slot, or after a question to
 * Change when the slot pane shows a fitted piece. The chosen slot and the waiting piece pass
 * through the fields of UIPartsSideInfo.
 */
#include "partsui/equipment/SubUIEquipGrid.h"

#include "battle/parts/PartsController.h"
#include "core/CellPool.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/GridViewEquip.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/tables/ItemRecords.h"

template struct Registered<SubUIEquipGrid>;

namespace {

// Not 0, since in a row 0 means that the piece is bound to no kind.
constexpr int kNoPartKind = -1;
constexpr std::array kGradeColourTags = {"<color=#FFFAEDFF>", "<color=#8FB4FFFF>", "<color=#FAF23DFF>",
                                         "<color=#F0752BFF>"};

// What fits all parts is listed for legend parts too, although they can't carry it.
bool IsListedFor(const MyItem& item, int kind_parts) {
    // The row is used unchecked: Spare returns only upgraders and pieces with a row, and
    // CreateGridview drops the upgraders.
    const Shared<LUTEquip> row = Equipment::RowOf(item);
    return (row->kind_parts == 0 && row->kind_equip != Rules::kForWeapons) || Rules::Fits(*row, kind_parts);
}

// First what is made for this very kind of part, last what is made for another; then the best and the unused.
auto GridOrder(MyItem& item, int kind_parts) {
    const int boundTo = Equipment::RowOf(item)->kind_parts;
    const bool madeForIt = boundTo != 0 && boundTo == kind_parts;
    // False sorts before true. For a part of kind 5, a piece bound to 5 starts with (false, true),
    // an unbound one with (true, false) and one bound to 7 with (true, true). Pieces made for the
    // part go by grade alone, the others by id first. The grade is negated so that 4 comes before
    // 1.
    return std::tuple(!madeForIt, boundTo != 0, madeForIt ? 0 : item.id_lut_item, -Equipment::GradeOf(item),
                      item.bused_formation);
}

std::string ColouredName(MyItem& item) {
    const int grade = Equipment::GradeOf(item);
    // Only grades 1 to 4 have a tag, at entries 0 to 3; for others the name is left empty.
    if (grade < 1 || grade > kBestGrade) return "";
    return Concat(kGradeColourTags[static_cast<size_t>(grade - 1)], Goods::NameOf(item.id_lut_item), "</color>");
}

// True, with a message, when the part carries a piece that is bound to its kind and `clashes` with the new one. The one
// that makes room for it doesn't count.
bool RefusesSecondUnique(const PartsController& part, const Shared<MyItem>& replaced,
                         const std::function<bool(const LUTEquip&)>& clashes) {
    for (const Shared<MyItem>& fitted : part.dataParts->arr_my_item) {
        // Empty slots and the piece to be replaced become null here and are passed over in the
        // next line, like pieces without a row.
        const Shared<LUTEquip> row = fitted && fitted != replaced ? Equipment::RowOf(*fitted) : nullptr;
        if (!row || row->kind_parts == 0 || !clashes(*row)) continue;
        PopupManager::instance()->OpenBasePopup(Localized("STRKYE#ERR#UNIQUEEQUIP"));
        return true;
    }
    return false;
}

}  // namespace

void SubUIEquipGrid::ResetEquip(Ref<UIEquipPanel> panel) {
    txtNoHaveEquip->text = Localized("STRKEY#NOABLEEQUIP");
    // PutIn reads the panel, so it must be set before a cell can be tapped.
    uiEquipPanel = panel;
    CreateGridview();
}

void SubUIEquipGrid::CreateGridview() {
    SwitchGridViewAndDetailView(true);
    listItem = Equipment::Spare();
    std::erase_if(listItem, [](const Shared<MyItem>& item) { return Equipment::IsUpgrader(*item); });
    // The best come first, in inventory order among equals. ReArrayGrid sorts again for the part,
    // but returns early while the page is inactive, and then this order stands.
    std::ranges::stable_sort(listItem, std::greater{},
                             [](const Shared<MyItem>& item) { return Equipment::GradeOf(*item); });

    // Cells left over from a longer list must not be found by ReArrayGrid. With five cells and
    // three items, the last two stay unused.
    for (const Ref<GridViewEquip>& cell : listGrid) cell->bused = false;
    const auto fill = [this](GridViewEquip& cell, const Shared<MyItem>& item) {
        cell.bused = true;
        cell.SetEquipGrid(
            item, [this, item] { SelectGridViewItem(item); }, GridViewEquip::kEquipmentPage, 0);
    };
    FillCellPool(listGrid, listGridViewEquip, rectGridView->content, listItem, fill);
    ReArrayGrid(GameManager::instance()->selectParts);
}

void SubUIEquipGrid::ReArrayGrid(Ref<PartsController> parts) {
    if (!object->Active()) return;
    const int kind = parts ? parts->kind_parts : kNoPartKind;
    std::ranges::stable_sort(listItem, {}, [kind](const Shared<MyItem>& item) { return GridOrder(*item, kind); });

    bool anyListed = false;
    int place = 0;  // The hidden pattern stays in front.
    for (const Shared<MyItem>& item : listItem) {
        // The cells keep the order in which they were made while listItem gets sorted, so each is
        // looked up by its item. The result is used unchecked, because CreateGridview fills the
        // cells from this very list.
        const auto cell = std::ranges::find_if(
            listGrid, [&](const Ref<GridViewEquip>& each) { return each->bused && each->equipItem == item; });
        const bool listed = IsListedFor(*item, kind);
        (*cell)->object->SetActive(listed);
        (*cell)->object->SetSiblingIndex(++place);
        anyListed |= listed;
    }
    txtNoHaveEquip->object->SetActive(!anyListed);
}

void SubUIEquipGrid::SwitchGridViewAndDetailView(bool showGrid) {
    objGridView->SetActive(showGrid);
    objDetailView->SetActive(!showGrid);
    if (showGrid) subUiEquipInfo->selectItem = nullptr;
}

void SubUIEquipGrid::SelectGridViewItem(Shared<MyItem> item) {
    SwitchGridViewAndDetailView(false);
    subUiEquipInfo->SetEquipItem(
        item, false, Localized("STRKEY#INPUTEQUIP"), [this, item] { PutIn(item); },
        [this] { SwitchGridViewAndDetailView(true); });
    // This comes after SetEquipItem, which sets the row that CheckAbleEquip tests. Without a
    // selected part there is nothing to test, and PutIn would do nothing.
    if (const Ref<PartsController> part = GameManager::instance()->selectParts)
        subUiEquipInfo->CheckAbleEquip(part->kind_parts);
}

void SubUIEquipGrid::PutIn(const Shared<MyItem>& item) {
    const Ref<PartsController> part = GameManager::instance()->uiPartsSideInfo->partsController;
    if (!part) return;
    const SubUIEquipInfo& slotPane = *uiEquipPanel->slotEquip;
    // An open slot pane with a piece in it means that this piece is to be replaced; otherwise the
    // new one goes into a free slot.
    if (!slotPane.object->Active() || !slotPane.selectItem) return Add(*part, item);
    const std::string question =
        Format(Localized("STRKEY#CHANGEEQUIP"), ColouredName(*slotPane.selectItem), ColouredName(*item));
    PopupManager::instance()->OpenBaseSelectPopup(question, IfAlive(this, [this, item] { Change(item); }), {});
}

void SubUIEquipGrid::Add(const PartsController& part, const Shared<MyItem>& item) {
    // Only a second copy of the same item clashes here, while Change refuses any piece bound to
    // the same kind.
    const auto same = [&](const LUTEquip& fitted) { return fitted.id_lut_item == item->id_lut_item; };
    if (RefusesSecondUnique(part, nullptr, same)) return;
    UIPartsSideInfo& side = *GameManager::instance()->uiPartsSideInfo;
    // 0 means that no slot is chosen. A slot chosen earlier is kept, otherwise the first empty one
    // is taken: with 1 and 2 full, it is 3.
    for (int slot = 1; slot <= PublicVar::nMaxItemSlotNum && side.nSelectBtn == 0; ++slot)
        if (!Equipment::InSlot(part, slot)) side.nSelectBtn = slot;
    // Still 0, so all slots are full and the panel takes over with the piece.
    if (side.nSelectBtn == 0) {
        uiEquipPanel->ShowMaskImage(item);
        return uiEquipPanel->StartEquipSelectAnimation();
    }
    // OnSlotBtn is given only the slot's number, so the piece has to be waiting in tempSelectItem
    // before the call.
    side.tempSelectItem = item;
    side.OnSlotBtn(nullptr, side.nSelectBtn);
}

void SubUIEquipGrid::Change(const Shared<MyItem>& item) {
    UIPartsSideInfo& side = *GameManager::instance()->uiPartsSideInfo;
    // The selection may have changed while the question was open, so the part is read anew.
    if (!side.partsController) return;
    const int boundTo = Equipment::RowOf(*item)->kind_parts;
    const Shared<MyItem> replaced = Equipment::InSlot(*side.partsController, side.tempSelectHole);
    // An unbound piece has 0 here and can't clash, because RefusesSecondUnique passes over fitted
    // pieces with 0.
    if (RefusesSecondUnique(*side.partsController, replaced,
                            [=](const LUTEquip& fitted) { return fitted.kind_parts == boundTo; }))
        return;
    side.ChangeIcon(*item);
    Equipment::Change(*side.partsController, item, side.tempSelectHole);
}
