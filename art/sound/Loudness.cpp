#include "sound/Loudness.h"

#include <algorithm>
#include <cmath>

#include "sound/Filters.h"

namespace {
constexpr float kGoodStarts = 60, kPhoneStarts = 500;  // Hz
constexpr float kHighs = 1500, kHighsLift = 4;         // An ear hears what lies above so many Hz louder by so many dB.
constexpr float kMoment = 0.4f;                        // seconds

// What both channels together do at each sample.
std::vector<double> Power(const Channels& sound, float lowest) {
    std::vector<double> power(sound[0].size());
    for (const Samples& channel : sound) {
        Shelf ear(kHighs, kHighsLift);
        Filter speaker(lowest);
        for (size_t i = 0; i < power.size(); ++i) {
            const double heard = speaker.High(ear(channel[i]));
            power[i] += heard * heard / static_cast<double>(sound.size());
        }
    }
    return power;
}
}  // namespace

float Loudness(const Channels& sound, Span span, Loudspeaker speaker) {
    const std::vector<double> power = Power(sound, speaker == Loudspeaker::Phone ? kPhoneStarts : kGoodStarts);
    // Short sounds count as if silence filled the moment: that is how loud they seem.
    const size_t window = span == Span::Whole ? power.size() : static_cast<size_t>(kMoment * kSampleRate);
    double sum = 0, loudest = 0;
    for (size_t i = 0; i < power.size(); ++i) {
        sum += power[i];
        if (i >= window) sum -= power[i - window];
        loudest = std::max(loudest, sum);
    }
    return static_cast<float>(10 * std::log10(loudest / static_cast<double>(window) + 1e-12));
}

float Loudness(const Channels& sound, Span span) {
    return (Loudness(sound, span, Loudspeaker::Good) + Loudness(sound, span, Loudspeaker::Phone)) / 2;
}
