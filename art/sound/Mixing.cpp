#include "sound/Mixing.h"

#include <array>

#include "sound/Filters.h"

namespace {
constexpr float kCeiling = 0.89f;                 // the loudest sample, with room for what the encoder adds
constexpr int kLimiterReach = kSampleRate / 200;  // samples before and after a peak
constexpr float kLowsEnd = 300, kOvertonesStart = 400, kOvertonesEnd = 3000;  // Hz
}  // namespace

// A loop runs through its echoes twice, so that it starts with the echo of its own end.
void Echo(Samples& sound, float seconds, float feedback, float amount, bool loop) {
    Samples line(static_cast<size_t>(seconds * kSampleRate));
    Filter dull(2600);
    size_t head = 0;
    for (int pass = loop ? 0 : 1; pass < 2; ++pass) {
        for (float& sample : sound) {
            const float back = line[head];
            line[head] = dull.Low(sample + back * feedback);
            head = (head + 1) % line.size();
            if (pass == 1) sample += back * amount;
        }
    }
}

void Room(Samples& sound, float seconds, float amount, bool loop, Ear ear) {
    constexpr std::array<int, 8> left = {1423, 1777, 2039, 2393, 2749, 3083, 3541, 3989};
    constexpr std::array<int, 8> right = {1361, 1709, 2111, 2459, 2689, 3163, 3467, 4051};
    const std::array<int, 8>& lengths = ear == Ear::Left ? left : right;
    std::array<Samples, 8> lines;
    std::array<float, 8> keep, dulled{};
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].resize(lengths[i]);
        keep[i] = std::pow(10.f, -3 * lengths[i] / (seconds * kSampleRate));
    }
    Filter thin(160);
    std::array<size_t, 8> heads{};
    for (int pass = loop ? 0 : 1; pass < 2; ++pass) {
        for (float& sample : sound) {
            const float in = thin.High(sample);
            std::array<float, 8> back;
            float sum = 0, wet = 0;
            for (size_t i = 0; i < back.size(); ++i) {
                dulled[i] += 0.42f * (lines[i][heads[i]] - dulled[i]);
                back[i] = dulled[i] * keep[i];
                sum += back[i];
                wet += i % 2 ? -back[i] : back[i];
            }
            for (size_t i = 0; i < back.size(); ++i) {
                lines[i][heads[i]] = in + back[i] - sum / 4;
                if (++heads[i] == lines[i].size()) heads[i] = 0;
            }
            if (pass == 1) sample += wet * amount * 0.5f;
        }
    }
}

void Brighten(Samples& sound, float hz, float decibels) {
    Shelf shelf(hz, decibels);
    // It starts as if the end had just been played: a loop has no seam then.
    for (size_t i = sound.size() - std::min<size_t>(sound.size(), kSampleRate / 10); i < sound.size(); ++i)
        shelf(sound[i]);
    for (float& sample : sound) sample = shelf(sample);
}

void AddOvertones(Samples& sound, float amount) {
    constexpr float kLevelFalls = 0.9995f, kSilence = 1e-4f;
    Filter lows(kLowsEnd), above(kOvertonesStart), below(kOvertonesEnd);
    float level = 0;  // follows the lows, so that soft and loud ones get the same share
    for (float& sample : sound) {
        const float low = lows.Low(sample);
        level = std::max(std::abs(low), level * kLevelFalls);
        const float wave = low / (level + kSilence);
        const float odd = std::tanh(4 * wave), even = std::abs(wave) / 2;
        sample += amount * level * below.Low(above.High(odd + even));
    }
}

void Master(Channels& sound, float decibels, bool loop) {
    const int size = static_cast<int>(sound[0].size());
    const float gain = std::pow(10.f, decibels / 20);
    Samples loudest(size);
    for (Samples& channel : sound) {
        for (int i = 0; i < size; ++i) {
            channel[i] *= gain;
            loudest[i] = std::max(loudest[i], std::abs(channel[i]));
        }
    }
    if (std::ranges::none_of(loudest, [](float sample) { return sample > kCeiling; })) return;

    // A limiter that looks ahead: the lowest gain needed within its reach, smoothed over the same reach.
    const auto wrap = [&](int i) { return loop ? (i % size + size) % size : std::clamp(i, 0, size - 1); };
    Samples needed(size, 1);
    for (int i = 0; i < size; ++i) {
        if (loudest[i] <= kCeiling) continue;
        for (int j = i - kLimiterReach; j <= i + kLimiterReach; ++j)
            needed[wrap(j)] = std::min(needed[wrap(j)], kCeiling / loudest[i]);
    }
    double sum = 0;
    for (int j = -kLimiterReach; j <= kLimiterReach; ++j) sum += needed[wrap(j)];
    for (int i = 0; i < size; ++i) {
        for (Samples& channel : sound) channel[i] *= static_cast<float>(sum / (2 * kLimiterReach + 1));
        sum += needed[wrap(i + kLimiterReach + 1)] - needed[wrap(i - kLimiterReach)];
    }
}
