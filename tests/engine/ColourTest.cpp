#include "engine/basics/Colour.h"

#include <gtest/gtest.h>

TEST(Colour, ReadsNumbersAndNamesAndNothingElse) {
    EXPECT_EQ(Colour::Parse("#ff0000"), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(Colour::Parse("#00FF0000"), (Colour{0, 1, 0, 0}));
    EXPECT_EQ(Colour::Parse("white"), Colour::White);
    for (const char* broken : {"", "#", "#ff00", "#ff00zz", "#-f0000", "#+12345", "# 12345", "ff0000", "whit"})
        EXPECT_FALSE(Colour::Parse(broken)) << broken;
}
