// The materials that battles bring, and that upgrades, modules and rewards count in.
#pragma once

#include "shared/PartKinds.h"

inline constexpr int kHull = 100, kEngine = 103, kPulse = 104;
inline constexpr KindRange kMaterials{kHull, kPulse};  // Between them lie hulls of better classes.
