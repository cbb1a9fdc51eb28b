// A tune as its composer writes it down, and its performance.
#pragma once

#include <string>
#include <vector>

#include "sound/Samples.h"

// How a line reads its bars. A bar is a row of equal steps: '.' is silence, '-' holds the note, also over the bar line.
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
    std::string bars;  // repeated from its first bar to its last
    int first = 1, last = 99;
    float pan = 0;  // -1 is left, 1 right; chords fill the whole width
};

struct Tune {
    const char* name;
    float tempo;  // beats a minute
    int beats;    // in a bar
    int key;      // MIDI note of the first step of the scale
    bool minor;
    std::string chords;  // one a bar
    std::vector<Line> lines;
    float room = 2.6f, wet = 0.35f;
    bool once = false;  // ends on its first chord instead of starting again
};

// Left and right.
Channels Perform(const Tune& tune);
