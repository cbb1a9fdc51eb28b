// Notices wait in PublicFunc's list until nothing important fills the screen. The one on the banner stays first in the
// list until its clip has ended.
#include "core/Finally.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "popups/NoticePopup.h"
#include "popups/PopupManager.h"
#include "popups/SystemPopup.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"

// Shows two kinds of passing news: banners, one at a time from PublicFunc's list, and up to five
// toasts stacked above each other. CoSystemMsg drives both on each fixed step: it starts the next
// banner when CheckShowNoticePop allows it, then lets the toasts give way or return.
// bShowingNotice keeps a second banner from starting and is cleared by the callback of the banner.
// Toasts that arrive while their place is taken wait as plain text in waitingNews, which has the
// same limit of five.
static constexpr int kToasts = 5;
// Added once per age above kLowestToast, so five toasts stand at -16, 18, 52, 86 and 120.
static constexpr float kToastHeight = 34;
static constexpr float kLowestToast = -16;  // The empty rim around its plate lies outside the screen.

// They stand between the buttons of home or of the map, where a dialogue, a part's menu, a target's buttons or a page
// may lie.
bool PopupManager::PlaceOfNewsIsFree() const {
    // Tested before the battle, so a dialogue or a call takes the place even there.
    if (IsOpenPop(dialogPopup) || IsOpenPop(phonePopup)) return false;
    if (!GameManager::IsCreate()) return true;
    return PublicFunc::instance()->IsBattleIng() || GameManager::instance()->IsLookingAround();
}

void PopupManager::OpenNoticePopup(const std::string& text, bool bGreen, BasePopupDel call, bool bforced) {
    RTLOG::CLOGN(Format("OpenNoticePopup : <color={0}>{1}</color> ", bGreen ? "green" : "red", text));
    if (!noticePopup) {
        if (!Obtain(noticePopup, "NoticePop")) {
            if (call) call();
            return;
        }
        // A new banner starts hidden, because its notice may have to wait in the list.
        noticePopup->object->SetActive(false);
    }
    NoticePopMsg notice{text, bGreen, std::move(call)};
    if (bforced) ForcedShowNoticPop(notice);
    else PublicFunc::instance()->AddNoticPopMsg(std::move(notice));
}

void PopupManager::ForcedShowNoticPop(const NoticePopMsg& notice) {
    noticePopup->object->SetActive(true);
    // The callback is copied into the lambda, since the notice belongs to the caller and may be
    // gone when the banner ends. Unlike ShowNoticPop, this leaves PublicFunc's list alone.
    noticePopup->SetNoticePopup(notice.msg, notice.bgreen, [this, call = notice.callback] {
        const Finally shown{[this] { bShowingNotice = false; }};
        if (call) call();
    });
}

Routine PopupManager::CoSystemMsg() {
    while (true) {
        co_await FixedStep{};
        // Without a banner its callback can't be relied on to clear the flag, and a flag left set
        // would block all later notices.
        if (!noticePopup) bShowingNotice = false;
        if (CheckShowNoticePop()) ShowNoticPop();
        LetNewsMakeRoom();
    }
}

bool PopupManager::CheckShowNoticePop() {
    if (PublicFunc::instance()->IsBattleIng()) return false;
    if (GameManager::IsCreate() && GameManager::instance()->bChangeUIAnimation) return false;
    if (IsShowEffectLoading() || bShowingNotice || IsScreenTaken()) return false;
    return PublicFunc::instance()->GetNoticeCnt() > 0;
}

void PopupManager::ShowNoticPop() {
    const std::optional<NoticePopMsg> notice = PublicFunc::instance()->GetNoticPopMsg();
    // On failure the flag stays clear and the notice stays in the list, so a later step tries
    // again.
    if (!notice || !Obtain(noticePopup, "NoticePop")) return;
    // Set before the callback is handed over, so that a callback that came at once would still
    // leave it cleared.
    bShowingNotice = true;
    noticePopup->object->SetActive(true);
    noticePopup->object->Parent()->SetAsLastSibling();
    noticePopup->SetNoticePopup(notice->msg, notice->bgreen, [this, call = notice->callback] {
        // Runs after call, even if that throws. Until then the notice counts as showing and keeps
        // its place in the list.
        const Finally shown{[this] {
            bShowingNotice = false;
            PublicFunc::instance()->RemoveNoticPopMsg();
        }};
        if (call) call();
    });
}

bool PopupManager::GetShowingNotice() { return bShowingNotice || PublicFunc::instance()->GetNoticeCnt() > 0; }

void PopupManager::LetNewsMakeRoom() {
    const bool free = PlaceOfNewsIsFree();
    for (const Ref<SystemPopup>& toast : listSystemPopup)
        if (toast) toast->Hold(!free);
    // The list is emptied before the loop, because OpenSystemMsgPopup may add to it again.
    if (free)
        for (const std::string& text : std::exchange(waitingNews, {})) OpenSystemMsgPopup(text);
}

void PopupManager::OpenSystemMsgPopup(const std::string& text) {
    if (!PlaceOfNewsIsFree()) {
        // A sixth text pushes out the oldest of the five that wait.
        if (waitingNews.Count() >= kToasts) waitingNews.erase(waitingNews.begin());
        return waitingNews.push_back(text);
    }
    if (listSystemPopup.Count() < kToasts) {
        Ref<SystemPopup> toast;
        if (!Obtain(toast, "SystemPop")) return;
        // The index of the newest toast, not a count: with three toasts present the new one gets
        // index 3.
        noticePopCount = listSystemPopup.Count();
        listSystemPopup.push_back(toast);
    } else {
        // Once there are five, the oldest is used again: after index 4 comes 0. If the newest is
        // 1, the ages 0 to 4 fall on the indexes 1, 0, 4, 3 and 2.
        noticePopCount = (noticePopCount + 1) % kToasts;
    }
    // The newest takes the lowest line and pushes the others up.
    for (int age = 0, count = listSystemPopup.Count(); age < count; ++age)
        listSystemPopup[static_cast<size_t>((noticePopCount + count - age) % count)]->object->rect->at.y =
            kLowestToast + static_cast<float>(age) * kToastHeight;
    // Only the newest gets a text. The others keep theirs and have merely moved up.
    listSystemPopup[static_cast<size_t>(noticePopCount)]->SetNoticePopup(text);
}
