// Work that goes on when the player puts the game in the background or closes it, such as an order on its way to the
// server. Frames pass unseen as long as one of these lives; a closed game waits a few seconds for them
// (App::FinishTasks).
#pragma once

class BackgroundTask {
public:
    BackgroundTask() { ++running; }
    BackgroundTask(const BackgroundTask&) = delete;
    ~BackgroundTask() { --running; }

    static bool AnyRuns() { return running > 0; }

private:
    inline static int running = 0;
};
