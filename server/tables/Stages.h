// The one curve behind all numbers of the game. A player's progress is the level of the command centre, 1 to 20;
// whatever can be built or upgraded belongs to one of these stages, and its price, time and strength follow from it.
#pragma once

struct Stage {
    int storage;  // how much food and how much iron the command centre holds
    int power;    // how many parts it feeds
    int price;    // food, and as much iron, for the command centre's own step to this level
    int core;     // the same in core, for what needs any
    int seconds;  // how long that step takes
};

inline constexpr int kStageCount = 20;

// Up to stage 2 nothing takes a minute, so a new player never waits. From there on every step takes less than three
// times as long as the one before, and costs less than three times as much: one evening reaches stage 5 or 6, where
// storage holds eight hours of production; at stage 10 a step takes longer than a night, at the end three days.
inline constexpr Stage kStages[kStageCount] = {
    {20'000, 12, 600, 0, 30},
    {30'000, 16, 1'500, 0, 55},
    {45'000, 24, 3'900, 0, 150},
    {65'000, 30, 9'000, 0, 400},
    {95'000, 36, 18'500, 10, 1'020},
    {135'000, 42, 34'000, 15, 2'520},
    {180'000, 48, 60'000, 25, 5'760},
    {260'000, 54, 98'000, 40, 12'600},
    {400'000, 61, 155'000, 60, 7 * 3600},
    {600'000, 68, 240'000, 90, 12 * 3600},
    {850'000, 76, 360'000, 130, 16 * 3600},
    {1'200'000, 84, 510'000, 180, 20 * 3600},
    {1'600'000, 92, 720'000, 250, 24 * 3600},
    {2'200'000, 100, 960'000, 340, 30 * 3600},
    {3'000'000, 108, 1'300'000, 450, 36 * 3600},
    {4'000'000, 117, 1'800'000, 600, 48 * 3600},
    {5'200'000, 126, 2'400'000, 780, 54 * 3600},
    {6'600'000, 135, 3'100'000, 1'000, 62 * 3600},
    {8'200'000, 145, 4'000'000, 1'250, 70 * 3600},
    {10'000'000, 155, 5'000'000, 1'500, 78 * 3600},
};

// Hit points, shields and damage all grow by a fifth a stage, so that equal ships fight equally long at any level.
inline double Strength(int stage) {
    double strength = 1;
    for (int i = 1; i < stage; ++i) strength *= 1.2;
    return strength;
}

// An amount as a designer would write it: two digits and zeros.
inline int Rounded(double amount) {
    int unit = 1;
    while (amount / unit >= 100) unit *= 10;
    return static_cast<int>(amount / unit + 0.5) * unit;
}
