/*
 * Works the panel for testers on the home screen: quests and their progress, buffs of the ship,
 * guilds and forced battles. Values are typed or chosen in its fields and sent with its buttons,
 * and the results are read from the client, from the count of calls or from the captain on the
 * server. Quest changes are sent only while server_3 equals the current server, so those tests set
 * it first. The flag for super users has to be set before the home screen is built.
 */
#include "battle/BattleManager.h"
#include "battle/screens/UIBattleResult.h"
#include "server/rules/Guilds.h"
#include "server/rules/Rivals.h"
#include "server/rules/Story.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "tests/support/Home.h"
#include "tools/CheatSliderInput.h"
#include "tools/SuperUserManager.h"

namespace {

// A base class, since the game screen reads the flag when it is built.
struct AsSuperUser {
    AsSuperUser() { PublicVar::bSuperUser = true; }
};

// Bases are built in the order they are named, so AsSuperUser must stay before HomeTest.
class QaPanel : public AsSuperUser, public HomeTest {
protected:
    QaPanel() {
        Do({"tap btnCheat", "tap btnShowQuest"});
        Settle(5);
    }
    // Arrive comes last, so that calls and replies caused by the tap can be checked right after
    // it.
    void Enter(InputField& input, const std::string& text, const std::string& button) {
        input.Set(text);
        Do({"tap " + button});
        Arrive();
    }
    // Set before the body of the constructor opens the panel, hence the search among hidden
    // objects too.
    Ref<SuperUserManager> panel = Object::FindAnyOf<SuperUserManager>(Hidden::Include);
};

TEST_F(HomeTest, APlayerSeesNothingOfTheQaPanel) {
    EXPECT_TRUE(Object::FindAnyOf<SuperUserManager>(Hidden::Include)->object->GetAllInChildren<Graphic>().empty());
}

TEST_F(QaPanel, ProgressIsSentOnlyAsANumberAndOnlyToTheQaServer) {
    const int quest = std::stoi(panel->dropdown->options[static_cast<size_t>(panel->GetValue())]);
    // A valid number, but server_3 isn't the current server yet, so nothing may be sent. After the
    // next line it is the input that is at fault.
    Enter(*panel->inputfield, "1", "btnChangeProgress");
    www->server_3 = www->cur_server;
    Enter(*panel->inputfield, "", "btnChangeProgress");
    Enter(*panel->inputfield, "12a", "btnChangeProgress");
    Do({"tap btnChangeQuest"});  // the one in progress
    Arrive();
    // One count for all four attempts above.
    EXPECT_EQ(server.Calls("support_set.php"), 0);

    Enter(*panel->inputfield, "1", "btnChangeProgress");
    Do({"wait ReLoginScene"});
    // Read on the server, since the client has logged in again by now.
    server.Arrange([&](Captain& captain) { EXPECT_EQ(MissionOf(captain, quest)->goals[0].value, 1); });
}

TEST_F(QaPanel, AnotherQuestBecomesTheOneInProgress) {
    www->server_3 = www->cur_server;
    panel->dropdown->Choose(2);
    const int quest = std::stoi(panel->dropdown->options[2]);
    Do({"tap btnChangeQuest", "wait ReLoginScene", "wait GameScene 20"});
    int running = 0;
    // The callback writes to a local variable, so Arrive has to run before it is read and before
    // the test ends.
    www->GetSupportWQ([&](GetSupportOutput& reply) { running = reply.wq_id; });
    Arrive();
    EXPECT_EQ(running, quest);
}

TEST_F(QaPanel, ASliderAndItsInputSetTheBuffOfTheShip) {
    Do({"tap btnFunc13"});
    CheatSliderInput& hull = *panel->mebuff[0];
    const ShipData& ship = *PartsManager::instance()->myShip;
    // The input is in percent: 50 becomes 0.5, 9999 is held at 500% and "nan" counts as 0. Below,
    // the slider at 0.25 writes 25 back into the input.
    for (const auto& [typed, buff] : {std::pair{"50", 0.5f}, {"9999", 5.0f}, {"nan", 0.0f}}) {
        hull.input->Set(typed);
        EXPECT_FLOAT_EQ(ship.fRaidBuffHP, buff) << typed;
    }
    hull.slider->Set(0.25f);
    EXPECT_EQ(hull.input->text, "25");
    EXPECT_FLOAT_EQ(ship.fRaidBuffHP, 0.25f);
}

TEST_F(QaPanel, TheGuildButtonsSearchAndDissolve) {
    server.Arrange([](Captain& captain) { FoundGuild(captain, "Herons"); });
    // The guild was founded behind the client's back, so the client has to ask for its state
    // again.
    www->ReqSubHome(IfAlive(game.Get(), &GameManager::ReceivedSubHome));
    Arrive();
    ASSERT_TRUE(GuildManager::instance()->IsHaveGuild());
    Enter(*panel->inputGuildName, "a", "btnFunc11");
    DoAndSettle({"tap btnFunc10", "tap btnFunc8", "tap btnFunc12", "tap btnFunc9"}, 5);
    // Two of the calls made by the five buttons ask for the list of guilds. The end of the guild
    // is then checked on both sides.
    EXPECT_EQ(server.Calls("sc_guild_list.php"), 2);
    EXPECT_FALSE(GuildManager::instance()->IsHaveGuild());
    server.Arrange([](Captain& captain) { EXPECT_EQ(captain.guild.id, 0); });
}

TEST_F(QaPanel, AnyPlayerCanBeAttackedAndBeatenByForce) {
    // Text that is no player's number must be stopped in the client, before any request for a
    // battle.
    Enter(*panel->inputUserId, "nobody", "btnForcedBattle");
    EXPECT_EQ(server.Calls("sc_object_pvp_revenge.php"), 0);
    Enter(*panel->inputUserId, Concat(Rivals::Near(700, 10).id), "btnForcedBattle");
    // The panel is opened again for the battle, where the win is forced without waiting for the
    // fight.
    Do({"tap btnCheat", "wait btnPause 20", "tap btnsupermode", "tap btnForcedWin", "wait uiBattleResult"});
    EXPECT_TRUE(BattleManager::instance()->bWin);
}

}  // namespace
