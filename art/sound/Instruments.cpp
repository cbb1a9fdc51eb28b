/*
 * Holds the recipes of the instruments and finds them by name. A recipe is a list of layers that
 * sound together, each with its own wave, envelope and filter settings. They are built together at
 * the first request and only read after that, so callers share the same layers, and an unknown
 * name ends in an exception instead of silence.
 */
#include "sound/Instruments.h"

#include <map>
#include <stdexcept>

// The map is a local static, so it is built once, by the first call, even if several threads ask
// at the same time. Within an instrument the layers agree: either all have a length of 0 and last
// as long as the note, as in "horn", or all have a length of their own, as in "keys", where the
// second layer ends after 0.4 seconds and the first after 2.1. All the held ones also set a
// release. Fields must be named in the order in which Layer declares them, and those left out take
// its defaults. Of two entries with the same name only one would be kept, without an error.
const Layers& Instrument(const std::string& name) {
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
                  {.wave = Wave::Sine, .length = 0, .gain = 0.28f, .attack = 0.015f, .fall = 0.7f, .release = 0.09f},
                  // Overtones from which an ear at a small loudspeaker makes up the rest.
                  {.wave = Wave::Saw, .length = 0, .gain = 0.16f, .attack = 0.01f, .fall = 1.6f, .release = 0.09f,
                   .low = 1500, .lowTo = 600, .high = 250}}},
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
    const auto found = all.find(name);
    // The name has to match exactly, including upper and lower case. A misspelt one stops here
    // with the name in quotes in the message, so that a mistake in a tune shows up at once and
    // does not become a missing voice. The search adds nothing to the map.
    if (found == all.end()) throw std::runtime_error('"' + name + "\" is no instrument");
    // Refers to the entry in the static map, which never changes after it is built. The caller may
    // therefore keep the reference until the program ends, and asking twice for a name gives the
    // same object. Whoever wants to alter the layers, say to make them softer, has to copy them
    // first.
    return found->second;
}
