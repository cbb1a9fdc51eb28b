#include "sound/Synth.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <numbers>
#include <stdexcept>

namespace {
constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kCeiling = 0.89f;  // the loudest sample, with room for what the encoder adds
constexpr int kControlStep = 16;   // samples between two updates of pitch and filters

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

struct NoiseSource {
    unsigned state;
    float operator()() {
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return static_cast<float>(state) / 2147483648.f - 1;
    }
};

// State variable filter: stable while its cutoff moves.
struct Filter {
    float a1 = 0, a2 = 0, a3 = 0, k = 1, s1 = 0, s2 = 0;
    void Set(float cutoff, float peak) {
        const float g = std::tan(kPi * std::clamp(cutoff, 10.f, kSampleRate * 0.45f) / kSampleRate);
        k = 1 / peak;
        a1 = 1 / (1 + g * (g + k)), a2 = g * a1, a3 = g * a2;
    }
    void Step(float in, float& low, float& high) {
        const float v3 = in - s2, v1 = a1 * s1 + a2 * v3, v2 = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * v1 - s1, s2 = 2 * v2 - s2;
        low = v2, high = in - k * v1 - v2;
    }
    float Low(float in) {
        float l, h;
        Step(in, l, h);
        return l;
    }
    float High(float in) {
        float l, h;
        Step(in, l, h);
        return h;
    }
};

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
        if (l.voices == 1) return;
        for (int v = 0; v < l.voices; ++v) {
            phases[v] = (noise() + 1) / 2;
            tune[v] = std::exp2(l.spread / 1200 * (static_cast<float>(v) / (l.voices - 1) - 0.5f));
        }
    }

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
            bend = l.index * fallen * SineOf(modulator) / (2 * kPi);
        }
        for (int v = 0; v < l.voices; ++v) {
            const float step = hz * tune[v] / kSampleRate;
            phases[v] += step;
            phases[v] -= std::floor(phases[v]);
            value += Form(phases[v], step, bend);
        }
        return value;
    }

    float Form(float phase, float step, float bend) const {
        if (l.wave == Wave::Sine) return SineOf(phase + bend);
        if (l.wave == Wave::Triangle) return 4 * std::abs(phase - 0.5f) - 1;
        if (l.wave == Wave::Saw) return 2 * phase - 1 - Round(phase, step);
        const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
        return (phase < 0.5f ? 1 : -1) + Round(phase, step) - Round(half, step);
    }

    const Layer& l;
    const int count;
    const float pitch, raise, level;
    NoiseSource& noise;
    const float attack = std::max(1.f, l.attack*kSampleRate), release = std::max(1.f, l.release*kSampleRate);
    std::vector<float> phases, tune;
    Filter low, high;
    float modulator = 0, hz = 0, fallen = 1;
};

struct Biquad {
    double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    double operator()(double x) {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }
};

// Lifts what lies above the given pitch.
Biquad Shelf(float hz, float decibels) {
    const double a = std::pow(10, decibels / 40.0), w = 2 * kPi * hz / kSampleRate,
                 s = std::sin(w) / 2 * std::sqrt(2.0), c = std::cos(w), r = 2 * std::sqrt(a) * s,
                 n = (a + 1) - (a - 1) * c + r;
    return {a * ((a + 1) + (a - 1) * c + r) / n, -2 * a * ((a - 1) + (a + 1) * c) / n,
            a * ((a + 1) + (a - 1) * c - r) / n, 2 * ((a - 1) - (a + 1) * c) / n, ((a + 1) - (a - 1) * c - r) / n};
}

// What an ear makes of it: highs weigh 4 dB more, the lowest hardly anything.
Samples Weighed(const Samples& sound) {
    Biquad shelf = Shelf(1500, 4);
    const double wh = 2 * kPi * 60 / kSampleRate, sh = std::sin(wh) / 2 * std::sqrt(2.0), ch = std::cos(wh), m = 1 + sh;
    Biquad cut{(1 + ch) / 2 / m, -(1 + ch) / m, (1 + ch) / 2 / m, -2 * ch / m, (1 - sh) / m};
    Samples out(sound.size());
    for (size_t i = 0; i < sound.size(); ++i) out[i] = static_cast<float>(cut(shelf(sound[i])));
    return out;
}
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

float LengthOf(const Layers& layers) {
    float end = 0;
    for (const Layer& l : layers) end = std::max(end, l.at + l.length + l.every * (l.times - 1));
    return end;
}

void Play(Samples& out, const Layer& l, float at, float pitch, float gain, unsigned seed, bool loop) {
    NoiseSource noise{seed * 2654435761u | 1};
    const int count = static_cast<int>(l.length * kSampleRate);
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

// A loop runs through its echoes twice, so that it starts with the echo of its own end.
void Echo(Samples& sound, float seconds, float feedback, float amount, bool loop) {
    Samples line(static_cast<size_t>(seconds * kSampleRate));
    Filter dull;
    dull.Set(2600, 0.7f);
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

void Room(Samples& sound, float seconds, float amount, bool loop) {
    constexpr std::array<int, 8> lengths = {1423, 1777, 2039, 2393, 2749, 3083, 3541, 3989};
    std::array<Samples, 8> lines;
    std::array<float, 8> keep, dulled{};
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].resize(lengths[i]);
        keep[i] = std::pow(10.f, -3 * lengths[i] / (seconds * kSampleRate));
    }
    Filter thin;
    thin.Set(160, 0.7f);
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
    Biquad shelf = Shelf(hz, decibels);
    // It starts as if the end had just been played: a loop has no seam then.
    for (size_t i = sound.size() - std::min<size_t>(sound.size(), kSampleRate / 10); i < sound.size(); ++i)
        shelf(sound[i]);
    for (float& sample : sound) sample = static_cast<float>(shelf(sample));
}

float Loudness(const Samples& sound, bool whole) {
    const Samples weighed = Weighed(sound);
    const size_t window = whole ? weighed.size() : std::min(weighed.size(), static_cast<size_t>(0.4f * kSampleRate));
    double sum = 0, loudest = 0;
    for (size_t i = 0; i < weighed.size(); ++i) {
        sum += weighed[i] * weighed[i];
        if (i >= window) sum -= weighed[i - window] * weighed[i - window];
        loudest = std::max(loudest, sum);
    }
    // Short sounds count as if silence filled the 0.4 seconds: that is how loud they seem.
    const double span = whole ? static_cast<double>(window) : 0.4 * kSampleRate;
    return static_cast<float>(10 * std::log10(loudest / span + 1e-12));
}

void Master(Samples& sound, float loudness, bool loop) {
    const float gain = std::pow(10.f, (loudness - Loudness(sound, loop)) / 20);
    for (float& sample : sound) sample *= gain;
    // A limiter that looks ahead: the lowest gain needed within its reach, smoothed over the same reach.
    const int reach = kSampleRate / 200, size = static_cast<int>(sound.size());
    auto wrap = [&](int i) { return loop ? (i % size + size) % size : std::clamp(i, 0, size - 1); };
    if (std::none_of(sound.begin(), sound.end(), [](float s) { return std::abs(s) > kCeiling; })) return;
    Samples needed(size, 1);
    for (int i = 0; i < size; ++i) {
        const float need = kCeiling / std::max(kCeiling, std::abs(sound[i]));
        if (need == 1) continue;
        for (int j = i - reach; j <= i + reach; ++j) needed[wrap(j)] = std::min(needed[wrap(j)], need);
    }
    double sum = 0;
    for (int j = -reach; j <= reach; ++j) sum += needed[wrap(j)];
    for (int i = 0; i < size; ++i) {
        sound[i] *= static_cast<float>(sum / (2 * reach + 1));
        sum += needed[wrap(i + reach + 1)] - needed[wrap(i - reach)];
    }
}

void WriteOgg(const std::filesystem::path& file, const Samples& sound, float quality) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 1, kSampleRate, quality) != 0) throw std::runtime_error("no Vorbis encoder");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_block block;
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::ofstream out(file, std::ios::binary);
    ogg_page page;
    auto write = [&] {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    };
    ogg_packet first, notes, books, packet;
    vorbis_analysis_headerout(&state, &comment, &first, &notes, &books);
    for (ogg_packet* header : {&first, &notes, &books}) ogg_stream_packetin(&stream, header);
    while (ogg_stream_flush(&stream, &page)) write();

    constexpr size_t kChunk = 4096;
    for (size_t at = 0;; at += kChunk) {
        const size_t count = at < sound.size() ? std::min(kChunk, sound.size() - at) : 0;
        if (count > 0) std::copy_n(sound.begin() + at, count, vorbis_analysis_buffer(&state, count)[0]);
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write();
            }
        }
        if (count == 0) break;
    }
    while (ogg_stream_flush(&stream, &page)) write();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}
