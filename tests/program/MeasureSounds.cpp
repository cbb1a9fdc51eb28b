// Measures the sounds of the game, for whoever changes one and can't listen to it.
#include <algorithm>
#include <array>
#include <complex>
#include <cstdio>
#include <fstream>
#include <map>
#include <numbers>
#include <string>

#include "engine/media/MediaFile.h"
#include "engine/storage/Assets.h"
#include "sound/Filters.h"
#include "sound/Loudness.h"

// Prints one line of measures for each sound: its length, loudness on two kinds of loudspeaker,
// clipped samples and strongest notes. Without arguments it does so for every .ogg file in the
// folder of sounds, and then compares each pair of hits by their spectrograms. With one file it
// reads raw 16-bit samples of two interleaved channels instead. Loudness is measured on both
// channels, notes and spectrograms on the first one alone.
static constexpr const char* kHelp =
    "measure-sounds           all sounds that the art program has made, and hits that sound nearly the same\n"
    "measure-sounds FILE.raw  what the game sent to the loudspeaker: SDL_AUDIODRIVER=disk SDL_DISKAUDIOFILE=FILE.raw "
    "./play\n";

static constexpr float kShortestTune = 10;  // seconds
static constexpr float kNearlyTheSame = 2;  // dB

static Channels Split(const std::vector<int16_t>& samples) {
    Channels sound(2, Samples(samples.size() / 2));
    // The channels alternate, so sample 5 becomes number 2 of the second channel. Dividing by
    // 32768 maps the lowest sample to -1.
    for (size_t i = 0; i < samples.size(); ++i) sound[i % 2][i / 2] = static_cast<float>(samples[i]) / 32768;
    return sound;
}

// How strongly a pitch sounds, summed over stretches that are long enough to tell it from its neighbours.
static double Strength(const Samples& sound, double hz) {
    // Stretches of 0.4 seconds tell apart pitches that lie about 5 Hz from each other. The two
    // lowest notes asked for, 130.8 and 138.6 Hz, need that.
    constexpr size_t kStretch = kSampleRate * 2 / 5;
    const std::complex<double> turn = std::polar(1.0, 2 * std::numbers::pi * hz / kSampleRate);
    double sum = 0;
    for (size_t start = 0; start < sound.size(); start += kStretch) {
        const size_t end = std::min(start + kStretch, sound.size());
        std::complex<double> phase = 1, found = 0;
        // The weight rises from the start of a stretch to its middle and falls again, which keeps
        // other pitches from leaking in at hard edges.
        for (size_t i = start; i < end; ++i, phase *= turn)
            found += phase * (sound[i] * static_cast<double>(std::min(i - start, end - i)));
        // The squared size drops the phase, so stretches add up wherever in its swing the pitch
        // happens to begin.
        sum += std::norm(found);
    }
    return sum;
}

// The three that sound strongest, over all octaves.
static std::string LoudestNotes(const Samples& sound) {
    constexpr int kLowest = 48, kHighest = 95;  // MIDI notes
    constexpr std::array kNames = {"C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"};
    std::array<std::pair<double, std::string>, 12> notes;
    for (size_t i = 0; i < notes.size(); ++i) notes[i] = {0, kNames[i]};
    // Note 69 is the A of 440 Hz, and 69 % 12 is 9, the place of "A" among the names. Each name
    // gathers four octaves.
    for (int note = kLowest; note <= kHighest; ++note)
        notes[static_cast<size_t>(note % 12)].first += Strength(sound, 440 * std::exp2((note - 69) / 12.0));
    std::ranges::sort(notes, std::greater());
    return notes[0].second + ' ' + notes[1].second + ' ' + notes[2].second;
}

static void Print(const std::string& name, const std::vector<int16_t>& samples) {
    const Channels sound = Split(samples);
    const float seconds = static_cast<float>(sound[0].size()) / kSampleRate;
    const Span span = seconds < kShortestTune ? Span::LoudestMoment : Span::Whole;
    // The sample is widened to int before abs, so -32768 has a positive counterpart.
    const auto clipped = std::ranges::count_if(samples, [](int16_t sample) { return std::abs(sample) >= 32767; });
    std::printf("%-26s %7.1f s %7.1f dB %7.1f dB on a phone %5td clipped   %s\n", name.c_str(), seconds,
                Loudness(sound, span, Loudspeaker::Good), Loudness(sound, span, Loudspeaker::Phone), clipped,
                LoudestNotes(sound[0]).c_str());
}

// How loud each half octave is in each moment of the first half second, in dB below the loudest of all.
static constexpr size_t kBands = 14, kMoments = 12;
using Spectrogram = std::array<float, kBands * kMoments>;

// Band 0 reaches from 100 to 141 Hz and band 13 from about 9051 to 12800 Hz. Twelve moments of
// 1/25 second cover 0.48 seconds, and a shorter sound leaves the later ones silent.
static Spectrogram SpectrogramOf(const Samples& sound) {
    constexpr float kLowestBand = 100, kSilence = -36;  // Hz, dB
    constexpr size_t kMoment = kSampleRate / 25;
    Spectrogram spectrogram{};
    for (size_t band = 0; band < kBands; ++band) {
        const float start = kLowestBand * std::exp2(static_cast<float>(band) / 2),
                    end = start * std::numbers::sqrt2_v<float>;
        std::array<Filter, 2> above = {Filter(start), Filter(start)}, below = {Filter(end), Filter(end)};
        for (size_t i = 0; i < std::min(sound.size(), kMoments * kMoment); ++i) {
            const float heard = below[1].Low(below[0].Low(above[1].High(above[0].High(sound[i]))));
            spectrogram[band * kMoments + i / kMoment] += heard * heard;
        }
    }
    const float loudest = *std::ranges::max_element(spectrogram);
    // Relating all to the loudest makes two hits alike even when one is merely quieter. The small
    // addend avoids the logarithm of zero. In a silent sound the quotient is not a number, and
    // std::max then returns its first argument, so kSilence must stand first.
    for (float& power : spectrogram) power = std::max(kSilence, 10 * std::log10(power / loudest + 1e-9f));
    return spectrogram;
}

// The mean over 168 values: a difference of 24 dB in a single moment, across all 14 bands, comes
// to 2 dB.
static float Difference(const Spectrogram& one, const Spectrogram& other) {
    float sum = 0;
    for (size_t i = 0; i < one.size(); ++i) sum += std::abs(one[i] - other[i]);
    return sum / static_cast<float>(one.size());
}

static bool IsHit(const std::string& name) {
    return std::ranges::any_of(std::array{"Burst", "Brust", "Boom", "Tentacle_Hold", "Parts_Destroy"},
                               [&](const char* word) { return name.find(word) != std::string::npos; });
}

static void PrintAll() {
    // The map sorts by name, so the output doesn't depend on the order in which the folder is
    // read.
    std::map<std::string, std::vector<int16_t>> sounds;
    for (const auto& entry : std::filesystem::directory_iterator(Assets::ArtFolder() / "sounds"))
        if (entry.path().extension() == ".ogg") sounds[entry.path().stem()] = MediaFile::ReadSound(entry.path());
    std::map<std::string, Spectrogram> hits;
    for (const auto& [name, samples] : sounds) {
        Print(name, samples);
        if (IsHit(name)) hits[name] = SpectrogramOf(Split(samples)[0]);
    }
    int pairs = 0;
    for (auto one = hits.begin(); one != hits.end(); ++one) {
        // Starting behind the first one meets each pair once: four hits give six pairs.
        for (auto other = std::next(one); other != hits.end(); ++other) {
            ++pairs;
            if (const float difference = Difference(one->second, other->second); difference < kNearlyTheSame)
                std::printf("nearly the same: %s and %s (%.1f dB)\n", one->first.c_str(), other->first.c_str(),
                            difference);
        }
    }
    std::printf("%d pairs of hits compared\n", pairs);
}

int main(int count, char** words) {
    if (count == 1) return PrintAll(), 0;
    // Opened at its end, so that tellg below tells the size. The position has to go back to the
    // start before reading.
    std::ifstream file(words[1], std::ios::binary | std::ios::ate);
    if (count > 2 || !file) return std::fputs(kHelp, stderr), 2;
    std::vector<int16_t> samples(static_cast<size_t>(file.tellg()) / sizeof(int16_t));
    file.seekg(0);
    file.read(reinterpret_cast<char*>(samples.data()), static_cast<std::streamsize>(samples.size() * sizeof(int16_t)));
    Print(words[1], samples);
}
