/*
 * Takes a captain through sales, festivals, world quests and daily errands by letting time pass on
 * the server and logging in again, then reads what the game's scripts reply. ComeBackAt takes
 * absolute ages in seconds, and the tests give them in rising order. Between sessions Obey and
 * Arrange change the captain, and Held looks at her missions without asking a script.
 */
#include <set>

#include "server/rules/Story.h"
#include "server/tables/StoryKinds.h"
#include "shared/Rules.h"
#include "tests/server/Caller.h"

namespace {

constexpr int kDay = 86'400, kHour = 3600;

class Occasions : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        Login();
    }
    // Starts a session at that age of the captain.
    JsonValue ComeBackAt(int age) {
        // Only the difference passes: coming from 3,600 to 90,000 lets 86,400 seconds go by, while
        // `passed` takes the new age.
        server.Pass(age - std::exchange(passed, age));
        Login();
        return Do("sc_basic.php")["arr_basic"];
    }
    bool Announced(const std::string& key) {
        return Do("sc_sub_home.php")["ret_server_modal"].AsText().find(key) != std::string::npos;
    }
    int MarkedSector() { return Do("sc_universe.php")["arr_wq_in_sector"]["id_sector"].AsInt(); }
    // Hands out a copy, because the captain that was searched is a local one and ends with the
    // call.
    std::optional<Mission> Held(int row) {
        Captain me = Me();
        const Mission* mission = MissionOf(me, row);
        return mission ? std::optional(*mission) : std::nullopt;
    }

    int passed = 0;
};

TEST_F(Occasions, ComeByTheCaptainsAgeAndLevelAndEachIsAnnounced) {
    struct Case {
        int day, level, questSector;
        bool sale, festival;
    };
    // Both age and level decide: days 0 and 1 bring no quest even at level 9, and day 2 brings
    // none at level 4, though the next test finds one that day at level 5.
    constexpr Case cases[] = {{0, 9, 0, false, false}, {1, 9, 0, false, false}, {2, 4, 0, false, false},
                              {3, 2, 0, false, false}, {4, 5, 2, true, true},   {5, 5, 0, false, true},
                              {7, 5, 0, false, false}, {11, 5, 3, true, false}, {32, 5, 2, true, true}};
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.day);
        server.Obey("do=level level=" + std::to_string(expected.level));
        const JsonValue basic = ComeBackAt(expected.day * kDay + kHour);
        EXPECT_EQ(basic["world_quest_sector"].AsInt(), expected.questSector);
        EXPECT_EQ(MarkedSector(), expected.questSector);
        EXPECT_EQ(Announced("WORLDQUEST"), expected.questSector != 0);
        // A quest seen an hour into the day has 86,400 - 3,600 = 82,800 seconds left; the 60 allow
        // for the time that the test itself takes.
        EXPECT_NEAR(basic["worldquest_time"].AsInt(), expected.questSector ? kDay - kHour : 0, 60);
        EXPECT_EQ(basic["id_event"].AsInt(), expected.festival);
        EXPECT_EQ(Announced("FESTIVAL"), expected.festival);
        const JsonValue shop = Do("sc_package_shop.php");
        EXPECT_EQ(shop["is_dc"].AsInt(), expected.sale);
        EXPECT_EQ(shop["arr_uranium_shop"][1]["price"].AsText(), expected.sale ? "3.99" : "4.99");
    }
}

TEST_F(Occasions, AWorldQuestWaitsForTheNextSessionWhichIsToldItsTime) {
    constexpr int kFirst = 48;
    ComeBackAt(2 * kDay + kHour);
    server.Obey("do=level level=5");
    Do("sc_basic.php");  // The game asks for her stocks now and then, and takes nothing else.
    EXPECT_FALSE(Held(kFirst));
    EXPECT_GT(ComeBackAt(2 * kDay + 2 * kHour)["worldquest_time"].AsInt(), 0);
    EXPECT_TRUE(Held(kFirst));
}

TEST_F(Occasions, AWorldQuestPaysOnceARoundAndItsRewardWaits) {
    constexpr int kFirst = 48, kSecond = 49, kGoal = 84, kWins = 5;
    server.Obey("do=level level=5");
    const auto finish = [&] {
        for (int win = 0; win < kWins; ++win)
            Do("do_black_box_check.php", {{"id_lut_black_box", kFirst}, {"id_lut_black_box_goal", kGoal}});
    };
    // The reward is asked for by the id of the held mission, not by its row, and value() throws if
    // the quest has left her missions.
    const auto claim = [&] { return Ask("do_black_box_get_rwd.php", {{"id_black_box", Held(kFirst).value().id}}); };
    ComeBackAt(2 * kDay + kHour);
    finish();
    EXPECT_EQ(MarkedSector(), 2) << "victories elsewhere don't count";
    server.Arrange([](Captain& captain) { captain.sector = 2; });
    finish();
    EXPECT_EQ(MarkedSector(), 0);
    EXPECT_EQ(claim()["rst"].AsInt(), 1);
    ComeBackAt(3 * kDay);
    finish();
    EXPECT_NE(claim()["rst"].AsInt(), 1);

    // Fourteen days after day 2 the first quest can be won again. Its reward is left unclaimed on
    // purpose: on day 23 it still keeps the second quest away, which comes at the first login
    // after the claim.
    ComeBackAt(16 * kDay + kHour);
    finish();
    ComeBackAt(23 * kDay + kHour);
    EXPECT_FALSE(Held(kSecond));
    EXPECT_EQ(claim()["rst"].AsInt(), 1);
    ComeBackAt(24 * kDay);
    EXPECT_TRUE(Held(kSecond));
}

TEST_F(Occasions, TheErrandOfADayIsLuckAndWithinHerReach) {
    constexpr int kTopLevel = 20, kDays = 20;
    server.Obey("do=level level=9");
    server.Arrange([](Captain& captain) {
        for (OwnPart& part : captain.parts)
            if (Rules::TakesWeaponEquipment(part.kind)) part.level = kTopLevel;
    });
    const auto errand = [this] {
        const Captain me = Me();
        const auto held = std::ranges::find_if(
            me.missions, [](const Mission& one) { return std::ranges::count(story::kDailyErrands, one.row) > 0; });
        return held == me.missions.end() ? 0 : held->row;
    };
    std::set<int> given;
    for (int day = 1, last = 0; day <= kDays; ++day) {
        const List<Mission> before = Me().missions;
        ComeBackAt(day * kDay);
        const int today = errand();
        // An errand of 0 means that she has none. On day 1 this line catches it, later the
        // comparison of `given` does.
        EXPECT_NE(today, last);
        // With the old missions put back, the second login has to draw again, and must draw the
        // same errand for the same day.
        server.Arrange([&before](Captain& captain) { captain.missions = before; });  // That login was never saved.
        Login();
        EXPECT_EQ(errand(), today);
        given.insert(last = today);
    }
    EXPECT_EQ(given, (std::set<int>{190, 191, 192, 193})) << "her guns can't be upgraded";

    constexpr int kRaiseTwoGuns = 194;
    // The guns are still at the top level, so only the work in progress can keep this errand
    // within reach on the next day.
    server.Arrange([](Captain& captain) {
        captain.missions.clear();
        AddMission(captain, kRaiseTwoGuns);
        for (OwnPart& part : captain.parts) part.working = Rules::TakesWeaponEquipment(part.kind);
    });
    ComeBackAt((kDays + 1) * kDay);
    EXPECT_EQ(errand(), kRaiseTwoGuns) << "the gun that she has begun must count";
}

}  // namespace
