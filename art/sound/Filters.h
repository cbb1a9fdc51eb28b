// Filters take a sound sample by sample and remember what they need of the ones before.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sound/Samples.h"

// Splits at a pitch that may move while it works.
class Filter {
public:
    Filter() = default;
    explicit Filter(float cutoff) { Set(cutoff, 0.7f); }

    // In Hz; a peak above 0.7 rings there.
    void Set(float cutoff, float peak) {
        const float g =
            std::tan(std::numbers::pi_v<float> * std::clamp(cutoff, 10.f, kSampleRate * 0.45f) / kSampleRate);
        damping = 1 / peak;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }
    float Low(float in) {
        Step(in);
        return low;
    }
    float High(float in) {
        Step(in);
        return in - damping * band - low;
    }

private:
    void Step(float in) {
        const float rest = in - state2;
        band = a1 * state1 + a2 * rest;
        low = state2 + a2 * state1 + a3 * rest;
        state1 = 2 * band - state1;
        state2 = 2 * low - state2;
    }

    float a1 = 0, a2 = 0, a3 = 0, damping = 1;
    float state1 = 0, state2 = 0, band = 0, low = 0;
};

// Lifts or lowers everything above a pitch.
class Shelf {
public:
    Shelf(float hz, float decibels) {
        const double gain = std::pow(10, decibels / 40.0), w = 2 * std::numbers::pi * hz / kSampleRate;
        const double cosine = std::cos(w), slope = 2 * std::sqrt(gain) * std::sin(w) / 2 * std::numbers::sqrt2;
        const double more = gain + 1, less = gain - 1, a0 = more - less * cosine + slope;
        b0 = gain * (more + less * cosine + slope) / a0;
        b1 = -2 * gain * (less + more * cosine) / a0;
        b2 = gain * (more + less * cosine - slope) / a0;
        a1 = 2 * (less - more * cosine) / a0;
        a2 = (more - less * cosine - slope) / a0;
    }
    float operator()(float in) {
        const double out = b0 * in + b1 * in1 + b2 * in2 - a1 * out1 - a2 * out2;
        in2 = in1;
        in1 = in;
        out2 = out1;
        out1 = out;
        return static_cast<float>(out);
    }

private:
    double b0, b1, b2, a1, a2;
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};
