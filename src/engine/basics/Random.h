// Chance in the game's rules. A seed makes a whole battle repeat itself.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "engine/basics/Geometry.h"

class Random {
public:
    static int Range(int low, int highExcluded);
    static float Range(float low, float highIncluded);
    static Vec3 InSphere(float radius = 1);
    template <class Entries>
    static void Shuffle(Entries& entries) {
        const int count = static_cast<int>(std::size(entries));
        for (int i = 0; i + 1 < count; ++i)
            std::iter_swap(std::begin(entries) + i, std::begin(entries) + Range(i, count));
    }
    static void Seed(uint64_t seed);
};
