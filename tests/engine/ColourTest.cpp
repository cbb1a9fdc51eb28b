/*
 * Pins down which texts become a colour, and that AsInk swaps loud green for another shade but
 * leaves a soft tone alone.
 */
#include "engine/basics/Colour.h"

#include <gtest/gtest.h>

TEST(Colour, ReadsNumbersAndNamesAndNothingElse) {
    EXPECT_EQ(Colour::Parse("#ff0000"), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(Colour::Parse("#00FF0000"), (Colour{0, 1, 0, 0}));
    EXPECT_EQ(Colour::Parse("white"), Colour::White);
    // Signs and spaces are tried because common number readers such as strtol accept them.
    for (const char* broken : {"", "#", "#ff00", "#ff00zz", "#-f0000", "#+12345", "# 12345", "ff0000", "whit"})
        EXPECT_FALSE(Colour::Parse(broken)) << broken;
}

TEST(Colour, LoudOnesAreWrittenInTheGamesShades) {
    const Colour green = *Colour::Parse("#00FF00");
    EXPECT_EQ(green.AsInk(), Colour::Parse("green"));
    EXPECT_EQ(green.WithAlpha(0.5f).AsInk(), green.AsInk().WithAlpha(0.5f));
    EXPECT_EQ(Colour::Parse("#FFFBEF")->AsInk(), Colour::Parse("#FFFBEF"));
}
