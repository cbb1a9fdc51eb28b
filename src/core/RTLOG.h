// The game's own notes for its developers: RTLOG::CLOGN("bought ", id). The optimized build, which players run, writes
// none of them. A fault that a player should be able to report goes to the engine's Log.
#pragma once

#include "engine/basics/Log.h"

class RTLOG {
public:
#ifdef NDEBUG
    static constexpr bool kWrites = false;
#else
    static constexpr bool kWrites = true;
#endif

    // What happens.
    static void CLOGN(const auto&... parts) {
        if constexpr (kWrites) Log::Info(parts...);
    }
    // What went wrong, while the game goes on.
    static void CLOGE(const auto&... parts) {
        if constexpr (kWrites) Log::Warn(parts...);
    }
    // What a developer has to mend. It fails a tour.
    static void EDITORERRORLOG(const auto&... parts) {
        if constexpr (kWrites) Log::Error(parts...);
    }
};
