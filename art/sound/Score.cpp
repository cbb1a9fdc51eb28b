#include "sound/Score.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <sstream>
#include <stdexcept>

#include "sound/Instruments.h"
#include "sound/Loudness.h"
#include "sound/Mixing.h"

namespace {
constexpr float kMusicLoudness = -29;  // dB. Effects play at 0.6 of their loudness and must be heard above it.
constexpr int kPhrase = 8;             // bars
constexpr float kLatestNote = 0.014f, kLatestStroke = 0.005f;  // seconds: no hand is quite on time
constexpr float kSoftStroke = 0.45f;
// Of bass and low drums a small loudspeaker gives only the overtones. Plain waves have none, so they get some.
constexpr int kBassBelow = 48;        // MIDI note around which a line plays
constexpr float kLowDrumBelow = 150;  // Hz
constexpr float kOvertones = 2.5f;    // as a share of the note

std::vector<std::string> Words(const std::string& text) {
    std::istringstream in(text);
    std::vector<std::string> out;
    for (std::string word; in >> word;) out.push_back(word);
    return out;
}

struct Chord {
    int root;                // pitch class
    std::vector<int> tones;  // half-tones above the root
};

[[noreturn]] void Fail(const std::string& word, const std::string& why) {
    throw std::runtime_error('"' + word + "\" " + why);
}

Chord ReadChord(const std::string& name) {
    static const std::map<std::string, std::vector<int>> kinds = {
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},          {"7", {0, 4, 7, 10}},        {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"m9", {0, 3, 7, 10, 14}}, {"maj9", {0, 4, 7, 11, 14}}, {"sus4", {0, 5, 7}},
        {"add9", {0, 4, 7, 14}}, {"7sus4", {0, 5, 7, 10}}};
    constexpr int letters[] = {9, 11, 0, 2, 4, 5, 7};
    const bool sharp = name.size() > 1 && name[1] == '#', flat = name.size() > 1 && name[1] == 'b';
    const auto kind = kinds.find(name.substr(sharp || flat ? 2 : 1));
    if (name[0] < 'A' || name[0] > 'G' || kind == kinds.end()) Fail(name, "is no chord");
    const int root = letters[name[0] - 'A'] + sharp - flat;
    return {(root + 12) % 12, kind->second};
}

std::vector<Chord> ReadChords(const std::string& names) {
    std::vector<Chord> chords;
    for (const std::string& name : Words(names)) chords.push_back(ReadChord(name));
    return chords;
}

// The note of this pitch class that lies nearest to the centre.
int Near(int pitch, int centre) { return centre - 6 + (((pitch - centre + 6) % 12) + 12) % 12; }

// All chords lie around the same centre, so that their voices move by small steps.
std::vector<int> Voices(const Chord& chord, int centre) {
    std::vector<int> notes;
    for (int tone : chord.tones) {
        const bool bassHasIt = tone == 0 && chord.tones.size() > 4;
        if (!bassHasIt) notes.push_back(Near(chord.root + tone, centre));
    }
    // Two voices a half-tone apart would rub: the upper one sings an octave lower.
    std::ranges::sort(notes);
    for (size_t i = 1; i < notes.size(); ++i)
        if (notes[i] == notes[i - 1] + 1) notes[i] -= 12;
    return notes;
}

std::vector<int> Notes(const Line& line, char step, const Chord& chord, const Tune& tune) {
    constexpr int major[] = {0, 2, 4, 5, 7, 9, 11}, minor[] = {0, 2, 3, 5, 7, 8, 10};
    switch (line.role) {
        case Role::Chords: return Voices(chord, line.octave);
        case Role::Tones: {
            const int count = static_cast<int>(std::min<size_t>(4, chord.tones.size())), tone = step - '0';
            return {Near(chord.root, line.octave) + chord.tones[tone % count] + 12 * (tone / count)};
        }
        case Role::Melody: {
            const int degree = step >= 'a' ? step - 'a' + 7 : step - '1';
            return {Near(tune.key, line.octave) + (tune.minor ? minor : major)[degree % 7] + 12 * (degree / 7)};
        }
        case Role::Drums: break;
    }
    return {0};
}

const char* StepsOf(Role role) {
    switch (role) {
        case Role::Chords: return "x.-";
        case Role::Tones: return "0123456789.-";
        case Role::Melody: return "1234567abcdefg.-";
        case Role::Drums: return "xo.-";
    }
    return "";
}

// From 0 to 1, always the same for the same number.
float Chance(unsigned number) { return static_cast<float>((number * 2654435761u) >> 8) / (1 << 24); }

// A note or a stroke of a line.
struct Beat {
    char step;
    int bar;           // from 0
    float place;       // in the bar, from 0 to 1
    float at, length;  // seconds
};

// How much a place in the bar is stressed.
float Weight(float place) {
    if (place == 0) return 1;
    if (place == 0.5f) return 0.92f;
    return std::fmod(place, 0.25f) == 0 ? 0.84f : 0.74f;
}

// One line of a tune at its instrument.
class Player {
public:
    Player(const Tune& tune, const Line& line, unsigned seed)
        : tune(tune),
          line(line),
          chords(ReadChords(tune.chords)),
          barSeconds(60 / tune.tempo * tune.beats),
          seed(seed) {}

    void Play(Channels& sound) {
        for (const Beat& beat : Read()) Strike(sound, beat);
    }

private:
    std::vector<Beat> Read() const {
        const std::vector<std::string> bars = Words(line.bars);
        if (bars.empty()) Fail(line.instrument, "has no bars");
        const int count = static_cast<int>(chords.size());
        std::vector<Beat> beats;
        for (int bar = line.first - 1; bar < std::min(count, line.last); ++bar) {
            const std::string& steps = bars[(bar - line.first + 1) % bars.size()];
            if (steps.find_first_not_of(StepsOf(line.role)) != std::string::npos) Fail(steps, "is no bar of its role");
            const float length = barSeconds / steps.size();
            for (size_t i = 0; i < steps.size(); ++i) {
                if (steps[i] == '-' && beats.empty()) Fail(steps, "holds a note before the first");
                if (steps[i] == '-') beats.back().length += length;
                else if (steps[i] != '.')
                    beats.push_back({steps[i], bar, float(i) / steps.size(), bar * barSeconds + i * length, length});
            }
        }
        if (tune.once && line.role == Role::Chords) beats.push_back({'x', count, 0, count * barSeconds, barSeconds});
        if (tune.once && line.role == Role::Tones) beats.push_back({'0', count, 0, count * barSeconds, barSeconds});
        return beats;
    }

    // Every phrase swells and ebbs.
    float Stress(const Beat& beat) {
        const float swell = std::sin(std::numbers::pi_v<float> * (beat.bar % kPhrase + 0.5f) / kPhrase);
        return Weight(beat.place) * (0.88f + 0.16f * swell) * (0.93f + 0.14f * Chance(++seed));
    }

    void Strike(Channels& sound, const Beat& beat) {
        const float gain = line.gain * (beat.step == 'o' ? kSoftStroke : 1) * Stress(beat);
        const float late = Chance(++seed) * (line.role == Role::Drums ? kLatestStroke : kLatestNote);
        for (int note : Notes(line, beat.step, chords[beat.bar % chords.size()], tune)) {
            const float pitch = line.role == Role::Drums ? 1 : 440 * std::exp2((note - 69) / 12.f);
            for (Layer layer : Instrument(line.instrument)) {
                if (layer.length == 0) layer.length = beat.length + layer.release;
                const Samples left = PlayOnce(layer, pitch, gain);
                Add(sound[0], left, beat.at + late, std::sqrt(1 - line.pan));
                // Each ear has its own players of the chords, which makes them wide; of all others there is one.
                Add(sound[1], line.role == Role::Chords ? PlayOnce(layer, pitch, gain) : left, beat.at + late,
                    std::sqrt(1 + line.pan));
            }
        }
    }

    Samples PlayOnce(const Layer& layer, float pitch, float gain) {
        Samples note(static_cast<size_t>(LengthOf({layer}) * kSampleRate) + 1);
        ::Play(note, layer, 0, pitch, gain, ++seed, false);
        const bool plain = layer.wave == Wave::Sine || layer.wave == Wave::Triangle;
        const bool low = line.role == Role::Drums ? layer.from < kLowDrumBelow : line.octave < kBassBelow;
        if (plain && low) AddOvertones(note, kOvertones);
        return note;
    }

    // A loop takes what runs over its end at its start.
    void Add(Samples& sound, const Samples& note, float at, float gain) const {
        size_t place = static_cast<size_t>(at * kSampleRate);
        for (float sample : note) {
            if (place >= sound.size()) {
                if (tune.once) return;
                place = 0;
            }
            sound[place++] += sample * gain;
        }
    }

    const Tune& tune;
    const Line& line;
    const std::vector<Chord> chords;
    const float barSeconds;
    unsigned seed;
};
}  // namespace

Channels Perform(const Tune& tune) {
    const float beat = 60 / tune.tempo, bar = beat * tune.beats;
    const size_t bars = Words(tune.chords).size();
    if (bars == 0) throw std::runtime_error("there are no chords");
    const auto size = static_cast<size_t>((bars * bar + (tune.once ? bar + 3 : 0)) * kSampleRate);
    Channels sound(2, Samples(size));
    unsigned seed = 0;
    for (const Line& line : tune.lines) Player(tune, line, seed += 10'000).Play(sound);
    for (const Ear ear : {Ear::Left, Ear::Right}) {
        Samples& heard = sound[static_cast<size_t>(ear)];
        Echo(heard, ear == Ear::Left ? beat * 0.75f : beat, 0.35f, 0.16f, !tune.once);
        Room(heard, tune.room, tune.wet, !tune.once, ear);
        Brighten(heard, 1800, 6);  // small loudspeakers swallow the rest
    }
    Master(sound, kMusicLoudness - Loudness(sound, Span::Whole), !tune.once);
    return sound;
}
