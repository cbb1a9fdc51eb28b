// Templates by their path. They all come with the game; a downloaded bundle is only kept.
#pragma once

#include <string>

#include "engine/basics/Ref.h"
#include "engine/basics/Routine.h"

class Object;

class AssetBundleResManager {
public:
    inline static std::string bundle;  // the bytes of the last download

    // Nothing calls these at present.

    // The pattern, to be copied; none where the path names no template.
    static Ref<Object> Load(const std::string& path);
    // Downloads the bundle that the settings name.
    static Routine AssetBundleLoad();
};
