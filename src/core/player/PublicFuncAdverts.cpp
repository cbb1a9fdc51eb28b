// Rewarded adverts: the first network keeps one video ready, the second steps in when it has none. Callers grant the
// reward; here they learn how it ended.
#include "boot/sound/SoundManager.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/services/Adverts.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/Settings.h"

using enum Adverts::Network;

// The readiness check and the show call both name this unit, so the advert found ready is the one
// that gets played.
static constexpr const char* kSecondUnit = "rewardedVideo";

// The QA server plays the first network's test videos.
static bool PlaysTestVideos() { return WWWServer::instance()->IsQAServer(); }

// Events of the second network are handled in full before the switch and return, so they can't
// reach the first network's handlers. For that network Opened, Rewarded and LeftApp are dropped:
// its outcome arrives as the result that comes with Closed. The first network reports the reward
// as an event of its own, before Closed.
void PublicFunc::OnAdvertEvent(const Adverts::Event& event) {
    using enum Adverts::What;
    if (event.network == Second) {
        if (event.what == Loaded) OnLutcAdsReady();
        if (event.what == FailedToLoad) OnLutcAdsDidError();
        if (event.what == Started) OnLutcAdsDidStart();
        if (event.what == Closed) OnLutcAdsDidFinish(event.result);
        return;
    }
    switch (event.what) {
        case Loaded: return HandleRewardBasedVideoLoaded();
        case FailedToLoad: return HandleRewardBasedVideoFailedToLoad(event.text);
        case Opened: return HandleRewardBasedVideoOpened();
        case Started: return HandleRewardBasedVideoStarted();
        case Rewarded: return HandleRewardBasedVideoRewarded(event.amount, event.text);
        case Closed: return HandleRewardBasedVideoClosed();
        case LeftApp: return HandleRewardBasedVideoLeftApplication();
    }
}

void PublicFunc::AdMobInit() {
    Adverts::Get().Start(First, GetGoogldAdMobId(), PlaysTestVideos());
    // The first video is requested at once, since IsAbleAdMobAd can only find one that was loaded
    // beforehand.
    RequestRewardBasedVideo();
}

std::string PublicFunc::GetGoogldAdMobId() {
    return PlaysTestVideos() ? Settings::Get().advert_test_app : Settings::Get().advert_app;
}

// Load, Ready and Show all take the unit from here, so the three ask about the same video. It
// follows the same switch as GetGoogldAdMobId, which keeps a test unit with the test app.
std::string PublicFunc::GetGoogldAdMobIdUnit() {
    return PlaysTestVideos() ? Settings::Get().advert_test_unit : Settings::Get().advert_unit;
}

void PublicFunc::RequestRewardBasedVideo() {
    const std::string testDevice = PlaysTestVideos() ? Settings::Get().advert_test_device : "";
    Adverts::Get().Load(First, GetGoogldAdMobIdUnit(), testDevice);
}

bool PublicFunc::IsAbleAdMobAd() { return Adverts::Get().Ready(First, GetGoogldAdMobIdUnit()); }

void PublicFunc::ShowADMobAd() {
    // The sound stays paused until HandleRewardBasedVideoClosed turns it on again.
    SoundManager::instance()->AllSoundPause();
    Adverts::Get().Show(First, GetGoogldAdMobIdUnit());
}

void PublicFunc::HandleRewardBasedVideoLoaded() { RTLOG::CLOGE("HandleRewardBasedVideoLoaded event received"); }

void PublicFunc::HandleRewardBasedVideoFailedToLoad(const std::string& message) {
    RTLOG::CLOGE("HandleRewardBasedVideoFailedToLoad event received with message: ", message);
}

void PublicFunc::HandleRewardBasedVideoOpened() { RTLOG::CLOGE("HandleRewardBasedVideoOpened event received"); }

void PublicFunc::HandleRewardBasedVideoStarted() {
    // Clears what the last video left behind: a player who breaks this one off gets no Rewarded
    // event, and Closed must then report false.
    bGetAdMobRwd = false;
    RTLOG::CLOGE("HandleRewardBasedVideoStarted event received");
}

void PublicFunc::HandleRewardBasedVideoRewarded(double amount, const std::string& type) {
    RTLOG::CLOGE("HandleRewardBasedVideoRewarded event received for ", amount, " ", type);
    // Only noted here; the caller hears of it when the video closes.
    bGetAdMobRwd = true;
}

void PublicFunc::HandleRewardBasedVideoClosed() {
    SoundManager::instance()->AllSoundPlay();
    RTLOG::CLOGE("HandleRewardBasedVideoClosed event received");
    // The next video is ordered before the callback runs, so it is already loading while the
    // caller deals with the reward.
    RequestRewardBasedVideo();
    if (const ADMobADCloseDel closed = adMobADCloseDel) closed(bGetAdMobRwd);
    else RTLOG::CLOGE("!HandleRewardBasedVideoClosed adMobADCloseDel null!");
}

void PublicFunc::HandleRewardBasedVideoLeftApplication() {
    RTLOG::CLOGE("HandleRewardBasedVideoLeftApplication event received");
}

// Passes false where AdMobInit passes PlaysTestVideos(), so the QA server makes no difference to
// this network.
void PublicFunc::InitializeLutcAd() { Adverts::Get().Start(Second, Settings::Get().second_advert_app, false); }

bool PublicFunc::IsAbleShowLutcAd() { return Adverts::Get().Ready(Second, kSecondUnit); }

void PublicFunc::ShowLutcAd(ShowResultDel done) {
    SoundManager::instance()->AllSoundPause();
    // Stored before Show, so that the callback is in place whenever Closed arrives.
    callbackLutcAd = std::move(done);
    Adverts::Get().Show(Second, kSecondUnit);
}

void PublicFunc::OnLutcAdsDidFinish(Adverts::Result result) {
    SoundManager::instance()->AllSoundPlay();
    PopupManager::instance()->CloseLoadingPopup();
    // Works on a copy, because the callback may call ShowLutcAd again and replace the member while
    // it runs. The result goes out as a bare number, so callbacks depend on the values of
    // Adverts::Result.
    if (const ShowResultDel closed = callbackLutcAd) closed(static_cast<int>(result));
}
