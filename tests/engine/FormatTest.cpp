/*
 * Compares formatted texts, rounded numbers and movements with exact results, above all at the
 * edges: broken patterns, huge values, halves and infinity.
 */
#include "engine/basics/Format.h"

#include <gtest/gtest.h>

#include "engine/basics/NumberMarks.h"
#include "engine/basics/Numbers.h"

namespace {

// A width pads but never cuts: D2 makes 07 of 7 and leaves 123 whole. Digits marked # vanish when
// they are zero, and a negative number that rounds to zero loses its sign.
TEST(Format, WritesWhatThePatternsOfLanguageFilesAskFor) {
    const std::pair<std::string, std::string> cases[] = {
        {Format("{0:N0} / {1:n0}", 1234567, -999), "1,234,567 / -999"},
        {Format("{1} before {0}, {1}", "a", std::string("b")), "b before a, b"},
        {Format("{0:N1}|{0:F2}|{0:N}", 1234.56f), "1,234.6|1234.56|1,234.56"},
        {Format("{0:D2}:{1:D2}:{2:0000}", 7, 123, 42), "07:123:0042"},
        {Format("{0:0.##}%|{1:0.##}|{2:0.#}", 12.5f, 3.0f, 0.04f), "12.5%|3|0"},
        {Format("{0:0.##}|{0:N0}", 0.995f), "1|1"},
        {Format("{0:#,##0.0}|{1:0%}", 12345, 0.256), "12,345.0|26%"},
        {Format("{0}|{1}|{2}|{3}", 3.33f, 1.0f, 1234567.8f, 1e20f), "3.33|1|1234568|1E+20"},
        {Format("{0}|{1}|{2}", 0.1, 1.0f / 3, 0.00001f), "0.1|0.3333333|1E-05"},
        {Format("{0:N0}|{1:N0}|{2}", 16777216.0f, INT64_MIN, UINT64_MAX),
         "16,777,216|-9,223,372,036,854,775,808|18446744073709551615"},
        {Format("{0:N0}|{0:F1}", -0.04f), "0|0.0"},
        {Format("{0:N0}", std::numeric_limits<float>::infinity()), "Infinity"},
        {Format("{{{0}}}", 1), "{1}"},
        // Broken patterns show as they stand, unknown styles are left out.
        {Format("{0} {1} {x} {", 5), "5 {1} {x} {"},
        {Format("{0:N99999999999} {0:Q} {0:D-3} {99999999999999999999}", 5), "5 5 5 {99999999999999999999}"},
    };
    for (const auto& [made, wanted] : cases) EXPECT_EQ(made, wanted);
}

TEST(Format, WritesNumbersWithAStyleAsThePlayersLanguageDoes) {
    // The first mark parts groups, the second decimals. A plain {0} has no style and keeps its
    // point.
    SetNumberMarks(".", ",");
    EXPECT_EQ(Format("{0:N1} {0:0.#}% {0}", 1234.5f), "1.234,5 1234,5% 1234.5");
}

// Values out of range stop at the nearest limit and NaN becomes 0, where a plain cast would be
// undefined in C++.
TEST(Numbers, RoundHalvesToEvenAndConvertEverything) {
    EXPECT_EQ(RoundToInt(0.5f), 0);
    EXPECT_EQ(RoundToInt(1.5f), 2);
    EXPECT_EQ(RoundToInt(-2.5f), -2);
    const float infinity = std::numeric_limits<float>::infinity();
    EXPECT_EQ(ToInt(infinity), INT32_MAX);
    EXPECT_EQ(ToInt(-infinity), INT32_MIN);
    EXPECT_EQ(ToInt(std::nanf("")), 0);
    EXPECT_EQ(ToLong(1e30), INT64_MAX);
    EXPECT_EQ(ToInt(-2147483648.0), INT32_MIN);
}

// The way is the root of 17, about 4.12 long, so 59 steps of 0.07 reach the goal. The other 41
// must leave the place exactly there.
TEST(Numbers, MovementsLandExactly) {
    glm::vec2 place(0.1f, 0.7f);
    const glm::vec2 goal(3.3f, -1.9f);
    for (int step = 0; step < 100; ++step) place = MoveTowards(place, goal, 0.07f);
    EXPECT_EQ(place, goal);
    EXPECT_EQ(MoveTowards(0.0f, -1.0f, 0.25f), -0.25f);
    EXPECT_EQ(Lerp(0.1f, 0.3f, 7.0f), 0.3f);
}

}  // namespace
