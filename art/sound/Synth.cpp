/*
 * Turns layers into samples. Play runs a layer once per repeat, each time with a new Sounding that
 * is asked for its samples in order and added to what the output already holds. Within a Sounding,
 * slow changes such as glides, vibrato and decay are worked out every few samples, while
 * oscillators, filters and fades run on each one. The repeats share one noise source, so their
 * noise differs, yet the same seed gives the same sound.
 */
#include "sound/Synth.h"

#include <array>

#include "sound/Filters.h"

namespace {
constexpr float kPi = std::numbers::pi_v<float>;
constexpr int kControlStep = 16;  // samples between two updates of pitch and filters

// Takes its angle in turns: 0.25 lands on entry 1024, which is 1. The table has one entry more
// than its 4096 steps, so that the last step has a right neighbour to blend with.
float SineOf(float turns) {
    static const auto table = [] {
        std::array<float, 4097> t;
        for (size_t i = 0; i < t.size(); ++i) t[i] = std::sin(2 * kPi * i / 4096);
        return t;
    }();
    const float x = (turns - std::floor(turns)) * 4096;
    const int i = static_cast<int>(x);
    return std::lerp(table[i], table[i + 1], x - i);
}

// Rounds the jumps of saw and square, which would ring above the hearing otherwise.
float Round(float phase, float step) {
    // At phase 0 this gives -1, and just before phase 1 the other branch nears 1. Taken off a saw,
    // both sides of its jump meet at 0.
    if (phase < step) {
        const float t = phase / step;
        return t + t - t * t - 1;
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return t * t + t + t + 1;
    }
    return 0;
}

// A xorshift generator, giving -1 to 1. Its state must not start at 0, or it would stay there.
struct NoiseSource {
    unsigned state;
    float operator()() {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return static_cast<float>(state) / 2147483648.f - 1;
    }
};

// Moves by equal ratios, as the ear hears pitch: from 400 to 100 it is at 200 halfway.
float Glide(float from, float to, float t) { return to <= 0 || to == from ? from : from * std::pow(to / from, t); }

// A layer that sounds once, sample by sample.
class Sounding {
public:
    Sounding(const Layer& layer, int count, float pitch, float raise, float level, NoiseSource& noise)
        : l(layer),
          count(count),
          pitch(pitch),
          raise(raise),
          level(level),
          noise(noise),
          phases(l.voices),
          tune(l.voices, 1) {
        // A single voice keeps phase 0 and its exact pitch, and the division by voices - 1 below
        // is avoided. Three voices with a spread of 8 lie at -4, 0 and 4 cents.
        if (l.voices == 1) return;
        for (int v = 0; v < l.voices; ++v) {
            phases[v] = (noise() + 1) / 2;
            tune[v] = std::exp2(l.spread / 1200 * (static_cast<float>(v) / (l.voices - 1) - 0.5f));
        }
    }

    // Has to be called from 0 upwards without gaps: the first call sets pitch and filters, and
    // phases and filters carry on from sample to sample.
    float At(int i) {
        if (i % kControlStep == 0) Steer(static_cast<float>(i) / count, static_cast<float>(i) / kSampleRate);
        float value = l.wave == Wave::Noise ? noise() : Tone();
        if (l.drive > 0) value = std::tanh(value * (1 + l.drive));
        if (l.low > 0) value = low.Low(value);
        if (l.high > 0) value = high.High(value);
        const float in = std::min(1.f, i / attack), end = std::min(1.f, (count - i) / release);
        return value * (level * fallen * in * in * (3 - 2 * in) * end);
    }

private:
    // Pitch, filters and level at a share of the layer's length.
    void Steer(float t, float seconds) {
        // A repeat's raise moves the cutoffs too, whereas the played pitch moves the oscillator
        // alone.
        hz = Glide(l.from, l.to, t) * pitch * raise;
        if (l.depth > 0) hz *= std::exp2(l.depth / 12 * SineOf(l.vibrato * seconds));
        if (l.low > 0) low.Set(Glide(l.low, l.lowTo, t) * raise, l.peak);
        if (l.high > 0) high.Set(Glide(l.high, l.highTo, t) * raise, l.peak);
        fallen = std::exp(-l.fall * t);
        if (l.dip > 0) fallen *= 1 - l.dip * (0.5f + 0.5f * SineOf(l.tremolo * seconds));
    }

    // All voices together.
    float Tone() {
        float bend = 0, value = 0;
        if (l.ratio > 0) {
            modulator += hz * l.ratio / kSampleRate;
            // The index is in radians and SineOf takes turns, hence the division. Only the sine
            // wave uses the bend.
            bend = l.index * fallen * SineOf(modulator) / (2 * kPi);
        }
        for (int v = 0; v < l.voices; ++v) {
            const float step = hz * tune[v] / kSampleRate;
            phases[v] += step;
            if (phases[v] >= 1) phases[v] -= 1;
            value += Form(phases[v], step, bend);
        }
        return value;
    }

    float Form(float phase, float step, float bend) const {
        if (l.wave == Wave::Sine) return SineOf(phase + bend);
        if (l.wave == Wave::Triangle) return 4 * std::abs(phase - 0.5f) - 1;
        if (l.wave == Wave::Saw) return 2 * phase - 1 - Round(phase, step);
        // A square jumps twice a turn, so the second rounding is half a turn away.
        const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
        return (phase < 0.5f ? 1 : -1) + Round(phase, step) - Round(half, step);
    }

    const Layer& l;
    const int count;
    const float pitch, raise, level;
    NoiseSource& noise;
    // At least one sample, as At divides by both.
    const float attack = std::max(1.f, l.attack*kSampleRate), release = std::max(1.f, l.release*kSampleRate);
    std::vector<float> phases, tune;
    Filter low, high;
    float modulator = 0, hz = 0, fallen = 1;
};
}  // namespace

Layers operator+(Layers a, const Layers& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

Layers Later(float seconds, Layers layers) {
    for (Layer& layer : layers) layer.at += seconds;
    return layers;
}

Layers Gain(float gain, Layers layers) {
    for (Layer& layer : layers) layer.gain *= gain;
    return layers;
}

// A layer of 0.3 s, played 3 times 0.1 s apart, ends after 0.5 s.
float LengthOf(const Layers& layers) {
    float end = 0;
    for (const Layer& l : layers) end = std::max(end, l.at + l.length + l.every * (l.times - 1));
    return end;
}

void Play(Samples& out, const Layer& l, float at, float pitch, float gain, unsigned seed, bool loop) {
    NoiseSource noise{seed * 2654435761u | 1};
    const int count = static_cast<int>(l.length * kSampleRate);
    // Detuned voices add up by power rather than by level, so four of them are each played at half
    // the level.
    float raise = 1, level = gain * l.gain / std::sqrt(static_cast<float>(l.voices));
    for (int repeat = 0; repeat < l.times; ++repeat, raise *= l.step, level *= l.fade) {
        Sounding sounding(l, count, pitch, raise, level, noise);
        size_t place = static_cast<size_t>((at + l.at + l.every * repeat) * kSampleRate);
        for (int i = 0; i < count; ++i, ++place) {
            const float value = sounding.At(i);
            if (place < out.size()) out[place] += value;
            else if (loop) out[place % out.size()] += value;
        }
    }
}
