// The precompiled header: the standard library and what every part of the game uses of the engine.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Canvas.h"
#include "engine/ClipPlayer.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Templates.h"
#include "engine/Widgets.h"
