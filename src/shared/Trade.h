// Terms of trade that no table carries. The game shows them and the local server settles by them.
#pragma once

#include <algorithm>
#include <array>

class Trade {
public:
    // Drawing blueprints, in uranium: one, or eleven for the price of ten.
    static constexpr int kLargePick = 11;
    static constexpr int PickPrice(int count) { return count < 2 ? 300 : 3'000; }

    // In uranium as well
    static constexpr int kUraniumPerSlot = 2;  // of the inventory
    static constexpr int kHoldRoom = 50, kHoldRoomPrice = 100;
    static constexpr int kPaintPrice = 300, kFlagPrice = 300;
    // For other offers of the Collector, and of the special shop, which takes it at one tap, without a question.
    static constexpr int kRefreshPrice = 30;
    static constexpr int kGuildPrice = 500;

    // What an advert pays. Both ends of a range can be rolled.
    struct Range {
        int low = 0, high = 0;
    };
    static constexpr int kAdvertUranium = 5, kAdvertItem = 100, kAdvertItems = 1;
    static constexpr Range AdvertCore() { return {1, 3}; }
    // Food and iron each, by the level of the command centre. The last range holds for all higher levels.
    static constexpr Range AdvertGoods(int level) {
        constexpr std::array<Range, 10> ranges = {{{1'000, 1'000},
                                                   {1'000, 1'000},
                                                   {1'000, 2'000},
                                                   {1'000, 3'000},
                                                   {2'000, 5'000},
                                                   {4'000, 7'000},
                                                   {6'000, 12'000},
                                                   {10'000, 20'000},
                                                   {20'000, 30'000},
                                                   {25'000, 35'000}}};
        return level >= 1 ? ranges[std::min(static_cast<size_t>(level), ranges.size()) - 1] : Range{0, 0};
    }

    // Making equipment takes at least this much food and iron each, and a material if wanted.
    static constexpr int kLeastForEquipment = 10'000;

    // In place of these items the server draws a blueprint. The table has only the first of them.
    static constexpr int kRandomBlueprint = 501, kLastRandomBlueprint = 505;
    static constexpr bool IsRandomBlueprint(int item) {
        return item >= kRandomBlueprint && item <= kLastRandomBlueprint;
    }

    static constexpr int kHighestPickGameNumber = 10'000'000;
};
