// What the black market knows: rumours, and the outlaws that are wanted.
#include "cells/ScrollViewItem.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "market/ScrollViewWanted.h"
#include "market/Shopping.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogLine.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"

namespace {
constexpr int kDealerNpc = 5, kDealerLocation = 2;
constexpr float kWantedButtonFrom = -900, kWantedButtonTo = 0;
// Speed is the share of the remaining way covered per second. As such a glide only creeps towards
// its end, the last 10 units are skipped.
constexpr float kWantedButtonSpeed = 5, kWantedButtonSnap = 10;
constexpr int kWantedButtonBlinks = 3;

bool IsUnread(const Shared<Rumor>& rumor) { return rumor->is_check_notice == 0; }

// The rest after whole charges are taken off the time until all are full. With 600 seconds a
// charge and 1500 left, the next comes in 300 and two more follow. A charge time of 0 gives 0
// instead of a division by zero, and a negative remainder is raised to 0.
int64_t SecondsToNextCharge(const ReqArrestListOutput& list) {
    return list.charge_sec > 0 ? std::max<int64_t>(list.dt_remain_full_charge % list.charge_sec, 0) : 0;
}
}  // namespace

Shared<LUTDialog> UIBlackMarketPanel::SetPickGameDialog(int id_dialog_pack, const std::string& dialog_text) {
    return MakeDialogLine(id_dialog_pack, kDealerNpc, kDealerLocation, dialog_text);
}

void UIBlackMarketPanel::SetRumor(const ReqRumorOutput& reply) {
    listRumor = reply.arr_rumor;
    listRumor.MarkSent();
    // Nulls go first, because IsUnread dereferences each entry. The partition then puts unread
    // rumours on top and keeps the order within both groups.
    std::erase(listRumor, nullptr);
    std::ranges::stable_partition(listRumor, IsUnread);
    // Only here is `page` known to be a valid index; on the entry page it is -1.
    if (page == EBlackMenu::eRumor) OnRadioButton(btnsRadioTap, arrlasttap[static_cast<size_t>(page)]);
}

void UIBlackMarketPanel::RefreshRumorScrollview(int tab) {
    if (tab != 0 || page != EBlackMenu::eRumor || AwaitsList()) return;
    CreateRumorScrollView(listRumor);
    ShowEmptyNotice(listRumor.empty(), "STRKEY#BLACKMARKET#NORUMOR");
}

void UIBlackMarketPanel::CreateRumorScrollView(const List<Shared<Rumor>>& list) {
    ClearList();
    // Rumours missing from the table get no row, which is what lets OnSelectRumor look them up
    // with At.
    for (const Shared<Rumor>& rumor : list)
        if (WWWS()->dicLUTRumor.Contains(rumor->id_lut_rumor))
            Instantiate(scrollViewItemRumor, ListContent())->SetRumorItem(ListContent(), rumor, [this, rumor] {
                OnSelectRumor(rumor);
            });
}

void UIBlackMarketPanel::OnSelectRumor(Shared<Rumor> rumor) {
    const Ref<WWWServer> server = WWWS();
    const int pack = server->dicLUTRumor.At(rumor->id_lut_rumor)->id_dialog_pack;
    const auto heard = [](int, int) { EventManager::instance()->CEnterPlace(EPLACE::BlackMarket_rumor); };
    // A rumour whose dialogue is missing opens no popup, but is still marked as read below.
    if (const auto* lines = server->dicLUTDialog.Find(pack)) POPM()->OpenDialogPopup(*lines, heard, false);
    EventManager::instance()->CCheckRumor(rumor->id_lut_rumor);
    // The server is told only the first time. The flag sits in the record that listRumor shares,
    // so the search below already sees this rumour as read.
    if (std::exchange(rumor->is_check_notice, 1) == 0) server->DoCheckNoticeRumor(rumor->id_lut_rumor);
    const bool anyUnread = std::ranges::any_of(listRumor, IsUnread);
    btnsMenuRadio[static_cast<size_t>(EBlackMenu::eRumor)]->newMark->SetActive(anyUnread);
    if (GM()->homeNotice) GM()->homeNotice->is_rumor_notice = anyUnread;  // for the next look at all marks
}

void UIBlackMarketPanel::AskForWantedList() {
    // May start ahead of the reply, since the routine waits until there is a list. If an earlier
    // one is there, it counts that down meanwhile.
    RestartRoutine(&UIBlackMarketPanel::CheckWantedTime);
    WWWS()->ReqArrestList(IfAlive(this, &UIBlackMarketPanel::SetHunt), TellingThatNoListCame(EBlackMenu::eWanted));
    if (GM()->homeNotice) PublicFunc::instance()->SetArrestNewMark(GM()->homeNotice->is_arrest_notice);
    btnsMenuRadio[static_cast<size_t>(EBlackMenu::eWanted)]->newMark->SetActive(false);
}

void UIBlackMarketPanel::SetHunt(const ReqArrestListOutput& reply) {
    tempOutput = Make<ReqArrestListOutput>(reply);
    listArrest.clear();
    // Ids are taken to run on from 1: after 3 arrests the present outlaw is 4, and this list
    // starts with 5.
    for (const auto& [id, outlaw] : WWWS()->dicLUTArrest)
        if (id - 1 > reply.arrest_num) listArrest.push_back(outlaw);
    if (page == EBlackMenu::eWanted) OnRadioButton(btnsRadioTap, arrlasttap[static_cast<size_t>(page)]);
}

void UIBlackMarketPanel::RefreshWantedScrollview(int tab) {
    if (tab != 0 || page != EBlackMenu::eWanted || !tempOutput) return;
    CreateWantedScrollView(listArrest);
    ShowEmptyNotice(listArrest.empty(), "STRKEY#BLACKMARKET#NORUMOR");
}

void UIBlackMarketPanel::CreateWantedScrollView(const List<Shared<LUTArrest>>& list) {
    if (!tempOutput) return;
    ClearList();
    Instantiate(scrollViewWantedZero, ListContent())->SetItem1st(tempOutput);
    // When no outlaw follows the last arrest, the first row stands alone.
    if (!WWWS()->dicLUTArrest.Contains(tempOutput->arrest_num + 1)) return;
    Instantiate(scrollViewWanted, ListContent())->SetItem2nd(tempOutput);
    for (const Shared<LUTArrest>& outlaw : list) Instantiate(scrollViewWanted, ListContent())->SetItem3rd(*outlaw);
}

std::string UIBlackMarketPanel::GetTime(const ReqArrestListOutput& list) {
    return Utills::GetTime2(SecondsToNextCharge(list));
}

// By the clock, since charges also come while the game is in the background.
Routine UIBlackMarketPanel::CheckWantedTime() {
    // No count from an earlier visit shows while the list is awaited.
    txtWantedCount->text.clear();
    while (true) {
        while (!tempOutput || page != EBlackMenu::eWanted) co_await FixedStep{};
        ShowCharges();
        const int64_t shownAt = Utills::GetTimeStamp();
        co_await Seconds{1};
        // Fetched after the wait, because SetHunt may have put a new list in place during that
        // second. If the game slept for 20 seconds, 1500 becomes 1480. The outer minimum keeps the
        // time from growing when the clock is set back.
        auto& left = tempOutput->dt_remain_full_charge;
        left = std::min(left, std::max<int64_t>(0, left - (Utills::GetTimeStamp() - shownAt)));
    }
}

// Needs tempOutput, which CheckWantedTime makes sure of. With no time left the count is shown as
// full, such as 5/5, without a countdown.
void UIBlackMarketPanel::ShowCharges() {
    const ReqArrestListOutput& list = *tempOutput;
    txtWantedCount->text = list.dt_remain_full_charge > 0
                               ? Shopping::WithCountdown(Concat(list.GetNowChargeCount(), "/", list.full_charge_num),
                                                         SecondsToNextCharge(list))
                               : Format("<size=22><color=#FFFBEFFF>{0}/{0}</color></size>", list.full_charge_num);
}

void UIBlackMarketPanel::ShowWantedBtn() {
    // Set first, so that the calls below already find the wanted list open.
    GM()->home->is_menu_wanted = 1;
    GM()->CheckNewMark();  // A wanted ship waits behind it.
    SetMeneScene();
    RestartRoutine(&UIBlackMarketPanel::CoShowWantedBtn);
}

Routine UIBlackMarketPanel::CoShowWantedBtn() {
    // A reference, so each assignment to x moves the button itself.
    float& x = btnWanted->object->rect->at.x;
    const Ref<CanvasGroup> group = btnWanted->object->Get<CanvasGroup>();
    // A blink that a restart cut short may have left the button faded.
    group->alpha = 1;
    // With a fixed step of 0.02 s each round covers a tenth of the rest: -900, -810, -729 and so
    // on, until after 43 rounds less than 10 is left.
    for (x = kWantedButtonFrom; x <= kWantedButtonTo - kWantedButtonSnap;) {
        co_await FixedStep{};
        x = Lerp(x, kWantedButtonTo, kWantedButtonSpeed * FixedStep::kLength);
    }
    x = kWantedButtonTo;
    for (int blink = 0; blink < kWantedButtonBlinks; ++blink) {
        // Out first and then in, so the button is visible when the last blink ends.
        co_await BtnFadeOut(group);
        co_await BtnFadeIn(group);
    }
}
