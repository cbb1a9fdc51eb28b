/*
 * Turns draws from one shared generator into numbers by its own arithmetic, so the same seed and
 * the same order of calls give the same results.
 */
#include "engine/basics/Random.h"

#include <random>

static std::mt19937_64 source{std::random_device{}()};

// The distributions of the standard library differ between systems, and a seed must repeat a battle everywhere.
int Random::Range(int low, int highExcluded) {
    if (highExcluded <= low) return low;
    const uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(highExcluded) - low);
    // Scales the upper 32 bits of a draw to 0 up to count - 1: for 3 and 7, a draw at half its
    // range gives 3 + 2 = 5.
    return static_cast<int>(low + static_cast<int64_t>((source() >> 32) * count >> 32));
}

float Random::Range(float low, float highIncluded) {
    constexpr uint64_t steps = (1u << 24) - 1;
    const float part = static_cast<float>(source() >> 40) / static_cast<float>(steps);
    return part == 1 ? highIncluded : low + (highIncluded - low) * part;
}

Vec3 Random::InSphere(float radius) {
    Vec3 point;
    // The braces fix the order of the three draws, which a repeatable battle needs.
    do point = {Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
    while (point.x * point.x + point.y * point.y + point.z * point.z > 1);
    return point * radius;
}

void Random::Seed(uint64_t seed) { source.seed(seed); }
