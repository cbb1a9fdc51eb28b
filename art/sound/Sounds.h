// Every sound of the game by its clip name, and how to make it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "sound/Samples.h"

struct SoundSource {
    std::string name;
    std::function<Channels()> make;
};

// Short sounds: clicks, shots, hits, alarms, rewards.
std::vector<SoundSource> Effects();
// Tunes: loops without a seam, and records that play once.
std::vector<SoundSource> Tunes();

// Writes FOLDER/sounds/NAME.ogg for all of them. They are made again when any source of this folder has changed: that
// takes one core half a minute.
void MakeSounds(const std::string& folder);
