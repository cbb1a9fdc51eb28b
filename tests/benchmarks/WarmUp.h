// The first frames read pictures and compile shaders, which takes up to a second and is no part of a frame's cost.
#pragma once

#include <GLES3/gl3.h>

#include "engine/app/App.h"

inline void WarmUp() {
    for (int i = 0; i < 15; ++i) App::Frame();
    if (App::HasWindow()) glFinish();
}
