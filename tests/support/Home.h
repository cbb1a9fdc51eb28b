// The home screen of a large ship, with the game's own server behind it.
#pragma once

#include "engine/objects/Screens.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "tests/support/Game.h"

class HomeTest : public GameTest {
protected:
    explicit HomeTest(const GameServer::Options& options = {.advanced = true}) : GameTest(options) {
        // A damaged battle result of the last run must not keep the player from her ship.
        Preferences::SetInt("LAST_BATTLE_RESUILT_TYPE", 77);
        Preferences::SetText("LAST_BATTLE_RESUILT", "nonsense");
        Preferences::SetInt("PRE_PVP_MENU_OPEN", 1);
        Preferences::SetInt("PRE_OPEN_REVIEW_POP", 1);
        Play();
        Screens::Load("GameScene");
        Settle(120);
        game = GameManager::instance();
        popups = PopupManager::instance();
        for (int most = 20; most > 0 && (popups->IsShowPop() != 0 || game->modalPopScrollView->IsOpenModalPopObject());
             --most)
            Back();
    }
    // Every frame waits for its replies, so that what happens in them does not depend on how busy the machine is.
    void Settle(int frames = 60) {
        Arrive();
        for (int i = 0; i < frames; ++i) {
            Http::WaitForAll(10);
            App::Frame();
        }
        Arrive();
    }
    // Steps of a tour, with time after each for its replies and clips.
    void DoAndSettle(std::initializer_list<std::string> steps, int frames) {
        for (const std::string& step : steps) {
            Do({step});
            Settle(frames);
        }
    }
    void Back() {
        Input::FeedKey("Escape");
        Settle();
    }
    void ClosePopups() {
        WaitFor("the last popup to close", [this] {
            if (popups->IsShowPop() != 0) Back();
            return popups->IsShowPop() == 0;
        });
    }
    Ref<GameManager> game;
    Ref<PopupManager> popups;
};
