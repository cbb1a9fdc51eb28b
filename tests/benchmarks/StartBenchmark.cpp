// How long a returning player waits, at the pace of real time: from the first picture to the title, and on to her ship.
#include <benchmark/benchmark.h>

#include "boot/OpeningManager.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "server/GameServer.h"
#include "shared/Settings.h"

// Draws frames until the condition holds and returns the seconds that went by on the steady clock,
// which no change of the system time disturbs. Nothing limits the wait, so a condition that is
// never met keeps the benchmark running.
template <class Condition>
static double SecondsUntil(const Condition& reached) {
    const auto begin = std::chrono::steady_clock::now();
    while (!reached()) App::TimedFrame();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

static void Start(benchmark::State& state) {
    GameServer server;
    server.Start();
    Settings::Get().server_1 = Settings::Get().server_2 = server.Address();
    // Both rounds write here, so the counters end up with the figures of the second one, the
    // returning player's.
    double title = 0, home = 0;
    for (auto _ : state) {
        // The first round makes the player.
        for (const bool returning : {false, true}) {
            App::Open({.width = 1280, .height = 720, .offscreen = true});
            const Ref<PublicFunc> player = PublicFunc::instance();
            player->SetAgreeTermsOfService(true);
            player->SetAgreePrivacyPolicy(true);
            // The second round leaves these out and relies on what the first one left behind.
            if (!returning) {
                player->SetUserServer("US");
                player->SetLogOutState(false);
                player->SetLoginType(static_cast<int>(ELoginType::guest));
                player->SetLoginID("new");
            }
            Preferences::SetInt(OpeningManager::kSeenPreference, 1);
            Screens::Load("BootScene");
            title = SecondsUntil([] { return Screens::Loaded("LoginScene"); });
            // Counts from the title, not from the start. A loaded scene is not enough: the home
            // data must be there and the loading effect gone.
            home = SecondsUntil([] {
                return Screens::Loaded("GameScene") && WWWServer::instance()->nx_home &&
                       !PopupManager::instance()->IsShowEffectLoading();
            });
            App::Close();
        }
    }
    state.counters["s to title"] = title;
    state.counters["s to home"] = home;
}
// One iteration is two whole starts, and the library's own time covers both.
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->Iterations(1);
