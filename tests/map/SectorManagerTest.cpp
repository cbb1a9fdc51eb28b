/*
 * Checks how the model of a sector merges full lists, refreshes and battle results into one list,
 * and how its objects are named. The fixture fills the model from a reply made by hand, and the
 * tests then compare the keys of the whole list, so the order counts as well as the content.
 * Whatever is added later stands at the end. The remaining tests deal with places beyond the edge
 * of the map and with the time at which the Collector moves on.
 */
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "map/MapSpace.h"
#include "map/ObjectNames.h"
#include "tests/map/MapTest.h"

namespace {

Shared<SectorObject> MapObject(int key, int type, int flag = 0, int sub_type = 0) {
    const auto obj = Make<SectorObject>();
    obj->id_sector_object = obj->id_object = key;
    obj->object_type = type;
    obj->pvp_flag = flag;
    obj->sub_type = sub_type;
    return obj;
}

class SectorModelTest : public GameTest {
protected:
    SectorModelTest() {
        Play();
        ReqSectorNewOutput all;
        // An empty entry, a key that is sent twice and a player who is also among the dead must
        // not lead to an empty or doubled object: 10 and 20 are expected once.
        all.arr_user = {MapObject(10, OBJ_player), nullptr};
        all.arr_npc = {MapObject(20, OBJ_npc, 0, 35), MapObject(20, OBJ_npc, 0, 35), MapObject(21, OBJ_npc, 0, 31)};
        all.arr_mob = {MapObject(30, OBJ_monster)};
        all.arr_death = {MapObject(10, OBJ_player)};
        all.arr_quest = {MapObject(40, OBJ_named, NAMED_archives), MapObject(41, OBJ_monster, NAMED_archives_guardian)};
        all.arr_colony = {MapObject(50, OBJ_colony)};
        model->SetSectorObjNew(all);
    }
    // The Collector comes and goes by chance.
    std::vector<int> Keys() const {
        std::vector<int> keys;
        for (const auto& obj : model->listSectorObj)
            if (obj->pvp_flag != NAMED_collector) keys.push_back(obj->id_sector_object);
        return keys;
    }

    // Set before the constructor's body runs, which already fills it.
    Ref<SectorManager> model = SectorManager::instance();
};

}  // namespace

TEST_F(SectorModelTest, ASectorHoldsNobodyTwiceAndGetsABillboard) {
    EXPECT_EQ(Keys(), (std::vector{10, 20, 21, 30, 40, 41, 50, 1}));
}

TEST_F(SectorModelTest, ARefreshKeepsTheListsThatItLeavesOutAndClearsEmptyOnes) {
    ReqSectorNewOutput refresh;
    // An empty list counts only when it is marked as sent. So monster 30 goes, while the lists
    // that are neither filled nor marked stay as they were.
    refresh.arr_mob.MarkSent();
    model->ReceivedShipsAndMonsters(refresh);
    EXPECT_EQ(Keys(), (std::vector{10, 20, 21, 40, 41, 50, 1}));

    // The new quests replace 40 and 41. Billboard 42 is left out, as the model has already put up
    // its own with the key 1.
    refresh.arr_quest = {MapObject(42, OBJ_named, NAMED_billboard), MapObject(43, OBJ_npc)};
    model->ReceivedQuests(refresh);
    EXPECT_EQ(Keys(), (std::vector{10, 20, 21, 50, 1, 43}));
}

TEST_F(SectorModelTest, ABattleReplacesTheBeatenButLeavesTheArchives) {
    NewResultPvpOutput result;
    result.mob_object = {MapObject(31, OBJ_monster)};
    model->battleObject = model->listMon[0];
    model->EndBattleSectorObject(&result, true);
    EXPECT_EQ(Keys(), (std::vector{10, 20, 21, 40, 41, 50, 1, 31}));

    // This time the archives themselves are the target. They stay as 40, and their guardian 41
    // goes, even without a result to take new objects from.
    model->battleObject = model->listQuest[0];
    model->EndBattleSectorObject(nullptr, true);
    EXPECT_EQ(Keys(), (std::vector{10, 20, 21, 40, 50, 1, 31}));
}

TEST_F(SectorModelTest, ObjectsAreNamedByTheirKind) {
    const struct {
        int type, sub_type;
        const char *sent, *shown;
    } cases[] = {
        {OBJ_npc, 34, "", "Lv 5. Heavy Scout"},
        {OBJ_npc, 35, "Rix", "Lv 5. Rix"},
        {OBJ_npc, kCargoBoxSubType, "", "Lv 5. Cargo Box"},
        {OBJ_monster, 1, "", "Lv 5. Prowler"},
        {OBJ_colony, COLONY_iron, "", "Lv 5. Iron Colony"},
        {OBJ_dummy, 0, "STRKEY#DESTROYER#7", "Lv 5. Destroyer #7"},
        {OBJ_player, 0, "<color=#ff0000>Mira</color>", "Lv 5. <color=#ff0000>Mira</color>"},
    };
    for (const auto& each : cases) {
        const auto obj = MapObject(60, each.type, 0, each.sub_type);
        obj->object_level = 5;
        obj->object_name = each.sent;
        EXPECT_EQ(model->GetObjectName(obj), each.shown);
        // A second question must not put the level in front twice.
        EXPECT_EQ(model->GetObjectName(obj), each.shown) << "asked again";
    }
    constexpr int kGerman = 15;
    const auto legend = MapObject(60, OBJ_dummy);
    legend->object_name = "STRKEY#DESTROYER#7";
    // Asking for the name must leave the key in the object, or it couldn't be shown in another
    // language afterwards.
    model->GetObjectName(legend);
    PublicFunc::instance()->SetLanguage(kGerman);
    EXPECT_EQ(ShownName(legend->object_name), "Zerstörer #7") << "after a change of language";
    // Tags for the size must go, even inside a colour or after a key, while a colour alone may
    // stay, as in the table above.
    for (const char* name : {"<size=99>Mira", "STRKEY<size=99>", "<color=red><size=99>Mira</color>"})
        EXPECT_EQ(ShownName(name).find("<size"), std::string::npos) << name;
}

TEST(MapSpace, PlacesWrapAround) {
    // The map repeats after 3840: 3850 - 3840 = 10, -10 + 3840 = 3830 and 5000 - 3840 = 1160. The
    // edge itself stays 3840 and doesn't become 0.
    for (const auto& [raw, shown] : {std::pair(3850.f, 10.f), {-10.f, 3830.f}, {3840.f, 3840.f}, {5000.f, 1160.f}})
        EXPECT_EQ(WrapOnMap(raw), shown);
}

TEST_F(SectorModelTest, TheCollectorMovesOnAlthoughTheClockWasSetBack) {
    // A stored time that lies a day ahead, as if the clock had gone back since. The first check
    // must store a new one, or the second would be true again.
    Preferences::SetInt("COLLECTORTIME", Utills::GetTimeStamp() + 86'400);
    EXPECT_TRUE(GameManager::instance()->CheckChangeCollectorTime());
    EXPECT_FALSE(GameManager::instance()->CheckChangeCollectorTime());
}

TEST_F(SectorModelTest, TheCollectorStaysForAWhileInTheYear2040) {
    // These seconds since 1970 exceed 2'147'483'647, the largest signed number of 32 bits, so a
    // time squeezed into that size would no longer match the clock.
    Clock::ReplaceWall([] { return 2'208'988'800.0; });
    GameManager::instance()->CheckChangeCollectorTime();
    EXPECT_FALSE(GameManager::instance()->CheckChangeCollectorTime());
    // The replaced clock would otherwise stay for the tests that follow.
    Clock::ReplaceWall({});
}
