// Work that goes on when the player puts the game in the background or closes it, such as an order on its way to the
// server. Frames pass unseen as long as one of these lives; a closed game waits some seconds for the next to end
// (App::FinishTasks).
#pragma once

#include <chrono>

class BackgroundTask {
public:
    BackgroundTask() { ++running; }
    BackgroundTask(const BackgroundTask&) = delete;
    ~BackgroundTask() {
        --running;
        lastEnd = std::chrono::steady_clock::now();
    }

    static bool AnyRuns() { return running > 0; }
    static std::chrono::steady_clock::time_point LastEnd() { return lastEnd; }

private:
    inline static int running = 0;
    inline static std::chrono::steady_clock::time_point lastEnd;
};
