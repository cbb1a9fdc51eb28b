// What a sound is while it is being made.
#pragma once

#include <vector>

constexpr int kSampleRate = 44100;
using Samples = std::vector<float>;
using Channels = std::vector<Samples>;  // one, or left and right
