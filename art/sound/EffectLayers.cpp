/*
 * Builds recipes for sound effects: each function turns a few numbers into a list of layers, and
 * each layer describes one wave with its pitch, loudness curve, filter and repeats. Nothing is
 * played or stored here, so equal arguments give equal lists. Many recipes mix noise with one or
 * more tones. Where pitch and filter are both multiples of hz, they move together and the effect
 * keeps its character at another pitch. Wobble alters a finished list, and Burning reshapes the
 * one from Beam.
 */
#include "sound/EffectLayers.h"

#include <cmath>

// The size must be above 0, as it divides the starting pitch. At 1 the tone drops from 120 to 32
// over 0.85; at 0.5 it starts at 240 and lasts 0.6. Above 3.75 the start would lie below 32 and
// the pitch would climb. The last layer is a patter after the blast; the cast drops the fraction,
// so 0.5 gives 3 + 2 = 5 bursts and 1 gives 8.
Layers Boom(float size, float bright) {
    return {{.wave = Wave::Sine, .length = 0.35f + 0.5f * size, .from = 120 / size, .to = 32, .fall = 4, .drive = 1},
            {.wave = Wave::Noise,
             .length = 0.25f + 0.9f * size,
             .gain = 0.9f,
             .fall = 5.5f,
             .low = 7500 * bright,
             .lowTo = 190},
            {.wave = Wave::Noise,
             .at = 0.06f,
             .length = 0.05f,
             .gain = 0.22f,
             .low = 6000 * bright,
             .lowTo = 1100,
             .high = 250,
             .times = 3 + static_cast<int>(5 * size),
             .every = 0.071f,
             .step = 0.9f,
             .fade = 0.8f}};
}

Layers Shot(float weight, float bright) {
    return {{.wave = Wave::Noise,
             .length = 0.016f,
             .gain = 0.7f,
             .attack = 0.0005f,
             .fall = 4,
             .low = 9000 * bright,
             .high = 1500},
            {.wave = Wave::Triangle,
             .length = 0.05f + 0.06f * weight,
             .from = 1500 / (0.7f + weight),
             .to = 190,
             .gain = 0.5f,
             .attack = 0.0005f,
             .fall = 3.5f,
             .drive = 2},
            {.wave = Wave::Noise,
             .length = 0.05f + 0.1f * weight,
             .gain = 0.8f,
             .attack = 0.001f,
             .fall = 6,
             .low = 8500 * bright,
             .lowTo = 800},
            {.wave = Wave::Sine,
             .length = 0.08f + 0.16f * weight,
             .from = 260 / (0.6f + weight),
             .to = 48,
             .gain = 0.8f,
             .attack = 0.001f,
             .fall = 5,
             .drive = 1}};
}

// All three layers need the same count and every, or the parts of one round would drift apart. An
// hz of 200 gives a snap from 800 to 200 and a thump from 200 to about 67. The thump lasts 0.055,
// so a shorter every makes rounds overlap.
Layers Salvo(int count, float every, float hz) {
    return {{.wave = Wave::Noise,
             .length = 0.05f,
             .gain = 0.7f,
             .attack = 0.001f,
             .fall = 6,
             .low = hz * 18,
             .lowTo = hz * 3,
             .times = count,
             .every = every},
            {.wave = Wave::Triangle,
             .length = 0.04f,
             .from = hz * 4,
             .to = hz,
             .gain = 0.6f,
             .attack = 0.001f,
             .fall = 4,
             .drive = 2,
             .times = count,
             .every = every},
            {.wave = Wave::Sine,
             .length = 0.055f,
             .from = hz,
             .to = hz / 3,
             .attack = 0.001f,
             .fall = 4,
             .drive = 1,
             .times = count,
             .every = every}};
}

// Only the last layer, the metallic tail, depends on ring: 0 leaves a dull knock. For hz = 100 the
// knock sinks from 100 to 60, while the tail starts at 310 and outlasts it, 0.3 against 0.13.
Layers Clunk(float hz, float ring) {
    return {
        {.wave = Wave::Noise, .length = 0.045f, .gain = 0.5f, .attack = 0.001f, .fall = 6, .low = 5000},
        {.wave = Wave::Sine, .length = 0.13f, .from = hz, .to = hz * 0.6f, .gain = 0.9f, .attack = 0.001f, .fall = 5},
        {.wave = Wave::Sine,
         .length = 0.3f,
         .from = hz * 3.1f,
         .gain = 0.22f * ring,
         .attack = 0.001f,
         .fall = 7,
         .ratio = 1.47f,
         .index = 1.8f}};
}

// Higher parts are quieter and end sooner, as in a struck bell: a length of 1 gives 1, 0.6 and
// 0.4. Their factors are not whole numbers, which makes a clang and not a plain note.
Layers Ring(float hz, float length) {
    return {
        {.wave = Wave::Sine,
         .length = length,
         .from = hz,
         .gain = 0.5f,
         .attack = 0.001f,
         .fall = 5,
         .ratio = 1.41f,
         .index = 2.4f},
        {.wave = Wave::Sine, .length = length * 0.6f, .from = hz * 2.76f, .gain = 0.3f, .attack = 0.001f, .fall = 5},
        {.wave = Wave::Sine, .length = length * 0.4f, .from = hz * 5.4f, .gain = 0.15f, .attack = 0.001f, .fall = 5}};
}

// Glides up when to is above from, and down when it is below. Attack and release do not scale, so
// length should exceed their sum of 0.12.
Layers Whistle(float from, float to, float length) {
    return {{.wave = Wave::Triangle,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.35f,
             .attack = 0.02f,
             .fall = 2.5f,
             .release = 0.1f,
             .vibrato = 19,
             .depth = 0.4f}};
}

// Here hz places a band of noise and is not a pitch. For 1000 the band reaches from 1000 to 3000
// at first and narrows to 1000 to 1500; the upper limit stays above the lower, so some noise is
// left to the end.
Layers Sizzle(float hz, float length) {
    return {{.wave = Wave::Noise,
             .length = length,
             .gain = 0.6f,
             .attack = 0.01f,
             .fall = 2.5f,
             .release = 0.1f,
             .low = hz * 3,
             .lowTo = hz * 1.5f,
             .high = hz,
             .tremolo = 37,
             .dip = 0.75f}};
}

// Tone and tick share count, every and fade, so they stay together and in balance as the run dies
// away: the fifth hit is down to about 0.52. Only the tone has a step.
Layers Rattle(int count, float every, float hz) {
    return {{.wave = Wave::Sine,
             .length = 0.05f,
             .from = hz,
             .gain = 0.6f,
             .attack = 0.0005f,
             .fall = 5,
             .ratio = 2.3f,
             .index = 3,
             .times = count,
             .every = every,
             .step = 1.13f,
             .fade = 0.85f},
            {.wave = Wave::Noise,
             .length = 0.02f,
             .gain = 0.7f,
             .attack = 0.0005f,
             .fall = 5,
             .low = 7000,
             .high = 1200,
             .times = count,
             .every = every,
             .fade = 0.85f}};
}

// The list is taken by value, so a caller that passes a copy keeps its own unchanged. Earlier
// settings are overwritten: the 17 and 0.35 from Flare become hz and 0.8.
Layers Wobble(float hz, Layers layers) {
    for (Layer& layer : layers) {
        layer.tremolo = hz;
        layer.dip = 0.8f;
    }
    return layers;
}

// The noise runs as long as the motor tone at a quarter of its gain. Its attack and release add up
// to 0.13, which length should exceed.
Layers Servo(float from, float to, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.28f,
             .attack = 0.04f,
             .fall = 0.8f,
             .release = 0.07f,
             .low = 2300,
             .vibrato = 27,
             .depth = 0.15f,
             .voices = 2,
             .spread = 18},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.07f,
             .attack = 0.05f,
             .fall = 0.5f,
             .release = 0.08f,
             .low = 3200,
             .high = 700}};
}

// The end pitch is sink times the start: 1 holds it level, 0.5 drops an octave. Both tones use it,
// so the lower stays an octave below: 220 with 0.5 gives 220 to 110 above 110 to 55.
Layers Beam(float hz, float length, float sink) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = hz,
             .to = hz * sink,
             .gain = 0.4f,
             .attack = 0.008f,
             .fall = 2.2f,
             .release = 0.1f,
             .low = hz * 9,
             .lowTo = hz * 3,
             .peak = 1.4f,
             .vibrato = 31,
             .depth = 0.25f,
             .voices = 4,
             .spread = 32},
            {.wave = Wave::Sine,
             .length = length,
             .from = hz / 2,
             .to = hz / 2 * sink,
             .gain = 0.5f,
             .attack = 0.006f,
             .fall = 2,
             .release = 0.1f},
            {.wave = Wave::Noise,
             .length = length * 0.8f,
             .gain = 0.16f,
             .attack = 0.004f,
             .fall = 4,
             .low = 5200,
             .lowTo = 1300,
             .high = 900}};
}

// One round of a beam that can burn on without a break. A copy lasts kBurningRound plus the
// overlap, so one started every kBurningRound swells while the one before it dies away.
Layers Burning(float hz) {
    constexpr float kOverlap = 0.5f;
    // A sink of 1 keeps the pitch level; a falling one would jump back at each new round.
    Layers layers = Beam(hz, kBurningRound + kOverlap, 1);
    for (Layer& layer : layers) {
        // Set for each layer because Beam makes its noise only 0.8 as long, which would end before
        // the overlap is over.
        layer.length = kBurningRound + kOverlap;
        layer.attack = layer.release = kOverlap;
        // A round must not decay, or the loudness would jump where two copies meet.
        layer.fall = 0;
        layer.low *= 0.6f;
        layer.lowTo = 0;
    }
    return layers;
}

// Falls an octave onto hz while the filter closes: 300 gives 600 to 300 under a limit that sinks
// from 4800 to 1200.
Layers Flare(float hz, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = hz * 2,
             .to = hz,
             .gain = 0.4f,
             .attack = 0.005f,
             .fall = 3.5f,
             .low = hz * 16,
             .lowTo = hz * 4,
             .tremolo = 17,
             .dip = 0.35f,
             .voices = 4,
             .spread = 26},
            {.wave = Wave::Noise, .length = length * 0.6f, .gain = 0.35f, .fall = 4, .low = 7000, .lowTo = 900}};
}

// Swells for 0.8 to 0.9 of the length and does not decay, so it is loudest just before it stops.
// At length 1 the saw rises for 0.85, holds for 0.1 and ends within 0.05. The releases do not
// scale: below a length of 0.4 the attack and release of the noise no longer fit.
Layers Charge(float from, float to, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.3f,
             .attack = length * 0.85f,
             .fall = 0,
             .release = 0.05f,
             .low = from * 3,
             .lowTo = to * 4,
             .tremolo = 17,
             .dip = 0.35f,
             .voices = 3,
             .spread = 20},
            {.wave = Wave::Sine,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.5f,
             .attack = length * 0.8f,
             .fall = 0,
             .release = 0.05f},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.12f,
             .attack = length * 0.9f,
             .fall = 0,
             .release = 0.04f,
             .low = 900,
             .lowTo = 4200,
             .high = 500}};
}

// Sinks two octaves while the filter closes faster, from 6 times hz to hz: 400 ends at 100 under a
// limit of 400.
Layers Fade(float hz, float length) {
    return {
        {.wave = Wave::Saw,
         .length = length,
         .from = hz,
         .to = hz * 0.25f,
         .gain = 0.35f,
         .attack = 0.01f,
         .fall = 3,
         .low = hz * 6,
         .lowTo = hz,
         .voices = 3,
         .spread = 26},
        {.wave = Wave::Noise, .length = length, .gain = 0.2f, .attack = 0.01f, .fall = 4, .low = 3000, .lowTo = 300}};
}

// The square wave repeats 7% slower than the noise, so the two slip apart and sound irregular:
// with every at 0.1 the third hits start at 0.2 and 0.214. Only the filter of the noise depends on
// bright.
Layers Sparks(int count, float every, float bright) {
    return {{.wave = Wave::Noise,
             .length = 0.035f,
             .gain = 0.5f,
             .attack = 0.001f,
             .fall = 5,
             .low = 5600 * bright,
             .high = 900,
             .times = count,
             .every = every,
             .step = 0.96f,
             .fade = 0.9f},
            {.wave = Wave::Square,
             .length = 0.05f,
             .from = 190,
             .to = 90,
             .gain = 0.22f,
             .attack = 0.001f,
             .fall = 4,
             .low = 2600,
             .times = count,
             .every = every * 1.07f,
             .step = 1.06f,
             .fade = 0.9f}};
}

// Pitch and filter sink together: 200 gives a tone from 200 to 90 and a noise limit from 1400 to
// 320.
Layers Squelch(float hz, float length) {
    return {{.wave = Wave::Sine,
             .length = length,
             .from = hz,
             .to = hz * 0.45f,
             .gain = 0.7f,
             .attack = 0.02f,
             .fall = 3,
             .release = 0.05f,
             .vibrato = 13,
             .depth = 5,
             .ratio = 0.5f,
             .index = 3},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.5f,
             .attack = 0.015f,
             .fall = 4,
             .low = hz * 7,
             .lowTo = hz * 1.6f,
             .peak = 3.5f,
             .tremolo = 23,
             .dip = 0.7f}};
}

// The attack is a fifth of length but the release is fixed at 0.12, so length should be at least
// 0.15.
Layers Growl(float hz, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = hz,
             .to = hz * 0.7f,
             .gain = 0.5f,
             .attack = length * 0.2f,
             .fall = 2,
             .release = 0.12f,
             .low = 1500,
             .lowTo = 450,
             .peak = 2.2f,
             .vibrato = 9,
             .depth = 1.6f,
             .tremolo = 27,
             .dip = 0.6f,
             .voices = 3,
             .spread = 60,
             .drive = 1}};
}

// Here from and to are filter limits, not pitches, and belong above the fixed lower limit of 180.
// Attack and release take 0.4 and 0.3 of length, so they fit however short the sound is.
Layers Whoosh(float from, float to, float length) {
    return {{.wave = Wave::Noise,
             .length = length,
             .gain = 0.8f,
             .attack = length * 0.4f,
             .fall = 2,
             .release = length * 0.3f,
             .low = from,
             .lowTo = to,
             .high = 180,
             .peak = 1.6f}};
}

// Notes are semitones from hz and play in list order, so n of them last (n - 1) * every + length.
// An empty list gives no layers.
Layers Chime(float hz, std::initializer_list<int> notes, float every, float length) {
    Layers out;
    float at = 0;
    for (int note : notes) {
        // The float 12.f matters: 7 semitones give a factor of about 1.5, where whole-number
        // division would give 0 and leave hz unchanged. A note of 12 doubles hz and -12 halves it.
        const float f = hz * std::exp2(note / 12.f);
        out.push_back({.wave = Wave::Sine,
                       .at = at,
                       .length = length,
                       .from = f,
                       .gain = 0.5f,
                       .attack = 0.003f,
                       .fall = 6,
                       .ratio = 2,
                       .index = 0.9f});
        out.push_back(
            {.wave = Wave::Triangle, .at = at, .length = length * 0.5f, .from = f * 2, .gain = 0.1f, .fall = 7});
        at += every;
    }
    return out;
}

// No start time is set, so the notes sound together as a chord, unlike those of Chime. Their gains
// add up: four notes come to 0.96.
Layers Fanfare(float hz, std::initializer_list<int> notes, float length) {
    Layers out;
    for (int note : notes) {
        const float f = hz * std::exp2(note / 12.f);
        out.push_back({.wave = Wave::Saw,
                       .length = length,
                       .from = f,
                       .gain = 0.24f,
                       .attack = 0.05f,
                       .fall = 1.6f,
                       .release = 0.25f,
                       .low = 900,
                       .lowTo = 1900,
                       .vibrato = 5,
                       .depth = 0.08f,
                       .voices = 3,
                       .spread = 12});
    }
    return out;
}

// Only the first layer glides to the second pitch; the overtone stays tied to hz. Passing the same
// value twice keeps the pitch level.
Layers Click(float hz, float to) {
    return {
        {.wave = Wave::Sine, .length = 0.06f, .from = hz, .to = to, .gain = 0.6f, .attack = 0.001f, .fall = 6},
        {.wave = Wave::Sine, .length = 0.03f, .from = hz * 2.76f, .gain = 0.35f, .attack = 0.001f, .fall = 5},
        {.wave = Wave::Noise, .length = 0.012f, .gain = 0.5f, .attack = 0.0005f, .fall = 4, .low = 5000, .high = 1800}};
}
