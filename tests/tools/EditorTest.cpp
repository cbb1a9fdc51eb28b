// The ship editor in the hands of a designer, with the local server behind it.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "shared/PlainText.h"
#include "shared/parts/PartTable.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "tests/support/Player.h"
#include "tools/editor/ScrollItemPartsMake.h"
#include "tools/editor/ShipMakerAutoCreate.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMakeSideInfo.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerColorArea.h"

namespace {

// Opens the editor once for each test and keeps the objects that the tests work with. Most tests
// act through taps and keys and then read the manager's lists, in which parts stand in the order
// they were added.
class ShipEditor : public PlayerTest {
protected:
    ShipEditor() {
        // The assignment yields server_3 itself, so the Replace below changes the setting and not
        // a copy. Both come before the screen is opened.
        std::string& address = Settings::Get().server_3 = server.Address();
        Replace(address, "127.0.0.1", "localhost");  // The QA server is told from the others by its address.
        Do({"screen ShipEditor", "wait ShipCanvas", "sleep 0.5", "gone Loading 20"});
        mgr = ShipMakerManager::instance();
        screen = mgr->uiShipMaker;
        generator = Object::FindAnyOf<ShipMakerAutoCreate>(Hidden::Include);
    }

    // The places in the generator's four lists.
    void Generate(int hull, int level, int grade, int crew, uint64_t seed) {
        // The four choices are only picked in the lists; btnApply must follow them before the ship
        // is created.
        generator->btnShowAuto->Click();
        generator->drop_kindship->Choose(hull);
        generator->drop_shiplv->Choose(level);
        generator->drop_kindoption->Choose(grade);
        generator->drop_crew->Choose(crew);
        generator->btnApply->Click();
        // Seeded right before the click, so that the ship depends on the choices and the seed and
        // not on random numbers used up earlier.
        Random::Seed(seed);
        generator->btnAutoCreate->Click();
        // The button can't be used while the parts are being placed. Its return is the sign that
        // the ship is complete.
        WaitFor(
            "the generated ship", [this] { return generator->btnAutoCreate->interactable; }, 0.2);
        generator->btnHideAuto->Click();
    }
    // Turns to the task of making a new design and adds a part of level 1 for each kind. With no
    // kinds it only turns to the task.
    void BeginWith(std::initializer_list<int> kinds) {
        Do({"tap arrBtntask 2"});
        for (const int kind : kinds) screen->OnButtonSelectParts(*WWWServer::instance()->GetGeneralParts(kind, 1));
    }
    // Carries a part to a cell, by a detour that is longer than a tap.
    void Drag(size_t index, Vec2 to) {
        const auto pixels = [](Vec2 cell) {
            const Vec2 place = Camera::Main()->ToScreen(Vec3(cell, 0));
            return Concat(place.x, " ", place.y);
        };
        // The first move goes 6 cells up and the second to the goal. So a part can also be dragged
        // to the cell it is on, which some tests use to select it.
        const Vec2 from = mgr->listPartsController[index]->object->Position();
        Do({"press " + pixels(from), "move " + pixels(from + Vec2(0, 6)), "move " + pixels(to), "sleep 0.1", "release",
            "sleep 0.3"});
    }
    static void UploadAndList() { Do({"tap btnOkSend", "see 저장성공", "tap btnOk", "sleep 0.5"}); }
    // All that has to survive an upload, as one string: the parts, the counts and levels of the
    // craft, and the colour. The name isn't in it and is compared apart.
    std::string Design() const {
        return Concat(ToJson(mgr->CopyRecords()),
                      ToJson(List<int>(screen->arrItctCount.begin(), screen->arrItctCount.end())),
                      ToJson(List<int>(screen->arrItctlevel.begin(), screen->arrItctlevel.end())),
                      screen->uiColorArea->nSelectIdLutItem);
    }
    Vec2 PlaceOf(size_t index) const { return Vec2(mgr->listEtParts[index]->x, mgr->listEtParts[index]->y); }
    int Listed() const { return screen->scrollviewRect->ChildCount(); }
    // Marks the cells of each part and reports the first that is marked twice. A part starts half
    // its size, rounded down, before its place: one 3 wide at x 6 takes 5 to 7, and one 4 wide at
    // x 0 takes -2 to 1.
    bool HasOverlaps() const {
        std::set<std::pair<int, int>> taken;
        for (const EtParts& part : mgr->CopyRecords()) {
            const PartFamily& size = *FindPartFamily(part.kind_parts);
            for (int x = 0; x < size.width; ++x)
                for (int y = 0; y < size.height; ++y)
                    if (!taken.insert({part.x - size.width / 2 + x, part.y - size.height / 2 + y}).second) return true;
        }
        return false;
    }

    Ref<ShipMakerManager> mgr;
    Ref<UIShipMaker> screen;
    Ref<ShipMakerAutoCreate> generator;
};

TEST_F(ShipEditor, EveryPresetGivesAShipWithoutOverlapsWithinItsPower) {
    // Hull 0 has three levels and the other eight have two, which makes 19 * 6 = 114 ships. The
    // run number is also the seed and picks the crew in turn, so a failure can be repeated from
    // its trace.
    for (int hull = 0, run = 0; hull < 9; ++hull)
        for (int level = 0; level < (hull == 0 ? 3 : 2); ++level)
            for (int grade = 0; grade < 6; ++grade, ++run) {
                SCOPED_TRACE(Concat("hull ", hull, " level ", level, " grade ", grade));
                Generate(hull, level, grade, run % 8, static_cast<uint64_t>(run));
                // More than the centre alone must have been placed, or the checks below would
                // prove little.
                ASSERT_GT(mgr->listEtParts.size(), 1u);
                ASSERT_FALSE(HasOverlaps());
                mgr->RefeshShipInfo();
                ASSERT_LT(mgr->pop, UIShipMaker::StringToInt(generator->inputpower->text));
                // Hull 0 gives centres of level 2 to 4. From hull 1 on there are two levels each:
                // 5 and 6 for hull 1, up to 19 and 20 for hull 8.
                ASSERT_EQ(mgr->GetCCLevel(), hull == 0 ? 2 + level : 3 + 2 * hull + level);
            }
}

TEST_F(ShipEditor, TheGeneratorDrawsLegendsSkillsStudiesCraftAndFactoriesInThatOrder) {
    constexpr uint64_t kSeed = 11;
    Generate(8, 1, 4, 2, kSeed);  // a named Elysium of the Dal: 10 modules, 4 decorations, 60 room, up to 18 legends
    // The first run only sets the lists. The power is then changed by hand and the ship made anew
    // from the same seed, without btnApply.
    generator->inputpower->Set("600");
    generator->btnShowAuto->Click();
    Random::Seed(kSeed);
    generator->btnAutoCreate->Click();
    generator->btnAutoCreate->Click();  // does nothing while the first is being placed
    Do({"gone objBusy 20"});

    // From here the test repeats the generator's draws from the same seed. Each call of Random
    // must stand in the generator's order and have its range, or all the later values shift.
    Random::Seed(kSeed);
    std::vector<int> kinds = {4, 511};
    // The upper bound is exclusive, so 15 to 18 legends are drawn. One is taken off because the
    // 511 above is already the first of them.
    for (int left = Random::Range(15, 19) - 1; left > 0; --left)
        kinds.push_back(std::array{511, 509, 510, 516}[static_cast<size_t>(Random::Range(0, 4))]);
    std::array skills = {602, 601, 604, 603};
    // A shuffle that swaps each place with itself or a later one. Three draws are enough for four
    // skills, since the last is left without a choice.
    for (int i = 0; i < 3; ++i) std::iter_swap(skills.begin() + i, skills.begin() + Random::Range(i, 4));
    kinds.insert(kinds.end(), skills.begin(), skills.end());
    // One of the seven ways to choose at least one of three types. Each digit stands for a study,
    // so "02" adds 401 and 403, and it also limits the craft below.
    const std::string types =
        std::array{"0", "1", "2", "01", "02", "12", "012"}[static_cast<size_t>(Random::Range(0, 7))];
    for (const char type : types) kinds.push_back(401 + type - '0');
    std::array<int, 4> craft{};
    // A craft of type t takes 2 + t of the room. The digits ascend, so types[0] is the cheapest,
    // and with "12" the loop ends once less than 3 is left. A type that isn't in the set is drawn
    // again, and that draw counts in the sequence too.
    for (int room = 60; room >= 2 + types[0] - '0';)
        if (const int type = Random::Range(0, 3); types.find(static_cast<char>('0' + type)) != types.npos) {
            ++craft[static_cast<size_t>(type)];
            room -= 2 + type;
        }
    kinds.insert(kinds.end(),
                 {2021, 2022, 2023, 2021, 2022, 2023, 2021, 2022, 2023, 2021, 2121, 2121, 2121, 2121, 701});
    // One to four of each. The two numbers are separate draws, so these lines can't be swapped or
    // joined.
    kinds.insert(kinds.end(), static_cast<size_t>(Random::Range(1, 5)), 101);
    kinds.insert(kinds.end(), static_cast<size_t>(Random::Range(1, 5)), 102);
    kinds.insert(kinds.end(), {301, 201});

    std::vector<int> built;
    for (const EtParts& part : mgr->CopyRecords()) built.push_back(part.kind_parts);
    // Counted before the list is cut, so that a second centre at its end would be noticed as well.
    EXPECT_EQ(std::ranges::count(built, 4), 1);
    // The generator may add more parts after these; only the beginning has a fixed order. A list
    // that is too short would be filled up with empty parts and fail the comparison.
    built.resize(kinds.size());
    EXPECT_EQ(built, kinds);
    EXPECT_EQ(screen->arrItctCount, craft);
    EXPECT_EQ(mgr->listEtParts[1]->level, 5) << "legend weapons stop there";
    EXPECT_EQ(mgr->listEtParts[kinds.size() - 1]->id_lut_equip_1, 904) << "a factory's own item";
}

TEST_F(ShipEditor, ASkillCountsInADesignsFirepower) {
    screen->OnButtonSelectParts(*WWWServer::instance()->GetGeneralParts(SKILL_nuclear, 1));
    mgr->RefeshShipInfo();
    EXPECT_GT(mgr->maxdps, 0);
}

TEST_F(ShipEditor, ADesignOfEachKindComesBackAsItWasUploadedAndIsRevisedInPlace) {
    // One kind of design: the button that chooses it, the id asked for, empty where none is, and
    // the row of craft to raise. Row 0 marks the colony, for which no craft is touched.
    struct Case {
        int kindButton;
        const char* wantedId;
        int craftRow;  // among those that the kind shows
    };
    for (const Case& one :
         {Case{1, "", 1}, {2, "", 0}, {3, "", 2}, {4, "", 1}, {5, "29000", 4}, {6, "150", 3}, {7, "", 1}}) {
        SCOPED_TRACE(one.kindButton);
        const bool colony = one.craftRow == 0;
        // Each kind of ship gets another colour, 701 to 707 without 702, so a colour left over
        // from the case before can't pass for the right one.
        screen->uiColorArea->OnClickColor(colony ? 0 : 700 + one.kindButton);
        Generate(colony ? 0 : 2, 0, 4, 1, 5);  // The smallest ships have no equipment, which colonies don't keep.
        screen->ShowEtItctInfo();
        Do({Concat("tap arrBtnAddAiType ", one.kindButton)});
        // Raises the level and the count of one craft, so that the comparison covers more than the
        // values the generator left.
        if (!colony) Do({Concat("tap arrBtnItctLvPlus ", one.craftRow), Concat("tap arrBtnItctPlus ", one.craftRow)});
        screen->inputAddName->Set("<b>왜가리");
        screen->inputAddID->Set(one.wantedId);
        // Taken before the upload, as the screen is cleared and filled from the server's copy
        // afterwards.
        const std::string uploaded = Design();
        UploadAndList();
        const int listed = Listed();
        // The new design is the last in the list, so the length of the list is also the number of
        // its revise button. Clearing first makes sure that what is compared was loaded.
        Do({"see 왜가리", "tap btnClear", Concat("tap btnReviseItem ", listed), "sleep 0.3"});
        EXPECT_EQ(Design(), uploaded);
        EXPECT_EQ(screen->inputAddName->text, "<b>왜가리");
        UploadAndList();
        // The second upload must replace the design. One more in the list would mean that it was
        // added as a new one.
        EXPECT_EQ(Listed(), listed);
    }
}

TEST_F(ShipEditor, TheListFiltersByFactionHullAndGrade) {
    // Put on the server directly, before the list is opened. Three designs are of npc_type 1 or 7
    // and three of npc_type 2.
    for (const auto [crew, code] : {std::pair(1, 31), {1, 35}, {2, 73}, {2, 100}, {2, 101}, {7, 125}})
        server.Answer("et_do_add_npc.php", JsonObject{{"npc_type", crew}, {"npc_sub_type", code}}.ToJson());
    Do({"tap arrBtntask 1", "sleep 0.3", "tap arrBtnkindType 3", "sleep 0.3"});
    // Buttons count from "all".
    for (const auto [crew, hull, grade, count] :
         {std::array{0, 0, 0, 6}, {3, 0, 0, 3}, {0, 1, 0, 2}, {0, 0, 5, 3}, {0, 0, 2, 0}, {0, 8, 2, 1}, {2, 5, 3, 0}}) {
        // Every row clicks all three filters, so nothing is left from the row before. Crew button
        // 3 means npc_type 2, as button 0 is "all", and finds the designs 73, 100 and 101.
        screen->arrBtnNpcType[static_cast<size_t>(crew)]->Click();
        screen->arrBtnSubType[static_cast<size_t>(hull)]->Click();
        screen->arrBtnSubType2[static_cast<size_t>(grade)]->Click();
        EXPECT_EQ(Listed(), count) << crew << " " << hull << " " << grade;
    }
    Do({"tap arrBtnNpcType 1", "tap toggleHideOld", "tap arrBtnSubType2 1", "see Plan 1"});
}

TEST_F(ShipEditor, ARefusedDeleteLeavesTheDesignInTheList) {
    Do({"tap arrBtntask 1", "sleep 0.3", "tap arrBtnkindType 4", "see Brood 1"});
    // The list must keep its length after the refusal, so a design may leave it only once the
    // server has agreed.
    const int listed = Listed();
    Do({"tap btnDeleteItem", "tap btnOk", "see not deleted"});
    EXPECT_EQ(Listed(), listed);
}

TEST_F(ShipEditor, RepliesToEarlierChoicesAreDropped) {
    Do({"tap arrBtntask 1", "sleep 0.3"});
    // With the delay both requests are under way at once, since the clicks follow each other
    // directly. Only the reply to the second may fill the list, and that kind has no designs.
    server.Stall("et_sc_monster_list.php", 0.2);
    screen->arrBtnkindType[3]->Click();
    screen->arrBtnkindType[6]->Click();
    Do({"sleep 1", "see No designs."});
    EXPECT_EQ(Listed(), 0);

    server.Behave();
    Do({"tap arrBtnkindType 4", "see Brood 1"});
    // The same for a single design: its data is requested, then the task changes to a new design
    // before the reply is in. The parts must not land in the new one.
    screen->scrollviewRect->Child(0)->Get<ScrollItemPartsMake>()->btnSelectItem->Click();
    screen->arrBtntask[1]->Click();
    Do({"sleep 1"});
    EXPECT_TRUE(mgr->listEtParts.empty());
}

TEST_F(ShipEditor, ADesignThatDidNotArriveCannotBeUploadedOverItself) {
    Do({"tap arrBtntask 1", "sleep 0.3", "tap arrBtnkindType 4", "see Brood 1"});
    // The list itself still arrives; only the request for the one design gets an unreadable reply.
    server.AnswerGarbage("et_sc_monster.php");
    Do({"tap btnReviseItem", "see STRKEY#ERR#INTERNETCONNECT", "back", "sleep 0.5"});
    // If sending stayed possible, the empty screen would replace the stored design. The loading
    // sign must be gone as well, or it would block the editor.
    EXPECT_FALSE(screen->btnOkSend->interactable);
    EXPECT_FALSE(PopupManager::instance()->IsLoading());
}

TEST_F(ShipEditor, AMapObjectThatIsNoPartSaysSo) {
    BeginWith({4007});
    Do({"see can't be placed"});
    EXPECT_TRUE(mgr->listEtParts.empty());
}

TEST_F(ShipEditor, NewPartsGoToTheFirstPlaceOfTheRingsThatTouchesTheShip) {
    BeginWith({Comandcenter, PD_food, PD_food});
    EXPECT_EQ(PlaceOf(0), Vec2(0, 0));
    // The place at (-4, -4) comes first in the search. The second farm finds it taken and gets
    // (-4, 4).
    EXPECT_EQ(PlaceOf(1), Vec2(-4, -4));
    EXPECT_EQ(PlaceOf(2), Vec2(-4, 4));
}

TEST_F(ShipEditor, APartDroppedOnAnotherIsUploadedWhereItCameFrom) {
    BeginWith({Comandcenter, PD_food});
    Drag(1, {6, 0});
    EXPECT_EQ(PlaceOf(1), Vec2(6, 0));
    // The part is still selected after the drag, so the key moves it one cell up. This makes (6,
    // 1) its last valid place.
    Do({"key Up"});
    EXPECT_EQ(PlaceOf(1), Vec2(6, 1));
    // Dropped on the centre. The upload must not contain this place, which is why the design is
    // loaded again before the check.
    Drag(1, {0, 0});
    UploadAndList();
    Do({"tap btnClear", "tap btnSelectItem", "sleep 0.3"});
    EXPECT_EQ(PlaceOf(1), Vec2(6, 1));
}

TEST_F(ShipEditor, AClickSelectsAPartAndASecondOneOrEmptySpaceLetsItGo) {
    BeginWith({Comandcenter, PD_food});
    const Ref<PartsController> centre = mgr->listPartsController[0], farm = mgr->listPartsController[1], none;
    // The rows build on each other. The second touch of the farm lets it go and the third selects
    // it again, so that the touch at (0, 12) has something to let go.
    for (const auto& [cell, selected] :
         {std::pair(PlaceOf(0), centre), {PlaceOf(1), farm}, {PlaceOf(1), none}, {PlaceOf(1), farm}, {{0, 12}, none}}) {
        const Vec2 place = Camera::Main()->ToScreen(Vec3(cell, 0));
        Do({Concat("touch ", place.x, " ", place.y), "sleep 0.4"});
        EXPECT_EQ(mgr->selectParts, selected);
        EXPECT_EQ(mgr->uiSideInfo->object->Active(), selected != none);
    }
}

TEST_F(ShipEditor, APartStaysSelectedThroughAChangeOfLevelAndLeavesNoCellsBehind) {
    BeginWith({Comandcenter, ATK_large_vulcan, PD_food});
    const Vec2 first = PlaceOf(1);
    // Dropped where it was: the part doesn't move but is selected for the keys.
    Drag(1, first);
    // Digits typed in quick succession make one number, so 1 and 5 give level 15 and not level 5.
    Do({"key 1", "key 5"});
    EXPECT_EQ(mgr->listEtParts[1]->level, 15);
    // Delete and 3 belong to the name here. Return ends the typing, after which Delete removes the
    // part that is still selected.
    Do({"tap inputAddName", "key Delete", "key 3", "key Return"});
    EXPECT_EQ(mgr->listEtParts[1]->level, 15) << "shortcuts rest while something is typed";
    Do({"key Delete"});
    ASSERT_EQ(mgr->listEtParts.size(), 2u);
    // The same kind must get the same place again. It would not if the removed part had left any
    // of its cells marked as taken.
    screen->OnButtonSelectParts(*WWWServer::instance()->GetGeneralParts(ATK_large_vulcan, 1));
    EXPECT_EQ(PlaceOf(2), first);
    // The list is now centre, farm, new gun. An id made from the length of the list could repeat
    // that of the farm after a removal.
    EXPECT_NE(mgr->listPartsController[1]->dataParts->id_parts, mgr->listPartsController[2]->dataParts->id_parts);
}

TEST_F(ShipEditor, AnotherItemTakesOverTheValuesAndBringsThoseItUsesIntoItsRange) {
    BeginWith({Comandcenter});
    Drag(0, {0, 0});
    Do({"key W", "tap uiList 21", "key F"});
    // A copy, since choosing the other item changes the part itself.
    const EtParts acid = *mgr->listEtParts[0];
    EXPECT_EQ(acid.id_lut_equip_2, 1003);
    Do({"see S", "key W", "tap uiList 24", "see 공격력 5% 증가"});
    // GetEquip counts from 0, so 1 is the second slot. Only the first value is brought into the
    // range of the new item, where 50 reads as 5%; the other two stay as they were.
    EXPECT_EQ(mgr->listEtParts[0]->GetEquip(1).values, (std::array{50, acid.equip_2_value_2, acid.equip_2_value_3}));
}

TEST_F(ShipEditor, TheCommandCentreRulesPartsAndCraftOnceItIsNotIgnored) {
    BeginWith({});
    // The first tap on the toggle puts the rules in force, and the one further down lifts them
    // again.
    Do({"tap toggleIgnoreCC", "see 건설필요.", "see 격납고 필요"});
    BeginWith({Comandcenter, IC_hangar});
    Do({"see (필요레벨부족)", "see 생산소 필요"});
    BeginWith({IC_production, IC_stydy_marceline});
    Do({"see 커맨드센터레벨 부족"});
    EXPECT_EQ(screen->arrItctlevel[1], 1);
    Do({"tap btnLevelUp"});
    // Under the rules the button does nothing. Once they are lifted, the same button takes the
    // part from level 1 to 9 while part 0 stays at 1.
    EXPECT_EQ(mgr->listEtParts[1]->level, 1);
    Do({"tap toggleIgnoreCC", "tap btnLevelUp", "unseen 부족"});
    EXPECT_EQ(mgr->listEtParts[0]->level, 1);
    EXPECT_EQ(mgr->listEtParts[1]->level, 9);
}

TEST_F(ShipEditor, AnUploadedShipIsMetOnTheMapAndFought) {
    Generate(2, 0, 4, 2, 3);
    // Copied before the app is closed, since the editor and its lists go with it.
    const List<EtParts> drawn = mgr->CopyRecords();
    screen->inputAddName->Set("Heron");
    UploadAndList();

    // A fresh start as a guest, so the ship on the map can come only from what the server has
    // stored.
    App::Close();
    App::Open({.headless = true});
    JoinAsGuest();
    Do({"sleep 3"});
    // Closes whatever pops up at the start, at most 20 times, so that a popup that won't close
    // can't hang the test.
    for (int i = 0; i < 20 && PopupManager::instance()->IsShowPop() != 0; ++i) Do({"back", "sleep 1"});
    Do({"tap m_btn_adventure", "sleep 2", "approach Heron", "touch 640 360", "wait rectDetailFrame 5", "sleep 1.2",
        "see Heron", "tap btnShort1", "wait BattleScene 20", "sleep 2"});
    // Kind, level and first item of each part, without regard to order and with repeated parts
    // counted.
    std::multiset<std::array<int, 3>> expected, met;
    for (const EtParts& part : drawn) expected.insert({part.kind_parts, part.level, part.id_lut_equip_1});
    for (PartsController& part : PartsManager::instance()->enemyShip->AllParts())
        met.insert({part.dataParts->kind_parts, part.dataParts->level, part.dataParts->arr_my_item[0]->id_lut_item});
    EXPECT_EQ(met, expected);
    Do({"wait btnResult 200"});
}

}  // namespace
