/*
 * Keeps six reward pages and a dialogue channel in one panel and lets the player switch between
 * them. A reply with the state of the events goes to ReceivedEvent, which hands each part it holds
 * to the Show method of its page. These set every row from the local tables and report whether
 * something can be claimed, which lights the mark on the page's button and the badge outside.
 * Redraw repeats this from the kept reply, so the panel can be refreshed without a request. The
 * weekly rewards of the month depend on montlyAccTotal, which ShowMonth counts and
 * AddMontlyAccCount raises in between.
 */
#include "missions/events/UIKivPannel.h"

#include "core/IfAlive.h"
#include "core/SetGrey.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/KivAD.h"
#include "market/UIBlackMarketPanel.h"
#include "market/adverts/ListAdAccRwd.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/events/KIVDialog.h"
#include "missions/events/ScrollViewNewEvent.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<UIKivPannel>;

namespace {

using RowState = ScrollViewNewEvent::State;

constexpr int kDaysPerWeek = 7, kDaysCounted = 28;
constexpr int kLastDayAtTop = 14;
constexpr float kMonthScrolledBy = 200;
constexpr float kLevelBarStart = 3, kLevelBarStep = 0.125f * 604, kLevelBarEnd = 607;
constexpr int kFirstPurchaseClaimed = 2;
constexpr float kClosedAlpha = 0.5f;  // of the way to the market

// The one number id_reward splits the days. With id_reward 5 and haveReward set, days 1 to 4 are
// claimed, 5 can be claimed and 6 onwards are locked; without haveReward, 5 is claimed too. An
// id_reward of 0 makes every day claimed.
RowState StateOfDay(int id, const NxAttendNewbie& attendance) {
    if (attendance.id_reward == 0 || id < attendance.id_reward) return RowState::Claimed;
    if (id > attendance.id_reward) return RowState::Locked;
    return attendance.haveReward ? RowState::Claimable : RowState::Claimed;
}

// The list of waiting rewards is asked first, so an id found in both lists can be claimed. An id
// in neither has not been reached.
RowState StateOfThreshold(int id, const NxStay& reached) {
    if (reached.ids_get_reward.Contains(id)) return RowState::Claimable;
    return reached.ids_got_reward.Contains(id) ? RowState::Claimed : RowState::Locked;
}

}  // namespace

void UIKivPannel::Init() {
    Utills::AddButtonEvent(btnExit, [this] { GM()->OnBack(); });
    for (int page = eMontly; page <= eFirst; ++page) {
        Utills::AddButtonEvent(arrBtnEventList[page]->GetBtn(), [this, page] { SetPage(page); });
        arrBtnEventList[page]->newMark->SetActive(false);
    }
    // This button stays hidden, but its place in the lists by page is kept, since the enum values
    // are the indices.
    arrBtnEventList[eTimeEvt]->object->SetActive(false);
    Utills::AddButtonEvent(btnGoBlack, [this] { GoToBlackMarket(); });
    Utills::AddButtonEvent(btnEvent, [this] { ShowChannel(false); });
    Utills::AddButtonEvent(btnChannel, [this] { ShowChannel(true); });
    SetPage(eMontly);
    ShowChannel(false);
}

void UIKivPannel::Redraw() {
    if (const Shared<ReqEventOutput> events = WWWS()->tempEventoutput) {
        // ReceivedEvent overwrites this flag with whether the month has something to claim.
        // Drawing the kept reply again must not change it, so the old value is put back.
        const bool opensByItself = bAbleMonthRwd;
        ReceivedEvent(eMontly, *events);
        bAbleMonthRwd = opensByItself;
    }
}

// The language or a level may have changed meanwhile.
void UIKivPannel::OnEnable() {
    StartRoutine(&UIKivPannel::CoStayClock);
    const bool trades = GM()->MarketTrades();
    SetGrey(*btnGoBlack->object, !trades);  // It still tells why.
    btnGoBlack->object->Get<CanvasGroup>()->alpha = trades ? 1 : kClosedAlpha;
    // There are no rows until a reply with the month has been drawn. Before that there is nothing
    // to refresh.
    if (!rows[eMontly].empty()) Redraw();
}

Routine UIKivPannel::CoStayClock() {
    while (true) {
        // Whole minutes, split again below: 3725 seconds are 62 minutes, shown as 01:02.
        const int minutes = WWWS()->GetStayTime() / 60;
        txtStayTime->text = Format("{0:D2}:{1:D2}", minutes / 60, minutes % 60);
        co_await Seconds(1);
    }
}

void UIKivPannel::SetPage(int type) {
    for (int page = eMontly; page <= eFirst; ++page) {
        objEventPannel[page]->SetActive(page == type);
        arrBtnEventList[page]->GetBtn()->interactable = page != type;
    }
    RewardItemShowAnim(type);
}

void UIKivPannel::RewardItemShowAnim(int type) {
    if (type == eFirst) firstRow->ShowBtsAnim();
    // Only the first four pages have lists in `rows`; a higher type would index past the array.
    if (type < eMontly || type > eLevel) return;
    for (const Ref<ScrollViewNewEvent>& row : rows[type]) row->ShowBtsAnim();
}

// Each part may be null. Its page and mark then stay as they were, and it adds nothing to `any`.
// The first argument is ignored.
void UIKivPannel::ReceivedEvent(int, const ReqEventOutput& events) {
    if (!events.arr_event) return;
    const SubRewEvent& state = *events.arr_event;
    bool any = false;
    // Returns what it was given, so that one call can light the mark and also supply the value
    // that is stored or used around it.
    const auto mark = [&](EEvent page, bool claimable) {
        arrBtnEventList[page]->newMark->SetActive(claimable);
        any |= claimable;
        return claimable;
    };
    if (state.attend_monthly) bAbleMonthRwd = mark(eMontly, ShowMonth(*state.attend_monthly));
    if (state.attend_newbie) mark(eNewWeek, ShowFirstWeek(*state.attend_newbie));
    if (state.stay) mark(eStay, ShowStay(*state.stay));
    if (state.levelup) mark(eLevel, ShowLevels(*state.levelup));
    if (state.first) {
        firstRow->SetFirstInApp(*state.first);
        // The page's button is there only while the status is below 2, and it carries the mark all
        // that time. From 2 on both go.
        arrBtnEventList[eFirst]->object->SetActive(mark(eFirst, state.first->status < kFirstPurchaseClaimed));
    }
    if (GM()->kivAD) GM()->kivAD->SetKivADNewBadge(any);
}

ScrollViewNewEvent& UIKivPannel::Row(EEvent page, size_t index) {
    // Rows are made on first use and filled anew on later draws. Indices have to come in order
    // from 0, because the list grows only when the index equals its size.
    if (index == rows[page].size()) {
        rows[page].push_back(Instantiate(rowPattern, rowHolders[page]));
        rows[page].back()->object->SetActive(true);
    }
    return *rows[page][index];
}

bool UIKivPannel::ShowMonth(const NxAttendNewbie& month) {
    montlyAccTotal = 0;
    bool claimable = false;
    for (size_t index = 0; const auto& [id, row] : WWWS()->dicLUTAttendMonthly) {
        const RowState state = StateOfDay(id, month);
        Row(eMontly, index++).SetItem(EEventReward::AttendMonthly, id, row->day, EventGift::Of(*row), state);
        // With id_reward 0 StateOfDay calls every day claimed, which would count a whole month;
        // the total must stay 0 then.
        if (month.id_reward != 0 && state == RowState::Claimed) ++montlyAccTotal;
        claimable |= state == RowState::Claimable;
    }
    // Up to day 14 the list starts at its top; from day 15 it is moved by 200 so that the later
    // days are in view.
    rectMonthlyScroll->content->at.y = month.id_reward > kLastDayAtTop ? kMonthScrolledBy : 0;
    DrawMontlyAcc();
    return claimable;
}

bool UIKivPannel::ShowFirstWeek(const NxAttendNewbie& week) {
    bool claimable = false;
    for (size_t index = 0; const auto& [id, row] : WWWS()->dicLUTAttendNewbie) {
        Row(eNewWeek, index++)
            .SetItem(EEventReward::AttendNewbie, id, row->day, EventGift::Of(*row), StateOfDay(id, week));
        claimable |= StateOfDay(id, week) == RowState::Claimable;
    }
    return claimable;
}

bool UIKivPannel::ShowStay(const NxStay& stay) {
    // The table holds seconds and the row shows minutes: 1800 becomes 30.
    for (size_t index = 0; const auto& [id, row] : WWWS()->dicLUTStay)
        Row(eStay, index++)
            .SetItem(EEventReward::Stay, id, RoundToInt(row->stay_time / 60.0), EventGift::Of(*row),
                     StateOfThreshold(id, stay));
    return !stay.ids_get_reward.empty();
}

bool UIKivPannel::ShowLevels(const NxStay& levels) {
    // The bar follows the level the game has now, not one from the reply.
    ChangeCCiconAndSlider(GM()->GetCCLevel());
    for (size_t index = 0; const auto& [id, row] : WWWS()->dicLUTLevelup)
        Row(eLevel, index++)
            .SetItem(EEventReward::Levelup, id, row->level, EventGift::Of(*row), StateOfThreshold(id, levels));
    return !levels.ids_get_reward.empty();
}

void UIKivPannel::ChangeCCiconAndSlider(int lv) {
    txtMyShipLv->text = Concat("Lv.", lv);
    imgCCIcon->sprite = RESM()->GetPartsIcon(Comandcenter, lv);
    // Level 1 gives 3, and each further level adds 75.5. Level 5 gives 305 and level 9 gives 607,
    // where the bar ends; higher levels are held there.
    rectLvSlider->size.x = std::min(kLevelBarStart + static_cast<float>(lv - 1) * kLevelBarStep, kLevelBarEnd);
}

// Moves the count on without waiting for a reply. The next ShowMonth starts again from 0, so the
// day is not added twice.
void UIKivPannel::AddMontlyAccCount() {
    ++montlyAccTotal;
    DrawMontlyAcc();
}

void UIKivPannel::DrawMontlyAcc() {
    // 14 days fill half of the bar; more than 28 leave it full.
    imgProgress->fill = std::min(1.0f, static_cast<float>(montlyAccTotal) / kDaysCounted);
    const Shared<ReqEventOutput> events = WWWS()->tempEventoutput;
    const Shared<NxAttendMonlthAcc> taken =
        events && events->arr_event ? events->arr_event->acc_attend_monthly : nullptr;
    for (int day = 0; const Ref<ListAdAccRwd>& row : arrListMonthlyAccRwd) {
        // Raised before the lookup, so a week without a table entry is skipped and the next row
        // still gets its own day: 7, 14, 21, 28.
        day += kDaysPerWeek;
        const Shared<LUTAttendMonthly>* lut = WWWS()->dicLUTAttendMonthly.Find(day);
        if (!lut) continue;
        row->SetRewardMonthly(day, (*lut)->acc_item_id, taken && taken->ids_got_reward.Contains(day),
                              montlyAccTotal >= day);
        // `lut` points into the table, so the handler keeps the entry it points to rather than
        // that pointer.
        Utills::AddButtonEvent(row->btnIcon, [this, day, row, gift = *lut] {
            OnClickAccRwd(day, gift->acc_item_id, gift->acc_item_num, *row);
        });
    }
}

void UIKivPannel::OnClickAccRwd(int day, int item_id, int item_num, ListAdAccRwd& row) {
    if (!row.bAbleGet) return;
    const bool picks = Trade::IsRandomBlueprint(item_id);
    // The pick opens before the request is sent. Each way the answer can go must therefore end it,
    // by showing the blueprint that was drawn or by CancelPick.
    if (picks) GM()->ShowBluePlrintPick(true);
    // Shown as taken at once. If the claim is refused, DrawMontlyAcc draws it again from the kept
    // reply.
    row.SetRewardMonthly(day, item_id, true, true);
    const auto came = [=, this](DoEventGotRewardOutput& reply) {
        // A random blueprint is not added under its own id, since the reply names the item that
        // came out of it.
        if (!picks && item_id > 0) PublicFunc::instance()->AddMyItem(item_id, item_num, true);
        const Shared<NxAttendMonlthAcc> told = reply.arr_event ? reply.arr_event->acc_attend_monthly : nullptr;
        if (picks && told && ShowPickedBlueprint(told->id_item, told->item_num)) return;
        if (picks) GM()->uiBlueprintPickGame->CancelPick();
        else POPM()->OpenItemRwdPopup({Rewarding::Entry(item_id, item_num)}, [] {});
    };
    const auto refused = [this, picks](const DefaultMsg&) {
        if (picks) GM()->uiBlueprintPickGame->CancelPick();
        DrawMontlyAcc();
        GM()->sendReqEvent = false;  // They are told anew: the month may have ended.
    };
    WWWS()->DoEventGotRewardAcc(EEventReward::AccAttendMonthly, day, IfAlive(this, came), IfAlive(this, refused));
}

void UIKivPannel::ShowChannel(bool channel) {
    txtEvent->colour = Colour::White.WithAlpha(channel ? 0.5f : 1);
    txtChannel->colour = Colour::White.WithAlpha(channel ? 1 : 0.5f);
    btnEvent->interactable = channel;
    btnChannel->interactable = !channel;
    // While a dialogue runs its object stays on, whichever tab is tapped, so looking at the events
    // does not cut it off.
    if (!bOpenDialog) objKivDialog->SetActive(channel);
}

// Returns without calling `ended` if no pack is pending or a dialogue is already open.
void UIKivPannel::StartDialog(int id_lut_dialog, Action ended) {
    if (id_lut_dialog != 0) showDialogId = id_lut_dialog;
    if (showDialogId < 1 || bOpenDialog) return;
    const List<Shared<LUTDialog>> lines = DialogLines(showDialogId);
    // Must come before bOpenDialog is set, because from then on ShowChannel no longer touches the
    // dialogue object. `closed` clears the flag before ShowChannel for the same reason.
    ShowChannel(true);
    bOpenDialog = true;
    txtOffAir->object->SetActive(false);
    const auto closed = [this, ended](int, int) {
        bOpenDialog = false;
        txtOffAir->object->SetActive(true);
        showDialogId = 0;
        ShowChannel(false);  // Nothing else is on there.
        // Called last, when the flag and the pending id are cleared, so it can start another
        // dialogue itself.
        if (ended) ended();
    };
    // An empty pack is closed on the spot, so `ended` still runs and the panel does not stay on
    // the channel.
    if (lines.empty()) closed(0, showDialogId);
    else popDialog->SetDialogPopup(0, showDialogId, lines, closed, true, true, true);
}

void UIKivPannel::GoToBlackMarket() {
    if (!GM()->MarketTrades()) return POPM()->OpenNoticePopup("STRKEY#CANNOT#ENTERBLACKMARKET", false);
    // Holds the game rather than the panel, as the market opens 0.2 seconds after the panel has
    // closed.
    ClosePopAnimation([game = GM()] {
        game->CallLater(0.2f, [game] { game->OpenBlackMarket(EBlackMenu::eBlack, UIBlackMarketPanel::FirstShop()); });
    });
}

void UIKivPannel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    ShowChannel(false);  // She may have left it on the channel, where nothing is on by itself.
    PlayOpening({GM()->IsMain() ? EUiAnimation::main_hide : EUiAnimation::titleandres_hide, EUiAnimation::kiv_show});
}

void UIKivPannel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::kiv_hide,
                 GM()->m_uistack.size() > 1 ? EUiAnimation::titleandres_show : EUiAnimation::main_show});
}
