// How the player's language writes the numbers that Format gives a style: 1,234.5 or 1.234,5. Numbers without a style
// keep their point, since programs read those, too.
#pragma once

#include <string_view>

// The mark between groups of thousands and the one before decimals: "," and "." until somebody says otherwise. Both
// must stay in memory.
void SetNumberMarks(std::string_view group, std::string_view point);
