// The finished sound as a file.
#pragma once

#include <filesystem>

#include "sound/Samples.h"

// The quality is that of Vorbis, from 0 to 1.
void WriteOgg(const std::filesystem::path& file, const Channels& sound, float quality);
