/*
 * Computes prices, repair costs and sale returns from amounts, times and table rows. Nothing is
 * kept between calls, so results depend on the arguments and tables alone. Fractions are rounded
 * up, for what is charged as for what a sale brings.
 */
#include "shared/Prices.h"

#include "engine/basics/Numbers.h"
#include "shared/tables/StaticTables.h"

// Prices grow along straight lines that meet at the bands' ends.
int Prices::UraniumFromRes(int64_t amount) {
    const auto line = [amount](float start, float slope, int64_t from) {
        return CeilToInt(start + slope * static_cast<float>(amount - from));
    };
    if (amount < 30) return 1;
    // This line also runs below its anchor: 1,000 gives 10 - 2,000 * 0.00319 = 3.6, charged as 4.
    if (amount < 50'000) return line(10, 0.0031914893f, 3'000);
    if (amount < 500'000) return line(160, 0.0016444444f, 50'000);
    return line(900, 0.00046666668f, 500'000);
}

int Prices::UraniumFromTime(int64_t seconds, bool free) {
    const auto line = [seconds](float start, float slope, float from) {
        return CeilToInt(start + slope * (static_cast<float>(seconds) - from));
    };
    if (seconds < 60) return free ? 0 : 1;
    if (seconds < 120) return 1;
    if (seconds < 3'600) return line(1, 0.0053672316f, 60);
    if (seconds < 86'400) return line(20, 0.0028985508f, 3'600);
    return line(260, 0.0014274692f, 86'400);
}

Prices::Repair Prices::OfRepair(const GeneralLUTParts& row, int durability) {
    const float above = static_cast<float>(row.hp - 1'000);
    Repair repair;
    // Food builds on the rounded seconds and iron on the rounded food, so the order matters. With
    // 10,000 hp and durability 50: (330 + 150) / 2 = 240 seconds, 20 * 240 = 4,800 food, 480 iron.
    repair.sec = CeilToInt(static_cast<float>(100 - durability) / 100 * (above * 330 / 9'000 + 150));
    repair.food = CeilToInt((above * 14 / 9'000 + 6) * static_cast<float>(repair.sec));
    repair.iron = CeilToInt(static_cast<float>(repair.food) * 0.1f);
    return repair;
}

Prices::Amounts Prices::OfSale(const StaticTables& tables, int kind_parts, int level) {
    Amounts sum;
    for (int step = 1; step <= level; ++step)
        if (const auto row = tables.GetGeneralParts(kind_parts, step)) {
            const Amounts cost = OfStep(*row);
            sum.food += cost.food;
            sum.iron += cost.iron;
            sum.core += cost.core;
            sum.uranium += cost.uranium;
        }
    // Halved once, after summing, not level by level: 101 in all brings 51.
    const auto half = [](int64_t amount) { return ToLong(std::ceil(static_cast<float>(amount) * 0.5f)); };
    return {half(sum.food), half(sum.iron), half(sum.core), half(sum.uranium)};
}
