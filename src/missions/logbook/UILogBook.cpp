/*
 * Fills the logbook's three tabs from the server, page by page, and claims what missions and mail
 * have to give. Choosing a tab sends a request; the reply goes into that tab's list, the rows are
 * rebuilt from it, and a first entry that can be shown is selected. Selecting marks the entry as
 * read and hands it to the tab's pane. Claims change the same lists once the server has answered,
 * then rebuild the rows. These steps index by curTab, which is -1 until OnRadioButton has run. The
 * tutorial's introduction uses the same path, but opens the tabs itself.
 */
#include "missions/logbook/UILogBook.h"

#include <algorithm>

#include "boot/sound/SoundManager.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/basics/Random.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/ScrollViewLoading.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "market/BlackMarketScrollViewEvent.h"
#include "market/Shopping.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/logbook/UIListLogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/SocialReplies.h"

template struct Registered<UILogBook>;

namespace {

constexpr int kLogbookPageSize = 10;
// By how far the end of the list lies below the view.
constexpr float kPullSignHides = 100, kPullLoads = -50;

struct IntroNotice {
    const char* key;
    // Counts only while opensTab is negative. A notice that opens a tab is placed by that tab's
    // button, so its entry leaves this empty.
    Vec2 place;
    int opensTab = -1;
};
// ShowNoticeText walks through these by index, so their order is also the order in which the tabs
// appear.
const std::array<IntroNotice, 6> kIntroNotices = {{{"STRKEY#LOGBOOK#SYSTEMNOTICE1", {0, 0}},
                                                   {"STRKEY#LOGBOOK#SYSTEMNOTICE3", {0, 0}},
                                                   {"STRKEY#LOGBOOK#SYSTEMNOTICE4", {}, UILogBook::eBlackBox},
                                                   {"STRKEY#LOGBOOK#SYSTEMNOTICE5", {}, UILogBook::eBattleLog},
                                                   {"STRKEY#LOGBOOK#SYSTEMNOTICE6", {200, 470}},
                                                   {"STRKEY#LOGBOOK#SYSTEMNOTICE7", {}, UILogBook::eMailBox}}};
// The heights through which the introduction's three pictures are uncovered.
constexpr std::array kIntroMask1 = {20,  40,  65,  90,  110, 135, 160, 185, 205, 230, 255,
                                    280, 305, 330, 355, 380, 405, 430, 455, 475, 495};
constexpr std::array kIntroMask2 = {20, 45, 65, 90, 135, 160, 185, 210, 235, 260, 285, 305, 450, 475};
constexpr float kIntroMask3 = 214;
// In the order of ETab, because Select finds the value to clear by curTab.
constexpr std::array kNoticesOfTabs = {&HomeNotice::is_black_box_notice, &HomeNotice::is_battle_log_notice,
                                       &HomeNotice::is_mail_notice};

// The tabs share their row, so each one that appears moves the others.
Vec2 PlaceOfNoticeBelow(const Object& tab) {
    constexpr Vec2 kFromTabToNotice{-50, -40};
    // The screen position is divided by the canvas scale to get canvas units. A button centred at
    // (600, 300) with a scale of 2 gives (300, 150), and the notice goes to (250, 110).
    return tab.rect->ToScreen(tab.rect->Own().Centre()) / Canvas::Of(tab)->ScaleFactor() + kFromTabToNotice;
}

bool IsClaimable(const Mail& mail) {
    // A permanent mail ignores dt_del_scheduled. For others 0 still counts as claimable and -1 no
    // longer does.
    return mail.is_get == 0 && (mail.is_permanent == 1 || mail.dt_del_scheduled >= 0);
}

void AddMail(List<Shared<Mail>>& list, const Shared<Mail>& mail) {
    // The mail already held stays and the later copy is dropped, so a mail repeated in a further
    // page gets no second row.
    if (std::ranges::none_of(list, [&](const auto& other) { return other->id_mail == mail->id_mail; }))
        list.push_back(mail);
}

}  // namespace

void UILogBook::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    for (int tab = eBlackBox; tab <= eMailBox; ++tab)
        Utills::AddButtonEvent(btnsRadioTap[tab]->GetBtn(), [this, tab] { OnRadioButton(tab, false); });
    scrollViewEvent->SetDragCallBack([this] { DragScrollView(); }, [this] { EndDragScrollView(); });
    ScrollViewLoading::OnWheelNearEnd(*scrollViewEvent, scrollViewRect, [this] {
        if (scrollViewLoading->object->Active()) return;  // The next page is on its way.
        // A wheel has no drag to measure or release. This sets what a long enough pull would have
        // set and then ends the drag at once.
        scrollViewLoading->object->SetActive(true);
        bLoadingStart = true;
        EndDragScrollView();
    });
}

void UILogBook::OnEnable() { StartRoutine(&UILogBook::CoAddBattleLogTime); }

void UILogBook::ResetLogBook(int tab, bool bPower) {
    const bool intro = PublicVar::tutoIdx == TutorialManager::kShowsLogbook;
    objFirstShow->SetActive(intro);
    if (!intro) return OnRadioButton(tab, bPower);
    // Nothing is requested during the introduction. Tabs and the back button stay hidden until
    // ShowNoticeText brings the tabs in one by one and, after the last notice, the button.
    btnBack->object->SetActive(false);
    for (const Ref<UIButton>& tab : btnsRadioTap) tab->object->SetActive(false);
    for (const Ref<ScrollViewItem>& row : listScrollViewItem) row->object->SetActive(false);
    contentsLogBook[eBlackBox]->object->SetActive(false);
    txtNomail->object->SetActive(false);
}

void UILogBook::OnRadioButton(int tab, bool bPower, Action shown) {
    // The tab buttons pass false, so a tap on the current tab or during the tutorial does nothing.
    // Calls that must reload, such as the one after a refused mail claim, pass true.
    if (!bPower && (tab == curTab || PublicVar::tutoIdx != -1)) return;
    TabRow::ChooseButton(btnsRadioTap, tab);
    scrollViewRect->content->at.y = 0;
    curTab = tab;
    // The pull belonged to the tab being left. CoReqNextPage reads curTab only after its wait, so
    // if it kept running it would ask for a further page of the new tab.
    bLoadingStart = false;
    StopRoutine(&UILogBook::CoReqNextPage);
    SetVisibleLoading(true);
    RequestPage(true, std::move(shown));
}

void UILogBook::SetVisibleLoading(bool loading) {
    uiLoading->SetActive(loading);
    txtNomail->object->SetActive(false);
    scrollViewRect->object->SetActive(!loading);
    contentsLogBook[eBlackBox]->object->Parent()->SetActive(!loading);
}

// Of the mail, only what can't be claimed comes in pages.
void UILogBook::RequestPage(bool first, Action shown) {
    // Positions count from 1: with 10 entries loaded, the next page starts at 11.
    const auto start = [first](const auto& loaded) { return first ? 1 : static_cast<int>(loaded.size()) + 1; };
    // The old entries go only when the reply is here, so after a refusal there is still a list to
    // show.
    const auto take = [first](auto& loaded, const auto& page) {
        if (first) loaded.clear();
        loaded.insert(loaded.end(), page.begin(), page.end());
    };
    // A reply for a tab that was left meanwhile only fills its list.
    const Action show = [this, first, tab = curTab] {
        if (tab != curTab) return;
        if (first) SetVisibleLoading(false);
        RefreshScrollview(first);
    };
    // The order matters: show() sets txtNomail to the message for an empty list, and the failure
    // text has to replace it. The label is visible only if no entries are loaded.
    const Refused showWhatIsThere = IfAlive(this, [this, show, tab = curTab](const DefaultMsg&) {
        show();
        if (tab == curTab) txtNomail->text = Localized("STRKEY#RANKING#FAILED");
    });
    if (curTab == eBlackBox) {
        const auto came = [=, this](ReqBlackBoxOutput& reply) {
            take(listBlackBox, reply.arr_black_box);
            show();
        };
        WWWS()->ReqBlackBox(start(listBlackBox), kLogbookPageSize, IfAlive(this, came), shown, showWhatIsThere);
    } else if (curTab == eBattleLog) {
        const auto came = [=, this](ReqBattleLogOutput& reply) {
            take(listBattleLog, reply.arr_battle_log);
            show();
        };
        WWWS()->ReqBattleLog(start(listBattleLog), kLogbookPageSize, IfAlive(this, came), shown, showWhatIsThere);
    } else {
        const auto came = [=, this](ReqMailBoxOutput& reply) {
            // Both lists start afresh together, since a mail moves from the first to the second
            // when it is claimed.
            if (first) listMailBox1 = listMailBox2 = List<Shared<Mail>>();
            for (const Shared<Mail>& mail : reply.can_take) AddMail(listMailBox1, mail);
            for (const Shared<Mail>& mail : reply.cannot_take) AddMail(listMailBox2, mail);
            show();
        };
        WWWS()->ReqMailBox(start(listMailBox2), kLogbookPageSize, IfAlive(this, came), shown, showWhatIsThere);
    }
}

void UILogBook::RefreshScrollview(bool changeTap) {
    listTotalMail = listMailBox1;
    listTotalMail.insert(listTotalMail.end(), listMailBox2.begin(), listMailBox2.end());
    // Pairs compare by their first part, then the second, and greater puts true before false.
    // Claimable mails 5 and 7 and a claimed 9 come out as 7, 5, 9.
    std::ranges::sort(listTotalMail, std::greater(),
                      [](const Shared<Mail>& mail) { return std::pair(IsClaimable(*mail), mail->id_mail); });
    if (changeTap)
        for (const Ref<UIListLogBook>& pane : contentsLogBook) pane->object->SetActive(false);

    // The sizes stand in the order of ETab, and curTab must already name a tab here.
    const size_t count = std::array{listBlackBox.size(), listBattleLog.size(), listTotalMail.size()}[curTab];
    txtNomail->object->SetActive(count == 0);
    txtNomail->text = Localized("STRKEY#NOEXISTSHOWLIST");
    HideCellsFrom(listScrollViewItem, count);
    for (size_t index = 0; index < count; ++index) {
        const auto row = ShowPooledCell(listScrollViewItem, index, scrollViewItem, scrollViewRect->content->object);
        const Action select = FillRow(index, row);
        // The cell is hidden but keeps its place in the pool, so a row and its entry share one
        // index. Only index 0 is selected without a tap, and only when changeTap is set.
        if (!select) row->object->SetActive(false);
        else if (index == 0 && changeTap) select();
    }
    scrollViewLoading->RestAtEnd();
}

Action UILogBook::FillRow(size_t index, const Ref<ScrollViewItem>& row) {
    const Ref<Object> list = scrollViewRect->content->object;
    Action select;
    if (curTab == eBlackBox) {
        // The action holds the entry itself and not its index, so it still means the same mission
        // after a claim has shortened the list.
        select = [this, box = listBlackBox[index], row] { OnSelectBlackBox(box, row); };
        row->SetBlackBox(list, listBlackBox[index], select);
    } else if (curTab == eMailBox) {
        // Taken from listTotalMail, whose sorted order is the one on show, and not from the two
        // lists it is made of.
        select = [this, mail = listTotalMail[index], row] { OnSelectMailBox(mail, row); };
        row->SetMailBox(list, listTotalMail[index], select);
    } else if (const Shared<BattleLog> log = listBattleLog[index];
               !log->user_1_name.Absent() && !log->user_2_name.Absent()) {
        select = [this, log, row] { OnSelectBattleLog(log, row); };
        row->SetBattleLog(list, log, select);
    }
    // Still empty for a battle that lacks either name; RefreshScrollview then hides the row.
    return select;
}

UIListLogBook& UILogBook::Select(const Ref<ScrollViewItem>& row, bool anyUnread) {
    // The chosen row can't be tapped again until another is selected. Rows are shared by all tabs,
    // so the last one may by now carry an entry of a different kind.
    if (lastSelectItem) lastSelectItem->btnItem->interactable = true;
    lastSelectItem = row;
    row->btnItem->interactable = false;
    row->objNewMark->SetActive(false);
    // Callers mark their own entry as read before they work out anyUnread, and they look through
    // the loaded entries only. When none is left, the mark on the tab and the matching home notice
    // go together.
    if (!anyUnread) {
        btnsRadioTap[curTab]->newMark->SetActive(false);
        if (GM()->homeNotice) (*GM()->homeNotice).*kNoticesOfTabs[static_cast<size_t>(curTab)] = 0;
    }
    // A tab change hides all panes, so this one is switched on before the caller fills it through
    // the returned reference.
    GetCurLogBook()->object->SetActive(true);
    return *GetCurLogBook();
}

void UILogBook::OnSelectBlackBox(const Shared<BlackBox>& box, const Ref<ScrollViewItem>& row) {
    // The exchange sets the flag and yields its old value, so the server is told on the first
    // opening only. It must come before the search below, or this entry would still count as
    // unread.
    if (std::exchange(box->is_check_notice, 1) == 0) WWWS()->DoCheckNoticeBlackBox(box->id_lut_black_box);
    Select(row, std::ranges::any_of(listBlackBox, [](const auto& other) { return other->is_check_notice == 0; }))
        .SetBlackBox(box, [this, box] { ClickBlackBoxCollectRwdBtn(box); });
}

void UILogBook::OnSelectBattleLog(const Shared<BattleLog>& log, const Ref<ScrollViewItem>& row) {
    if (std::exchange(log->is_confirm, 1) == 0) WWWS()->DoCheckNoticeBattleLog(log->id_pvp_result);
    Select(row, std::ranges::any_of(listBattleLog, [](const auto& other) { return other->is_confirm == 0; }))
        .SetBattleLog(log);
}

void UILogBook::OnSelectMailBox(const Shared<Mail>& mail, const Ref<ScrollViewItem>& row) {
    if (std::exchange(mail->is_confirm, 1) == 0) WWWS()->DoCheckMail(mail->id_mail);
    Select(row, std::ranges::any_of(listTotalMail, [](const auto& other) { return other->is_confirm == 0; }))
        .SetMailBox(mail, [this, mail](Action collected) { ClickMailCollectRwdBtn(mail, std::move(collected)); });
}

void UILogBook::ClickBlackBoxCollectRwdBtn(const Shared<BlackBox>& box) {
    // Taken before the claim changes the list. MissionRewardCame then removes the mission and may
    // append one from the reply.
    const int loaded = static_cast<int>(listBlackBox.size());
    WWWS()->DoBlackBoxGetRwd(
        box->id_black_box, loaded, loaded,
        IfAlive(this, [this, box](DoBlackBoxGetRwdOutput& reply) { MissionRewardCame(box, reply); }));
}

void UILogBook::MissionRewardCame(const Shared<BlackBox>& box, DoBlackBoxGetRwdOutput& reply) {
    SoundManager::instance()->PlayEffSound(EAudioClip::Notification);
    Rewarding::PresentMission(box->id_lut_black_box, reply);
    GM()->TakeStocks(reply);
    if (reply.arr_item) PublicFunc::instance()->AddMyItem(*reply.arr_item);
    std::erase(listBlackBox, box);
    // Fills the gap left by the claimed mission. With 10 loaded, removing one leaves 9 and this
    // makes 10 again, so the next page still starts at 11.
    if (reply.black_box_last_one) listBlackBox.push_back(reply.black_box_last_one);
    // Treated like a tab change, because the pane still shows the mission that has just been
    // removed.
    RefreshScrollview(true);
    GM()->modalPopScrollView->RemoveReward(*box);
}

void UILogBook::ClickMailCollectRwdBtn(const Shared<Mail>& mail, Action collected) {
    const bool picks = Trade::IsRandomBlueprint(mail->id_item);
    // The pick game opens before the server has answered. MailCame then gives it the blueprint
    // from the reply, and a refusal cancels it.
    if (picks) GM()->ShowBluePlrintPick(true);
    const auto came = [=, this](DoGetMailOutput& reply) {
        MailCame(mail, reply);
        if (collected) collected();
    };
    const auto failed = [this, picks](const DefaultMsg&) {
        if (picks) GM()->uiBlueprintPickGame->CancelPick();
        OnRadioButton(eMailBox, true);  // It may have been taken after all.
    };
    // By a 0 the server knows a colony's freighter, whose load may be lost.
    const int loaded = static_cast<int>(listMailBox2.size());
    WWWS()->DoGetMail(mail->id_mail, loaded, std::max(loaded, 1), IfAlive(this, came), IfAlive(this, failed));
}

void UILogBook::MailCame(const Shared<Mail>& mail, DoGetMailOutput& reply) {
    // Holds off touches for a tenth of a second. The delayed call captures nothing of the logbook,
    // so it doesn't depend on the logbook still being there.
    GM()->objCantTouchImage->SetActive(true);
    GM()->CallLater(0.1f, [] { GameManager::instance()->objCantTouchImage->SetActive(false); });
    // Has to be asked before TakeStocks below brings in the new stocks, as it is about the room
    // there was for this load.
    const bool restWaits = !Shopping::FitsIntoStores(mail->food_num, mail->iron_num);
    if (reply.id_pick_blueprint < 1) {
        List<Shared<MyItem>> items;
        // An id_item of 0 means no item, and the reward then consists of the four resources alone.
        if (mail->id_item > 0) items.push_back(Rewarding::Entry(mail->id_item, mail->item_num, mail->item_num));
        Shopping::PresentReward({mail->food_num, mail->iron_num, mail->core_num, mail->uranium_num}, items);
        SoundManager::instance()->PlayEffSound(EAudioClip::Notification);
    } else {
        GM()->uiBlueprintPickGame->SetPickItem(reply.id_pick_blueprint);
    }
    GM()->TakeStocks(reply);
    if (reply.arr_item) PublicFunc::instance()->AddMyItem(*reply.arr_item);
    if (reply.arr_myitem) PublicFunc::instance()->AddMyItem(reply.arr_myitem, true);
    // With is_get set, the mail sorts below those that can still be claimed. Moving it to the
    // second list also shifts the next page: with 10 mails there it would have started at 11, now
    // it starts at 12.
    mail->is_get = 1;
    std::erase(listMailBox1, mail);
    AddMail(listMailBox2, mail);
    if (restWaits) OnRadioButton(eMailBox, true);  // in a mail that isn't listed yet
    else RefreshScrollview(true);
}

void UILogBook::DragScrollView() {
    // With a content height of 1200 and a view of 800, 400 is hidden. Scrolled to 400, below is 0
    // and the sign appears; pulled on to 460, below is -60, which passes kPullLoads and asks for a
    // page.
    const float hidden = scrollViewRect->content->RealSize().y - scrollViewRect->object->rect->RealSize().y;
    // A list shorter than its view has no end to pull past, so dragging it loads nothing.
    if (hidden < 0) return;
    const float below = hidden - scrollViewRect->content->at.y;
    if (below > kPullSignHides) scrollViewLoading->object->SetActive(false);
    if (scrollViewLoading->object->Active()) {
        // Once the pull has gone far enough it stays so, even if the finger moves back before
        // letting go.
        bLoadingStart |= below < kPullLoads;
        scrollViewLoading->SetAlpha(1);
    } else if (below <= 0) {
        scrollViewLoading->object->SetActive(true);
    }
}

void UILogBook::EndDragScrollView() {
    // While the coroutine waits out its second, another release must not start it again.
    if (RoutineRuns(&UILogBook::CoReqNextPage)) return;
    if (bLoadingStart) StartRoutine(&UILogBook::CoReqNextPage);
    else scrollViewLoading->RestAtEnd();  // The pull was too short to ask for more.
}

Routine UILogBook::CoReqNextPage() {
    scrollViewLoading->StartLoadingAnimation();
    co_await Seconds(1);
    // A further page neither selects an entry nor scrolls back to the top, and no one waits for
    // it, hence the empty Action.
    RequestPage(false, {});
    bLoadingStart = false;
}

Routine UILogBook::CoAddBattleLogTime() {
    while (true) {
        co_await Seconds(1);
        // The wait comes before this check, so the loop still pauses between rounds on the other
        // tabs.
        if (curTab != eBattleLog) continue;
        // Adds one for each second waited, to all loaded battles and not just the chosen one. The
        // pane shares these objects and sees the new values.
        for (const Shared<BattleLog>& log : listBattleLog) {
            ++log->dt_user_1_com;
            ++log->dt_user_2_com;
        }
        contentsLogBook[eBattleLog]->SetCommentTime();
    }
}

void UILogBook::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // Kept until ClosePopAnimation, which must bring back whichever of the two screens was hidden
    // here.
    bFromShowMain = !GM()->IsOpen(GM()->uiSector);
    if (bFromShowMain)
        Queue().AddAnimation(EUiAnimation::main_hide, [this] { GM()->HideMyShipAndConstructionAndKiv(); });
    else Queue().AddAnimation(EUiAnimation::sector_hide_colonymanage);
    PlayOpening({EUiAnimation::logbook_show_mainside});
}

void UILogBook::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    if (!bFromShowMain)
        return PlayClosing({EUiAnimation::logbook_hide_mainside, EUiAnimation::sector_show_colonymanage});
    GM()->uiResouce->object->SetActive(true);
    // Brings back what OpenPopAnimation hid, before main_show plays.
    GM()->ShowMyShipAndConstructionAndKiv();
    PlayClosing({EUiAnimation::logbook_hide_mainside, EUiAnimation::main_show});
}

void UILogBook::ShowBattleLogShipAnimation(Action shown) {
    PlayClips({EUiAnimation::logbook_hide, EUiAnimation::legendship_show}, std::move(shown));
}

void UILogBook::HideLegendShipAnimation(Action hidden) {
    PlayClips({EUiAnimation::legendship_hide, EUiAnimation::logbook_show}, std::move(hidden));
}

void UILogBook::LogbookFirstShow() { StartRoutine(&UILogBook::LogbookFirstShowCor); }

Routine UILogBook::LogbookFirstShowCor() {
    SoundManager::instance()->BgmSoundFadeOut();
    SoundManager::instance()->PlayEffSound("Log_Book", 5, false);
    wakingSound = SoundManager::instance()->HoldEffSound(EAudioClip::Log_Book_ing);
    const float start = rtFirstShowMask3->size.y;
    for (float time = 0; time < 1; time += FixedStep::kLength) {
        // Grows evenly over about a second. From a start of 14, half way through the height is 14
        // + 200 * 0.5 = 114.
        rtFirstShowMask3->size.y = start + (kIntroMask3 - start) * time;
        co_await FixedStep{};
    }
    co_await Seconds(1);
    for (const int height : kIntroMask1) {
        rtFirstShowMask1->size.y = static_cast<float>(height);
        // The uneven pauses make the picture appear in jerks. For these 21 heights they add up to
        // between 0.21 and 2.1 seconds.
        co_await Seconds(Random::Range(0.01f, 0.1f));
    }
    co_await Seconds(0.5f);
    for (const int height : kIntroMask2) {
        rtFirstShowMask2->size.y = static_cast<float>(height);
        co_await Seconds(Random::Range(0.01f, 0.1f));
    }
    co_await Seconds(0.5f);
    objFirstShow->SetActive(false);
    co_await Seconds(0.5f);
    POPM()->OpenNoticePopup("STRKEY#SYSTEM#OK", true, IfAlive(this, [this] {
                                wakingSound = {};
                                SoundManager::instance()->bPlayingContinueBGM = false;
                                SoundManager::instance()->PlayBgmSoundFade("Chill");
                                // Starts the chain at notice 0, since the argument is the index of
                                // the one before.
                                ShowNoticeText(-1);
                            }));
}

void UILogBook::ShowNoticeText(int previous) {
    const int next = previous + 1;
    const bool goesOn = next < static_cast<int>(kIntroNotices.size());
    // Touches stay blocked from the first notice to the last. After index 5, next is 6, and the
    // player gets the back button while the tutorial moves on.
    GM()->objCantTouchImage->SetActive(goesOn);
    if (!goesOn) {
        btnBack->object->SetActive(true);
        return TutorialManager::instance()->Tutorial241();
    }
    const IntroNotice& notice = kIntroNotices[next];
    // The reference may outlive this call because kIntroNotices is a constant that lasts as long
    // as the program. The place is worked out inside, after the tab's button has appeared and
    // shifted the row.
    const Action open = IfAlive(this, [this, next, &notice] {
        const Vec2 place =
            notice.opensTab < 0 ? notice.place : PlaceOfNoticeBelow(*btnsRadioTap[notice.opensTab]->object);
        POPM()->OpenLogbookNoticePopup(next, Localized(notice.key), place,
                                       IfAlive(this, [this](int shown) { ShowNoticeText(shown); }));
    });
    if (notice.opensTab < 0) return open();
    btnsRadioTap[notice.opensTab]->object->SetActive(true);
    // Forced, because the tutorial is running and would otherwise block the change. The notice
    // opens through the callback for the tab's first page.
    OnRadioButton(notice.opensTab, true, open);
}
