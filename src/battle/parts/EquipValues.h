// The values of a piece of equipment are stored in tenths; shares are stored in tenths of a percent.
#pragma once

constexpr float Share(int value) { return static_cast<float>(value) * 0.001f; }
constexpr float Tenths(int value) { return static_cast<float>(value) * 0.1f; }
