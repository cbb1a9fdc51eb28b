/*
 * Takes the player's record through gamedata.dt, plain with SaveData2 and LoadData2 and enciphered
 * with LoadData, where each step meets what the one before left in the file and in m_userdata.
 */
#include "dormant/DBManager.h"

#include "dormant/LocalSave.h"
#include "engine/storage/Documents.h"
#include "shared/PartKinds.h"
#include "tests/engine/World.h"

namespace {

TEST_F(WorldTest, ThePlayersRecordLiesInAFileOfItsOwn) {
    const Ref<DBManager> data = DBManager::instance();
    const int parts = data->m_allParts.Count();
    EXPECT_GT(parts, 0);
    EXPECT_EQ(data->m_buildingships[1].count, 3);
    // Loading the tables a second time must not append the same parts again.
    data->LoadLUTData();
    EXPECT_EQ(data->m_allParts.Count(), parts);

    Documents::Delete("gamedata.dt");
    EXPECT_FALSE(data->LoadData2());
    data->m_userdata.win = 7;
    data->m_userdata.build_parts.push_back({.id_parts = 3, .kind_parts = ATK_large_vulcan});
    ASSERT_TRUE(data->SaveData2());
    data->m_userdata = {};
    ASSERT_TRUE(data->LoadData2());
    EXPECT_EQ(data->m_userdata.GetTotalBattle(), 7);
    EXPECT_EQ(data->m_userdata.build_parts[0].kind_parts, ATK_large_vulcan);

    // A failed LoadData leaves an empty record behind, while a failed LoadData2 further down keeps
    // the one in memory.
    EXPECT_FALSE(data->LoadData()) << "it is not enciphered";
    EXPECT_EQ(data->m_userdata.win, 0);
    Documents::Write("gamedata.dt", *DBManager::encryptAES256(R"({"win":2,"draw":1})"));
    EXPECT_TRUE(data->LoadData());
    EXPECT_EQ(data->m_userdata.GetTotalBattle(), 3);
    EXPECT_FALSE(data->LoadData2());
    EXPECT_EQ(data->m_userdata.win, 2);
    EXPECT_EQ(DBManager::decryptAES128(*DBManager::encryptAES128("x")), "x");
    EXPECT_EQ(LocalSave::GetTutorialStep(), -1);
}

}  // namespace
