/*
 * Checks where a slanted or level laser band meets a box. The hit point is drawn at random, so
 * each case takes 200 draws and compares their extremes with the range worked out by hand.
 */
#include <gtest/gtest.h>

#include "engine/basics/Random.h"
#include "weapons/beams/WideLaserMissile.h"

// The band reaches 1 above and below its line. The box reaches from (0, 0) to (8, 4).
TEST(WideLaserBand, StrikesWhereItCrossesABox) {
    constexpr Box kBox{{4, 2, 0}, {8, 4, 1}};
    constexpr float kRounding = 1e-3f;
    // In the first case the upper rim y = x - 1 enters the bottom at x = 1 and the lower rim y = x
    // - 3 leaves the top at x = 7, hence (1, 7).
    const struct {
        const char* what;
        float slope, heightAtZero;
        std::optional<Vec2> xRange;
    } cases[] = {
        {"in through the bottom and out through the top", 1, -2, Vec2(1, 7)},
        {"in through the top and out through the bottom", -1, 6, Vec2(1, 7)},
        {"in at the left and out through the top", 1, 2, Vec2(0, 3)},
        {"in through the bottom and out at the right", 1, -6, Vec2(5, 8)},
        {"level, from side to side", 0, 2, Vec2(0, 8)},
        {"level, with only its lower rim in the box", 0, 4.5f, Vec2(0, 8)},
        {"its lower rim cuts the upper left corner", 1, 4, Vec2(0, 1)},
        {"its upper rim cuts the lower right corner", 1, -8, Vec2(7, 8)},
        {"level, above the box", 0, 5.5f, std::nullopt},
        {"past the corner", 1, -10, std::nullopt},
    };
    Random::Seed(1);
    for (const auto& [what, slope, heightAtZero, xRange] : cases) {
        SCOPED_TRACE(what);
        // Both ends lie far outside the box, so only the line between them matters.
        const Vec3 from(-20, heightAtZero - 20 * slope, 0), to(20, heightAtZero + 20 * slope, 0);
        // Starts inside out, so that the first hit sets both ends.
        Vec2 seen(100, -100);
        for (int i = 0; i < 200; ++i) {
            const std::optional<Vec2> hit = WideLaserMissile::IsWideLaserBombCheck(from, to, kBox);
            ASSERT_EQ(hit.has_value(), xRange.has_value());
            if (!hit) break;
            seen = {std::min(seen.x, hit->x), std::max(seen.y, hit->x)};
            EXPECT_NEAR(hit->y, heightAtZero + slope * hit->x, 1 + kRounding);
        }
        if (!xRange) continue;
        EXPECT_NEAR(seen.x, xRange->x, 0.3f);
        EXPECT_NEAR(seen.y, xRange->y, 0.3f);
    }
}
