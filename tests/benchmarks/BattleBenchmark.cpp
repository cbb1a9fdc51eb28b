// A battle between two of the largest ships that the tables allow, with every kind of weapon and full hangars.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "battle/BattleManager.h"
#include "battle/BattlePlan.h"
#include "battle/screens/UIBattlePanel.h"
#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/templates/Templates.h"
#include "net/WWWServer.h"
#include "server/GameServer.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr int kWidestRow = 36;  // cells
constexpr int kCraftOfEachKind = 7;
constexpr std::array kWarshipKinds = {
    ATK_vulcan,       ATK_mini_laser, ATK_mini_cannon, ATK_large_vulcan, ATK_laser,   ATK_railgun, ATK_cannon,
    ATK_guidemissile, ATK_energyball, ATK_electronic,  ATK_wide_laser,   DEF_all,     DEF_section, DEF_nightingale,
    ATK_crescendo,    ATK_cerberus,   ATK_accord,      ATK_tron,         ATK_spielban};

Shared<GeneralLUTParts> TopRowOf(int kind) {
    // Climbs from level 1 until the table has no row for the next level, so the levels of a kind
    // must follow each other without gaps.
    int level = 1;
    while (WWWServer::instance()->GetGeneralParts(kind, level + 1)) ++level;
    return WWWServer::instance()->GetGeneralParts(kind, level);
}

// Kind after kind, until that share of the command centre's power is used; in rows, the highest parts first.
List<Shared<Parts>> LargestShip(int percent, int firstId) {
    // These two are always aboard, and the hangar's need is not taken off the power below.
    std::vector<int> kinds = {Comandcenter, IC_hangar};
    int power = TopRowOf(Comandcenter)->max_population_parts * percent / 100;
    for (size_t i = 0; power > 0; ++i) {
        kinds.push_back(kWarshipKinds[i % kWarshipKinds.size()]);
        // Counting at least 1 for each part makes the loop end even if a kind needs no power. The
        // last part may overshoot the share a little.
        power -= std::max(TopRowOf(kinds.back())->population_parts, 1);
    }
    // With the highest kinds first, the first part of a row sets its height. Being stable, the
    // sort keeps kinds of equal height in the order in which they were added.
    std::ranges::stable_sort(kinds, std::greater(), [](int kind) { return FindPartFamily(kind)->height; });
    List<Shared<Parts>> ship;
    int left = 0, bottom = -20, rowHeight = 0;
    for (const int kind : kinds) {
        const PartFamily& family = *FindPartFamily(kind);
        if (left + family.width > kWidestRow) {
            // The next row starts above the highest part of the full one. The exchange also clears
            // rowHeight, so that the new row measures itself afresh.
            bottom += std::exchange(rowHeight, 0);
            left = 0;
        }
        Parts& part = *ship.emplace_back(Make<Parts>());
        // The part is already in the list, so the first id is firstId + 1. The callers' starting
        // numbers lie 50,000 apart, which keeps the ids of both ships distinct.
        part.id_parts = firstId + ship.Count();
        part.kind_parts = kind;
        part.level = TopRowOf(kind)->level;
        part.durability = 100;
        part.is_complete = 1;
        // Turns the left edge into a centre and shifts the row to lie around zero: a part 4 cells
        // wide at left = 0 gets x = 0 + 2 - 18 = -16.
        part.x = left + family.width / 2 - kWidestRow / 2;
        part.y = bottom + family.height / 2;
        left += family.width;
        rowHeight = std::max(rowHeight, family.height);
    }
    return ship;
}

// The game with its server, from the home screen on.
class BattleBench {
public:
    explicit BattleBench(bool drawn) : drawn(drawn) {
        server.Start();
        App::Open({.width = 1280, .height = 720, .headless = !drawn, .offscreen = drawn});
        Instantiate("Prefabs/DontDestroyObject");
        const Ref<WWWServer> www = WWWServer::instance();
        www->server_1 = www->server_2 = www->cur_server = server.Address();
        bool tables = false, ready = false;
        // The callbacks write to locals of this constructor, which is why it runs frames until
        // both flags are set before it goes on.
        www->VersionAndLutCheck([&](int done, int total) { tables = done == total; });
        while (!tables) Frames(1);
        www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { www->ReqBasic([&](ReqBasicOutput&) { ready = true; }); });
        while (!ready) Frames(1);
        // Setting up a battle stays unpainted; BattleFrame turns painting on again just before it
        // measures.
        Renderer::PaintForPicturesOnly(true);
        Screens::Load("GameScene");
        Frames(120);
    }
    ~BattleBench() {
        // The setting belongs to the whole renderer, so it is put back for the benchmarks that
        // follow in the same process.
        Renderer::PaintForPicturesOnly(false);
        App::Close();
    }

    void Frames(int count) const {
        for (int i = 0; i < count; ++i) {
            if (Http::Pending() > 0) Http::WaitForReply(1);
            App::Frame();
            // Waits until the graphics work is complete, so that its cost falls into the frame
            // that caused it.
            if (drawn) glFinish();
        }
    }

    // Returns the milliseconds that the set-up took. Nothing gets destroyed, so that the fight keeps its size.
    double Begin(int percent) const {
        const std::array<int, 4> craft = {kCraftOfEachKind, kCraftOfEachKind, kCraftOfEachKind};
        BattlePlan{.craft = craft, .enemyCraft = craft, .level = 5}.Start();
        PartsManager::instance()->arrBattleMyTempParts = LargestShip(percent, 900'000);
        PartsManager::instance()->arrBattleEnemyTempParts = LargestShip(percent, 950'000);
        const auto begin = std::chrono::steady_clock::now();
        while (!BattleManager::IsCreate() || BattleManager::instance()->eGameState == EGameState::EGame_Ready)
            Frames(1);
        const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - begin;
        BattleManager& battle = *BattleManager::instance();
        battle.bImmortalMode = true;
        battle.limitTime = 100'000;
        Frames(30);
        // Calls the three kinds in turn, 21 calls in all, so that each kind is called seven times,
        // with a few frames between calls.
        for (int i = 0; i < 3 * kCraftOfEachKind; ++i) {
            battle.uiBattlePanel->CallItct(i % 3);
            Frames(4);
        }
        return taken.count();
    }

private:
    bool drawn;
    GameServer server{{.advanced = true}};
};

void BattleFrame(benchmark::State& state) {
    const BattleBench bench(state.range(1) != 0);
    // Begin runs before the measuring loop, so its time shows up only in this counter.
    state.counters["ms to set up"] = bench.Begin(static_cast<int>(state.range(0)));
    Renderer::PaintForPicturesOnly(false);
    for (auto _ : state) bench.Frames(1);
    state.counters["parts"] = PartsManager::instance()->myShip->listParts.Count();
    // Counts a frame as a thirtieth of a second of play: 150 frames are 5 seconds, and if they
    // take 2 seconds, the counter shows 2.5.
    state.counters["times real time"] =
        benchmark::Counter(static_cast<double>(state.iterations()) / 30, benchmark::Counter::kIsRate);
}
BENCHMARK(BattleFrame)
    ->ArgNames({"percent", "drawn"})
    ->Args({25, 0})
    ->Args({50, 0})
    ->Args({100, 0})
    ->Args({100, 1})
    ->Iterations(150)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// Fights one small battle after another in the same game and notes the heap in use after each.
// Memory that battles fail to give back shows as a gap between the two counters.
void BattlesInARow(benchmark::State& state) {
    const BattleBench bench(false);
    std::vector<double> kilobytes;
    for (auto _ : state) {
        bench.Begin(25);
        BattleManager::instance()->GoToGameScene();
        // Gives the game time to leave the battle and settle at home, so that the heap is read at
        // the same point of every round.
        bench.Frames(90);
        kilobytes.push_back(static_cast<double>(mallinfo2().uordblks) / 1024);
    }
    // The first battle is the base line, since it also pays for whatever is loaded once and then
    // kept.
    state.counters["KB after the first"] = kilobytes.front();
    state.counters["KB after the last"] = kilobytes.back();
}
BENCHMARK(BattlesInARow)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
