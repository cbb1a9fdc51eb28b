// A world of its own for each test, without a window. Its time passes with its frames, and its chance is seeded.
#pragma once

#include <mutex>

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/app/Tour.h"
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
    std::vector<std::string> logged;

private:
    std::mutex guard;
    Log::Sink before;
};
