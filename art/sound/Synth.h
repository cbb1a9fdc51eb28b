// A small synthesizer: every sound is made of layers of oscillators and noise.
#pragma once

#include "sound/Samples.h"

enum class Wave { Sine, Triangle, Saw, Square, Noise };

// One voice of a sound. Pitches and cutoffs glide from their first to their second value over the layer's length;
// a second value of 0 means that they stay.
struct Layer {
    Wave wave = Wave::Sine;
    float at = 0;            // seconds from the start of the sound
    float length = 0.3f;     // seconds
    float from = 1, to = 0;  // multiples of the pitch at which the layer is played; in effects that pitch is 1 Hz
    float gain = 1;
    float attack = 0.004f;         // seconds
    float fall = 4;                // how steeply it dies away; 0 holds the level until the end
    float release = 0.01f;         // seconds of fade at the end
    float low = 0, lowTo = 0;      // low-pass, Hz; 0 is none
    float high = 0, highTo = 0;    // high-pass, Hz
    float peak = 0.7f;             // resonance of both filters
    float vibrato = 0, depth = 0;  // Hz, semitones
    float tremolo = 0, dip = 0;    // Hz, share of the level
    float ratio = 0, index = 0;    // frequency modulation; its index falls along with the level
    int voices = 1;
    float spread = 8;  // cents between the outer voices
    float drive = 0;   // saturation
    int times = 1;     // repeats, `every` seconds apart, each `step` times as high and `fade` times as loud
    float every = 0.1f, step = 1, fade = 1;
};
using Layers = std::vector<Layer>;

Layers operator+(Layers a, const Layers& b);
Layers Later(float seconds, Layers layers);
Layers Gain(float gain, Layers layers);

// Adds a layer to the sound, at seconds `at` and the given pitch. A loop takes what runs over its end at its start.
void Play(Samples& out, const Layer& layer, float at, float pitch, float gain, unsigned seed, bool loop);
float LengthOf(const Layers& layers);
