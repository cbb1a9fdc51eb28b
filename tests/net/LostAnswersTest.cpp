// One answer gets lost on the way, whichever it is. She reads of it and taps OK, and then the screen reads as it does
// when none was lost.
#include <regex>

#include "engine/basics/Split.h"
#include "popups/PopupManager.h"
#include "tests/Environment.h"
#include "tests/game/Beginnings.h"
#include "tests/support/Home.h"
#include "tests/support/Player.h"

namespace {

// These helpers build steps for Do, separated by commas. The comma at the end lets a page add its
// own steps, and Walk skips the empty piece if none follow.
std::string Menu(const char* button) { return Concat("tap m_btn_menu, sleep 0.5, tap ", button, ", sleep 1, "); }
std::string Market(int tab) {
    return Concat("tap m_btn_blackmarket, sleep 1, tap btnBlack, sleep 0.3, tap btnsRadioTap ", tab, ", ");
}
std::string Board(int menu) {
    return Concat("tap m_btn_blackmarket, sleep 1, tap btnBlack, sleep 0.3, tap btnsMenuRadio ", menu, ", ");
}
std::string Logbook(int tab) { return Concat("tap btnLogBook, sleep 1.5, tap btnsRadioTap ", tab, ", "); }
std::string Ranking(int tab) {
    return Concat("tap btnRangking, sleep 1, listen, tap Rangking//btnsRadioTap ", tab, ", sleep 0.5, ");
}
std::string Guild(int tab) { return Concat(Menu("m_btn_guild"), "tap btnsRadioTap ", tab, ", sleep 0.5, "); }
// It ends without a comma, unlike the others, so whatever is added to it has to begin with one.
std::string Target(const char* kind) {
    return Concat("tap m_btn_adventure, sleep 2, approach ", kind, ", touch 640 360, sleep 2");
}

// Visit has already logged her in before Walk loses an answer. Going through ReLoginScene asks the
// login's questions once more, this time where one of them can get lost.
const std::string kLogin = "screen ReLoginScene, sleep 1.5, wait GameScene 20, sleep 3, ";

// scripts are names without ".php", separated by spaces, and each of them costs one more Visit.
// prepare may stay null if the page needs nothing special on the server.
struct Page {
    const char* name;
    std::string way;      // from home
    std::string scripts;  // what is asked on that way
    void (*prepare)(Captain& captain) = nullptr;
};

// The order within a way matters: "server do=attack" stands before the login or the logbook that
// has to find the attack. A script that its way doesn't ask for makes the test fail, because then
// no message appears.
const Page kPages[] = {
    {"Home", kLogin + "home",
     "do_login sc_parts sc_basic sc_formation_new sc_home sc_parts_repair sc_package_shop sc_sub_home sc_event "
     "sc_sector_new"},
    {"Settings", "tap btnOption, sleep 1, tap btnAlarm", "do_update_push"},
    {"Attacked", "server do=attack, " + kLogin, "sc_battle_check"},
    {"AlarmHeard", "server do=attack, " + kLogin + "while AttackedAlarmPop tap AttackedAlarmPop//okBtn",
     "do_read_battle_noti"},
    {"Interceptors", Menu("m_btn_itct"), "do_check_black_box_complete_notice sc_itct_construct"},
    {"Workbench", Menu("m_btn_inventory") + "tap arrBtnPage 2, tap arrBtnTap 2", "sc_equip_create"},
    {"Editor",
     Menu("m_btn_cargo") +
         "listen, tap FormationSide//btnArrow, sleep 0.5, tap arr_btnformation 2, tap PopupParent//btnOk, sleep 0.5, "
         "tap arr_btnformation 2, tap btnEdit, sleep 1, tap btnRemoveAll, tap scrollRect//scrollItem, "
         "times 40 if scrollRect//scrollItem tap scrollRect//scrollItem, tap subUICargoLayout/btnSave, "
         "tap BasePopSelect//btnOk",
     "do_parts_redesign_ses_check do_formation_save"},
    {"Blueprints", Market(2), "sc_bp_shop"},
    {"Resources", Market(4) + "tap scrollviewItemBlackRes", "sc_res_shop do_ses_check"},
    {"Special", Market(6), "sc_shop_special"},
    {"Rumours", Board(2) + "tap scrollViewItemRumor", "sc_rumor do_check_notice_rumor"},
    {"Wanted", Board(3), "sc_arrest_list"},
    {"Legends", Market(1) + "market legends", "sc_league_ship"},
    {"Collector", "market collector", "sc_shop_collector"},
    {"Numbers", "market numbers", "sc_pick_game"},
    {"Missions", Logbook(1), "sc_black_box do_check_notice_black_box"},
    {"Battles", "server do=attack, " + Logbook(2) + "tap btnGotoShip, sleep 2.5",
     "sc_battle_log do_check_notice_battle_log sc_battle_log_ship"},
    {"Mail", Logbook(3), "sc_mail_box do_check_notice_mail"},
    {"Universe", "tap m_btn_adventure, sleep 2, tap btnUniverse, sleep 1.2, tap sector//btnSector 3, sleep 1",
     "sc_sector_refresh_quest sc_universe"},
    {"Ship", Target("ship"), "sc_object_npc"},
    {"Attack", Target("ship") + ", tap btnShort1, wait BattleScene 10", "do_npc"},
    {"Revenge", "server do=attack, " + Logbook(2) + "tap btnRevenge, wait BattleScene 10", "do_pvp_revenge"},
    {"Monster", Target("monster"), "sc_object_monster"},
    {"Player", Target("player"), "sc_object_pvp"},
    {"Dummy", Target("legend"), "sc_object_pvp_dummy"},
    {"Colony", Target("mycolony") + ", while LogbookNoticePop tap LogbookNoticePop//btnBg", "sc_object_colony",
     beginnings::HoldColonies},
    {"Colonies", "tap btnColony", "sc_my_colony", beginnings::HoldColonies},
    {"Captains", Ranking(1), "sc_rank"},
    {"Guilds", Ranking(3) + "tap scrollItem//btnVisit 2", "sc_rank_guild sc_guild"},
    {"Legendary", Ranking(4), "sc_legendary_ship"},
    {"GuildSearch", Menu("m_btn_guild") + "tap objDepth/btnJoin", "sc_guild_list"},
    {"GuildName",
     Menu("m_btn_guild") + "tap objDepth/btnCreate, tap inputGuildName, type Lantern, key Return, sleep 0.5, "
                           "tap subuiCreation/btnCreate",
     "do_check_info"},
    {"GuildCard", Guild(1), "sc_guild_my_list", beginnings::LeadAGuild},
    {"GuildFeed", Guild(3), "sc_guild_my_list", beginnings::LeadAGuild},
    {"GuildMembers", Guild(4), "sc_guild_my_list", beginnings::LeadAGuild},
    {"Raid", Guild(2) + "tap btnFunc, sleep 2, tap btnAttack, sleep 3, wait BattleScene 10",
     "sc_raid sc_raid_monster do_raid_monster_battle_check do_raid_monster", beginnings::JoinARaid},
    {"RaidMember", "pass 2000, " + Guild(2) + "tap objScrollBattlePerson 1", "sc_raid_monster_battle_detail",
     beginnings::JoinARaid},
};

class LostAnswers : public testing::WithParamInterface<Page>, public PlayerTest {
protected:
    // The parameter is set before the fixture is made, so GetParam() can be read here already.
    LostAnswers() : PlayerTest({.advanced = true}) {
        Preferences::SetInt("PRE_PVP_MENU_OPEN", 1);
        Preferences::SetInt("OPENMODALPOP", 0);  // The missions lie over some of what is tapped.
        JoinAsGuest();
        Do({"sleep 3", "home"});
        // The copy is taken after prepare has changed the captain, so beginning includes the
        // guild, the raid or the colonies that a page needs.
        if (GetParam().prepare) server.Arrange(GetParam().prepare);
        server.Arrange([this](Captain& captain) { beginning = captain; });
    }
    // Goes the way step by step and answers the message wherever it appears. With lost empty there
    // must be no message at all, otherwise exactly one.
    void Walk(const std::string& way, const std::string& lost = {}) {
        int messages = 0;
        if (!lost.empty()) server.AnswerStatus(lost + ".php", 502);
        for (const std::string& step : Split(way, ',', Pieces::Filled)) {
            Do({step, "sleep 0.2"});
            if (!Tour::Shows("BasePop")) continue;
            ++messages;
            // The server has to behave again before OK is tapped, since OK repeats the question.
            // Otherwise the answer would be lost again and a second message would be counted.
            server.Behave();
            Do({"see STRKEY#ERR#INTERNETCONNECT", "tap BasePop//okBtn", "sleep 0.5"});
        }
        EXPECT_EQ(messages, lost.empty() ? 0 : 1) << lost;
    }
    // Starts the game anew and returns the texts on the screen at the end of the way. Two visits
    // can be compared only if they begin alike, so the statics, the clock, both random seeds and
    // the captain are set back before she logs in.
    std::vector<std::string> Visit(const std::string& lost = {}) {
        App::Close();
        ResetGameStatics();
        App::Open({.headless = true});
        HoldTime(true);
        Random::Seed(1);
        server.Seed(1);
        // Takes back what an earlier visit has changed on the server, such as mail read or a
        // formation saved.
        server.Arrange([this](Captain& captain) { captain = beginning; });
        ComeBack();
        Do({"sleep 3", "home", "sleep 0.5"});
        Walk(GetParam().way, lost);
        Do({"sleep 1"});
        std::vector<std::string> texts = Tour::Look().texts;
        // A lost answer takes time, so the durations on the screen differ between visits.
        // "1:02:03" becomes "time", and "2h 5min left" becomes "timeleft", as the space after a
        // unit goes with it.
        for (std::string& text : texts)
            text = std::regex_replace(text, std::regex(R"(\d+(:\d\d)+|(\d+(d|h|min|s) ?)+)"), "time");
        return texts;
    }
    Captain beginning;
};

// The visit without a loss sets the measure for the others. Home names ten scripts and so makes
// eleven visits, each with a restart.
TEST_P(LostAnswers, ChangeNothing) {
    const std::vector<std::string> whole = Visit();
    for (const std::string& script : Split(GetParam().scripts, ' ', Pieces::Filled))
        EXPECT_EQ(Visit(script), whole) << script;
}
// The empty first argument leaves out the prefix, so a page's name alone tells the tests apart.
// GoogleTest needs these names to be unique and made of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(, LostAnswers, testing::ValuesIn(kPages), [](const auto& page) { return page.param.name; });

// Neither "Sold out" nor "There is nothing here", and no price of 0.
TEST_F(HomeTest, AListThatWasRefusedIsSaidToBeMissing) {
    const std::pair<const char*, std::string> cases[] = {
        {"sc_shop_special.php", "tap m_btn_blackmarket, sleep 1, tap btnBlack"},  // It opens first.
        {"sc_rumor.php", Board(2)},
        {"sc_arrest_list.php", Board(3)},
        {"sc_mail_box.php", Logbook(3)},
        {"sc_guild_list.php", Menu("m_btn_guild") + "tap objDepth/btnJoin"},
        {"sc_equip_create.php", Menu("m_btn_inventory") + "tap arrBtnPage 2, tap arrBtnTap 2"}};
    for (const auto& [script, way] : cases) {
        // Here the server answers, but with a refusal. After OK the list still isn't there, and
        // the screen has to say so instead of looking empty.
        server.Refuse(script, 31);
        for (const std::string& step : Split(way, ',', Pieces::Filled)) Do({step});
        Do({"sleep 0.5", "tap BasePop//okBtn", "sleep 0.5"});
        // Do throws if the text isn't seen. Caught here, that names the script and lets the
        // remaining cases run.
        EXPECT_NO_THROW(Do({"see STRKEY#RANKING#FAILED"})) << script;
        // The refusal must end before the way home and the next case, which would meet it too.
        server.Behave();
        Do({"home"});
    }
}

}  // namespace
