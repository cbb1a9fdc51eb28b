// What covers or interrupts the whole screen: waiting, changes of screens, dialogues, calls, headings and the video.
#include "boot/LoadingAnimation.h"
#include "core/PublicVar.h"
#include "engine/basics/Random.h"
#include "engine/templates/Templates.h"
#include "popups/BasePopup.h"
#include "popups/EffectLoadingPopup.h"
#include "popups/PopupManager.h"
#include "popups/VideoPlayerPopup.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"
#include "popups/story/TypoPopup.h"
#include "resources/ResManager.h"

// Covers the screen or interrupts it, and makes sure that what follows can go on. Waiting is
// counted through shared holds: the loading popup stays until the last copy of the hold is gone,
// and PopupManager keeps one copy itself in opened. Phone calls go through listPhonePopup, from
// which PlayCall shows one and EndCall removes it before its callback runs. CoCheckPhonePopup
// plays those that had to wait, as soon as no popup is on.
static constexpr float kNextLineAfter = 2.5f;  // seconds
static constexpr float kBeforeCalls = 0.5f, kLookAgain = 0.1f;

PopupManager::ScreenHold PopupManager::HoldScreen(float secondsToSign) {
    // Somebody holds the screen already, so the caller shares that hold and its own delay is
    // ignored.
    if (ScreenHold held = hold.lock()) return held;
    if (!Obtain(loadingPopup, "LoadingPop", Place::Keep)) return {};
    if (!loadingPopup->ShowAgain()) loadingPopup->ShowLoading(secondsToSign, false);
    loadingPopup->object->SetAsLastSibling();
    // A message has to stay in front of the loading popup, or the player could not answer it.
    if (IsOpenPop(basePopup)) basePopup->object->SetAsLastSibling();
    // The hold does not own the popup: its deleter ignores the pointer and only hides the sign.
    // The captured reference is tested because the popup may be gone by then.
    const ScreenHold held(loadingPopup.Get(), [sign = loadingPopup](void*) {
        if (sign) sign->HideLoading();
    });
    // Kept as a weak reference, so that the manager's own note of the hold does not keep the
    // screen covered.
    hold = held;
    return held;
}

bool PopupManager::HoldsScreen() {
    if (!IsCreate()) return false;
    const PopupManager& popups = *instance();
    // The manager's own share is left out. With opened and one other holder the count is 2 > 1, so
    // somebody waits; with opened alone 1 > 1 is false.
    const bool anybodyWaits = popups.hold.use_count() > (popups.opened ? 1 : 0);
    return anybodyWaits && !IsOpenPop(popups.basePopup);
}

// The old share is replaced only after HoldScreen has returned, so a repeated call does not hide
// the sign in between. One close is enough for several opens.
void PopupManager::OpenLoadingPopup(float firstDelay) { opened = HoldScreen(firstDelay); }

// It stands in a corner, and the login screen stays as it is.
void PopupManager::OpenLoadingPopupWhenLogin(float firstDelay) {
    // No hold is taken, so HoldsScreen does not count this as waiting.
    if (Obtain(loadingPopup, "LoadingPop", Place::Keep)) loadingPopup->ShowLoading(firstDelay, true);
}

void PopupManager::CloseLoadingPopup() {
    opened.reset();
    // Also hides the sign of the login, which has no hold. While others still hold the screen it
    // stays.
    if (loadingPopup && hold.expired()) loadingPopup->HideLoading();
}

void PopupManager::OpenEffectLoadingPopup(bool bEnter, bool bStartAnimation, float delaySec,
                                          EffectLoadingPopupDel end) {
    if (!Obtain(effectLoadingPopup, "EffectLoadingPop")) {
        // Only entering reports its end. For leaving, end is not used on either path.
        if (bEnter && end) end();
        return;
    }
    effectLoadingPopup->object->SetActive(true);
    // Leaving shows the tip and the picture that were stored on entering, so both halves of the
    // change match.
    if (!bEnter)
        return effectLoadingPopup->ExitEffectLoading(bStartAnimation, PublicVar::lastTips, PublicVar::lastLoaingImage,
                                                     delaySec);
    const auto& tips = PublicVar::arrTips();
    PublicVar::lastLoaingImage = Random::Range(0, effectLoadingPopup->arrSpriteLoadingImage.Count());
    PublicVar::lastTips = Localized(tips.at(static_cast<size_t>(Random::Range(0, static_cast<int>(tips.size())))));
    effectLoadingPopup->EnterEffectLoading(std::move(end), PublicVar::lastTips, PublicVar::lastLoaingImage, delaySec);
}

bool PopupManager::IsShowEffectLoading() { return IsOpenPop(effectLoadingPopup); }

void PopupManager::OpenDialogPopup(int id_event, int id_dialog_pack, const List<Shared<LUTDialog>>& listDialog,
                                   DialogPopupDel closed, bool bBlackBG) {
    if (listDialog.empty() || !Obtain(dialogPopup, "DialogPop")) {
        // A dialogue without lines counts as finished, and closed gets the same ids as after a
        // real one.
        if (closed) closed(id_event, id_dialog_pack);
        return;
    }
    dialogPopup->SetDialogPopup(id_event, id_dialog_pack, listDialog, std::move(closed), false, true, bBlackBG,
                                kNextLineAfter);
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenDialogPopup(const List<Shared<LUTDialog>>& listDialog, DialogPopupDel closed,
                                   bool bOpenAniSkip) {
    OpenDialogPopup(0, 0, listDialog, std::move(closed), true);
    // With an empty list no dialogue was opened, so there may be no animation to skip.
    if (bOpenAniSkip && IsOpenPop(dialogPopup)) dialogPopup->AniSkip();
}

void PopupManager::DialogPopupLastDepthSetting() {
    if (dialogPopup) dialogPopup->object->SetAsLastSibling();
}

void PopupManager::OpenPhonePopup(int id_event, int id_dialog_pack, const List<Shared<LUTDialog>>& listDialog,
                                  PhonePopupDel closed) {
    const auto waiting = std::find_if(listPhonePopup.begin(), listPhonePopup.end(),
                                      [&](const auto& call) { return call->id_event == id_event; });
    const bool busy = IsShowPop() != 0;
    if (waiting != listPhonePopup.end()) {
        // The call already waiting for this event stays, and the new request is dropped together
        // with its callback. If nothing is on, the new one replaces it below.
        if (busy) return;
        listPhonePopup.erase(waiting);
    }
    const auto call = Make<CPhonePopup>(CPhonePopup{id_event, id_dialog_pack, listDialog, std::move(closed)});
    listPhonePopup.push_back(call);
    if (!busy) return PlayCall(call);
    // Starting afresh makes the pause count from the latest call and keeps a single routine at
    // work.
    RestartRoutine(&PopupManager::CoCheckPhonePopup);
}

// Takes the call by value, because EndCall may remove it from the list while it is still needed
// here.
void PopupManager::PlayCall(Shared<CPhonePopup> call) {
    if (call->listDialog.empty() || !Obtain(phonePopup, "PhonePop"))
        return EndCall(call, call->id_event, call->id_dialog_pack);
    phonePopup->SetPhonePopup(
        call->id_event, call->id_dialog_pack, call->listDialog,
        [this, call](int id_event, int id_dialog_pack) { EndCall(call, id_event, id_dialog_pack); }, true, true);
}

void PopupManager::EndCall(const Shared<CPhonePopup>& call, int id_event, int id_dialog_pack) {
    listPhonePopup.Remove(call);
    // EndCall can be reached from within the routine, when a call has no lines. A second routine
    // would then play the same list.
    if (!listPhonePopup.empty() && !RoutineRuns(&PopupManager::CoCheckPhonePopup))
        StartRoutine(&PopupManager::CoCheckPhonePopup);
    // Comes last, when the list is in order again, so the callback may itself open a call.
    if (call->del) call->del(id_event, id_dialog_pack);
}

// Plays the calls that wait, one after the other. The one that is on stays first in the list until it has ended.
Routine PopupManager::CoCheckPhonePopup() {
    while (true) {
        co_await Seconds{kBeforeCalls};
        do co_await Seconds{kLookAgain};
        while (IsShowPop() != 0);
        if (listPhonePopup.empty()) co_return;
        // The call stays in the list while it plays, and EndCall takes it out.
        PlayCall(listPhonePopup.front());
    }
}

void PopupManager::OpenTypoPopup(int idx, int id_event, const std::string& text, TypoPopupDel closed) {
    if (Obtain(typoPopup, "TypoPop")) typoPopup->SetTypoPopup(idx, id_event, text, std::move(closed));
    else if (closed) closed(id_event);
}

// It has a canvas of its own, beside all layers.
void PopupManager::OpenVideoPlayerPopup(VideoPlayerPopupDel closed) {
    // Created on first use and kept, so later videos reuse it.
    if (!videoPlayerPopup) videoPlayerPopup = Instantiate<VideoPlayerPopup>("Prefabs/Pop/VideoPlayerPopup");
    if (videoPlayerPopup) videoPlayerPopup->PlayHasteAD(std::move(closed));
    else if (closed) closed();
}
