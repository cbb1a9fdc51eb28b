// A world of its own for each test, without a window.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/basics/Log.h"
#include "tests/Environment.h"

class WorldTest : public testing::Test {
protected:
    WorldTest() {
        App::Close();  // tests without a world of their own leave objects behind
        App::Open({.headless = true});
        before = Log::Replace([this](Log::Level level, const std::string& line) {
            logged.push_back(line);
            before(level, line);
        });
    }
    ~WorldTest() override {
        App::Close();
        Log::Replace(before);
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) App::Frame();
    }
    std::vector<std::string> logged;

private:
    Log::Sink before;
};
