// The home screen with a large ship: how long it takes to come, and what a frame of it costs, with and without its
// drawing; and what a frame costs while a part is dragged over the largest ship.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "battle/PartsController.h"
#include "core/PublicVar.h"
#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"

static void Frame() {
    if (Http::Pending() > 0) Http::WaitForReply(1);
    App::Frame();
    glFinish();  // offscreen nothing else waits for the picture
}

static void LogIn() {
    const Ref<WWWServer> www = WWWServer::instance();
    bool ready = false;
    www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { www->ReqBasic([&](ReqBasicOutput&) { ready = true; }); });
    while (!ready) Frame();
}

static void StartGame(GameServer& server, bool drawn) {
    server.Start();
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Renderer::PaintForPicturesOnly(!drawn);
    Instantiate("Prefabs/DontDestroyObject");
    const Ref<WWWServer> www = WWWServer::instance();
    www->server_1 = www->server_2 = www->cur_server = server.Address();
    bool tables = false;
    www->VersionAndLutCheck([&](int done, int total) { tables = done == total; });
    while (!tables) Frame();
    LogIn();
}

// Returns the frames that it took.
static int ComeHome() {
    const Ref<WWWServer> www = WWWServer::instance();
    int frames = 0;
    Screens::Load("GameScene");
    do {
        Frame();
        ++frames;
    } while (!PopupManager::IsCreate() || !www->nx_home || PopupManager::instance()->IsShowEffectLoading());
    return frames;
}

static void Home(benchmark::State& state) {
    GameServer server({.advanced = true});
    StartGame(server, state.range(0) != 0);
    const auto begin = std::chrono::steady_clock::now();
    const int frames = ComeHome();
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

// The highest command centre powers 155 parts. The finger takes a gun to another cell in every frame.
static void DragPart(benchmark::State& state) {
    constexpr int kInRow = 16;
    constexpr std::array kKinds = {ATK_vulcan, ATK_mini_laser, ATK_mini_cannon, DEF_section};  // 3 x 3 cells each
    GameServer server({.advanced = true});
    StartGame(server, false);
    const int own = PartsManager::instance()->listReqPartsMyShip.Count();
    for (int i = 0; i < state.range(0) - own; ++i) {
        const int row = i / kInRow, y = row % 2 ? -11 - row / 2 * 3 : 10 + row / 2 * 3;
        server.Obey(Format("do=part kind={0} x={1} y={2}", kKinds[static_cast<size_t>(i) % kKinds.size()],
                           i % kInRow * 3 - 24, y));
    }
    LogIn();  // the parts come with the login
    ComeHome();
    for (int i = 0; i < 300; ++i) {
        if (PopupManager::instance()->IsShowPop()) PopupManager::instance()->OnBackPopUp();
        Frame();
    }

    const Ref<PartsMoveAndSelect> control = GameManager::instance()->m_cameramoveandzoom;
    const List<Ref<PartsController>>& parts = PartsManager::instance()->myShip->listParts;
    const Ref<PartsController> gun = *std::ranges::find(parts, ATK_railgun, &PartsController::kind_parts);
    const Vec3 start = gun->object->Position();
    const auto touch = [&](Touch::Phase phase, float cells) {
        Input::Feed({.position = Camera::Main()->ToScreen(start - Vec3(cells, 0, 0)), .phase = phase});
        Frame();
    };
    control->ForcedSelectParts(gun->m_partsmoveandreoder);
    for (int i = 0; i < 30; ++i) Frame();
    touch(Touch::Phase::Began, 0);
    int step = 0;
    for (auto _ : state) touch(Touch::Phase::Moved, static_cast<float>(5 + step++ % 12));
    if (!control->bPartsMove) state.SkipWithError("nothing was dragged");
    state.counters["parts"] = static_cast<double>(parts.size());
    touch(Touch::Phase::Ended, 0);
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(DragPart)->Arg(30)->Arg(155)->Unit(benchmark::kMillisecond);
