// Chance in the game's rules. A seed makes a whole battle repeat itself.
#pragma once

#include <cstdint>

#include "engine/basics/Geometry.h"

class Random {
public:
    static int Range(int low, int highExcluded);
    static float Range(float low, float highIncluded);
    static Vec3 InSphere(float radius = 1);
    static void Seed(uint64_t seed);
};
