// The home screen with a large ship: how long it takes to come, and what a frame of it costs, with and without its
// drawing.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "core/PublicVar.h"
#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/templates/Templates.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"

static void Frame() {
    if (Http::Pending() > 0) Http::WaitForReply(1);
    App::Frame();
    glFinish();  // offscreen nothing else waits for the picture
}

static void Home(benchmark::State& state) {
    GameServer server({.advanced = true});
    server.Start();
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Renderer::PaintForPicturesOnly(state.range(0) == 0);
    Instantiate("Prefabs/DontDestroyObject");
    const Ref<WWWServer> www = WWWServer::instance();
    www->server_1 = www->server_2 = www->cur_server = server.Address();
    bool tables = false, ready = false;
    www->VersionAndLutCheck([&](int done, int total) { tables = done == total; });
    while (!tables) Frame();
    www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { www->ReqBasic([&](ReqBasicOutput&) { ready = true; }); });
    while (!ready) Frame();

    const auto begin = std::chrono::steady_clock::now();
    int frames = 0;
    Screens::Load("GameScene");
    do {
        Frame();
        ++frames;
    } while (!PopupManager::IsCreate() || !www->nx_home || PopupManager::instance()->IsShowEffectLoading());
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - begin;

    for (int i = 0; i < 90; ++i) Frame();
    for (auto _ : state) Frame();
    state.counters["ms to come"] = taken.count();
    state.counters["frames to come"] = frames;
    state.counters["calls"] = Renderer::LastFrame().calls;
    state.counters["quads"] = Renderer::LastFrame().quads;
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(Home)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
