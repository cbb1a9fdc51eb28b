// A sound in memory: samples from -1 to 1.
#pragma once

#include <vector>

constexpr int kSampleRate = 44100;
using Samples = std::vector<float>;
using Channels = std::vector<Samples>;  // one, or left and right
