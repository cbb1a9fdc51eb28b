// The local server as tests have it: started, seeded, and obeying the step "server" of tours.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/Tour.h"
#include "server/GameServer.h"

class TestServer : public GameServer {
public:
    explicit TestServer(const Options& options = {}) : GameServer(options) {
        EXPECT_TRUE(Start());
        Seed(1);
        Tour::Add("server", [this](const std::string& wish) { Obey(wish); });
    }
    ~TestServer() { Tour::Add("server", {}); }
};
