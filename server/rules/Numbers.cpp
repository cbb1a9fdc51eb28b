/*
 * Reads the game's tables once, at the first call of Numbers(), and draws all dice from one
 * engine, so a seed fixes every later roll as long as the calls keep their order.
 */
#include "server/rules/Numbers.h"

#include <random>

#include "server/tables/Tables.h"

const StaticTables& Numbers() {
    static const StaticTables tables = [] {
        StaticTables read;
        for (int i = 0; i < StaticTables::kTableCount; ++i) read.GetLutData(TableText(i), i);
        return read;
    }();
    return tables;
}

static std::mt19937& Engine() {
    static std::mt19937 engine(std::random_device{}());
    return engine;
}

int Dice::Roll(int low, int high) { return std::uniform_int_distribution<int>(low, high)(Engine()); }
bool Dice::Chance(double percent) { return std::uniform_real_distribution<double>(0, 100)(Engine()) < percent; }
void Dice::Seed(uint32_t seed) { Engine().seed(seed); }
