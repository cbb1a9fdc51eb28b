// The materials that battles bring, and that upgrades, modules and rewards count in.
#pragma once

inline constexpr int kHull = 100, kEngine = 103, kPulse = 104;
