/*
 * Shows placeholder records in a book that scrolls sideways, and swaps its list for the details of
 * one record. Init ends in ResetCollection, which chooses the first tab and so builds its cells. A
 * tapped cell fills in the detail texts and starts a routine that folds the list to height 0, then
 * unfolds the details. That routine sets bDetailMode at its end, and only then does OnFrame let
 * the end of a touch fold everything back.
 */
#include "market/inventory/UICollection.h"

#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"

template struct Registered<UICollection>;

static constexpr size_t kPlaceholderRecords = 23;
static constexpr float kBookMargin = 10, kBookUpperRow = 110, kBookLowerRow = -140;
static constexpr float kBookScaleSnap = 0.01f;

UICollection::UICollection()
    : listCollection(kPlaceholderRecords, {"수집아이템"}), listResCollection(kPlaceholderRecords, {"자원수집아이템"}) {}

void UICollection::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    TabRow::Bind(btnsRadioTap, [this](int i) { OnRadioButton(btnsRadioTap, i); });
    ResetCollection();
    canvasGroup->alpha = 0;
}

void UICollection::ResetCollection() {
    OnRadioButton(btnsRadioTap, eCollection);
    bDetailMode = false;
    rectDetail->SetActive(false);
    rectScrollview->SetActive(true);
    rectScrollview->SetLocalScale(1);
}

void UICollection::OnRadioButton(const List<Ref<UIButton>>& btns, int idx) {
    TabRow::Choose(btns, idx);
    RefreshBlackMarketScrollview(idx);
}

void UICollection::RefreshBlackMarketScrollview(int idx) {
    if (idx == eCollection) CreateCollectionScrollview(rectContents, itemList, listCollection);
    if (idx == eResCollection) CreateResCollectionScrollview(rectContents, itemList, listResCollection);
}

void UICollection::CreateCollectionScrollview(Ref<Object> content, Ref<ScrollViewItem> pattern,
                                              const List<TestCollection>& list) {
    content->DestroyChildrenNow();
    // The new tab starts from its left end, however far the old one was scrolled.
    content->rect->at.x = 0;
    for (int i = 0; i < list.Count(); ++i) {
        const Ref<ScrollViewItem> cell = Instantiate(pattern, content);
        const Action open = [this, record = list[i]] { OnSelectCollection(record); };
        cell->SetCollection(content, list[i], open);
        cell->txtName->text = list[i].title;
        Utills::AddButtonEvent(cell->btnItem, open);

        Rect& place = *cell->object->rect;
        // Even indexes fill the upper row and odd ones the lower, two to a column. With cells 200
        // wide, record 5 stands in the lower row at 10 + 200 * 2 = 410, and the content then ends
        // at 610.
        place.at = {kBookMargin + place.Width() * static_cast<float>(i / 2),
                    i % 2 == 0 ? kBookUpperRow : kBookLowerRow};
        content->rect->size.x = place.at.x + place.Width();
    }
}

void UICollection::OnSelectCollection(const TestCollection& record) {
    txtTitle->text = txtDescript->text = record.title;
    ShowDetailViewAnimation();
}

void UICollection::ShowDetailViewAnimation() {
    StopAllRoutines();
    StartRoutine(&UICollection::ShowCollectionDetailView);
    bDetailMode = false;  // Or the tap that chose it while the list unfolds would close it again.
}

void UICollection::HideDetailViewAnimation() {
    // bDetailMode stays set until the folding is over, so another tap meanwhile comes here again;
    // without this check it would start the folding anew from full height.
    if (RoutineRuns(&UICollection::HideCollectionDetailView)) return;
    StopAllRoutines();
    StartRoutine(&UICollection::HideCollectionDetailView);
}

void UICollection::OnFrame() {
    const std::vector<Touch>& touches = Input::Touches();
    if (bDetailMode && !touches.empty() && touches.front().phase == Touch::Phase::Ended) HideDetailViewAnimation();
}

Routine UICollection::ShowCollectionDetailView() {
    rectDetail->SetActive(true);
    // Height 0 before the first wait, or the details would show in full while the list still
    // folds.
    rectDetail->SetLocalScale(Vec3(1, 0, 1));
    rectScrollview->SetLocalScale(1);
    co_await CoScaleHeight(rectScrollview, 0);
    co_await CoScaleHeight(rectDetail, 1);
    bDetailMode = true;
}

Routine UICollection::HideCollectionDetailView() {
    rectDetail->SetLocalScale(1);
    co_await CoScaleHeight(rectDetail, 0);
    co_await CoScaleHeight(rectScrollview, 1);
    rectDetail->SetActive(false);
    bDetailMode = false;
}

// Each step covers the same part of what is left. With 0.3 seconds and a step of 0.02, that part
// is 0.02 / 0.15 = 0.133, so a height folding from 1 to 0 goes to 0.867, then 0.751. This only
// approaches the goal, so the loop ends within kBookScaleSnap and the goal is then set exactly.
Routine UICollection::CoScaleHeight(Ref<Object> view, float goal) {
    const float part = FixedStep::kLength / (detailModeAnimationTime * 0.5f);
    while (std::abs(view->LocalScale().y - goal) > kBookScaleSnap) {
        view->SetLocalScale(Vec3(1, Lerp(view->LocalScale().y, goal, part), 1));
        co_await FixedStep{};
    }
    view->SetLocalScale(Vec3(1, goal, 1));
}

void UICollection::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::main_hide, EUiAnimation::collection_show});
}

void UICollection::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::collection_hide, EUiAnimation::main_show});
}
