// What the editor has uploaded, met on the map and fought: also designs that no designer would draw.
#include "battle/parts/PartsController.h"
#include "server/tables/Stages.h"
#include "shared/replies/EditorReplies.h"
#include "ship/PartsManager.h"
#include "tests/map/MapTest.h"

namespace {

// One row of the table below. The name becomes part of the test's name, script is the upload page
// that gets the design, and parts are sent just as they stand here.
struct OddDesign {
    const char* name;
    const char* script;
    List<EtParts> parts;
};
void PrintTo(const OddDesign& design, std::ostream* out) { *out << design.name; }

class DesignInBattle : public MapTest, public testing::WithParamInterface<OddDesign> {
protected:
    // The ASSERT at the end leaves only this helper, so a refused upload fails the test but the
    // body that called it runs on.
    void Upload(int colonyType, int level) {
        // The painting's id and the number of the first craft are the largest int, and the name
        // carries a size tag, so these extremes have to survive the server, the map and the battle
        // too.
        JsonObject fields{{"name", "<size=900>Heron"}, {"ai_level", level},        {"colony_level", level},
                          {"colony_type", colonyType}, {"npc_sub_type", 35},       {"npc_type", 10},
                          {"is_show_sector", 1},       {"id_painting", INT32_MAX}, {"itct_1_level", 1},
                          {"itct_1_num", INT32_MAX},   {"appear_sector_num", 12}};
        // Writes appear_sector_0 to appear_sector_11 with the values 1 to 12, as many as
        // appear_sector_num announces.
        for (int i = 0; i < 12; ++i) fields.Add(Concat("appear_sector_", i), i + 1);
        fields.Add("parts_num", GetParam().parts.Count());
        // The index is the suffix of every key of one part, so it moves on only after the inner
        // loop has written them all.
        for (int i = 0; const EtParts& part : GetParam().parts) {
            for (const auto& [key, field] : kEtPartsKeys) fields.Add(Concat(key, i), part.*field);
            ++i;
        }
        ASSERT_EQ(JsonValue::Parse(server.Answer(GetParam().script, fields.ToJson()))["rst"].AsInt(), 1);
    }
};

TEST_P(DesignInBattle, IsFoughtToItsEnd) {
    const bool colony = GetParam().script == std::string("et_do_add_editor_colony.php");
    // Ships are uploaded once. Colonies are uploaded for each pair of type and level, so that the
    // one met on the map has this design whichever of those pairs it is.
    if (!colony) Upload(0, 10);
    for (int type = COLONY_food; colony && type <= COLONY_uranium; ++type)
        for (int level = 1; level <= kStageCount; ++level) Upload(type, level);
    OpenMap();
    FlyTo(2);  // The first one was loaded before the upload.
    Settle(300);
    Look(colony ? "colony" : "<size=900>Heron");
    Do({"tap btnShort1", "wait BattleScene 20", "if btnSkip tap btnSkip", "sleep 2"});
    // Multisets, because a design may hold a kind twice, as AllOnOneCell does with its two
    // centres, and because the order of the parts in battle doesn't matter.
    std::multiset<int> uploaded, met;
    for (const EtParts& part : GetParam().parts) uploaded.insert(part.kind_parts);
    for (PartsController& part : PartsManager::instance()->enemyShip->AllParts()) met.insert(part.kind_parts);
    EXPECT_EQ(met, uploaded);
    // The fight has to reach a result by itself, and its button has to lead back to the same map,
    // which is checked below.
    Do({"wait uiBattleResult 200", "sleep 2.2", "tap uiBattleResult//btnResult", "gone BattleScene 5"});
    Settle(120);
    EXPECT_TRUE(game->IsOpen(map));
}

const OddDesign kOddDesigns[] = {
    {"Colony", "et_do_add_editor_colony.php", {{FirstColony, 1}, {ATK_vulcan, 3, 6, 0}}},
    {"ColonyWithoutCore", "et_do_add_editor_colony.php", {{PD_food, 1}}},
    {"DummyPlayer", "et_do_add_dummy_user.php", {{Comandcenter, 3}, {SKILL_nuclear, 1, 6, 0}}},
    {"EventShipWithoutCentre", "et_do_add_eventship.php", {{ATK_vulcan, 1}}},
    {"AtTheRimsOfTheGrid",
     "et_do_add_npc.php",
     {{Comandcenter, 1, 100, 100}, {ATK_vulcan, 1, -100, -100}, {DEF_all, 1, 100, -100}}},
    {"AllOnOneCell",
     "et_do_add_npc.php",
     {{Comandcenter, 1}, {Comandcenter, 1}, {MON_head, 1}, {IC_hangar, 1}, {FirstColony, 1}, {DEF_section, 1}}},
    {"EndlessEquipment",
     "et_do_add_npc.php",
     {{Comandcenter, 1, 8, 0}, {IC_stydy_natter, 1, 0, 0, 0, 0, 906, INT32_MAX, 0, 0, 1010, 0, INT32_MIN}}},
};
// PrintToStringParamName takes the names from PrintTo, so those in the table must be unique and
// made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, DesignInBattle, testing::ValuesIn(kOddDesigns), testing::PrintToStringParamName());

}  // namespace
