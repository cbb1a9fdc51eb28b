/*
 * Runs two mixing slots on each of two sub-pages, equipment and blueprints; nMixSlotNum decides
 * which pair is in play. Selecting an empty slot lists candidates, a candidate opens its details,
 * and confirming there fills the slot that lastSubUIEquipMixList or lastSubUIBpMixList points at.
 * AfterPick then moves on to the slot still empty or shows the ready view, and OnMixEquip sends
 * the pair to the server. The inventory changes when the answer arrives, not when the button is
 * pressed. A slot must be selected before a pick can be confirmed, and changing the sub-page
 * empties both pairs.
 */
#include "partsui/crafting/SubUICraftEquipMix.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/SubUISelectView.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/WWWServer.h"
#include "partsui/crafting/SubUIEquipMixList.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/GridViewEquip.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"

template struct Registered<SubUICraftEquipMix>;

namespace {

// HighlightMixSlot finds the opposite slot as 1 - side, so these two must stay 0 and 1.
constexpr size_t kLeftMixSlot = 0, kRightMixSlot = 1;
constexpr int kTakeOutForm = -1;  // In place of a count, it makes the blueprint pane offer to take out.

// Two pieces of one grade mix, or an upgrader with any piece below the best grade.
bool MixesWith(MyItem& item, int otherGrade, bool otherIsUpgrader) {
    // A grade below 1 means that there is no partner yet, so nothing is ruled out. Beside an
    // ordinary partner of grade 2, an ordinary piece of grade 2 passes the last test and one of
    // grade 3 fails it.
    if (otherGrade < 1) return true;
    if (otherIsUpgrader) return Equipment::GradeOf(item) != kBestGrade;
    if (Equipment::IsUpgrader(item)) return otherGrade != kBestGrade;
    return Equipment::GradeOf(item) == otherGrade;
}

bool BothFilled(const SubUICraftEquipMix::Slots& slots) {
    return slots[kLeftMixSlot]->myItem && slots[kRightMixSlot]->myItem;
}

void HighlightMixSlot(const SubUICraftEquipMix::Slots& slots, size_t side) {
    slots[side]->SelectItem();
    slots[1 - side]->UnSelectItem();
}

}  // namespace

void SubUICraftEquipMix::Init() {
    Utills::AddButtonEvent(btnMix, [this] { OnMixEquip(); });
    Utills::AddButtonEvent(btnChangeMixRight, [this] { OnChangeMixSlot(true); });
    Utills::AddButtonEvent(btnChangeMixLeft, [this] { OnChangeMixSlot(false); });
    // Must be set before SetShowMixSlot, which picks the slots, the visible sub-page and the texts
    // by it.
    nMixSlotNum = GridViewEquip::kEquipmentPage;
    SetShowMixSlot();
}

void SubUICraftEquipMix::InitLocal() {
    txtTitle->text = Localized(MixesBlueprints() ? "STRKEY#MIXBPTITLE" : "STRKEY#MIXEQUIPTITLE");
    txtNoHaveEquip->text = Localized(MixesBlueprints() ? "STRKEY#NOHAVEBLUEPRINT" : "STRKEY#NOHAVEEQUIP");
}

bool SubUICraftEquipMix::MixesBlueprints() const { return nMixSlotNum == GridViewEquip::kBlueprintPage; }

// Callers hold the result by reference: it is one of the two member lists itself, so a slot filled
// later shows through it.
const SubUICraftEquipMix::Slots& SubUICraftEquipMix::PresentSlots() const {
    return MixesBlueprints() ? arrBtnSelectBp : arrBtnSelectitem;
}

void SubUICraftEquipMix::OnChangeMixSlot(bool right) {
    const int pages = arrObjMixSlot.Count();
    // Steps with wrap-around. Going left adds pages - 1 instead of subtracting 1, which keeps the
    // remainder from turning negative: with two pages, 0 becomes (0 + 1) % 2 = 1. The list of
    // sub-pages must not be empty, or this divides by zero.
    nMixSlotNum = (nMixSlotNum + (right ? 1 : pages - 1)) % pages;
    SetShowMixSlot();
}

void SubUICraftEquipMix::SetShowMixSlot() {
    ResetMix();
    // cmp_equal compares the unsigned index with the signed number by value, so a negative number
    // would match no page.
    for (size_t page = 0; page < arrObjMixSlot.size(); ++page)
        arrObjMixSlot[page]->SetActive(std::cmp_equal(page, nMixSlotNum));
    InitLocal();
}

// Clears the slots of both sub-pages, not just the visible one, so picks don't survive a change of
// page. It ends by selecting the left slot, which is empty by then and therefore brings up the
// unfiltered list.
void SubUICraftEquipMix::ResetMix() {
    txtBtnText->text = Localized("STRKEY#MIXEQUIP");
    for (const size_t side : {kLeftMixSlot, kRightMixSlot}) {
        EmptySlot(false, side);
        EmptySlot(true, side);
    }
    lastSubUIEquipMixList = lastSubUIBpMixList = nullptr;
    if (MixesBlueprints()) SelectBp(kLeftMixSlot);
    else SelectEquip(kLeftMixSlot);
}

void SubUICraftEquipMix::EmptySlot(bool blueprint, size_t side) {
    if (blueprint) arrBtnSelectBp[side]->UnSetEquip([this, side] { SelectBp(side); });
    else arrBtnSelectitem[side]->UnSetEquip([this, side] { SelectEquip(side); });
    // Emptying a slot can make a complete pair incomplete, so the button is judged anew here
    // rather than by the callers.
    CheckMixButton();
}

// Changes the look alone; the button can still be pressed, which is why OnMixEquip tests the slots
// again.
void SubUICraftEquipMix::CheckMixButton() {
    const bool ready = BothFilled(PresentSlots());
    imgBtnColor->sprite = ready ? spNormalBtn : spUnableBtn;
    txtBtnText->colour = ready ? inkNormal : inkUnable;
}

void SubUICraftEquipMix::ShowView(View view) {
    objGridView->SetActive(view == View::List);
    objDetailView->SetActive(view == View::Equipment);
    objDetailBpView->SetActive(view == View::Blueprint);
    objReady->SetActive(view == View::Ready);
}

// The slot is remembered before anything opens, because a pick confirmed later is written to
// lastSubUIEquipMixList. A filled slot shows its piece with the offer to take it out, an empty one
// the list of candidates.
void SubUICraftEquipMix::SelectEquip(size_t side) {
    lastSubUIEquipMixList = arrBtnSelectitem[side];
    HighlightMixSlot(arrBtnSelectitem, side);
    if (lastSubUIEquipMixList->myItem) ShowDetailItem(side);
    else ListEquipment();
}

void SubUICraftEquipMix::SelectBp(size_t side) {
    lastSubUIBpMixList = arrBtnSelectBp[side];
    HighlightMixSlot(arrBtnSelectBp, side);
    if (lastSubUIBpMixList->myItem) ShowDetailBp(side);
    else CreateGridViewBP();
}

// Lists the partners for whatever lies in a slot already.
void SubUICraftEquipMix::ListEquipment() {
    for (const Ref<SubUIEquipMixList>& slot : arrBtnSelectitem)
        if (slot->myItem)
            return CreateGridview(Equipment::GradeOf(*slot->myItem), Equipment::IsUpgrader(*slot->myItem));
    // Grade 0 makes MixesWith accept every piece, so nothing is greyed while both slots are empty.
    CreateGridview(0, false);
}

// Cells are kept and reused: the list grows to the largest count asked for and the surplus is
// hidden. With 12 cells and a count of 5, cells 0 to 4 show and 5 to 11 don't.
void SubUICraftEquipMix::ShowCells(size_t count) {
    ShowView(View::List);
    while (listGridView.size() < count)
        listGridView.push_back(Instantiate(templateGridViewEquip, rectGridView->content->object));
    for (size_t i = 0; i < listGridView.size(); ++i) {
        listGridView[i]->object->SetActive(i < count);
        // A reused cell may still carry the piece and the grey of the previous list, so both are
        // cleared before the caller fills it.
        listGridView[i]->SetNull();
        listGridView[i]->SetUnGrayScale();
    }
    txtNoHaveEquip->object->SetActive(count == 0);
}

void SubUICraftEquipMix::CreateGridview(int grade, bool upgrader) {
    List<Shared<MyItem>> candidates = Equipment::Spare();
    // A piece that lies in a slot is not offered again, or it could be paired with itself.
    for (const Ref<SubUIEquipMixList>& slot : arrBtnSelectitem) candidates.Remove(slot->myItem);
    // Upgraders come first, since false sorts before true; then lower grades before higher ones,
    // then by id_lut_item. Pieces equal in all three keep the order in which Spare gave them.
    std::ranges::stable_sort(candidates, {}, [](const Shared<MyItem>& item) {
        return std::tuple(!Equipment::IsUpgrader(*item), Equipment::GradeOf(*item), item->id_lut_item);
    });
    ShowCells(candidates.size());
    for (size_t i = 0; i < candidates.size(); ++i) {
        const Shared<MyItem> item = candidates[i];
        listGridView[i]->SetEquipGrid(
            item, [this, item] { SelectGridViewItem(item); }, nMixSlotNum, 0);
        // Pieces that don't fit the partner stay in the list but are greyed; WhyNotMixable
        // supplies the reason.
        if (!MixesWith(*item, grade, upgrader)) listGridView[i]->SetGrayScale();
    }
}

// Blueprints are stacked, so a slot holds one of a stack rather than the whole of it. With 2 owned
// and one in a slot, 1 is left for the other slot; with 1 owned, none is, and CreateGridViewBP
// drops the entry.
int SubUICraftEquipMix::SpareCount(const MyItem& blueprint) const {
    const auto holdsIt = [&](const Ref<SubUIEquipMixList>& slot) {
        return slot->myItem && slot->myItem->id_lut_item == blueprint.id_lut_item;
    };
    return blueprint.item_num - static_cast<int>(std::ranges::count_if(arrBtnSelectBp, holdsIt));
}

void SubUICraftEquipMix::CreateGridViewBP() {
    List<Shared<MyItem>> candidates = PublicFunc::instance()->GetMyItemList(
        [this](const MyItem& item) { return item.IsBluePrint(*WWWServer::instance()) && SpareCount(item) > 0; });
    std::ranges::stable_sort(candidates, {}, &MyItem::id_lut_item);
    ShowCells(candidates.size());
    for (size_t i = 0; i < candidates.size(); ++i) {
        const Shared<MyItem> item = candidates[i];
        listGridView[i]->SetEquipGrid(
            item, [this, item] { SelectGridViewBP(item); }, nMixSlotNum, SpareCount(*item));
    }
}

// Expects a piece that has already been found not to fit; it doesn't test that itself. For an
// ordinary piece its own grade settles the answer, for an upgrader it is whether a slot holds an
// ordinary piece of the best grade.
const char* SubUICraftEquipMix::WhyNotMixable(MyItem& item) const {
    const auto isBest = [](MyItem& piece) {
        return !Equipment::IsUpgrader(piece) && Equipment::GradeOf(piece) == kBestGrade;
    };
    if (!Equipment::IsUpgrader(item))
        return isBest(item) ? "STRKEY#ERR#UPGRADERSNEEDEQUIP#NOS" : "STRKEY#CANMIXSAMEGRADE";
    for (const Ref<SubUIEquipMixList>& slot : arrBtnSelectitem)
        if (slot->myItem && isBest(*slot->myItem)) return "STRKEY#ERR#UPGRADERSNEEDEQUIP#NOS";
    return "STRKEY#ERR#UPGRADERSNEEDEQUIP";
}

void SubUICraftEquipMix::SelectGridViewItem(Shared<MyItem> item) {
    ShowView(View::Equipment);
    // Nothing enters the slot until this runs on confirmation. It looks up the target slot at that
    // moment, while the piece is the one captured when the details opened.
    const auto pick = [this, item] {
        lastSubUIEquipMixList->SetEquip(item);
        AfterPick();
    };
    subUiEquipInfo->SetEquipItem(item, false, Localized("STRKEY#SELECTEQUIP"), pick, [this] { ListEquipment(); });
}

void SubUICraftEquipMix::SelectGridViewBP(Shared<MyItem> item) {
    ShowView(View::Blueprint);
    const auto pick = [this, item] {
        lastSubUIBpMixList->SetItem(item);
        AfterPick();
    };
    subUiBpInfo->SetItem(item, Localized("STRKEY#SELECTEQUIP"), SpareCount(*item), pick,
                         [this] { CreateGridViewBP(); });
}

// Goes on to the slot that is still empty, if there is one.
void SubUICraftEquipMix::AfterPick() {
    const Slots& slots = PresentSlots();
    CheckMixButton();
    if (BothFilled(slots)) {
        for (const Ref<SubUIEquipMixList>& slot : slots) slot->UnSelectItem();
        return ShowView(View::Ready);
    }
    const size_t empty = slots[kLeftMixSlot]->myItem ? kRightMixSlot : kLeftMixSlot;
    if (MixesBlueprints()) SelectBp(empty);
    else SelectEquip(empty);
}

void SubUICraftEquipMix::ShowDetailItem(size_t side) {
    ShowView(View::Equipment);
    const auto takeOut = [this, side] {
        // The slot has to be emptied before the list is built. Otherwise the piece would be
        // missing from the candidates, and its own grade would still decide what is greyed. The
        // slot stays the target of the next pick.
        EmptySlot(false, side);
        ListEquipment();
    };
    subUiEquipInfo->SetEquipItem(arrBtnSelectitem[side]->myItem, true, "", takeOut, {});
}

void SubUICraftEquipMix::ShowDetailBp(size_t side) {
    ShowView(View::Blueprint);
    const auto takeOut = [this, side] {
        EmptySlot(true, side);
        CreateGridViewBP();
    };
    subUiBpInfo->SetItem(arrBtnSelectBp[side]->myItem, Localized("STRKEY#SELECTEQUIP"), kTakeOutForm, takeOut, {});
}

void SubUICraftEquipMix::OnMixEquip() {
    const Slots& slots = PresentSlots();
    if (!BothFilled(slots)) return;
    const MyItem &left = *slots[kLeftMixSlot]->myItem, &right = *slots[kRightMixSlot]->myItem;
    // Blueprints are named to the server by kind, since those of one kind share a stack; equipment
    // is named by the id of the single piece.
    if (MixesBlueprints()) MixBlueprints(left.id_lut_item, right.id_lut_item);
    else MixEquipment(left.id_item, right.id_item);
}

void SubUICraftEquipMix::MixEquipment(int left, int right) {
    // The ids are captured as plain numbers, so the answer doesn't depend on what the slots hold
    // by then.
    const auto answered = [left, right](DoEquipMixOutput& reply) {
        const Ref<PublicFunc> inventory = PublicFunc::instance();
        inventory->DelMyEquipItem(left);
        inventory->DelMyEquipItem(right);
        if (reply.arr_equip) reply.arr_equip->item_num = 1;  // The server counts no pieces; the inventory does.
        inventory->AddMyItem(reply.arr_equip, true);
        // The popup opens only if the new piece is found in the inventory, so the lookup has to
        // follow AddMyItem.
        if (const Shared<MyItem> mixed = inventory->GetMyItemWhithId(reply.id_item_mix))
            PopupManager::instance()->OpenEquipCraftPopup(mixed, true, {});
    };
    const auto refused = [this](const DefaultMsg& reply) {
        // An answer with rst 0 starts the page afresh; after any other value the picks stay where
        // they are.
        if (reply.rst == 0) ResetMix();
    };
    WWWServer::instance()->DoEquipMix(left, right, IfAlive(this, answered), IfAlive(this, refused));
}

void SubUICraftEquipMix::MixBlueprints(int left, int right) {
    const auto mixed = [left, right](DoBpMixOutput& reply) {
        const Ref<PublicFunc> inventory = PublicFunc::instance();
        // Two separate removals of one also cover a pair of the same kind: a stack of 3 goes to 2,
        // then to 1.
        inventory->DelMyItem(left, 1, false);
        inventory->DelMyItem(right, 1, false);
        inventory->AddMyItem(reply.id_item_mix, 1, true);
        GameManager::instance()->uiBlueprintPickGame->SetPickItem(reply.id_item_mix);
    };
    const auto refused = [](const DefaultMsg&) { GameManager::instance()->uiBlueprintPickGame->CancelPick(); };
    // The pick display is opened before the request goes out, since both answers act on it: one
    // sets the item, the other cancels.
    GameManager::instance()->ShowBluePlrintPick(false);
    WWWServer::instance()->DoBpMix(left, right, IfAlive(this, mixed), IfAlive(this, refused));
}
