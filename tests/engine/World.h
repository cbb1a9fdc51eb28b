// A world of its own for each test, without a window. Its time passes with its frames, and its chance is seeded.
#pragma once

#include <mutex>

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/app/Http.h"
#include "engine/app/Tour.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Log.h"
#include "engine/basics/Random.h"
#include "engine/basics/SteadyTime.h"
#include "tests/Environment.h"

class WorldTest : public testing::Test {
protected:
    WorldTest() {
        App::Close();  // tests without a world of their own leave objects behind
        App::Open({.headless = true});
        HoldTime(true);
        Random::Seed(1);
        before = Log::Replace([this](Log::Level level, const std::string& line) {
            {
                const std::lock_guard lock(guard);  // The server logs from its own thread.
                logged.push_back(line);
            }
            before(level, line);
        });
    }
    ~WorldTest() override {
        App::Close();
        HoldTime(false);
        Log::Replace(before);
    }
    // Steps of a tour (engine/app/Tour.h); one that fails ends the test.
    static void Do(std::initializer_list<std::string> steps) {
        for (const std::string& step : steps) Tour::Step(step);
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) App::Frame();
    }
    static constexpr double kFrame = 1.0 / 30, kPatience = 60;  // seconds
    // Frames pass until something has happened, each after the replies to what was sent before. A game that never gets
    // there ends only this test, which says for what it waited.
    static void WaitFor(const std::string& what, const std::function<bool()>& happened, double frame = kFrame,
                        double patience = kPatience) {
        constexpr double kReplyPatience = 10;
        for (double end = Clock::Running() + patience; !happened(); App::Frame(frame)) {
            if (Clock::Running() > end) throw std::runtime_error("waited in vain for " + what);
            if (Http::Pending() > 0 && !Http::WaitForAll(kReplyPatience)) end -= kReplyPatience;
        }
    }
    std::vector<std::string> logged;

private:
    std::mutex guard;
    Log::Sink before;
};
