/*
 * Fills one scrolling list from two paged sources: log lines are added at the bottom, applicants
 * at the top. ResetLog empties it and asks for the first pages; after that, a pull past the end
 * sets bLoadingStart, and the end of the drag asks for the next ones. RequestPage counts the open
 * requests in pagesUnderWay, so a new round begins only when the last has been answered.
 */
#include "social/guild/SubUIGuildLog.h"

#include "core/CellPool.h"
#include "game/GameManager.h"
#include "game/home/ScrollViewLoading.h"
#include "market/BlackMarketScrollViewEvent.h"
#include "social/chat/ScrollViewChat.h"
#include "social/guild/GuildManager.h"
#include "social/guild/ScrollViewGuildUser.h"
#include "social/guild/SubUIGuildPerson.h"
#include "social/guild/UIGuild.h"

template struct Registered<SubUIGuildLog>;

SubUIGuildLog::SubUIGuildLog() = default;

void SubUIGuildLog::ResetLog() {
    scrollViewEvent->SetDragCallBack([this] { DragScrollView(); }, [this] { EndDragScrollView(); });
    // The wheel has no drag that could end, so it does both steps itself.
    ScrollViewLoading::OnWheelNearEnd(*scrollViewEvent, rectScrollView, [this] {
        bLoadingStart = true;
        EndDragScrollView();
    });
    logIndex = judgeIndex = pagesUnderWay = 0;
    // Goes together with setting pagesUnderWay to 0: answers to older requests see a different
    // number and leave the new count alone.
    ++resets;
    bLoadingStart = false;
    rectScrollView->content->object->DestroyChildrenNow();
    rectScrollView->SetPosition({0, 1});
    listChat.clear();
    listJudge.clear();
    RequestNextPages();
}

void SubUIGuildLog::RequestNextPages() {
    scrollViewLoading->object->SetActive(true);
    scrollViewLoading->StartLoadingAnimation();
    RequestPage(EGuildListType::eLog, logIndex);
    // A round is one request, or two for a leader; the loading sign goes when the count falls back
    // to 0.
    if (GuildManager::instance()->IsLeader()) RequestPage(EGuildListType::eAccept, judgeIndex);
}

// `page` is changed after this method has returned, so it must refer to a member, as logIndex and
// judgeIndex are. It goes up only on success, so a page that failed is the one asked for next
// time.
void SubUIGuildLog::RequestPage(EGuildListType type, int& page) {
    const auto ended = [this, reset = resets] {
        if (reset != resets) return false;
        if (--pagesUnderWay == 0) scrollViewLoading->object->SetActive(false);
        return true;
    };
    const auto add = [this, ended, type, &page](ReqMyGuildInfoOutput& reply) {
        if (!ended()) return;
        if (type == EGuildListType::eLog) CreateScrollVeiw(reply.arr_list);
        else CreateScrollVeiwJudge(reply.arr_list);
        ++page;
    };
    // A further page is asked for again by pulling; without the first there may be nothing to pull.
    const auto failed = [ended, first = page == 0](const DefaultMsg&) {
        if (ended() && first) GameManager::instance()->uiGuild->OfferRetry(EGuildUIPage::feed);
    };
    ++pagesUnderWay;
    GuildManager::instance()->ReqServerInfo(page, IfAlive(this, add), type, IfAlive(this, failed));
}

void SubUIGuildLog::DragScrollView() {
    // Only ever set here, so a pull still counts if she lets the list slide back before releasing
    // it.
    if (scrollViewLoading->FollowPull(*rectScrollView)) bLoadingStart = true;
}

void SubUIGuildLog::EndDragScrollView() {
    // The flag is read and cleared in one step, so one pull asks for one round at most.
    if (!std::exchange(bLoadingStart, false)) return scrollViewLoading->object->SetActive(false);
    if (pagesUnderWay == 0) RequestNextPages();
}

void SubUIGuildLog::CreateScrollVeiw(const List<Shared<NxGuildUserInfo>>& entries) {
    for (const Shared<NxGuildUserInfo>& entry : entries) {
        const Ref<ScrollViewChat> line = AddCell(scrollItem, rectScrollView->content->object);
        line->SetChat(*entry);
        listChat.push_back(line);
    }
}

// Walks the list backwards and puts each row at the very top, which keeps the server's order: for
// A, B, C it places C, then B above it, then A. Those who are members already are left out, and so
// is a second entry for the same user.
void SubUIGuildLog::CreateScrollVeiwJudge(const List<Shared<NxGuildUserInfo>>& applicants) {
    List<int> known;
    for (const Shared<NxGuildUserInfo>& member : GuildManager::instance()->GetGuildUser())
        known.push_back(member->id_user);
    for (auto each = applicants.rbegin(); each != applicants.rend(); ++each) {
        const Shared<NxGuildUserInfo> applicant = *each;
        if (known.Contains(applicant->id_user)) continue;
        known.push_back(applicant->id_user);
        const Ref<ScrollViewGuildUser> row = AddCell(scrollItem2, rectScrollView->content->object);
        row->object->SetAsFirstSibling();
        row->SetJudgeUserInfo(
            applicant, [applicant] { GameManager::instance()->uiGuild->subuiPerson->ShowShip(*applicant); },
            [this, row] { Decide(row, true); }, [this, row] { Decide(row, false); });
        listJudge.push_back(row);
    }
}

void SubUIGuildLog::Decide(Ref<ScrollViewGuildUser> row, bool accept) {
    // Hidden at once, so that the same applicant can't be answered twice while the request runs.
    row->object->SetActive(false);
    // She still waits for an answer when this one did not arrive.
    const auto lost = [row](const DefaultMsg& why) {
        // A ResetLog may have destroyed the row meanwhile, so it is tested first. With an error
        // code from the server the row stays hidden.
        if (row && why.ecode == 0 && why.ecode_detail == 0) row->object->SetActive(true);
    };
    GuildManager::instance()->DoGuildAccept(
        row->nxInfo->id_user, accept, row->nxInfo->cc_level, [](bool) {}, lost);
}
