// How long the home screen waits for its ship to be built anew, by the number of parts.
#include <benchmark/benchmark.h>

#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "net/WWWServer.h"
#include "server/GameServer.h"
#include "ship/PartsManager.h"

static void BuildShip(benchmark::State& state) {
    GameServer server;
    server.Start();
    App::Open({.headless = true});
    const Ref<WWWServer> www = WWWServer::instance();
    www->server_1 = www->server_2 = www->cur_server = server.Address();
    bool tables = false;
    // Replies are handled while frames run, so the loop below alternates between waiting and
    // frames until the last table is in.
    www->VersionAndLutCheck([&](int done, int total) { tables = done == total; });
    while (!tables) Http::WaitForReply(1), App::Frame();

    constexpr std::array kinds = {101, 102, 401, 402, 403, 512};  // 4 x 4 cells each
    constexpr int inRow = 14;
    List<Shared<Parts>> records;
    for (int i = 0; i < state.range(0); ++i) {
        const auto part = Make<Parts>();
        part->id_parts = i + 1, part->kind_parts = kinds[static_cast<size_t>(i) % kinds.size()], part->level = 1;
        part->durability = 100, part->is_complete = 1;
        // Fourteen parts to a row, 4 cells apart, give x from -26 to 26. The largest run of 190
        // parts fills fourteen rows, so y ends at 26 as well and the ship stays square.
        part->x = 4 * (i % inRow) - 26, part->y = 4 * (i / inRow) - 26;
        records.push_back(part);
    }
    const Ref<PartsManager> ships = PartsManager::instance();
    for (auto _ : state) {
        // Every round hands over the same records, so each builds the same ship anew. The frame is
        // timed too, which includes work left over for it.
        ships->CreateHomeShip(records);
        ships->CheckPartsPower(*ships->myShip);
        App::Frame();
    }
    App::Close();
}
BENCHMARK(BuildShip)->Arg(26)->Arg(60)->Arg(100)->Arg(190)->Unit(benchmark::kMillisecond);
