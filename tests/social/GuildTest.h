// The home screen of a captain whose guild the test chooses.
#pragma once

#include "server/rules/Guilds.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"
#include "tests/support/Home.h"

class GuildTest : public HomeTest {
protected:
    void Play(std::initializer_list<std::string> steps) { DoAndSettle(steps, 10); }
    // She joins an invented guild on the server, and the game hears of it as it does at home.
    void Join(const std::function<void(Captain&)>& change = {}) {
        server.Arrange([&](Captain& captain) {
            JoinGuild(captain, OtherGuilds().back());
            if (change) change(captain);
        });
        HearFromHome();
    }
    void HearFromHome() {
        www->ReqSubHome(IfAlive(game.Get(), &GameManager::ReceivedSubHome));
        Settle(5);
    }
    void Open(EGuildUIPage page) {
        game->OpenGuild(page);
        Settle(30);
    }
    void CloseMessage() {
        EXPECT_NE(popups->IsShowPop(), 0);
        popups->OnBackPopUp();
        Settle(20);
    }
    Guild OnServer() {
        Guild copy;
        server.Arrange([&](Captain& captain) { copy = captain.guild; });
        return copy;
    }

    Ref<GuildManager> guild = GuildManager::instance();
    Ref<UIGuild> screen = game->uiGuild;
};
