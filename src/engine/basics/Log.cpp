/*
 * Counts errors and passes lines to the current sink, or to standard error when there is none; one
 * mutex guards the sink and the writing to that stream.
 */
#include "engine/basics/Log.h"

#include <atomic>
#include <iostream>
#include <mutex>

namespace {

std::mutex guard;
std::atomic<int> errors = 0;

Log::Sink& CurrentSink() {
    static Log::Sink sink;
    return sink;
}

}  // namespace

void Log::Write(Level level, const std::string& line) {
    constexpr const char* names[] = {"info  ", "warn  ", "error "};
    if (level == Level::Error) ++errors;
    std::unique_lock lock(guard);
    // Works on a copy, so Replace may swap the sink while this one runs.
    if (const Sink sink = CurrentSink()) {
        lock.unlock();  // a sink may write lines itself
        sink(level, line);
    } else {
        std::cerr << names[static_cast<int>(level)] << line << '\n';
    }
}

int Log::Errors() { return errors; }

Log::Sink Log::Replace(Sink sink) {
    const std::lock_guard lock(guard);
    return std::exchange(CurrentSink(), std::move(sink));
}
