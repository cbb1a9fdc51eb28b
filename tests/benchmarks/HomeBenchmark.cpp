// The home screen with a large ship: how long it takes to come, and what a frame of it costs, with and without its
// drawing; and what a frame costs while a part is dragged over the largest ship, or a panel lies over it.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/UIOption.h"
#include "core/PublicVar.h"
#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/guild/UIGuild.h"

constexpr int kMostParts = 155;  // what the highest command centre powers

// Runs one frame of the game. It gives a pending reply the chance to come in first, so that loops
// which wait for the server do not spin through empty frames.
static void Frame() {
    if (Http::Pending() > 0) Http::WaitForReply(1);
    App::Frame();
    glFinish();  // offscreen nothing else waits for the picture
}

static void LogIn() {
    const Ref<WWWServer> www = WWWServer::instance();
    bool ready = false;
    // The basic data is asked for only once the login has been answered. The flag is a local, so
    // this function must not return before the inner callback has set it.
    www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { www->ReqBasic([&](ReqBasicOutput&) { ready = true; }); });
    while (!ready) Frame();
}

static void StartGame(GameServer& server, bool drawn) {
    server.Start();
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    // The app is offscreen in either case; this alone decides whether ordinary frames get painted.
    Renderer::PaintForPicturesOnly(!drawn);
    Instantiate("Prefabs/DontDestroyObject");
    const Ref<WWWServer> www = WWWServer::instance();
    www->server_1 = www->server_2 = www->cur_server = server.Address();
    bool tables = false;
    // The tables are there once the last of them is reported, when done equals total. The login
    // comes after that.
    www->VersionAndLutCheck([&](int done, int total) { tables = done == total; });
    while (!tables) Frame();
    LogIn();
}

// Returns the frames that it took.
static int ComeHome() {
    const Ref<WWWServer> www = WWWServer::instance();
    int frames = 0;
    Screens::Load("GameScene");
    // Home has come when the popup manager exists, the home data is set and the loading effect is
    // gone. IsCreate is asked first, so that the manager is not used before it is there.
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

    // Lets what follows the arrival die down, so that the loop measures ordinary frames.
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

// Brings up the home screen with a ship of the wanted size, unpainted. The server has to be told
// of the parts between two logins: the first shows how many the ship already has, the second
// fetches the new ones.
static void ComeHomeWithParts(GameServer& server, int count) {
    constexpr int kInRow = 16;
    constexpr std::array kKinds = {ATK_vulcan, ATK_mini_laser, ATK_mini_cannon, DEF_section};  // 3 x 3 cells each
    StartGame(server, false);
    // Only the difference to the wanted count is added; a ship that already has as many is left as
    // it is.
    const int own = PartsManager::instance()->listReqPartsMyShip.Count();
    for (int i = 0; i < count - own; ++i) {
        // Rows lie by turns above and below the middle of the ship and move outwards: rows 0 to 3
        // get y = 10, -11, 13 and -14. Within a row x runs from -18 to 27 in steps of 3, the width
        // of a part.
        const int row = i / kInRow, y = row % 2 ? -11 - row / 2 * 3 : 10 + row / 2 * 3;
        server.Obey(Format("do=part kind={0} x={1} y={2}", kKinds[static_cast<size_t>(i) % kKinds.size()],
                           i % kInRow * 3 - 18, y));
    }
    LogIn();  // the parts come with the login
    ComeHome();
    // Closes popups as they turn up, at most one a frame, since a popup left open would lie over
    // what is measured.
    for (int i = 0; i < 300; ++i) {
        if (PopupManager::instance()->IsShowPop()) PopupManager::instance()->OnBackPopUp();
        Frame();
    }
}

// The finger takes a gun to another cell in every frame.
static void DragPart(benchmark::State& state) {
    GameServer server({.advanced = true});
    ComeHomeWithParts(server, static_cast<int>(state.range(0)));
    const Ref<PartsMoveAndSelect> control = GameManager::instance()->m_cameramoveandzoom;
    const List<Ref<PartsController>>& parts = PartsManager::instance()->myShip->listParts;
    // None of the added kinds is a railgun, so this counts on the one in the ship that the server
    // starts with.
    const Ref<PartsController> gun = *std::ranges::find(parts, ATK_railgun, &PartsController::kind_parts);
    // Taken once before the drag: the gun moves with the finger, and measuring from its current
    // place would add up the steps.
    const Vec3 start = gun->object->Position();
    const auto touch = [&](Touch::Phase phase, float cells) {
        Input::Feed({.position = Camera::Main()->ToScreen(start - Vec3(cells, 0, 0)), .phase = phase});
        Frame();
    };
    // The part is selected beforehand, so that the touch that follows can drag it.
    control->ForcedSelectParts(gun->m_partsmoveandreoder);
    for (int i = 0; i < 30; ++i) Frame();
    touch(Touch::Phase::Began, 0);
    int step = 0;
    // The finger runs from 5 to 16 cells left of the start and then jumps back to 5, so no two
    // frames in a row have it over the same cell.
    for (auto _ : state) touch(Touch::Phase::Moved, static_cast<float>(5 + step++ % 12));
    // Asked while the finger is still down, because the touch that ends the drag comes further
    // below. Without this check a failed drag would pass for a fast one.
    if (!control->bPartsMove) state.SkipWithError("nothing was dragged");
    state.counters["parts"] = static_cast<double>(parts.size());
    touch(Touch::Phase::Ended, 0);
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(DragPart)->Arg(30)->Arg(kMostParts)->Unit(benchmark::kMillisecond);

using PanelOpener = void (*)(GameManager& game);
// clang-format off
constexpr std::pair<const char*, PanelOpener> kPanels[] = {
    {"home",         [](GameManager&) {}},
    {"map",          [](GameManager& game) { game.OpenSectorDetail(-1); }},
    {"universe",     [](GameManager& game) { game.OpenSectorAndOpenUniverse(1); }},
    {"colonies",     [](GameManager& game) { game.OpenMyColony(); }},
    {"construction", [](GameManager& game) { game.OpenConstruction(EConstructPage::construct, EConstructTap::attak); }},
    {"hold",         [](GameManager& game) { game.OpenCargo({}); }},
    {"craft",        [](GameManager& game) { game.OpenInterceptor(false); }},
    {"equipment",    [](GameManager& game) { game.OpenEquip({}, 0); }},
    {"inventory",    [](GameManager& game) { game.OpenInventory(EInventoryPage::inven, EInventoryTap::all); }},
    {"market",       [](GameManager& game) { game.OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::ePack); }},
    {"collector",    [](GameManager& game) { game.OpenUICollector(); }},
    {"logbook",      [](GameManager& game) { game.OpenLogbook(0); }},
    {"events",       [](GameManager& game) { game.OpenKiv(); }},
    {"ranking",      [](GameManager& game) { game.OpenRanking(0); }},
    {"guild",        [](GameManager& game) { game.OpenGuild(EGuildUIPage::join); }},
    {"settings",     [](GameManager& game) { game.OpenOption(EOptionTap::general); }},
};
// clang-format on

// The game's own work, without painting. "ms to open" is all that its first two seconds cost beyond ordinary frames.
static void Panel(benchmark::State& state) {
    constexpr int kOpeningFrames = 60;
    using Milliseconds = std::chrono::duration<double, std::milli>;
    const auto& [name, open] = kPanels[state.range(0)];
    GameServer server({.advanced = true});
    ComeHomeWithParts(server, kMostParts);
    // Times an action together with the sixty frames after it, so that work which a panel puts off
    // to later frames is counted too.
    const auto openingTime = [](const auto& begin) {
        const auto start = std::chrono::steady_clock::now();
        begin();
        for (int i = 0; i < kOpeningFrames; ++i) Frame();
        return Milliseconds(std::chrono::steady_clock::now() - start).count();
    };
    const double opening = openingTime([open] { open(*GameManager::instance()); });
    // The second run does nothing but sixty frames with the panel already open, so its steady cost
    // cancels out: 700 ms against 600 ms leaves 100 ms. Chance can make the difference negative,
    // hence the lower bound of zero.
    state.counters["ms to open"] = std::max(0.0, opening - openingTime([] {}));
    // Entry 0 is the home screen itself, where IsMain is expected to hold; any other entry must
    // have left it.
    if (state.range(0) > 0 && GameManager::instance()->IsMain()) state.SkipWithError("it did not open");
    for (auto _ : state) Frame();
    state.SetLabel(name);
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
// The argument is an index into kPanels, and DenseRange includes its upper end, hence the minus
// one. A new entry in the table is measured without a change here.
BENCHMARK(Panel)->DenseRange(0, std::size(kPanels) - 1)->Iterations(300)->Unit(benchmark::kMillisecond);
