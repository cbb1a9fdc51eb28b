// The repair page. An order shows at once, and is taken back when the server refuses it.
#include "base/Advance.h"
#include "base/PanelButtons.h"
#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/widgets/TextGrid.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/Prices.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/ChangesAhead.h"
#include "ship/PartsManager.h"

namespace {

int RepairSlots() {
    const Shared<LUTSPT> robots = WWWServer::instance()->GetLUTSPT(WWWServer::instance()->nx_basic->spt_level);
    return robots ? robots->max_repair_num : 0;
}

int64_t SecondsOfAllRepairs() {
    std::vector<int64_t> running, waiting;
    for (const auto& repair : PartsManager::instance()->listRepair) running.push_back(repair->GetRepairRemainTime());
    for (const auto& repair : PartsManager::instance()->listRepairQueue) waiting.push_back(repair->sec);
    return Rules::UntilAllDone(running, waiting);
}

// By its id, since every fetch of the list brings new records.
Shared<BrokenParts> DamageOf(int id_parts) {
    for (const Shared<BrokenParts>& damage : GameManager::instance()->listAllBroken)
        if (damage->id_parts == id_parts) return damage;
    return {};
}

// A part that is being built or upgraded waits for that work, unless it is destroyed.
bool IsOfferedForRepair(const Shared<BrokenParts>& damage) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<PartsController> part = ships->GetPartsController(damage->id_parts, *ships->myShip);
    return part && (part->dataParts->durability <= 0 || !part->dataParts->IsBuildAndUpgrade());
}

// GameManager::ResetRepairList then gives a slot that became free to the first in the queue.
void TakeOutOfRepair(const Shared<BrokenParts>& damage) {
    const Ref<PartsManager> ships = PartsManager::instance();
    ships->RepairPartsRemove(damage);
    ships->QueuePartsRemove(damage);
    damage->dt_repair_end = 0;
    damage->queue = 0;
    for (int place = 0; const Shared<BrokenParts>& waiting : ships->listRepairQueue) waiting->queue = ++place;
}

// The reverse, for a repair that had that end or that place in the queue. Whoever took its slot waits again.
void PutBackIntoRepair(const Shared<BrokenParts>& damage, int64_t end, int place) {
    const Ref<PartsManager> ships = PartsManager::instance();
    Shared<BrokenParts> waitsAgain = damage;
    if (end > 0) {
        const bool full = ships->listRepair.Count() >= std::max(RepairSlots(), 1);
        waitsAgain = full ? std::ranges::max(ships->listRepair, {}, &BrokenParts::timeGetParts) : nullptr;
        damage->dt_repair_end = end;
        ships->RepairPartsAdd(damage);
        place = 1;
    }
    if (!waitsAgain) return;
    waitsAgain->dt_repair_end = 0;
    ships->RepairPartsRemove(waitsAgain);
    List<Shared<BrokenParts>>& queue = ships->listRepairQueue;
    queue.insert(queue.begin() + Clamp(place - 1, 0, queue.Count()), waitsAgain);
    for (int number = 0; const Shared<BrokenParts>& waiting : queue) waiting->queue = ++number;
}

// A repair may be called off before its order has been answered.
ChangesAhead repairsAhead;

bool IsOrdered(const BrokenParts& damage) { return damage.IsRepiar() || damage.queue > 0; }

}  // namespace

void UIConstructionPanel::InitRepairPage() {
    Utills::AddButtonEvent(m_btn_repair_immediately, [this] { OnRepairImmediately(); });
    ShowRepairBar(0);
}

int UIConstructionPanel::RefreshRepairing() {
    if (WWWS()->nx_basic->spt_level == 0) return 0;
    const Repairs& running = PM()->listRepair;
    for (size_t slot = 0; slot < std::min(running.size(), txtRepairTime.size()); ++slot)
        txtRepairTime[slot]->text = Utills::GetTime(std::max<int64_t>(running[slot]->GetRepairRemainTime(), 0));
    const int64_t total = SecondsOfAllRepairs();
    ShowRepairBar(total);
    return static_cast<int>(std::min<int64_t>(total, std::numeric_limits<int>::max()));
}

// While repairs run the bar offers to finish them, otherwise to repair all that is damaged.
void UIConstructionPanel::ShowRepairBar(int64_t seconds) {
    const bool running = seconds > 0;
    txtRepairImmediately->object->SetActive(running);
    imgUranium->object->SetActive(running);
    txtAllRepair->object->SetActive(!running);
    objRepairFood->SetActive(!running);
    objRepairIron->SetActive(!running);
    txtAllRepair->text = Localized("STRKEY#ALL#REPAIR");
    txtRepairTitle->text = Localized(running ? "STRKEY#CONSTRUCTION#REPAIR#TIME" : "STRKEY#CONSTRUCTION#REPAIR#COST");
    m_txt_repair_totaltime->text = running ? Utills::GetTime(seconds) : "";
    if (running) txtRepairImmediately->text = Utills::GetComma1000(Prices::UraniumFromQueue(seconds));
    textGrid->object->SetActive(running);
    if (textGrid->Shown()) textGrid->ExecuteGrid();
}

void UIConstructionPanel::RefreshRepairScrollview() {
    const Repairs& running = PM()->listRepair;
    const int slots = RepairSlots();
    for (size_t slot = 0; slot < m_img_repair_repairing.size(); ++slot) {
        const Shared<BrokenParts> repair = slot < running.size() ? running[slot] : nullptr;
        m_img_repair_repairing[slot]->sprite =
            repair ? RESM()->GetPartsIcon(repair->kind_parts, repair->level) : imgRepairing;
        txtRepairTime[slot]->text.clear();
        const Action cancel = repair ? Action([this, repair] { OnRepairSelectItem(repair); }) : Action();
        Utills::AddButtonEvent(btnRepairParts[slot], cancel);
        Utills::AddButtonEvent(btnRepairPartsMinus[slot], cancel);
        btnRepairPartsMinus[slot]->object->SetActive(repair != nullptr);
        SetLockRepair(static_cast<int>(slot), std::cmp_greater_equal(slot, slots));
    }
    const int seconds = RefreshRepairing();
    PublicFunc::instance()->CancelNotificationPartsRepair();
    PublicFunc::instance()->SetNotificationPartsRepair(seconds);
    CreateQueueScrollview(m_rect_repair_todoscrollview, m_item_repair_todoscrollitem, PM()->listRepairQueue);
    CreateBrokenScrollview(m_rect_repair_brokenscrollview, m_item_repair_brokenscrollitem, PM()->listBroken);
    UpdateRepairImmediatelyBtn();
}

void UIConstructionPanel::SetLockRepair(int idx, bool bLock) {
    const auto slot = static_cast<size_t>(idx);
    m_img_repair_repairing[slot]->object->SetActive(!bLock);
    btnRepairParts[slot]->object->SetActive(!bLock);
    imgLockRepair[slot]->object->SetActive(bLock);
}

void UIConstructionPanel::CreateQueueScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, const Repairs& list) {
    txtNoQueue->object->SetActive(list.empty());
    FillCellPool(listItemRepairQueue, scrollitem, parent, list,
                 [this](ScrollViewItem& cell, const Shared<BrokenParts>& repair) {
                     cell.SetRepairQueueItem(repair, [this, repair] { OnQueueSelectItem(repair); });
                 });
}

void UIConstructionPanel::CreateBrokenScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, Repairs& list) {
    std::ranges::stable_sort(list, std::greater(), &BrokenParts::sec);
    txtNoBrokenParts->colour.a = list.empty() ? 1 : 0;
    Repairs offered;
    int64_t food = 0, iron = 0;
    for (const Shared<BrokenParts>& damage : list) {
        food += damage->need_food;
        iron += damage->need_iron;
        if (IsOfferedForRepair(damage)) offered.push_back(damage);
    }
    FillCellPool(listItemBroken, scrollitem, parent, offered,
                 [this](ScrollViewItem& cell, const Shared<BrokenParts>& damage) {
                     cell.SetBrokenItem(damage, [this, damage] { OnBrokenSelectItem(damage); });
                 });
    txtRepairFood->text = Utills::GetComma1000(food);
    txtRepairIron->text = Utills::GetComma1000(iron);
}

void UIConstructionPanel::UpdateRepairImmediatelyBtn() {
    const bool anyWork = !PM()->listRepair.empty() || !PM()->listBroken.empty();
    if (!anyWork) PublicFunc::instance()->CancelNotificationPartsRepair();
    SetUsable(m_btn_repair_immediately, anyWork);
}

void UIConstructionPanel::OnBrokenSelectItem(Shared<BrokenParts> bp) {
    const auto start = IfAlive(this, [this, id_parts = bp->id_parts](int uranium) { StartRepair(id_parts, uranium); });
    if (!GM()->ShowBuyResByUraniumPopup(bp->need_food, bp->need_iron, start)) start(0);
}

void UIConstructionPanel::StartRepair(int id_parts, int uranium) {
    const Shared<BrokenParts> damage = DamageOf(id_parts);
    if (!damage || IsOrdered(*damage)) return;
    const Advance paid = Advance::Pay(damage->need_food, damage->need_iron, uranium);
    const auto takeOut = [id_parts] {
        if (const Shared<BrokenParts> ordered = DamageOf(id_parts)) TakeOutOfRepair(ordered);
    };
    const auto answers = repairsAhead.Note(
        id_parts, [this] { GM()->FetchRepairs(); }, takeOut);
    const auto accepted = [this, answers](DoPartsRepairOutput& reply) {
        answers.accepted();
        GM()->ReceivedDoPartsRepair(reply);
    };
    const auto refused = [this, answers, paid](const DefaultMsg& refusal) {
        paid.TakeBack();
        answers.refused();
        ShowRefusedRepair(refusal);
    };
    WWWS()->DoPartsRepair(uranium > 0, id_parts, IfAlive(this, accepted), IfAlive(this, refused));

    if (PM()->listRepair.Count() < RepairSlots()) {
        damage->dt_repair_end = int64_t{Utills::GetTimeStamp()} + damage->sec;
        damage->GetTimeSet();
    } else {
        damage->queue = PM()->listRepairQueue.Count() + 1;
    }
    GM()->ResetRepairList();
}

void UIConstructionPanel::OnQueueSelectItem(Shared<BrokenParts> bp) { CancelRepair(bp->id_parts); }

void UIConstructionPanel::OnRepairSelectItem(Shared<BrokenParts> bp) { CancelRepair(bp->id_parts); }

void UIConstructionPanel::CancelRepair(int id_parts) {
    const Shared<BrokenParts> damage = DamageOf(id_parts);
    if (!damage || !IsOrdered(*damage)) return;
    const Advance refund = Advance::Refund(damage->need_food, damage->need_iron);
    const auto putBack = [id_parts, end = damage->dt_repair_end, place = damage->queue] {
        const Shared<BrokenParts> cancelled = DamageOf(id_parts);
        if (cancelled && !IsOrdered(*cancelled)) PutBackIntoRepair(cancelled, end, place);
    };
    const auto answers = repairsAhead.Note(
        id_parts, [this] { GM()->FetchRepairs(); }, putBack);
    const auto accepted = [this, answers](DoPartsRepairOutput& reply) {
        answers.accepted();
        GM()->ReceivedDoPartsRepairCancel(reply);
    };
    const auto refused = [this, answers, refund](const DefaultMsg& refusal) {
        refund.TakeBack();
        answers.refused();
        ShowRefusedRepair(refusal);
    };
    WWWS()->DoPartsRepairCancel(id_parts, IfAlive(this, accepted), IfAlive(this, refused));
    TakeOutOfRepair(damage);
    GM()->ResetRepairList();
}

// A server that gives a reason knows the repairs better than this page does.
void UIConstructionPanel::ShowRefusedRepair(const DefaultMsg& refusal) {
    GM()->ResetRepairList();
    if (refusal.ecode != 0) GM()->FetchRepairs();
}

void UIConstructionPanel::OnRepairImmediately(Action callback) {
    if (PM()->listRepair.empty()) {
        if (PM()->listBroken.empty()) return;
        int64_t food = 0, iron = 0;
        for (const Shared<BrokenParts>& damage : PM()->listBroken) {
            food += damage->need_food;
            iron += damage->need_iron;
        }
        const auto repair = IfAlive(this, [this, callback](int uranium) { RepairAll(uranium > 0, callback); });
        if (!GM()->ShowBuyResByUraniumPopup(food, iron, repair)) repair(0);
    } else if (PublicVar::tutoIdx != -1) {
        FinishRepairs(std::move(callback));
    } else {
        POPM()->OpenBaseSelectPopup(
            Localized("STRKEY#USEURANIUMIMMEDIATELY"), IfAlive(this, [this, callback] { FinishRepairs(callback); }), {},
            EUraniumBuyType::PartsRepair, static_cast<int>(Prices::UraniumFromQueue(SecondsOfAllRepairs())));
    }
}

void UIConstructionPanel::RepairAll(bool withUranium, Action callback) {
    const auto ended = IfAlive(this, [this, callback](const DefaultMsg&) {
        if (callback) callback();
        GM()->uiFormationSideBtn->InitFormationBtns();
    });
    const auto answered = [this, ended](DoPartsRepairOutput& reply) {
        GM()->ReceivedDoPartsRepairAll(reply);
        ended(reply);
    };
    WWWS()->DoPartsRepairAll(withUranium, IfAlive(this, answered), ended);
}

void UIConstructionPanel::FinishRepairs(Action callback) {
    const auto ended = IfAlive(this, [callback](const DefaultMsg&) {
        if (callback) callback();
    });
    const auto answered = [this, ended](DoRepairFinishOutput& reply) {
        GM()->ReceivedRepairFinish(reply);
        GM()->uiFormationSideBtn->InitFormationBtns();
        ended(reply);
    };
    WWWS()->DoPartRepairFinish(0, IfAlive(this, answered), ended);
}
