// What the tunes are played on.
#pragma once

#include <string>

#include "sound/Synth.h"

// Its layers are tuned to the note. One without a length sounds as long as the note is held.
const Layers& Instrument(const std::string& name);
