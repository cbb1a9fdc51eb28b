/*
 * Builds ships from hand-made records and checks what PartsManager makes of them: power, hull,
 * battle losses, looks and the camera over them. Records go through CreateHomeShip or BuildEnemy
 * into myShip or enemyShip, whose listParts hold the controllers. Which part touches which is read
 * from a grid shared by the whole ship, so a test that moves parts or changes to battle by hand
 * rebuilds that grid before it asks about power.
 */
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/TouchCameraControll.h"
#include "tests/support/Game.h"

// Ships of a few parts, as records. A command centre takes 8 x 4 cells from its place to the left and below, other
// parts here 4 x 4.
class ShipTest : public GameTest {
protected:
    // The grid's size is set before Play starts the game. With 68 cells a side, half of it is 34,
    // which the tests of places near the border count on.
    ShipTest() : GameTest({.advanced = true}) {
        PublicVar::gridWidth = PublicVar::gridHeight = 68;
        Play();
        ships = PartsManager::instance();
    }
    // Makes a finished, undamaged part of level 1. The tests change single fields afterwards:
    // durability 0 makes a wreck, and is_complete 0 keeps the part's hull out of the ship's.
    static Shared<Parts> Part(int id, int kind, int x, int y) {
        const auto part = Make<Parts>();
        part->id_parts = id, part->kind_parts = kind, part->level = 1, part->durability = 100, part->is_complete = 1;
        part->x = x, part->y = y;
        return part;
    }
    PartsController& Built(int id) { return *ships->GetPartsController(id, *ships->myShip); }
    // Works out the power anew and then lists the ids of the dark parts in the order of listParts,
    // so the expected lists have to keep the order of the records.
    std::vector<int> WithoutPower() {
        std::vector<int> dark;
        ships->CheckPartsPower(*ships->myShip);
        for (const Ref<PartsController>& part : ships->myShip->listParts)
            if (!part->bOnPower) dark.push_back(part->dataParts->id_parts);
        return dark;
    }
    // The ship is marked as an enemy before its parts are created. The grid is not rebuilt here; a
    // test that needs connections calls RebuildBatchedGrid itself.
    void BuildEnemy(const List<Shared<Parts>>& records) {
        ships->objEnemyShip = Instantiate("Prefabs/_BaseShip/EnemyShip");
        ships->enemyShip = Make<ShipData>();
        ships->enemyShip->SetEnemy(true);
        ships->CreateShipParts(ships->objEnemyShip, records, ships->enemyShip, true);
    }
    Ref<PartsManager> ships;
};

TEST_F(ShipTest, TheShipStandsAsTheServerKeepsIt) {
    ships->ReSetPartsWithFormation(-1);
    ships->CreateHomeShip(ships->listReqPartsMyShip);
    const ShipData& ship = *ships->myShip;
    EXPECT_EQ(ship.listParts.Count() + ship.listCargo.Count(), ships->listReqPartsMyShip.Count());
    EXPECT_TRUE(WithoutPower().empty());
    for (const Ref<PartsController>& part : ship.listParts) {
        EXPECT_TRUE(part->makeShipContainAnother);
        // A part's own grid marks the cells it fills with 1, so a part of 4 x 4 cells must have
        // exactly sixteen of them.
        EXPECT_EQ(part->partsSizeX * part->partsSizeY, std::ranges::count(part->arrPartsGrid.cells, 1));
        EXPECT_GT(part->GetHP(), 0);
    }
    EXPECT_GT(ships->myShip->GetPartsDps(), 0);
    EXPECT_EQ(ships->GetMyCCParts()->kind_parts, Comandcenter);
}

TEST_F(ShipTest, AnotherFormationKeepsThePartsThatStay) {
    const auto power = Part(2, POWER_system, 6, 0);
    power->arr_my_item = {PartsEquip::GetMyItem(ePower_supply, 500, 0, 0), {}, {}};
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), power, Part(3, PD_iron, -6, 0)});
    const Ref<PartsController> moved = &Built(2), stored = &Built(3);
    const Shared<Parts> inHold = Part(3, PD_iron, 0, 0);
    inHold->is_in_cargo = 1;
    // Part 2 moves from (6, 0) to the centre's upper edge, part 3 goes into the hold, and part 4
    // is new but touches nothing. A Ref turns false when its object is gone, which shows that the
    // controller of part 3 was dropped while that of part 2 was kept.
    ships->CreateFormationShip(
        {Part(1, Comandcenter, 0, 0), Part(2, POWER_system, 0, 4), inHold, Part(4, PD_iron, 20, 0)});
    Frames(1);
    EXPECT_EQ(&Built(2), moved.Get());
    EXPECT_EQ(Vec2(moved->object->LocalPosition()), Vec2(0, 4));
    EXPECT_FALSE(stored);
    EXPECT_TRUE(ships->myShip->effPowerSuply);
    EXPECT_EQ(ships->myShip->listCargo, List<Shared<Parts>>{inHold});
    EXPECT_EQ(WithoutPower(), std::vector{4});
}

TEST_F(ShipTest, ASecondPowerSystemTakesOverTheSupplyOfALostOne) {
    const auto supply = [](int id, int y) {
        const auto power = Part(id, POWER_system, 6, y);
        power->arr_my_item = {PartsEquip::GetMyItem(ePower_supply, 500, 0, 0), {}, {}};
        return power;
    };
    ships->CreateHomeShip(
        {Part(1, Comandcenter, 0, 0), supply(2, 0), supply(3, 4), supply(4, -4), Part(5, ATK_laser, 10, 0)});
    // Three supplies give the same bonus as one, since it stays equal while they are lost one by
    // one. suplyPowerParts has to be read afresh for each loss because it passes to the next
    // system; only after the third does the bonus fall to 0.
    const float bonus = Built(5).fPowerSupplyAddDamagePer;
    EXPECT_GT(bonus, 0);
    ships->DelParts(ships->myShip->suplyPowerParts);
    EXPECT_EQ(Built(5).fPowerSupplyAddDamagePer, bonus);
    ships->myShip->suplyPowerParts->SetDestroyState();
    EXPECT_EQ(Built(5).fPowerSupplyAddDamagePer, bonus);
    ships->myShip->suplyPowerParts->SetDestroyState();
    EXPECT_EQ(Built(5).fPowerSupplyAddDamagePer, 0);
}

TEST_F(ShipTest, PowerGoesFromEdgeToEdge) {
    // The centre spans x -4 to 4, part 2 spans 4 to 8 and part 3 spans 8 to 12, so power runs
    // along their shared edges. Part 4 starts at (12, 2), the very corner of part 3. Part 6 ends
    // at x -5, a cell short of the centre, so it stays dark together with part 5.
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), Part(2, PD_food, 6, 0), Part(3, PD_food, 10, 0),
                           Part(4, PD_food, 14, 4),  // touches the last one at a corner
                           Part(5, PD_iron, -10, 0),
                           Part(6, PD_iron, -7, 1)});  // lies on the centre, and passes power on
    EXPECT_EQ(WithoutPower(), (std::vector{4, 5, 6}));
    // This takes only the cells of part 2 off the shared grid. The part stays in listParts and is
    // therefore reported itself, along with part 3, which had its power through it.
    ships->DelPartsGridOnBatched(Built(2), *ships->myShip);
    EXPECT_EQ(WithoutPower(), (std::vector{2, 3, 4, 5, 6}));
}

TEST_F(ShipTest, ASlantedPlateClosesEachStepTowardsTheBow) {
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), Part(2, PD_food, 0, 4)});
    const Ref<Object> plate = ships->objMyShip->FindByName("BowPlate");
    ASSERT_TRUE(plate);
    // Part 2 ends at x 2 and the centre below it at x 4. The step between them is two cells wide,
    // from (2, 2) to (4, 4), and the plate's middle is (3, 3).
    EXPECT_EQ(Vec2(plate->Position()), Vec2(3, 3));
    EXPECT_TRUE(plate->IsInside(Built(2).object));
    // Under another name this plate can't be found, so a second one would show up. It gets its
    // name back so that the last check would notice it if the rebuild left it there.
    plate->name = "the only one";
    EXPECT_FALSE(ships->objMyShip->FindByName("BowPlate"));
    plate->name = "BowPlate";
    Built(2).SetPosition({2, 4, 0});  // now both end alike
    ships->RebuildBatchedGrid(*ships->myShip);
    EXPECT_FALSE(ships->objMyShip->FindByName("BowPlate"));
}

TEST_F(ShipTest, HullFillsAHoleBetweenPartsUntilOneIsDragged) {
    ships->CreateHomeShip(
        {Part(1, Comandcenter, 0, 0), Part(2, ATK_vulcan, 5, 2), Part(3, ATK_vulcan, 5, -3), Part(4, PD_food, 9, 0)});
    const Ref<Object> patch = ships->objMyShip->FindByName("HullPatch");
    ASSERT_TRUE(patch);
    // The hole reaches from the centre's edge at x 4 to that of part 4 at 9 - 2 = 7, and from y -1
    // to 1 between the guns. That makes 3 x 2 cells around (5.5, 0).
    EXPECT_EQ(Vec2(patch->Position()), Vec2(5.5f, 0));
    EXPECT_EQ(patch->Get<SpriteRenderer>()->size, Vec2(3, 2));
    ships->RemoveHullPatches(*ships->myShip);
    EXPECT_FALSE(ships->objMyShip->FindByName("HullPatch"));
}

TEST_F(ShipTest, InBattleAWreckCutsOffWhatLiesBehindIt) {
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), Part(2, PD_food, 6, 0), Part(3, PD_food, 10, 0)});
    PublicFunc::instance()->bBattleIng = true;
    // The ship was built before the battle flag was set, so each part is put on its own place
    // again under the flag before the grid is rebuilt.
    for (const Ref<PartsController>& part : ships->myShip->listParts) part->SetPosition(part->object->Position());
    ships->RebuildBatchedGrid(*ships->myShip);
    // Losses add up from call to call: the centre is still destroyed when part 2 follows. Part 3
    // then goes dark too, as its only way to the centre led through part 2.
    const auto connected = [&](int destroyed) {
        Built(destroyed).eState = EPartsState::destroyed;
        ships->CheckPartsPowerOnBattle(*ships->myShip, false);
        return std::array{Built(2).GetConnectPower(), Built(3).GetConnectPower()};
    };
    EXPECT_EQ(connected(1), (std::array{true, true}));  // a command centre still gives what it has
    EXPECT_EQ(connected(2), (std::array{false, false}));
}

TEST_F(ShipTest, AnEnemyLosesWhatNoCommandCentrePowersWhenThePlayersFight) {
    const Ref<BattleManager> battle = Object::Make("Battle")->Add<BattleManager>();
    battle->battleType = 3;
    PublicFunc::instance()->bBattleIng = true;
    const auto shield = Part(5, DEF_all, 6, 12);
    // Only part 2 touches the centre. Parts 3 and 4 touch each other at x 18, but a power system
    // of their own doesn't save them, and neither does it save part 6, which stands alone.
    BuildEnemy({Part(1, Comandcenter, 0, 0), Part(2, PD_food, 6, 0), Part(3, POWER_system, 20, 0),
                Part(4, PD_food, 16, 0), shield, Part(6, POWER_system, 20, -12)});
    ShipData& enemy = *ships->enemyShip;
    enemy.totalAllTypeSp = 10'000;
    ships->RebuildBatchedGrid(enemy);
    ships->CheckPartsPowerOnBattle(enemy, true);
    std::vector<int> lost;
    for (const Ref<PartsController>& part : enemy.listParts)
        if (part->eState == EPartsState::destroyed && !part->bConnectPowerWhenBattle)
            lost.push_back(part->dataParts->id_parts);
    EXPECT_EQ(lost, (std::vector{3, 4, 5, 6}));
    // Of the lost parts only the shield takes its points out of the ship's total, which was set to
    // a round number by hand beforehand.
    EXPECT_EQ(enemy.totalAllTypeSp, 10'000 - ships->GetPartsController(5, enemy)->GetSP());
}

TEST_F(ShipTest, AnEnemyFacesThePlayer) {
    PublicFunc::instance()->bBattleIng = true;
    const auto flipped = Part(2, ATK_vulcan, 6, 1);
    flipped->is_flip = flipped->rotate = 1;
    BuildEnemy({Part(1, Comandcenter, 0, 0), flipped});
    ShipData& enemy = *ships->enemyShip;
    enemy.objShip = ships->objEnemyShip;
    enemy.CalculationSizeOfShip(true);
    PartsController &centre = *enemy.listParts[0], &gun = *enemy.listParts[1];
    EXPECT_EQ(enemy.frontParts, enemy.listParts[1]);
    // The record puts the gun at x 6, to the right of the centre. An enemy's ship is mirrored, so
    // the gun stands on the left and is still the foremost part.
    EXPECT_LT(gun.object->Position().x, centre.object->Position().x);
    EXPECT_EQ(Vec2(enemy.shipSizeX, enemy.shipSizeY), Vec2(11, 4));  // halves of cells don't count
    EXPECT_EQ(Vec2(gun.objPartsImg->LocalPosition()), Vec2(1, 0));
    const Vec3 barrel = gun.objPartsImg->LocalTurn() * Vec3(1, 0, 0);  // mirrored, then turned a quarter
    EXPECT_NEAR(barrel.y, -1, 1e-5f);
}

TEST_F(ShipTest, APartMayStandWhereItTouchesTheShip) {
    using enum EPartsBatchState;
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), Part(2, PD_food, 20, 20)});
    PartsController& part = Built(2);
    // The part's own cells leave the grid first, so that each place is judged against the centre
    // alone.
    ships->DelPartsGridOnBatched(part, *ships->myShip);
    // A part of 4 x 4 cells at x 6 starts at 4, right on the centre's edge; at 5 it overlaps by a
    // cell, and at 7 it leaves a gap. At (6, 4) only corners meet, which is not enough. At x 33 it
    // would reach to 35, past the grid's end at 34, and must simply count as none.
    const std::pair<Vec2, EPartsBatchState> places[] = {{{6, 0}, edge},  {{5, 0}, contain}, {{7, 0}, none},
                                                        {{6, 4}, none},  {{0, 4}, edge},    {{0, 3}, contain},
                                                        {{33, 0}, none}, {{-500, 0}, none}};
    for (const auto& [place, state] : places) {
        part.SetTempPosition(Vec3(place, 0));
        EXPECT_EQ(ships->CheckPartsOnBatchedGrid(*ships->myShip, part), state) << place.x << ' ' << place.y;
    }
    EXPECT_EQ(ships->CheckPartsInPosition({-3.9f, 1.9f, 0}), Ref(&Built(1)));
    EXPECT_FALSE(ships->CheckPartsInPosition({-4, 0, 0}));  // on the border
}

TEST_F(ShipTest, WhatTheGameDoesNotKnowIsLeftOut) {
    ships->CreateHomeShip({});
    ships->myShip->CalculationSizeOfShip(false);
    EXPECT_EQ(ships->myShip->shipSizeX, 0);
    EXPECT_EQ(ships->myShip->GetPartsHp(false), 0);
    // Two of the three records become parts, and at least one line is logged on the way. An
    // unknown kind must not stop the rest of the ship from being built.
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), Part(2, 77777, 6, 0), Part(3, 403, 6, 0)});
    EXPECT_EQ(ships->myShip->listParts.Count(), 2);
    EXPECT_GE(logged.size(), 1u);
    logged.clear();
}

TEST_F(ShipTest, WhatIsUnderWorkAddsNoHullToTheShip) {
    const auto raised = Part(2, ATK_vulcan, 6, 0);
    raised->is_complete = 0;
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), raised});
    // The hull of a part under work is missing from the present total but counts towards the
    // greatest possible one.
    EXPECT_EQ(ships->myShip->GetPartsHp(false), Built(1).GetHP());
    EXPECT_EQ(ships->myShip->GetPartsMaxHp(), Built(1).GetHP() + Built(2).GetHP());
}

TEST_F(ShipTest, AMonsterGrowsWithItsLevel) {
    const auto monster = Part(1, 1109, 0, 0);
    monster->level = 2;
    const Ref<PartsController> part = ships->CreatePartsController(monster, true);
    ASSERT_TRUE(part);
    EXPECT_TRUE(part->object->FindByName("Body")->Get<SpriteRenderer>()->sprite->name.ends_with("-2"));
}

TEST_F(ShipTest, ALevelWithoutALookKeepsThatOfTheHighestBelow) {
    // Level 15 gets a row of its own, copied from level 9 so that the original stays as it is. The
    // row makes the level known without giving it a look, and the search downwards ends at level
    // 5.
    const auto row = www->dicLUTItctPdParts[{IC_production, 15}] =
        Make<LUTItctPdParts>(*www->GetLUTItctPdParts(IC_production, 9));
    row->level = 15;
    const auto factory = Part(1, IC_production, 0, 0);
    factory->level = 15;
    const Ref<PartsController> part = ships->CreatePartsController(factory, false);
    ASSERT_TRUE(part);
    EXPECT_EQ(part->object->name, "parts_ic_production_lv5");
}

TEST_F(ShipTest, ADestroyedPartShowsItsWreck) {
    const auto wreck = Part(2, PD_food, 6, 0);
    wreck->durability = 0;
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), wreck});
    EXPECT_EQ(Built(2).eState, EPartsState::destroyed);
    EXPECT_FALSE(Built(2).object->FindByName("Body")->Active());
    EXPECT_TRUE(Built(2).object->FindByName("Wreck")->Active());
    EXPECT_FALSE(Built(1).object->FindByName("Wreck")->Active());
}

TEST_F(ShipTest, ARebuiltShipStillShowsHowFarItsPowerReaches) {
    const auto power = Part(2, POWER_system, 6, 0);
    const auto supply = Make<MyItem>();
    supply->id_lut_item = ePower_supply, supply->equip_value_1 = 500;
    power->arr_my_item = {supply, {}, {}};
    const List<Shared<Parts>> records{Part(1, Comandcenter, 0, 0), power, Part(3, ATK_vulcan, 9, 0),
                                      Part(4, POWER_system, -10, 0)};  // a spare one without a supply
    // The frame after each build lets discarded objects go. The effect asked for below must
    // therefore belong to the second build and not to the first.
    for (int builds = 0; builds < 2; ++builds) ships->CreateHomeShip(records), App::Frame();
    // A supply of 500 adds half to the damage. The spare system, which comes later in the records,
    // must not replace it with nothing.
    EXPECT_FLOAT_EQ(Built(3).fPowerSupplyAddDamagePer, 0.5f);
    ships->ShowEffectPowerSuply(Built(2));
    ASSERT_TRUE(ships->myShip->effPowerSuply);
    EXPECT_TRUE(ships->myShip->effPowerSuply->Shown());
}

TEST_F(ShipTest, AGunOutOfTheHoldIsSuppliedWithPowerToo) {
    const auto power = Part(2, POWER_system, 6, 0);
    power->arr_my_item = {PartsEquip::GetMyItem(ePower_supply, 500, 0, 0), {}, {}};
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), power});
    // The gun joins a ship that already stands. Its bonus has to come with these calls, as nothing
    // here builds the ship again.
    const auto gun = ships->CreatePartsControllerFromCargo(*ships->myShip, Part(3, ATK_vulcan, 0, 0));
    ships->AddParts(gun);
    ships->CargoOutEnd(gun);
    EXPECT_FLOAT_EQ(gun->fPowerSupplyAddDamagePer, 0.5f);
}

TEST_F(ShipTest, LegendPartsAreNeverLost) {
    const auto legend = Part(2, LEGEND_RANK1, 8, 0);
    legend->durability = 0;
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0), legend});
    // With durability 0 an ordinary part would be built as destroyed, but this one stays.
    EXPECT_EQ(Built(2).eState, EPartsState::stay);
}

TEST_F(ShipTest, FingersMoveTheViewWithinLimits) {
    ships->CreateHomeShip({Part(1, Comandcenter, 0, 0)});
    www->bLoadData = true;
    const Ref<Object> eye = Object::Make("Eye");
    const Ref<Camera> camera = eye->Add<Camera>();
    const Ref<TouchCameraControll> touch = eye->Add<TouchCameraControll>();
    for (int i = 0; i < 200; ++i) Input::FeedWheel(1, {640, 360}), App::Frame();
    EXPECT_GE(camera->size, touch->minzoomOrtherSize);
    for (int i = 0; i < 200; ++i) Input::FeedWheel(-1, {640, 360}), App::Frame();
    EXPECT_LE(camera->size, touch->maxzoomOrtherSize);

    // Each touch gets a frame of its own, so that the camera sees ten small moves instead of one
    // leap.
    const auto drag = [](Vec2 from, Vec2 to) {
        Input::Feed({1, from, {0, 0}, Touch::Phase::Began}), App::Frame();
        for (int i = 1; i <= 10; ++i)
            Input::Feed({1, Lerp(from, to, static_cast<float>(i) / 10), {0, 0}, Touch::Phase::Moved}), App::Frame();
        Input::Feed({1, to, {0, 0}, Touch::Phase::Ended}), App::Frame();
    };
    Frames(2);  // all fingers are up
    // This size shows 22.5 cells over a height of 720 pixels, which is 32 pixels a cell. A drag of
    // 320 pixels to the left thus moves the eye 10 to the right.
    camera->size = 11.25f;
    eye->SetPosition({0, 0, -10});
    drag({640, 360}, {320, 360});
    EXPECT_NEAR(eye->Position().x, 10, 1);  // the ship follows the finger
    // Each drag would carry the eye some 34 cells further, so twenty of them run far beyond the
    // limit, where it must stop at 21.
    for (int i = 0; i < 20; ++i) drag({1200, 360}, {100, 360});
    EXPECT_NEAR(eye->Position().x, 20 + 4 - 3, 0.1f);
}

TEST_F(ShipTest, AMonsterIsOfOneColour) {
    const auto eyes = Part(1, 1204, 0, 0);
    eyes->level = 2;
    const auto flat = ships->CreatePartsController2D(eyes, Object::Make("Paper")->Add<Canvas>()->object, false);
    ASSERT_EQ(flat->listTopImg.Count(), 3);
    for (const auto* layer : {&flat->listMainImg, &flat->listTopImg})
        for (const Ref<Image>& image : *layer) EXPECT_TRUE(image->sprite->name.ends_with("-2")) << image->sprite->name;
}
