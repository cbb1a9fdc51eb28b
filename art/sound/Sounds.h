// Every sound of the game by its clip name, and how to make it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "sound/Samples.h"

struct SoundSource {
    std::string name;
    uint64_t recipe;  // changes whenever the sound would come out differently
    std::function<Channels()> make;
};

uint64_t HashOf(const Channels& sound);

// Short sounds: clicks, shots, hits, alarms, rewards.
std::vector<SoundSource> Effects();
// Tunes: loops without a seam, and records that play once.
std::vector<SoundSource> Tunes();

// Writes FOLDER/sounds/NAME.ogg for all of them; only what changed is made again.
void MakeSounds(const std::string& folder);
