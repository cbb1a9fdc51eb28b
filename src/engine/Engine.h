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

#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/basics/Log.h"
#include "engine/objects/Object.h"
#include "engine/storage/Json.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
