// The game's tables as the server charges by them, and its dice.
#pragma once

#include "shared/tables/StaticTables.h"

const StaticTables& Numbers();

class Dice {
public:
    static int Roll(int low, int high);  // both included
    static bool Chance(double percent);
    template <class T>
    static const T& Pick(const std::vector<T>& from) {
        return from.at(static_cast<size_t>(Roll(0, static_cast<int>(from.size()) - 1)));
    }
    static void Seed(uint32_t seed);
};
