// A player in front of the whole game: real screens, a real server, taps as in tours.
//
//     TEST_F(PlayerTest, TheMusicStops) {
//         JoinAsGuest();
//         Do({"tap btnOption", "tap btnMusic"});
//         ...
#pragma once

#include "boot/OpeningManager.h"
#include "engine/app/Http.h"
#include "engine/app/Tour.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "server/GameServer.h"
#include "shared/Settings.h"
#include "tests/engine/World.h"
#include "tests/support/TestServer.h"

class PlayerTest : public WorldTest {
protected:
    explicit PlayerTest(const GameServer::Options& options = {}) : server(options) {
        Settings::Get().server_1 = Settings::Get().server_2 = server.Address();
        ForgetAll();
    }
    ~PlayerTest() override { Http::Finish(5); }

    static void Begin() { Screens::Load("BootScene"); }
    static void JoinAsGuest() {
        Begin();
        Do({"wait LoginScene 20", "tap btnAll", "tap btnStart", "tap btnEu", "tap btnOk", "wait GameScene 20"});
    }
    static void ComeBack() {
        Begin();
        Do({"wait LoginScene 20", "wait GameScene 20"});
    }
    // As on a new device, once the opening is over.
    static void ForgetAll() {
        Preferences::Forget();
        for (const std::string& file : Documents::List()) Documents::Delete(file);
        Preferences::SetInt(OpeningManager::kSeenPreference, 1);
    }
    static int Account() { return WWWServer::instance()->id_user; }

    TestServer server;
};
