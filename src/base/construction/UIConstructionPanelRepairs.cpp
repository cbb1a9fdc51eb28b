// The repair page.
#include "base/PanelButtons.h"
#include "base/construction/Repairs.h"
#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/widgets/TextGrid.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

// A part that is being built or upgraded waits for that work, unless it is destroyed.
bool IsOfferedForRepair(const Shared<BrokenParts>& damage) {
    // The part is looked up by id on the player's own ship. If no controller is found the result
    // is false, so damage without a part never reaches the list. Durability is tested first, so a
    // destroyed part is offered even while its build or upgrade flag is set.
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<PartsController> part = ships->GetPartsController(damage->id_parts, *ships->myShip);
    return part && (part->dataParts->durability <= 0 || !part->dataParts->IsBuildAndUpgrade());
}

}  // namespace

// Starts the bar in its idle state; RefreshRepairing puts in the real time later.
void UIConstructionPanel::InitRepairPage() {
    Utills::AddButtonEvent(m_btn_repair_immediately, [this] { OnRepairImmediately(); });
    ShowRepairBar(0);
}

// Writes the remaining times and the bar, and returns the seconds until all repairs are done,
// which RefreshRepairScrollview passes on to the notification. At spt_level 0 it returns 0 and
// leaves labels and bar as they are.
int UIConstructionPanel::RefreshRepairing() {
    if (WWWS()->nx_basic->spt_level == 0) return 0;
    const DamageList& running = PM()->listRepair;
    // The smaller of both sizes bounds the loop, so neither more repairs than labels nor the
    // reverse reads out of range. A repair whose time has run out but which is still listed shows
    // zero instead of a negative time.
    for (size_t slot = 0; slot < std::min(running.size(), txtRepairTime.size()); ++slot)
        txtRepairTime[slot]->text = Utills::GetTime(std::max<int64_t>(running[slot]->GetRepairRemainTime(), 0));
    const int64_t total = Repairs::SecondsUntilAllDone();
    ShowRepairBar(total);
    // The total is capped, not wrapped: 3,000,000,000 seconds would be returned as 2,147,483,647.
    return static_cast<int>(std::min<int64_t>(total, std::numeric_limits<int>::max()));
}

// While repairs run the bar offers to finish them, otherwise to repair all that is damaged.
void UIConstructionPanel::ShowRepairBar(int64_t seconds) {
    // Zero or less counts as idle, and all switches below follow from this one flag.
    const bool running = seconds > 0;
    txtRepairImmediately->object->SetActive(running);
    imgUranium->object->SetActive(running);
    txtAllRepair->object->SetActive(!running);
    objRepairFood->SetActive(!running);
    objRepairIron->SetActive(!running);
    txtAllRepair->text = Localized("STRKEY#ALL#REPAIR");
    txtRepairTitle->text = Localized(running ? "STRKEY#CONSTRUCTION#REPAIR#TIME" : "STRKEY#CONSTRUCTION#REPAIR#COST");
    m_txt_repair_totaltime->text = running ? Utills::GetTime(seconds) : "";
    // The uranium price is worked out only while repairs run; otherwise its label is hidden and
    // may keep an old text.
    if (running) txtRepairImmediately->text = Utills::GetComma1000(Repairs::UraniumToFinishAll());
    textGrid->object->SetActive(running);
    // The grid is executed last, after the texts and active flags above have their new values.
    if (textGrid->Shown()) textGrid->ExecuteGrid();
}

// Rebuilds the whole page from the three lists of PM(): running repairs fill the fixed slots,
// queued and broken parts fill the two scroll lists.
void UIConstructionPanel::RefreshRepairScrollview() {
    const DamageList& running = PM()->listRepair;
    const int slots = Repairs::Slots();
    for (size_t slot = 0; slot < m_img_repair_repairing.size(); ++slot) {
        // A slot past the end of the running list gets a null repair, which below selects the
        // placeholder picture, an empty action and a hidden minus button.
        const Shared<BrokenParts> repair = slot < running.size() ? running[slot] : nullptr;
        m_img_repair_repairing[slot]->sprite =
            repair ? RESM()->GetPartsIcon(repair->kind_parts, repair->level) : imgRepairing;
        // RefreshRepairing writes only the slots that have a running repair, so the text of a slot
        // whose repair has ended must be cleared here first.
        txtRepairTime[slot]->text.clear();
        // The handler holds its own Shared copy of the repair, so the record outlives a change of
        // the list.
        const Action cancel = repair ? Action([this, repair] { OnRepairSelectItem(repair); }) : Action();
        Utills::AddButtonEvent(btnRepairParts[slot], cancel);
        Utills::AddButtonEvent(btnRepairPartsMinus[slot], cancel);
        btnRepairPartsMinus[slot]->object->SetActive(repair != nullptr);
        // The comparison is safe between signed and unsigned numbers. With 2 slots, indices 0 and
        // 1 are open and index 2 onwards is locked.
        SetLockRepair(static_cast<int>(slot), std::cmp_greater_equal(slot, slots));
    }
    const int seconds = RefreshRepairing();
    // The old notification is cancelled before the new one is set with the fresh duration.
    // UpdateRepairImmediatelyBtn cancels it again if there is nothing to repair.
    PublicFunc::instance()->CancelNotificationPartsRepair();
    PublicFunc::instance()->SetNotificationPartsRepair(seconds);
    CreateQueueScrollview(m_rect_repair_todoscrollview, m_item_repair_todoscrollitem, PM()->listRepairQueue);
    CreateBrokenScrollview(m_rect_repair_brokenscrollview, m_item_repair_brokenscrollitem, PM()->listBroken);
    UpdateRepairImmediatelyBtn();
}

// The lock picture and the slot's own picture and button exclude each other. The minus button is
// not touched here, as it depends on whether the slot holds a repair.
void UIConstructionPanel::SetLockRepair(int idx, bool bLock) {
    const auto slot = static_cast<size_t>(idx);
    m_img_repair_repairing[slot]->object->SetActive(!bLock);
    btnRepairParts[slot]->object->SetActive(!bLock);
    imgLockRepair[slot]->object->SetActive(bLock);
}

void UIConstructionPanel::CreateQueueScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem,
                                                const DamageList& list) {
    txtNoQueue->object->SetActive(list.empty());
    FillCellPool(listItemRepairQueue, scrollitem, parent, list,
                 [this](ScrollViewItem& cell, const Shared<BrokenParts>& repair) {
                     cell.SetRepairQueueItem(repair, [this, repair] { OnQueueSelectItem(repair); });
                 });
}

void UIConstructionPanel::CreateBrokenScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem,
                                                 const DamageList& list) {
    // The label is shown and hidden through its alpha, not through its active flag.
    txtNoBrokenParts->colour.a = list.empty() ? 1 : 0;
    DamageList offered;
    // Filtering into a copy leaves the list of PM() unchanged; the copied entries are shared with
    // it.
    std::ranges::copy_if(list, std::back_inserter(offered), IsOfferedForRepair);
    FillCellPool(listItemBroken, scrollitem, parent, offered,
                 [this](ScrollViewItem& cell, const Shared<BrokenParts>& damage) {
                     cell.SetBrokenItem(damage, [this, damage] { OnBrokenSelectItem(damage); });
                 });
    // The price is renewed together with the list, whether or not the bar shows it at the moment.
    const Prices::Amounts price = Repairs::PriceOfRest();
    txtRepairFood->text = Utills::GetComma1000(price.food);
    txtRepairIron->text = Utills::GetComma1000(price.iron);
}

void UIConstructionPanel::UpdateRepairImmediatelyBtn() {
    const bool anyWork = !PM()->listRepair.empty() || !PM()->listBroken.empty();
    if (!anyWork) PublicFunc::instance()->CancelNotificationPartsRepair();
    // The tutorial points at it, and orders by itself.
    const bool priceIsKnown = GM()->repairListsAwaited == 0 || PublicVar::tutoIdx != -1;
    // Outside the tutorial, where tutoIdx is -1, the button stays off until repairListsAwaited has
    // fallen to 0. In the tutorial, work alone is enough.
    SetUsable(m_btn_repair_immediately, anyWork && priceIsKnown);
}

// The three handlers below pass on the id only; none of them refreshes the page itself.
void UIConstructionPanel::OnBrokenSelectItem(Shared<BrokenParts> bp) { Repairs::Order(bp->id_parts); }

void UIConstructionPanel::OnQueueSelectItem(Shared<BrokenParts> bp) { Repairs::Cancel(bp->id_parts); }

void UIConstructionPanel::OnRepairSelectItem(Shared<BrokenParts> bp) { Repairs::Cancel(bp->id_parts); }

// The one button has two tasks, matching the bar: with no running repair it orders the rest,
// otherwise it finishes the running ones for uranium, after a popup outside the tutorial.
void UIConstructionPanel::OnRepairImmediately(Action callback) {
    if (PM()->listRepair.empty()) return Repairs::OrderRest(std::move(callback));
    // The popup may answer after this panel has gone, hence IfAlive. The callback is copied, so
    // finish can be called here or handed over.
    const auto finish = IfAlive(this, [callback] { Repairs::FinishAll(callback); });
    if (PublicVar::tutoIdx != -1) return finish();
    // The price is the one at the moment of opening. The last argument lets the popup ask whether
    // any repair is still running, since the list can run empty while it is open.
    POPM()->OpenFinishPopup(EUraniumBuyType::PartsRepair, Repairs::UraniumToFinishAll(), finish,
                            [ships = PM()] { return ships && !ships->listRepair.empty(); });
}
