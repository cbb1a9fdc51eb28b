#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

#include "Drawing.h"
#include "sound/Sounds.h"

namespace {
constexpr float kMusicLoudness = -24;  // Effects play at 0.6 of their loudness and must be heard above it.

// An instrument's layers are tuned to the note; one without a length sounds as long as the note is held.
const std::map<std::string, Layers>& Instruments() {
    // clang-format off
    static const std::map<std::string, Layers> all = {
        {"warm", {{.wave = Wave::Saw, .length = 0, .gain = 0.2f, .attack = 0.8f, .fall = 0.3f, .release = 1.5f,
                   .low = 900, .lowTo = 2000, .voices = 3, .spread = 15},
                  {.wave = Wave::Sine, .length = 0, .gain = 0.22f, .attack = 0.6f, .fall = 0.3f, .release = 1.4f}}},
        {"glass", {{.wave = Wave::Triangle, .length = 0, .from = 2, .gain = 0.12f, .attack = 1.1f, .fall = 0.3f,
                    .release = 1.9f, .tremolo = 3.1f, .dip = 0.3f, .voices = 3, .spread = 12},
                   {.wave = Wave::Sine, .length = 0, .gain = 0.2f, .attack = 0.9f, .fall = 0.2f, .release = 1.8f}}},
        {"strings", {{.wave = Wave::Saw, .length = 0, .gain = 0.24f, .attack = 0.28f, .fall = 0.2f, .release = 0.6f,
                      .low = 2600, .lowTo = 3900, .vibrato = 5.1f, .depth = 0.09f, .voices = 5, .spread = 19}}},
        {"stab", {{.wave = Wave::Saw, .length = 0.24f, .gain = 0.3f, .attack = 0.008f, .fall = 3, .release = 0.05f,
                   .low = 4600, .lowTo = 1300, .voices = 4, .spread = 16}}},
        {"horn", {{.wave = Wave::Saw, .length = 0, .gain = 0.34f, .attack = 0.09f, .fall = 0.5f, .release = 0.3f,
                   .low = 2600, .lowTo = 1500, .vibrato = 4.7f, .depth = 0.07f, .voices = 3, .spread = 9},
                  {.wave = Wave::Triangle, .length = 0, .gain = 0.25f, .attack = 0.06f, .fall = 0.5f,
                   .release = 0.3f}}},
        {"keys", {{.wave = Wave::Sine, .length = 2.1f, .gain = 0.5f, .attack = 0.004f, .fall = 5.5f, .ratio = 1,
                   .index = 1.5f},
                  {.wave = Wave::Sine, .length = 0.4f, .from = 2, .gain = 0.14f, .attack = 0.002f, .fall = 6,
                   .ratio = 3.5f, .index = 0.9f}}},
        {"bell", {{.wave = Wave::Sine, .length = 2.8f, .gain = 0.36f, .attack = 0.005f, .fall = 6, .ratio = 3,
                   .index = 1.3f},
                  {.wave = Wave::Sine, .length = 1.8f, .from = 2, .gain = 0.08f, .attack = 0.01f, .fall = 6}}},
        {"harp", {{.wave = Wave::Triangle, .length = 1.3f, .gain = 0.42f, .attack = 0.003f, .fall = 6, .low = 6500,
                   .lowTo = 1800},
                  {.wave = Wave::Sine, .length = 0.6f, .from = 3, .gain = 0.1f, .fall = 6}}},
        {"pluck", {{.wave = Wave::Saw, .length = 0.45f, .gain = 0.34f, .attack = 0.003f, .fall = 4.5f, .low = 4800,
                    .lowTo = 700, .peak = 1.3f, .voices = 2, .spread = 14}}},
        {"flute", {{.wave = Wave::Sine, .length = 0, .gain = 0.4f, .attack = 0.09f, .fall = 0.4f, .release = 0.22f,
                    .vibrato = 4.9f, .depth = 0.13f, .ratio = 1, .index = 0.5f},
                   {.wave = Wave::Noise, .length = 0, .gain = 0.035f, .attack = 0.05f, .fall = 1, .release = 0.1f,
                    .low = 3600, .high = 1400}}},
        {"lead", {{.wave = Wave::Saw, .length = 0, .gain = 0.26f, .attack = 0.03f, .fall = 0.6f, .release = 0.2f,
                   .low = 3800, .lowTo = 2200, .vibrato = 5.3f, .depth = 0.12f, .voices = 2, .spread = 10},
                  {.wave = Wave::Triangle, .length = 0, .gain = 0.2f, .attack = 0.03f, .fall = 0.5f, .release = 0.2f}}},
        {"bass", {{.wave = Wave::Triangle, .length = 0, .gain = 0.5f, .attack = 0.015f, .fall = 0.9f, .release = 0.09f,
                   .low = 800},
                  {.wave = Wave::Sine, .length = 0, .gain = 0.28f, .attack = 0.015f, .fall = 0.7f, .release = 0.09f}}},
        {"pulse", {{.wave = Wave::Saw, .length = 0.23f, .gain = 0.5f, .attack = 0.003f, .fall = 2.5f, .release = 0.03f,
                    .low = 1900, .lowTo = 380, .peak = 1.2f, .voices = 2, .spread = 9},
                   {.wave = Wave::Sine, .length = 0.22f, .gain = 0.32f, .attack = 0.003f, .fall = 2,
                    .release = 0.03f}}},
        {"kick", {{.wave = Wave::Sine, .length = 0.3f, .from = 125, .to = 40, .gain = 0.9f, .attack = 0.001f,
                   .fall = 4.5f}}},
        {"snare", {{.wave = Wave::Noise, .length = 0.17f, .gain = 0.42f, .attack = 0.001f, .fall = 5.5f, .low = 7500,
                    .high = 420},
                   {.wave = Wave::Sine, .length = 0.1f, .from = 205, .to = 150, .gain = 0.4f, .attack = 0.001f,
                    .fall = 5}}},
        {"brush", {{.wave = Wave::Noise, .length = 0.13f, .gain = 0.2f, .attack = 0.012f, .fall = 4.5f, .low = 6500,
                    .high = 900}}},
        {"hat", {{.wave = Wave::Noise, .length = 0.05f, .gain = 0.22f, .attack = 0.001f, .fall = 5, .low = 11000,
                  .high = 5200}}},
        {"taiko", {{.wave = Wave::Sine, .length = 0.7f, .from = 92, .to = 50, .gain = 1, .attack = 0.002f, .fall = 5,
                    .drive = 0.5f},
                   {.wave = Wave::Noise, .length = 0.1f, .gain = 0.5f, .attack = 0.001f, .fall = 5, .low = 2200}}},
        {"tick", {{.wave = Wave::Sine, .length = 0.05f, .from = 1150, .to = 900, .gain = 0.3f, .attack = 0.001f,
                   .fall = 5}}},
    };
    // clang-format on
    return all;
}

// How a line reads its bars. A bar is a row of equal steps: '.' is silence, '-' holds the note.
//   Chords   x strikes the chord of the bar
//   Tones    0, 1, 2 ... are tones of the chord from its root upwards
//   Melody   1 to 7 are the steps of the scale, a to g the same an octave higher
//   Drums    x is a stroke, o a soft one
enum class Role { Chords, Tones, Melody, Drums };

struct Line {
    const char* instrument;
    Role role;
    int octave;  // the MIDI note around which it plays
    float gain;
    const char* bars;  // repeated to the end of the tune
    int first = 1, last = 99;
};

struct Tune {
    const char* name;
    float tempo;  // beats a minute
    int beats;    // in a bar
    int key;      // MIDI note of the first step of the scale
    bool minor;
    const char* chords;  // one a bar
    std::vector<Line> lines;
    float room = 2.6f, wet = 0.35f;
    bool once = false;  // ends on its first chord instead of starting again
};

const std::vector<Tune>& Table() {
    using enum Role;
    // clang-format off
    static const std::vector<Tune> table = {
        // Home: calm, wide, a little light
        {"Chill", 72, 4, 62, false, "Dmaj9 Bm9 Gmaj9 Asus4 Dmaj9 F#m7 Gmaj9 A Bm9 Gmaj9 Dmaj9 A Em9 Gmaj9 Dmaj9 Asus4",
         {{"warm", Chords, 57, 1, "x-------"},
          {"glass", Chords, 69, 0.6f, "x-------", 5, 14},
          {"bass", Tones, 38, 0.8f, "0-----0- 0-------"},
          {"keys", Tones, 62, 0.3f, "0.2.1.3. ..2.3.1."},
          {"bell", Melody, 74, 0.5f,
           "........ ........ ....5-6- 5------- 3---5--- c---b--- 7---6--- 5------- "
           "3---6--- 6-5-3--- 2---3--- 5------- 6---5--- 3---2--- 3------- ........"},
          {"kick", Drums, 0, 0.32f, "x....... x...o...", 5, 16},
          {"brush", Drums, 0, 0.8f, "..o...x. ..o...x.", 5, 16}}},

        // Title: a horn over strings, as if the fleet came into sight
        {"Open_Loop_2", 76, 4, 64, true, "Em C G D Em C Am Bsus4 C D Em G C D Em Bsus4",
         {{"strings", Chords, 57, 0.8f, "x-------"},
          {"warm", Chords, 50, 0.5f, "x-------"},
          {"bass", Tones, 40, 0.9f, "0-------"},
          {"harp", Tones, 64, 0.5f, "0.1.2.3.4.3.2.1."},
          {"horn", Melody, 64, 0.55f,
           "1---5--- 5---4-3- 5---7--- 4------- 1---5--- a---7-5- 6---5-4- 5------- "
           "3---5--- 4---7--- 5---a--- 7---5--- c-b-a-7- 4---7-b- a------- ........"},
          {"taiko", Drums, 0, 0.45f, "x....... x.....oo", 5, 16}},
         3.2f, 0.45f},

        // Battle: drive without shrillness
        {"war_Loop", 128, 4, 62, true,
         "Dm Dm Bb C Dm Dm Bb A Gm Dm Bb C Gm Dm A A Dm F C Gm Dm F Bb A Bb C Dm Dm Gm Bb C A",
         {{"pulse", Tones, 38, 0.9f, "0.0000.00.0000.0"},
          {"stab", Tones, 62, 0.42f, "0.1.2.1.0.1.2.3. 0.1.2.1.3.2.1.0."},
          {"strings", Chords, 57, 0.5f, "x-------", 9, 32},
          {"horn", Melody, 62, 0.6f,
           "........ ........ ........ ........ ........ ........ ........ ........ "
           "4---3-4- 5------- 6---5-4- 5---7--- 6---4--- 5---3--- 2---.... 5---.... "
           "a---7-5- 5---3--- 2---7--- 6-----5- a---b-c- c---a--- a---6--- 5------- "
           "a---c--- b---7--- a------- ........ 6---4--- a---6--- b---7--- 5---b---"},
          {"taiko", Drums, 0, 0.55f, "x..o..x...x.o... x..o..x...x.ooxo"},
          {"snare", Drums, 0, 0.6f, "....x.......x...", 9, 32},
          {"hat", Drums, 0, 0.7f, "x.o.x.o.x.o.x.oo", 5, 32}},
         1.6f, 0.22f},

        // The opening battle
        {"op_01", 100, 4, 60, true, "Cm Cm Ab Ab Fm Fm Gsus4 G Cm Eb Ab Bb Cm Eb Fm G Ab Bb Cm Cm Ab Bb G G",
         {{"strings", Chords, 55, 0.8f, "x-------"},
          {"pulse", Tones, 36, 0.8f, "0.0.0.00"},
          {"stab", Tones, 60, 0.4f, "0.12.10.12.1.210", 5, 24},
          {"horn", Melody, 60, 0.65f,
           "1------- 5-----4- 3------- 1------- 4------- 6-----5- 5------- ........ "
           "5---a--- 7---5--- 6---a--- 7-----b- c---b-a- 7---5--- 6---4--- 5------- "
           "a---c--- b---7--- c------- ........ a---c--- d---b--- 5------- 5-------"},
          {"taiko", Drums, 0, 0.6f, "x...x.o. x...x.xo"},
          {"snare", Drums, 0, 0.45f, "....x... ....x.oo", 9, 24},
          {"hat", Drums, 0, 0.6f, "x.x.x.x.", 9, 24}},
         2, 0.3f},

        // Something is wrong out there
        {"Tension", 84, 4, 65, true, "Fm Fm Db Db Fm Fm Gb Gb Bbm Bbm Db Db Fm Fm Csus4 C",
         {{"warm", Chords, 48, 1, "x------- --------"},
          {"glass", Chords, 65, 0.7f, "x-------", 5, 16},
          {"bass", Tones, 34, 0.9f, "0---..0. 0-------"},
          {"pluck", Tones, 53, 0.3f, "0.0.2.0.1.0.2.0.", 3, 16},
          {"bell", Melody, 72, 0.35f, "5------- ........ 6------- ........ 5---a--- ........ 4------- ........"},
          {"taiko", Drums, 0, 0.4f, "x......x ........"},
          {"tick", Drums, 0, 0.5f, "x.o.x.o.", 5, 16}},
         3.4f, 0.5f},

        // Records from the hold: old music of many ports
        {"Record_1", 104, 3, 60, false,
         "Cmaj7 Am7 Dm7 G7 Em7 Am7 Dm7 G7 Cmaj7 C7 Fmaj7 Fm7 Em7 Am7 Dm7 G7 Fmaj7 Fm7 Em7 A7 Dm7 G7 Cmaj7 G7",
         {{"keys", Chords, 60, 0.3f, "..x-x- ..x-.."},
          {"bass", Tones, 41, 0.8f, "0---.. 0-2-.."},
          {"flute", Melody, 72, 0.6f,
           "3---5- 5----- 4---2- 5----- 7---5- 3----- 2-3-4- 2----- 3---5- a----- a---6- 5---4- "
           "5---3- 6----- 4-3-2- 7----- a---6- 5----- 7---5- 3----- 4---2- 7---2- 3----- ......"},
          {"brush", Drums, 0, 0.9f, "x.o.o. x.o.oo"}},
         1.5f, 0.25f, true},
        {"Record_2", 100, 4, 69, true, "Am F C G Am F C G Dm Am F G Dm Am F E Am F C G",
         {{"pulse", Tones, 45, 0.8f, "0.0.0.0.0.0.0.0."},
          {"pluck", Tones, 69, 0.42f, "0.2.3.2.1.2.3.4. 3.2.1.2.0.2.1.3."},
          {"warm", Chords, 57, 0.9f, "x-------"},
          {"lead", Melody, 69, 0.5f,
           "........ ........ ........ ........ 5---3--- 3---1--- 5---7--- 7-----5- 4---6--- 5---3--- "
           "6-5-3--- 2---7--- 4---a--- 7---5--- 6---a--- 5------- a---7-5- 6---5--- 5---3--- 2-------"},
          {"kick", Drums, 0, 0.55f, "x...x...x...x..."},
          {"snare", Drums, 0, 0.5f, "....x.......x..."},
          {"hat", Drums, 0, 0.7f, "..x...x...x...x."}},
         1.9f, 0.3f, true},
        {"Record_3", 60, 4, 64, false, "Emaj9 Emaj9 C#m9 C#m9 Amaj9 Amaj9 Emaj9 Bsus4 C#m9 Amaj9 Emaj9 Bsus4",
         {{"glass", Chords, 64, 1, "x-------"},
          {"warm", Chords, 52, 0.7f, "x-------"},
          {"bass", Tones, 40, 0.7f, "0-------"},
          {"bell", Melody, 76, 0.5f,
           "5------- 3---2--- 3------- 6---5--- 5------- 3---7--- 5------- 4---2--- 3---5--- c-----b- 7---5--- "
           "2-------"},
          {"harp", Tones, 64, 0.3f, "..0.1.2. ..3.2.1."}},
         4, 0.6f, true},
        {"Record_4", 132, 4, 65, false,
         "Fmaj7 Fmaj7 Gm7 C7 Fmaj7 Dm7 Gm7 C7 Am7 D7 Gm7 C7 Bbmaj7 Bbm7 Am7 D7 Gm7 C7 Fmaj7 Dm7 Gm7 C7 Fmaj7 C7",
         {{"harp", Chords, 60, 0.5f, "x..x..x. .x..x.x."},
          {"bass", Tones, 41, 0.9f, "0--02--0"},
          {"flute", Melody, 65, 0.6f,
           "5--3--5- 7------- 2--4--6- 5------- 3--5--7- 6------- 4--2--4- 2------- 5--7--b- 6------- 4--6--b- "
           "5------- "
           "6--5--3- 4------- 7--5--3- 6------- 4--2--7- 5------- 3--5--7- 6------- 2--4--2- 7------- 3------- "
           "........"},
          {"brush", Drums, 0, 0.8f, "x.oxo.ox"},
          {"kick", Drums, 0, 0.25f, "x..xx..x"}},
         1.3f, 0.2f, true},
        {"Record_5", 78, 4, 60, false, "Dm9 G7 Cmaj9 Am9 Dm9 G7 Em7 Am9 Fmaj9 Em7 Dm9 G7 Fmaj9 Em7 Dm9 G7",
         {{"keys", Chords, 60, 0.36f, "x--x---- ..x--x-- "},
          {"warm", Chords, 55, 0.45f, "x-------"},
          {"bass", Tones, 38, 0.9f, "0--0..2- 0-----1-"},
          {"bell", Melody, 72, 0.4f,
           "........ ........ 5---3--- ........ 2---6--- 5---7--- 3------- 5---3--- "
           "6---a--- 7---5--- a---6--- 5------- a---6--- 5---7--- 6-5-2--- 7-------"},
          {"kick", Drums, 0, 0.5f, "x.....x...x....."},
          {"snare", Drums, 0, 0.32f, "....x.......x..."},
          {"hat", Drums, 0, 0.7f, "x.o.x.o.x.o.x.oo"}},
         1.6f, 0.28f, true},
        {"Record_6", 92, 4, 64, true, "Em G D A Em G C B7 Am Em C G Am Em B7 B7 Em G D A",
         {{"harp", Tones, 52, 0.6f, "0.2.3.2.0.2.3.2."},
          {"bass", Tones, 40, 0.8f, "0---2---"},
          {"strings", Chords, 57, 0.5f, "x-------", 5, 20},
          {"flute", Melody, 64, 0.6f,
           "5-----4- 5---3--- 4------- 1---2--- 3---5--- 7-----5- 3---1--- 2------- 4---6--- 5------- "
           "6-5-3--- 5------- 6---4--- 5---1--- 2------- ........ a-----7- 7---5--- 4------- 4---2---"},
          {"taiko", Drums, 0, 0.35f, "x..x..x. x..x..oo"},
          {"tick", Drums, 0, 0.4f, "..x...x."}},
         2.6f, 0.4f, true},
    };
    // clang-format on
    return table;
}

std::vector<std::string> Words(const char* text) {
    std::istringstream in(text);
    std::vector<std::string> out;
    for (std::string word; in >> word;) out.push_back(word);
    return out;
}

struct Chord {
    int root;                // pitch class
    std::vector<int> tones;  // half-tones above the root
};

Chord Read(const std::string& name) {
    static const std::map<std::string, std::vector<int>> kinds = {
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},          {"7", {0, 4, 7, 10}},        {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"m9", {0, 3, 7, 10, 14}}, {"maj9", {0, 4, 7, 11, 14}}, {"sus4", {0, 5, 7}}};
    constexpr int letters[] = {9, 11, 0, 2, 4, 5, 7};
    size_t used = 1;
    int root = letters[name[0] - 'A'];
    if (name.size() > 1 && name[1] == '#') ++root, ++used;
    if (name.size() > 1 && name[1] == 'b') --root, ++used;
    return {(root + 12) % 12, kinds.at(name.substr(used))};
}

// The note of this pitch class that lies nearest to the centre: so the voices of a chord move by small steps.
int Near(int pitch, int centre) { return centre - 6 + (((pitch - centre + 6) % 12) + 12) % 12; }

std::vector<int> Notes(const Line& line, char step, const Chord& chord, const Tune& tune) {
    constexpr int major[] = {0, 2, 4, 5, 7, 9, 11}, minor[] = {0, 2, 3, 5, 7, 8, 10};
    std::vector<int> notes;
    switch (line.role) {
        case Role::Chords:
            // The bass has the root of a wide chord.
            for (size_t i = chord.tones.size() > 4 ? 1 : 0; i < chord.tones.size(); ++i)
                notes.push_back(Near(chord.root + chord.tones[i], line.octave));
            break;
        case Role::Tones: {
            const int count = static_cast<int>(std::min<size_t>(4, chord.tones.size())), i = step - '0';
            notes.push_back(Near(chord.root, line.octave) + chord.tones[i % count] + 12 * (i / count));
            break;
        }
        case Role::Melody: {
            const int degree = step >= 'a' ? step - 'a' + 7 : step - '1';
            notes.push_back(Near(tune.key, line.octave) + (tune.minor ? minor : major)[degree % 7] + 12 * (degree / 7));
            break;
        }
        case Role::Drums: notes.push_back(0); break;
    }
    return notes;
}

Samples Make(const Tune& tune) {
    const auto chords = Words(tune.chords);
    const float bar = 60 / tune.tempo * tune.beats;
    const int bars = static_cast<int>(chords.size());
    Samples sound(static_cast<size_t>((bars * bar + (tune.once ? bar + 3 : 0)) * kSampleRate));
    unsigned seed = 1;
    for (const Line& line : tune.lines) {
        const auto patterns = Words(line.bars);
        const Layers& layers = Instruments().at(line.instrument);
        auto strike = [&](char step, const Chord& chord, float at, float held) {
            const float gain = line.gain * (step == 'o' ? 0.45f : 1) * (0.92f + 0.02f * (seed * 7 % 9));
            for (int note : Notes(line, step, chord, tune)) {
                const float pitch = line.role == Role::Drums ? 1 : 440 * std::exp2((note - 69) / 12.f);
                for (Layer layer : layers) {
                    if (layer.length == 0) layer.length = held + layer.release;
                    Play(sound, layer, at, pitch, gain, ++seed, !tune.once);
                }
            }
        };
        for (int i = line.first - 1; i < std::min(bars, line.last); ++i) {
            const std::string& steps = patterns[i % patterns.size()];
            const Chord chord = Read(chords[i]);
            const float length = bar / steps.size();
            for (size_t s = 0; s < steps.size(); ++s) {
                if (steps[s] == '.' || steps[s] == '-') continue;
                size_t end = s + 1;
                while (end < steps.size() && steps[end] == '-') ++end;
                strike(steps[s], chord, i * bar + s * length, (end - s) * length);
            }
        }
        if (tune.once && line.role != Role::Drums && line.role != Role::Melody)
            strike(line.role == Role::Chords ? 'x' : '0', Read(chords[0]), bars * bar, bar);
    }
    Echo(sound, 60 / tune.tempo * 0.75f, 0.35f, 0.16f, !tune.once);
    Room(sound, tune.room, tune.wet, !tune.once);
    Brighten(sound, 1800, 6);  // small loudspeakers swallow the rest
    Master(sound, kMusicLoudness, true);
    return sound;
}
uint64_t Recipe(const Tune& tune, uint64_t hash) {
    const auto add = [&](const void* data, size_t size) { hash = Hash(data, size, hash); };
    const auto text = [&](const std::string& t) { add(t.data(), t.size()); };
    const float measures[] = {tune.tempo, float(tune.beats), float(tune.key), float(tune.minor),
                              tune.room,  tune.wet,          float(tune.once)};
    add(measures, sizeof measures);
    text(tune.chords);
    for (const Line& line : tune.lines) {
        const float place[] = {float(line.role), float(line.octave), line.gain, float(line.first), float(line.last)};
        const Layers& layers = Instruments().at(line.instrument);
        add(layers.data(), layers.size() * sizeof(Layer));
        add(place, sizeof place);
        text(line.bars);
    }
    return hash;
}
}  // namespace

std::vector<SoundSource> Tunes() {
    // One quick bar stands for all the code that makes tunes: when it changes, all are made again.
    using enum Role;
    const Samples probe = Make({"",
                                400,
                                1,
                                60,
                                false,
                                "C",
                                {{"stab", Chords, 60, 1, "x"},
                                 {"stab", Tones, 60, 1, "4"},
                                 {"stab", Melody, 60, 1, "b"},
                                 {"kick", Drums, 0, 1, "o"}}});
    const uint64_t maker = Hash(probe.data(), probe.size() * sizeof(float));
    std::vector<SoundSource> out;
    for (const Tune& tune : Table()) out.push_back({tune.name, Recipe(tune, maker), [&tune] { return Make(tune); }});
    return out;
}
