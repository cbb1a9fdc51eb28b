// Packs drawings into one file and writes the list by which the game finds them.
#pragma once

#include "Drawing.h"

void WriteAtlas(const std::vector<Drawing>& drawings, const std::string& folder);
