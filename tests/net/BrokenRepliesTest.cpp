// The whole game behind a line that spoils what the server says.
#include <climits>
#include <regex>

#include "base/construction/UIConstructionPanel.h"
#include "battle/BattleKind.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "requests/Packed.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Peer.h"
#include "tests/support/Player.h"

namespace {

// In the replies of the scripts that begin so, what fits the pattern is replaced.
struct Damage {
    // scripts is a prefix, so "sc_" reaches each script that begins with it and an empty one
    // reaches them all. pattern and replacement go to std::regex_replace, which changes each match
    // in a reply.
    const char *name, *scripts, *pattern, *replacement;
};

// Puts line between the game and the player's server. Both server addresses lead to line, whose
// relay fetches the true answer from server and may alter it before the game reads it.
class SpoiledLine : public PlayerTest {
protected:
    SpoiledLine() : PlayerTest({.advanced = true}) {
        Settings::Get().server_1 = Settings::Get().server_2 = line.Address();
        Preferences::SetInt("PRE_PVP_MENU_OPEN", 1);
    }
    // This runs before line and changes are destroyed, while the relay that uses them can still be
    // called by a request under way.
    ~SpoiledLine() override { Http::Finish(5); }

    // The relay holds copies of damage and of the compiled pattern, as it is called after this has
    // returned. With a prefix that no script has, such as "none", replies pass unchanged.
    void Spoil(const Damage& damage) {
        line.Relays(
            [this, damage, pattern = std::regex(damage.pattern)](const std::string& script, const std::string& asked) {
                const std::string reply = server.Answer(script, asked);
                if (!script.starts_with(damage.scripts)) return reply;
                const std::string spoiled = std::regex_replace(reply, pattern, damage.replacement);
                changes += spoiled != reply;
                return spoiled;
            });
    }

    // Counts the replies that really came out different, not those that were merely looked at.
    std::atomic<int> changes = 0;
    Peer line;
};

TEST_F(SpoiledLine, AShipWithoutPartsIsToldAndCanBeAskedForAgain) {
    Spoil({"", "sc_parts.php", "arr_parts", "other"});
    Begin();
    Do({"wait LoginScene 20", "tap btnAll", "tap btnStart", "tap btnEu", "tap btnOk",
        "see STRKEY#ERR#INTERNETCONNECT"});
    Spoil({"", "none", "", ""});
    Do({"tap okBtn", "wait GameScene 20"});
    // The second try asks for the parts again without another login.
    EXPECT_EQ(line.Asked("do_login.php").size(), 1u);
}

// None of them changes anything, so she can do without after a second login. What follows one of them follows its
// failure too.
TEST_F(SpoiledLine, ListsThatStayUnreadableDontKeepHerOut) {
    // Without its first character the JSON of these five can't be read. The login and the ship's
    // parts still come through whole.
    const std::regex broken("sc_(package_shop|event|sector_new|sub_home|parts_repair).php");
    line.Relays([this, broken](const std::string& script, const std::string& asked) {
        const std::string reply = server.Answer(script, asked);
        return std::regex_match(script, broken) ? reply.substr(1) : reply;
    });
    JoinAsGuest();
    // Messages may follow each other, so they are closed one by one. The limit of 20 ends the loop
    // even if one keeps coming back.
    for (int most = 20; most > 0 && PopupManager::instance()->IsShowPop() != 0; --most) Do({"back", "sleep 3"});
    EXPECT_EQ(Screens::Active(), "GameScene");
    EXPECT_EQ(line.Asked("do_login.php").size(), 2u);
    EXPECT_FALSE(line.Asked("sc_sector_new.php").empty());
}

// As it holds the spoils of a victory, it isn't given up, but it doesn't keep her out either.
TEST_F(SpoiledLine, AKeptResultWithoutAnAnswerStaysAndCostsOneLogin) {
    line.Relays([this](const std::string& script, const std::string& asked) {
        return script == "do_result_pvp.php" ? "" : server.Answer(script, asked);
    });
    JoinAsGuest();
    PublicFunc::instance()->SaveBattleResult(BattleKind::kPlayer, {{"is_win", 1}});
    Do({"screen ReLoginScene", "wait GameScene 20"});
    for (int i = 0; i < 2; ++i) Do({"sleep 3", "see STRKEY#ERR#INTERNETCONNECT", "tap BasePop//okBtn"});
    Do({"sleep 5"});
    EXPECT_EQ(Screens::Active(), "GameScene");
    // JoinAsGuest makes one login, ReLoginScene the next, and the missing answer costs the third.
    // The result is sent with the last two of them, which gives the two messages above.
    EXPECT_EQ(line.Asked("do_login.php").size(), 3u);
    EXPECT_EQ(line.Asked("do_result_pvp.php").size(), 2u);
    EXPECT_NE(Preferences::GetText("LAST_BATTLE_RESUILT"), "");
}

class SpoiledHome : public SpoiledLine, public testing::WithParamInterface<Damage> {};

TEST_P(SpoiledHome, CanStillBePlayed) {
    // The damage must be in place before she joins, because the lists are read during the login.
    Spoil(GetParam());
    JoinAsGuest();
    Do({"sleep 4"});
    for (int most = 5; most > 0 && PopupManager::instance()->IsShowPop() != 0; --most) Do({"back", "sleep 2"});
    GameManager::instance()->OpenConstruction(EConstructPage::none, EConstructTap::none);
    Do({"sleep 1", "tap btnRepair", "sleep 1"});
    // A pattern that fits nothing would let this test pass without any damage done.
    EXPECT_GT(changes, 0);
    EXPECT_GT(PartsManager::instance()->myShip->listParts.Count(), 10);
}

// "$012147483647" is the group $01 followed by 2147483647. With "$1" the next digit would be taken
// into the group's number. So "level":3 becomes "level":2147483647, the largest int, while counts
// and times get the largest 64-bit number. EmptyEntries puts a null before the first record of a
// list.
const Damage kDamages[] = {
    {"EmptyEntries", "sc_", R"(":\[\{)", R"(":[null,{)"},
    {"Tier", "sc_sub_home", R"("my_tier":\d+)", R"("my_tier":99)"},
    {"Levels", "sc_parts.php", R"(("kind_parts":50\d,"level":)\d+)", "$012147483647"},
    {"CentreLevel", "sc_parts.php", R"(("kind_parts":1,"level":)\d+)", "$012147483647"},
    {"Cells", "sc_", R"("x":2,"y":-?\d+)", R"("x":2147483647,"y":-2147483648)"},
    {"Counts", "sc_", R"(("\w*_num(_40\d)?":)\d+)", "$019223372036854775807"},
    {"Times", "sc_", R"(("dt_\w+":)-?\d+)", "$019223372036854775807"},
};
INSTANTIATE_TEST_SUITE_P(, SpoiledHome, testing::ValuesIn(kDamages), [](const auto& test) { return test.param.name; });

TEST(Limits, HoldInPackedRecordsAndTablesAndLeaveIdsAndSlotsAlone) {
    // The fields are split at "_" and go to the members in the order given. The limits are applied
    // while reading: the level falls to 999 and -5 rises to 0, but the id keeps its value.
    const auto parts =
        Packed::Records<Parts>("2147483647_2147483647_-5", &Parts::id_parts, &Parts::level, &Parts::durability);
    EXPECT_EQ(std::tuple(parts[0]->id_parts, parts[0]->level, parts[0]->durability), std::tuple(INT_MAX, 999, 0));

    StaticTables tables;
    // The fourth field is the population, which is cut to 10,000. The row is still found by its id
    // 501.
    ASSERT_TRUE(tables.GetLutData("1_501_gun_2147483647_1_text", StaticTables::e_lut_parts));
    EXPECT_EQ(tables.GetLUTParts(501)->population_parts, 10'000);

    LUTMissile beam{.chain_count = INT_MAX};
    Limits::Apply(beam);
    EXPECT_LT(beam.chain_count, 1'000);

    // "가" takes three bytes in UTF-8, so 2,000 bytes hold 666 of them (1,998 bytes) and a part of
    // the next. The cut has to fall between two characters, or the text would end in a broken one.
    DefaultMsg refusal;
    for (int i = 0; i < 1'000'000; ++i) refusal.msg += "가";
    Limits::Apply(refusal);
    EXPECT_LE(refusal.msg.size(), 2'000u);
    EXPECT_TRUE(refusal.msg.ends_with("가"));

    ReqPartsOutput crowd;
    crowd.arr_parts.resize(20'000, Make<Parts>());
    Limits::Apply(crowd);
    EXPECT_EQ(crowd.arr_parts.Count(), 1'000);
    std::string packed;
    for (int i = 0; i < 20'000; ++i) packed += "@1";
    EXPECT_EQ(Packed::Records<Parts>(packed.substr(1), &Parts::id_parts).Count(), 1'000);

    ReqPartsOutput reply;
    FromJson(R"({"arr_parts":[null,{"arr_my_item":[null,{"id_item":4,"id_lut_item":2147483647}]},null]})", reply);
    Limits::Apply(reply);
    // Both nulls around the part are dropped, so it moves to index 0. In arr_my_item the null
    // stays, because the place in that list is the slot, and the item is still at index 1.
    ASSERT_EQ(reply.arr_parts.Count(), 1);
    EXPECT_EQ(reply.arr_parts[0]->arr_my_item[1]->id_item, 4);
    EXPECT_LT(reply.arr_parts[0]->arr_my_item[1]->id_lut_item, INT_MAX);  // A row has a next one.
}

}  // namespace
