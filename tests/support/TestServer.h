// The local server as tests have it: started, seeded, and obeying the step "server" of tours. It gets the requests
// in lockstep, so that they meet the same luck however busy the machine is.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/Tour.h"
#include "server/Captain.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"

class TestServer : public GameServer {
public:
    explicit TestServer(const Options& options = {}) : GameServer(options) {
        EXPECT_TRUE(Start());
        Seed(1);
        Tour::SetLockstep(true);
        Tour::Add("server", [this](const std::string& wish) {
            Obey(wish);
            if (Stalls()) Tour::SetLockstep(false);
        });
    }
    // Lockstep ends here, since the game has to go on while it waits.
    void Stall(const std::string& script, double seconds) {
        Tour::SetLockstep(false);
        GameServer::Stall(script, seconds);
    }
    // The game shows what the server keeps.
    void ExpectStocks(const NxBasic& shown) {
        Arrange([&](const Captain& captain) {
            EXPECT_EQ(shown.food_num, captain.stocks.food);
            EXPECT_EQ(shown.iron_num, captain.stocks.iron);
            EXPECT_EQ(shown.core_num, captain.stocks.core);
            EXPECT_EQ(shown.uranium_num, captain.stocks.uranium);
        });
    }
    void ExpectItems(const List<Shared<MyItem>>& shown) {
        std::map<int, int> tooMany;
        for (const Shared<MyItem>& item : shown) tooMany[item->id_lut_item] += item->item_num;
        Arrange([&](const Captain& captain) {
            for (const MyItem& item : captain.items) tooMany[item.id_lut_item] -= item.item_num;
        });
        for (const auto& [kind, count] : tooMany) EXPECT_EQ(count, 0) << "too many of item " << kind;
    }
    ~TestServer() {
        EXPECT_EQ(MissingFields(), 0) << "the log names what the game didn't send";
        Tour::Add("server", {});
        Tour::SetLockstep(false);
    }
};
