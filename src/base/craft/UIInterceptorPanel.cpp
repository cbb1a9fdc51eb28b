/*
 * Draws the panel for craft orders from PartsManager's list and the tables, and keeps its
 * countdown current. ResetInterceptor rebuilds all of it: the craft on offer, the queue, the
 * lines, the hangar and the times. RefreshInterceptor does the cheap part, rewriting only times
 * and price, and calls for a full rebuild when an order has run out while the panel is shown. Taps
 * on the cells and lines lead to the order methods, which change the list and have the panel drawn
 * again.
 */
#include "base/craft/UIInterceptorPanel.h"

#include "base/craft/CraftOrders.h"
#include "base/craft/SubUIHaveInterceptorCell.h"
#include "cells/Hangar.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TextGrid.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/CraftFields.h"
#include "shared/Prices.h"
#include "ship/PartsManager.h"

template struct Registered<UIInterceptorPanel>;

namespace {

constexpr float kSecondsBetweenHeldOrders = 0.1f;
constexpr float kCraftQueueMargin = 10, kCraftQueuePitch = 160;
constexpr float kScaleOfCraftOnLine = 0.5f;

// Of the study that the player has, on the ship or in the hold.
int LevelOfStudyKind(int kind_parts) {
    // A study that is missing or still at level 0 counts as level 1, so the table lookups that use
    // the result have a row to ask for.
    for (const Shared<Parts>& study : PartsManager::instance()->GetMyItctStudyParts())
        if (study->kind_parts == kind_parts) return std::max(study->level, 1);
    return 1;
}

}  // namespace

UIInterceptorPanel::UIInterceptorPanel() = default;

void UIInterceptorPanel::Init() {
    Utills::AddButtonEvent(uiInterceptor_back, [this] { GM()->OnBack(); });
    Utills::AddButtonEvent(m_btn_Itct_immediately, [this] { OnInterceptorImmediately(); });
    ResetInterceptor();
    // The panel is filled already but stays invisible until it is opened.
    canvasGroup->alpha = 0;
    SetTouchBlock(false);
}

void UIInterceptorPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // She sees now what is new. The list is also filled while it is hidden, as after each battle.
    const Ref<PublicFunc> marks = PublicFunc::instance();
    for (const int kind : kBuiltCraft)
        if (marks->CheckITCTNewMark(kind)) marks->RemoveITCTNewMark(kind);
    PlayOpening({EUiAnimation::main_hide,
                 bscenariomode ? EUiAnimation::interceptor_show_bg : EUiAnimation::interceptor_show_pop});
}

void UIInterceptorPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::interceptor_hide, EUiAnimation::main_show});
}

void UIInterceptorPanel::SetTouchBlock(bool block) {
    if (objTouchBlock) objTouchBlock->SetActive(block);
}

// The craft on offer come first, because SetPopulation goes through the cells made there and
// ShowHangar reads listLutStudy. Without a ship there is nothing to show, and the panel stays as
// it was.
void UIInterceptorPanel::ResetInterceptor() {
    if (!PM()->myShip) return;
    PM()->SetSortListPdItct();
    ResetMakeItctScrollView();
    ResetQueueInterceptorScrollView();
    ReSePdInterceptorScrollview();
    SetPopulation();
    ShowHangar();
    ShowTimes();
}

void UIInterceptorPanel::ResetMakeItctScrollView() {
    listLutItcts.clear();
    listLutStudy.clear();
    for (const auto& [key, row] : WWWS()->dicLUTItctStudyParts) {
        // The level 1 row stands for its whole kind, so each kind is listed once, at the level the
        // player has reached. Both lists grow together and must keep matching positions.
        if (row->level != 1) continue;
        const int level = LevelOfStudyKind(row->kind_parts);
        listLutItcts.push_back(WWWS()->GetLUTItct(row->itct_pd_type, level));
        listLutStudy.push_back(WWWS()->GetGeneralParts(row->kind_parts, level));
    }
    CreateItctScrollview(m_rect_Itct_scrollview, itemItct, listLutItcts, listLutStudy);
}

void UIInterceptorPanel::CreateItctScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem,
                                              const List<Shared<LUTItct>>& craft,
                                              const List<Shared<GeneralLUTParts>>& studies) {
    // The cells are filled in list order, so counting along finds the study that belongs to each
    // craft.
    size_t index = 0;
    FillCellPool(listCreateItct, scrollitem, parent, craft, [&](ScrollViewItem& cell, const Shared<LUTItct>& kind) {
        const Shared<GeneralLUTParts> study = studies[index++];
        cell.SetItct(
            kind, study, [this, study, kind] { OnItctSelectItem(study, kind); }, kSecondsBetweenHeldOrders);
    });
}

void UIInterceptorPanel::ResetQueueInterceptorScrollView() {
    // This is a copy, so erasing the running orders from it leaves PartsManager's list whole.
    itctsQueue = PM()->GetListPdItct();
    std::erase_if(itctsQueue, [](const Shared<PdItct>& order) { return order->queue_index <= 0; });
    CreateQueueScrollview(m_rect_Itct_todoscrollview, itemItctQueue, itctsQueue);
}

// Orders of one kind that follow each other share a cell; a tap calls the first of them off.
void UIInterceptorPanel::CreateQueueScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem,
                                               const List<Shared<PdItct>>& list) {
    struct Run {
        Shared<PdItct> first;
        int count;
    };
    std::vector<Run> runs;
    // Only neighbours are joined: types 1, 1, 2, 1 give three cells with counts 2, 1 and 1.
    // Joining across other orders would hide the sequence in which they are made.
    for (const Shared<PdItct>& order : list) {
        if (runs.empty() || runs.back().first->type != order->type) runs.push_back({order, 0});
        ++runs.back().count;
    }
    // Three cells stand at 10, 170 and 330, and the content becomes 490 wide. It is then moved
    // back to its start.
    float x = kCraftQueueMargin;
    FillCellPool(listCreateItctQueue, scrollitem, parent, runs, [&](ScrollViewItem& cell, const Run& run) {
        cell.SetItctQueue(run.first, [this, order = run.first] { OnQueueSelectItem(order); });
        cell.SetItctQueueCount(run.count);
        cell.GetRect()->at = {x, 0};
        x += kCraftQueuePitch;
    });
    parent->size.x = x;
    parent->at.x = 0;
    txtNoQueue->object->SetActive(runs.empty());
}

void UIInterceptorPanel::ReSePdInterceptorScrollview() {
    const List<Shared<PdItct>> running = CraftOrders::OnLines();
    const int lines = CraftOrders::Lines();
    for (size_t line = 0; line < itctProduction.size(); ++line) {
        const Shared<PdItct> order = line < running.size() && std::cmp_less(line, lines) ? running[line] : nullptr;
        const Shared<GeneralLUTParts> study = order ? PM()->GetMyItctStudyParts(order->type) : nullptr;
        Image& picture = *itctProduction[line];
        picture.sprite = order ? RESM()->GetItctIcon(order->type, study ? study->level : 1) : bgImg;
        picture.SetNativeSize();
        picture.object->SetLocalScale(order ? kScaleOfCraftOnLine : 1);
        txtItctTime[line]->text = order ? Utills::GetTime(order->GetConstructRemainTime()) : "";
        // A free line gets an empty action, so that its buttons do not keep the cancellation of an
        // order that is gone.
        const Action cancel = order ? Action([this, order] { OnIndexSelectItem(order); }) : Action();
        Utills::AddButtonEvent(btnItctProduction[line], cancel);
        Utills::AddButtonEvent(btnItctProductionImg[line], cancel);
        btnItctProduction[line]->object->SetActive(order != nullptr);
        SetLockProduction(static_cast<int>(line), std::cmp_greater_equal(line, lines));
    }
}

void UIInterceptorPanel::SetLockProduction(int idx, bool bLock) {
    const auto line = static_cast<size_t>(idx);
    itctProduction[line]->object->SetActive(!bLock);
    btnItctProductionImg[line]->object->SetActive(!bLock);
    imgLockProduction[line]->object->SetActive(bLock);
}

void UIInterceptorPanel::SetPopulation() {
    // The numbers include what the hangar reports as used; afterwards each cell on offer checks
    // again whether it can be ordered.
    const Hangar hangar = Hangar::OfPlayer();
    txtPopulation->text = Format("<size=22>{0}/</size><size=20>{1}</size>", hangar.used, hangar.room);
    for (const Ref<ScrollViewItem>& cell : listCreateItct) cell->CheckProductItct();
}

void UIInterceptorPanel::ShowHangar() {
    const StrgItct stored = PM()->strgItct ? *PM()->strgItct : StrgItct{};
    for (const int kind : kBuiltCraft) {
        // Kinds count from 1 and cells from 0, so kind 3 uses cell 2. The count goes by kind and
        // the icon by the study at the same index, so listLutStudy has to be in the order of the
        // kinds. A cell without a study is hidden.
        const auto index = static_cast<size_t>(kind - 1);
        if (index >= arrSubUIHaveInterceptorCell.size()) break;
        const Shared<GeneralLUTParts> study = index < listLutStudy.size() ? listLutStudy[index] : nullptr;
        arrSubUIHaveInterceptorCell[index]->object->SetActive(study != nullptr);
        if (study)
            arrSubUIHaveInterceptorCell[index]->SetItctInfo(study->itct_pd_type, study->level,
                                                            CraftCountOf(stored, kind));
    }
}

// Also renews immediatelyNeedUranium, which OnInterceptorImmediately compares and sends; it is 0
// when nothing is left to make.
int64_t UIInterceptorPanel::ShowTimes() {
    const List<Shared<PdItct>> running = CraftOrders::OnLines();
    for (size_t line = 0; line < std::min(running.size(), txtItctTime.size()); ++line)
        txtItctTime[line]->text = Utills::GetTime(running[line]->GetConstructRemainTime());
    const int64_t total = CraftOrders::SecondsUntilAllDone();
    immediatelyNeedUranium = total > 0 ? Prices::UraniumFromQueue(total) : 0;
    m_btn_Itct_immediately->object->Get<Image>()->grey = imgUranium->grey = total == 0;
    m_txt_Itct_totaltime->text = total > 0 ? Utills::GetTime(total) : "0s";
    txtItctImmediately->text = Utills::GetComma1000(immediatelyNeedUranium);
    if (textGrid->Shown()) textGrid->ExecuteGrid();
    return total;
}

int UIInterceptorPanel::RefreshInterceptor() {
    // Without lines bRefNotification stays set, and the reminder is dealt with once there is a
    // factory again.
    if (CraftOrders::Lines() == 0) return 0;
    const int64_t total = ShowTimes();
    // The exchange clears the flag, so a change renews the reminder once and not every second. The
    // old one is cancelled first, or both could go off.
    if (std::exchange(bRefNotification, false)) {
        PublicFunc::instance()->CancelNotificationItctConstruct();
        PublicFunc::instance()->SetNotificationItctConstruct(total);
    }
    const auto isDone = [](const Shared<PdItct>& order) { return order->GetConstructRemainTime() == 0; };
    // A hidden panel is not rebuilt here; the orders that have run out stay on their lines in this
    // method.
    if (object->Shown() && std::ranges::any_of(CraftOrders::OnLines(), isDone)) ShowChangedOrders();
    // A total too large for int is returned as the largest int, where a plain cast could turn it
    // negative.
    return static_cast<int>(std::min<int64_t>(total, std::numeric_limits<int>::max()));
}
