// Which kinds of parts the construction ship offers.
#pragma once

#include <array>

#include "shared/tables/StaticTables.h"

using PartRows = List<Shared<GeneralLUTParts>>;

// All that can be built, at level 1 and in the order of the tables: systems, weapons, defence and skills.
std::array<PartRows, 4> PartsByShopTab(const StaticTables& tables);
// What becomes available when the command centre reaches a level.
PartRows PartsUnlockedAt(const StaticTables& tables, int centreLevel);
