// The counts and levels of a colony's interceptors by their kind, 1 to 3.
#pragma once

#include "shared/replies/SectorReplies.h"

inline constexpr std::array kColonyCraftKinds = {1, 2, 3};

inline int& CraftCountOf(ColonyItct& craft, int kind) {
    return kind == 1 ? craft.itct_num_401 : kind == 2 ? craft.itct_num_402 : craft.itct_num_403;
}

inline int CraftLevelOf(const ColonyItct& craft, int kind) {
    return std::max(1, kind == 1 ? craft.itct_level_401 : kind == 2 ? craft.itct_level_402 : craft.itct_level_403);
}
