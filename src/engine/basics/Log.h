// Lines for whoever looks into a fault: Log::Warn("no clip named ", name). They go to the standard error stream; a
// test may take them instead. Session keys, tokens, account ids and mail addresses never belong into a line.
#pragma once

#include <functional>

#include "engine/basics/Format.h"

class Log {
public:
    enum class Level { Info, Warn, Error };
    using Sink = std::function<void(Level level, const std::string& line)>;

    template <class... Parts>
    static void Info(const Parts&... parts) {
        Write(Level::Info, Concat(parts...));
    }
    template <class... Parts>
    static void Warn(const Parts&... parts) {
        Write(Level::Warn, Concat(parts...));
    }
    template <class... Parts>
    static void Error(const Parts&... parts) {
        Write(Level::Error, Concat(parts...));
    }

    // May be called from any thread.
    static void Write(Level level, const std::string& line);
    // How many errors were written so far.
    static int Errors();
    // Sends all lines elsewhere and returns the sink until now; an empty one stands for the standard error stream.
    static Sink Replace(Sink sink);
};
