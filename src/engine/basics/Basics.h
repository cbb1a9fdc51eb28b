// The precompiled header of what runs without a screen: the standard library and the basics that everybody uses.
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
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/basics/Clock.h"
#include "engine/basics/Fields.h"
#include "engine/basics/Format.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
