// Rewarded adverts: the first network keeps one video ready, the second steps in when it has none. Callers grant the
// reward; here they learn how it ended.
#include "boot/SoundManager.h"
#include "core/PublicFunc.h"
#include "engine/services/Adverts.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"

using enum Adverts::Network;

namespace {

// What the networks call this game and its adverts; the QA server plays their test videos.
struct AdvertNames {
    // The first network takes `app` at its start and `unit` for loading, showing and asking
    // whether a video is ready.
    const char *app, *unit;
};
constexpr AdvertNames kAdvertNames{"fleet", "fleet-reward"}, kTestNames{"test", "test-reward"};
constexpr const char *kSecondApp = "fleet", *kSecondUnit = "rewardedVideo";

bool Testing() { return WWWServer::instance()->IsQAServer(); }
// Start, Load, Ready and Show must agree on the names, so they all ask here.
const AdvertNames& FirstNames() { return Testing() ? kTestNames : kAdvertNames; }

}  // namespace

void PublicFunc::StartAdverts() {
    // One listener serves both networks and sorts events by their origin. An event that comes
    // while no PublicFunc exists is dropped before instance() is asked for.
    Adverts::Get().listener = [](const Adverts::Event& event) {
        if (!IsCreate()) return;
        if (event.network == First) instance()->OnFirstNetwork(event);
        else instance()->OnSecondNetwork(event);
    };
    Adverts::Get().Start(First, FirstNames().app, Testing());
    // Loads the first video ahead of need; the second network gets no such call here.
    Adverts::Get().Load(First, FirstNames().unit);
    Adverts::Get().Start(Second, kSecondApp, false);
}

void PublicFunc::OnFirstNetwork(const Adverts::Event& event) {
    switch (event.what) {
        case Adverts::What::FailedToLoad: Log::Warn("no advert could be loaded: ", event.text); break;
        // Cleared at each start, so that a reward from the video before can't count for one that
        // is closed early.
        case Adverts::What::Started: bGetAdMobRwd = false; break;
        case Adverts::What::Rewarded: bGetAdMobRwd = true; break;
        case Adverts::What::Closed:
            SoundManager::instance()->AllSoundPlay();
            // Orders the next video as soon as this one is closed, before the caller hears of the
            // end.
            Adverts::Get().Load(First, FirstNames().unit);
            // Runs a copy, so the callback may set adMobADCloseDel anew while it is running.
            if (const ADMobADCloseDel closed = adMobADCloseDel) closed(bGetAdMobRwd);
            break;
        default: break;
    }
}

void PublicFunc::OnSecondNetwork(const Adverts::Event& event) {
    // This network's outcome comes with the closing event itself, so no flag is kept between
    // events as for the first one.
    if (event.what != Adverts::What::Closed) return;
    SoundManager::instance()->AllSoundPlay();
    PopupManager::instance()->CloseLoadingPopup();
    if (const ShowResultDel closed = callbackLutcAd) closed(static_cast<int>(event.result));
}

bool PublicFunc::IsAbleAdMobAd() { return Adverts::Get().Ready(First, FirstNames().unit); }

void PublicFunc::ShowADMobAd() {
    // The sound stays paused until the Closed event resumes it.
    SoundManager::instance()->AllSoundPause();
    Adverts::Get().Show(First, FirstNames().unit);
}

bool PublicFunc::IsAbleShowLutcAd() { return Adverts::Get().Ready(Second, kSecondUnit); }

void PublicFunc::ShowLutcAd(ShowResultDel done) {
    SoundManager::instance()->AllSoundPause();
    // Stored before Show, since the closing event looks for it here. A later call replaces it.
    callbackLutcAd = std::move(done);
    Adverts::Get().Show(Second, kSecondUnit);
}
