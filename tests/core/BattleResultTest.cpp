// Who quits a battle against a player reports it at the next start.
#include "tests/support/Peer.h"

#include "core/player/PublicFunc.h"
#include "engine/storage/Preferences.h"

namespace {

class KeptResult : public PeerTest {
protected:
    // Which of the two handlers ran, for a result kept by an earlier run.
    std::string Load(const char* fields, int type) {
        Preferences::SetText("LAST_BATTLE_RESUILT", fields);
        Preferences::SetInt("LAST_BATTLE_RESUILT_TYPE", type);
        std::string ran;
        PublicFunc::instance()->LoadBaatleResult([&] { ran += "nothing "; }, [&] { ran += "over "; });
        Arrive();
        return ran;
    }
};

TEST_F(KeptResult, IsSentOnceMoreWithThePresentSession) {
    EXPECT_EQ(Load("", 0), "nothing ");
    peer.Says("do_result_pvp_dummy.php", R"({"rst":1})");
    EXPECT_EQ(Load("skey#@app_version#1100@is_win#0@id_pvp_start#512@arr_used_skills#[7781]@", 30), "over ");
    ASSERT_EQ(peer.Asked("do_result_pvp_dummy.php").size(), 1u);
    EXPECT_EQ(peer.Asked("do_result_pvp_dummy.php")[0],
              R"({"skey":"KEY","app_version":"1100","is_win":"0","id_pvp_start":"512","arr_used_skills":"[7781]"})");
    EXPECT_EQ(Preferences::GetText("LAST_BATTLE_RESUILT"), "");
}

// Whoever signs in with another account meanwhile neither suffers nor wipes out what the first one fled from.
TEST_F(KeptResult, WaitsForThePlayerWhoseItIs) {
    const Ref<PublicFunc> helper = PublicFunc::instance();
    std::string ran;
    const auto load = [&] { helper->LoadBaatleResult([&] { ran += "nothing "; }, [&] { ran += "over "; }); };
    peer.Says("do_result_pvp.php", R"({"rst":1})");
    www->id_user = 1001;
    helper->SaveBattleResult(3, {{"is_win", 0}});
    www->id_user = 1002;
    load();
    helper->DeleteLastBattleResuilt();
    Arrive();
    EXPECT_TRUE(peer.Asked("do_result_pvp.php").empty());
    www->id_user = 1001;
    load();
    Arrive();
    EXPECT_EQ(peer.Asked("do_result_pvp.php").size(), 1u);
    EXPECT_EQ(ran, "nothing over ");
}

// The home screen stays covered until one of the handlers has run.
TEST_F(KeptResult, IsDroppedWhenItIsDamaged) {
    for (const char* damaged : {"is_win", "is_win#0@is_win#1@", "#0@"})
        EXPECT_EQ(Load(damaged, 30), "over ") << damaged;
    EXPECT_EQ(Load("is_win#0@", 7), "over ");
    EXPECT_EQ(Preferences::GetText("LAST_BATTLE_RESUILT"), "");
}

TEST_F(KeptResult, OfARevengeIsSentAlthoughNoShipStandsYet) {
    peer.Says("do_result_pvp_revenge.php", R"({"rst":1})");
    EXPECT_EQ(Load("is_win#0@hp#900@sp#0@dps#40@", 300), "over ");
    EXPECT_EQ(peer.Asked("do_result_pvp_revenge.php").size(), 1u);
}

TEST_F(KeptResult, OfAColonyTellsOfNoLossesWhenItHasNone) {
    peer.Says("do_result_colony.php", R"({"rst":1})");
    EXPECT_EQ(Load("is_win#0@", 4), "over ");
    ASSERT_EQ(peer.Asked("do_result_colony.php").size(), 1u);
    EXPECT_EQ(peer.Asked("do_result_colony.php")[0],
              R"({"is_win":"0","skey":"KEY","itct_num_401":0,"itct_num_402":0,"itct_num_403":0})");
}

}  // namespace
