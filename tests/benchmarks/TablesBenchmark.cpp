// How long the start of the game waits for its tables.
#include <benchmark/benchmark.h>

#include "server/tables/Tables.h"
#include "shared/tables/StaticTables.h"

static void ReadAllTables(benchmark::State& state) {
    for (int i = 0; i < StaticTables::kTableCount; ++i) TableText(i);
    for (auto _ : state) {
        StaticTables tables;
        for (int i = 0; i < StaticTables::kTableCount; ++i)
            benchmark::DoNotOptimize(tables.GetLutData(TableText(i), i));
    }
}
BENCHMARK(ReadAllTables)->Unit(benchmark::kMillisecond);
