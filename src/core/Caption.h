// "Reward :", the way in which the player's language writes a caption before what it names.
#pragma once

#include "engine/basics/Format.h"
#include "resources/ResManager.h"

inline std::string Caption(const std::string& key) { return Format(Localized("STRKEY#CAPTION"), Localized(key)); }
