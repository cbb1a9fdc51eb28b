// The shop of parts: its four lists, and what a selected part may be bought with.
#include "base/PanelButtons.h"
#include "base/construction/PartOffers.h"
#include "base/construction/UIConstructionPanel.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

namespace {

// A ship has use for only one of each of these.
constexpr KindRange kSingleKinds[] = {{IC_production, IC_production}, {IC_hangar, IC_hangar}, kStudyParts, kSkillParts};

// Missing food and iron are offered for uranium when the player confirms the placed part.
bool AllowsPlacing(EErrorMessage verdict) {
    return verdict == EErrorMessage::none || verdict == EErrorMessage::need_more_food ||
           verdict == EErrorMessage::need_more_iron;
}

// Serves as the sorting test of the shop: true for a part that can be placed, or that lacks
// nothing but food, iron, core or uranium. The two numbers CheckBuy fills in are not needed here.
bool IsOnlyMatterOfResources(const GeneralLUTParts& row) {
    // A second part of a single kind is ruled out before the resources are looked at.
    if (AnyHas(kSingleKinds, row.kind_parts) && PartsManager::instance()->CheckAlreadyConstructParts(row.kind_parts))
        return false;
    int core = 0, uranium = 0;
    const EErrorMessage verdict = GameManager::instance()->CheckBuy(row, core, uranium);
    return AllowsPlacing(verdict) || verdict == EErrorMessage::need_more_core ||
           verdict == EErrorMessage::need_more_uranium;
}

// Compares the allowed number at the highest command centre level with the one at the present
// level. A limit of 4 there and 3 now gives true; 4 and 4 gives false.
bool AllowsMoreLater(int kind_parts) {
    const WWWServer& tables = *WWWServer::instance();
    return tables.GetLutPartsNumLimit(kind_parts, tables.nx_basic->cc_max_level) >
           tables.GetLutPartsNumLimit(kind_parts, GameManager::instance()->GetCCLevel());
}

}  // namespace

void UIConstructionPanel::ResetShopList() {
    listShop = PartsByShopTab(*WWWS());
    SortShopList();
    Utills::AddButtonEvent(btnConstructionUpgrade, [this] { UpgradeConstructionShip(); });
}

void UIConstructionPanel::SortShopList() {
    // Without these the tabs simply keep the order they have.
    if (WWWS()->nx_basic->spt_level == 0 || !PM()->GetMyCCParts()) return;
    for (List<Row>& tab : listShop) {
        // Both passes are stable, so the partition keeps the order by grade and level limit within
        // each group. A blocked part of grade 1, an obtainable one of grade 1 and an obtainable
        // one of grade 2 end up as obtainable 1, obtainable 2, blocked 1.
        std::ranges::stable_sort(tab, {}, [](const Row& row) { return std::pair(row->grade, row->cc_level_limit); });
        std::ranges::stable_partition(tab, [](const Row& row) { return IsOnlyMatterOfResources(*row); });
    }
}

void UIConstructionPanel::RefreshConstructionScrollview(int tab) {
    // The selection is dropped before the cells are filled with the parts of another tab.
    DropSelection();
    CreateShopScrollview(m_rect_scrollview, m_panel_scrollview, listShop.at(static_cast<size_t>(tab)));
}

void UIConstructionPanel::CreateShopScrollview(Ref<Rect> content, Ref<Object> list, const List<Row>& parts) {
    // The new list starts at its left end, and StopMovement keeps a swipe on the former tab from
    // carrying it away.
    content->at.x = 0;
    list->SetLocalScale(1);
    list->Get<ScrollView>()->StopMovement();
    FillCellPool(listItemShop, m_item_shop_scrollitem, content, parts, [this](ScrollViewItem& cell, const Row& part) {
        // The handler holds the cell, not the part; OnConstructionSelectItem reads the part from
        // the cell when it is tapped.
        cell.SetConstructItem(part, [this, item = Ref<ScrollViewItem>(&cell)] { OnConstructionSelectItem(item); });
    });
}

void UIConstructionPanel::OnConstructionSelectItem(Ref<ScrollViewItem> item) {
    FillDetailView(item->generalLut);
    DecideBuyButton(*item->generalLut);
    ShowDetailViewAnimation();
}

// Three outcomes are possible: a shortage of core or uranium leads to an offer, a verdict that
// allows placing leaves the purchase usable, and any other verdict switches the button off.
void UIConstructionPanel::DecideBuyButton(const GeneralLUTParts& row) {
    // The purchase is bound first as the normal case; the shortage branches then hand the button
    // to BindToOffer with the number CheckBuy wrote.
    Utills::AddButtonEvent(m_btn_detail_buy, [this] { OnConstructionBuy(); });
    int core = 0, uranium = 0;
    const EErrorMessage verdict = GM()->CheckBuy(row, core, uranium);
    if (verdict == EErrorMessage::need_more_core) BindToOffer(m_btn_detail_buy, EBMPop::eLessCore, core);
    else if (verdict == EErrorMessage::need_more_uranium) BindToOffer(m_btn_detail_buy, EBMPop::eLessUra, uranium);
    else SetUsable(m_btn_detail_buy, AllowsPlacing(verdict));
    // The grey look copies the final state of the button, so this has to follow the branches
    // above.
    m_btn_detail_buy->object->Get<Image>()->grey = !m_btn_detail_buy->interactable;
}

// Checks the part again instead of keeping the verdict of DecideBuyButton. The general message is
// built first, and the special cases after it replace it.
void UIConstructionPanel::TellWhyNotBuildable() {
    const Row row = PM()->tempShopLut;
    if (!row) return;
    int core = 0, uranium = 0;
    const EErrorMessage verdict = GM()->CheckBuy(*row, core, uranium);
    std::string reason = Format(RESM()->GetStringErrorMessage(verdict), row->cc_level_limit);
    if (verdict == EErrorMessage::full_parts_count) reason = Localized("STRKEY#NEED#MORE#POWER");
    // If even the highest command centre level allows no more of this kind, naming a level to
    // reach would mislead, so the text says the number is full.
    if (verdict == EErrorMessage::need_core_level_limit_num && !AllowsMoreLater(row->kind_parts))
        reason = Localized("STRKEY#FULL#PARTS#COUNT");
    if (verdict == EErrorMessage::need_construct_preparts) {
        // Only the first forerunner is named, from its row of level 1. A kind with this verdict
        // needs at least one entry in Forerunners, because front() requires a non-empty list; a
        // missing row yields an empty name.
        const Row forerunner = WWWS()->GetGeneralParts(Rules::Forerunners(row->kind_parts).front(), 1);
        reason = Format(Localized("STRKEY#NEEDCONSTRUCTPARTS"), forerunner ? Localized(forerunner->name) : "");
    }
    POPM()->OpenNoticePopup(reason, false);
}

void UIConstructionPanel::OnConstructionBuy() {
    // Without a chosen part, or when the event check answers true, the tap has no effect.
    if (!PM()->tempShopLut || EventManager::instance()->GetCheckConstructionLvUpEvent()) return;
    StopRoutine(&UIConstructionPanel::ShowConstructionDetailView);  // Its end would let the next tap drop the part.
    GM()->OpenBatchFromShop();
    bDetailMode = false;
}

// Takes whichever part stands first in the filled list, so the result depends on the tab shown and
// on SortShopList. An empty list is left alone.
void UIConstructionPanel::TutorialLargeVulcanSelect() {
    if (!listItemShop.empty()) OnConstructionSelectItem(listItemShop.front());
}
