// Every kind of battle from its start on the server to its result, and home again.
#include <gmock/gmock.h>

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleEndCheckPopup.h"
#include "battle/screens/BattleNotice.h"
#include "battle/screens/UIBattlePanel.h"
#include "battle/screens/UIBattleResult.h"
#include "battle/screens/UIBattleResultRaid.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "partsui/UIShipNameTag.h"
#include "partsui/equipment/Equipment.h"
#include "server/rules/Fleet.h"
#include "server/rules/Guilds.h"
#include "server/rules/Repairs.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "shared/Rules.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "tests/map/MapTest.h"

namespace {

// Takes battles from the map, a revenge, the arena, the story and a raid to their result and, in
// many tests, home again. Attack and TakeRevenge wait until the fight runs, while PrepareRaid
// stops before the scene is entered. End then forces the outcome and waits for the result screen,
// which GoHome needs because it taps the button there. GoHome also compares wear, iron and craft
// with the server, since the client works these out by itself. Lost, refused and late answers are
// tried as well, to see that a battle counts once.
class BattleResults : public MapTest {
protected:
    BattleResults() { OpenMap(); }

    // Past the opening show and whatever the story has to say.
    void WaitUntil(const std::function<bool()>& done) {
        // The condition is asked before each round, so one that already holds costs no time. After
        // 60 rounds the test fails instead of hanging.
        for (int tries = 0; tries < 60 && !done(); ++tries) {
            Settle(10);
            // The manager of the battle comes with its scene, so it is looked up again in every
            // round until it is there.
            battle = BattleManager::instance();
            if (battle && battle->btnSkip->object->Active()) battle->OnSkip();
            if (popups->IsShowPop() == 2) popups->OnBackPopUp();
        }
        ASSERT_TRUE(done());
    }
    void WaitForFight() {
        WaitUntil([this] { return battle && battle->eGameState == EGameState::EGame_Battle; });
    }
    void Attack(const std::string& kind) {
        Look(kind);
        Tap("btnShort1");
        Do({"if BasePopSelect tap BasePopSelect//btnOk"});
        WaitForFight();
    }
    void TakeRevenge() {
        const int rival = Rivals::Near(700, 10).id;
        PartsManager& ships = *PartsManager::instance();
        // The id marks the coming battle as a revenge and must be set before the attack.
        PublicFunc::instance()->revenge_id = 5;
        www->ReqPvPRevenge(rival, [&](ReqPvPOutput& look) { ships.arrBattleEnemyTempParts = look.arr_parts; });
        // The reply fills in the rival's ship, and the attack needs it, so the reply has to arrive
        // first.
        Arrive();
        game->RealAttack(rival);
        WaitForFight();
    }
    // Founds a guild if there is none, chooses the last wave and starts the battle on the server.
    // The scene is left to the caller, who can still change something before GotoBattleScene.
    void PrepareRaid() {
        GuildManager& guild = *GuildManager::instance();
        PartsManager& ships = *PartsManager::instance();
        server.Arrange([&](Captain& captain) {
            if (captain.guild.id == 0) FoundGuild(captain, "Lantern");
            guild.id_guild = captain.guild.id;
        });
        www->ReqRaid(0, [&](ReqRaidOutput& raid) {
            guild.selectRaidWave = raid.arr_waves.back();
            guild.selectRaidInfo = raid.arr_select_wave;
        });
        // The wave is known only once this reply is in, and the next two requests need its id.
        Arrive();
        const int wave = guild.selectRaidWave->id_wave;
        www->ReqRaidMonster(0, wave,
                            [&](ReqRaidMonsterOutput& boss) { ships.arrBattleEnemyTempParts = boss.arr_parts; });
        www->DoRaidMonster(wave,
                           [&](DoRaidMonsterOutput& reply) { ships.SetBattle(Make<DoRaidMonsterOutput>(reply)); });
        Arrive();
    }
    void End(bool win) {
        battle->EndBattle(false, win);
        WaitUntil([this] { return battle->uiBattleResult->object->Active(); });
    }
    // The victory drops something, and the client then holds as much of each kind as the server.
    void WinItems() {
        const auto serversItems = [this] {
            std::map<int, int> counts;
            server.Arrange([&](Captain& captain) {
                // The counts are added up by kind, since one kind may lie in several entries: 2
                // and 3 of the same kind make 5.
                for (const MyItem& item : captain.items) counts[item.id_lut_item] += item.item_num;
            });
            return counts;
        };
        const std::map<int, int> before = serversItems();
        End(true);
        // Without a drop the comparison below would hold even if the client never took anything
        // in, so such a run must fail.
        ASSERT_NE(serversItems(), before) << "nothing was dropped with this seed of the server";
        std::map<int, int> held;
        for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem) held[item->id_lut_item] += item->item_num;
        EXPECT_EQ(held, serversItems());
    }
    // The client has worn the parts down and counted the stocks by itself; the server must have come to the same.
    void GoHome() {
        server.Arrange([this](Captain& captain) {
            for (const OwnPart& part : captain.parts)
                for (const Shared<Parts>& record : PartsManager::instance()->listReqPartsMyShip)
                    if (record->id_parts == part.id) {
                        EXPECT_EQ(record->durability, part.durability) << part.kind;
                    }
            EXPECT_EQ(www->nx_basic->iron_num, captain.stocks.iron);
            const StrgItct& hangar = *PartsManager::instance()->strgItct;
            EXPECT_EQ(hangar.itct_num_401, captain.craft1);
            EXPECT_EQ(hangar.itct_num_402, captain.craft2);
        });
        // The parts are counted before leaving. At home the ship is built again, and the hidden
        // ones count too, so a part too many would show up.
        const int parts = PartsManager::instance()->myShip->listParts.Count();
        Tap("uiBattleResult//btnResult");
        Settle(90);
        EXPECT_FALSE(Screens::Loaded("BattleScene"));
        EXPECT_FALSE(popups->IsShowEffectLoading());
        EXPECT_EQ(PartsManager::instance()->objMyShip->GetAllInChildren<PartsController>(Hidden::Include).Count(),
                  parts);
        server.Arrange([this](Captain& captain) {
            // The list of damaged parts at home must be as long as the one that the server would
            // send.
            EXPECT_EQ(game->listAllBroken.Count(), TellBroken(captain).Count()) << "the others would soon look whole";
        });
    }
    static int SavedResultType() { return Preferences::GetInt("LAST_BATTLE_RESUILT_TYPE"); }

    Ref<BattleManager> battle;
};

struct MapBattle {
    const char *target, *script;
    int type, savedDefeat;
};
class BattleOfTheMap : public BattleResults, public testing::WithParamInterface<MapBattle> {};

TEST_P(BattleOfTheMap, IsReportedOnceAndEndsAtHome) {
    Attack(GetParam().target);
    EXPECT_EQ(battle->battleType, GetParam().type);
    // A battle against a player or a legend saves a defeat as soon as it starts, as type 3 or 30.
    // The other kinds save nothing, so 0 is expected.
    EXPECT_EQ(SavedResultType(), GetParam().savedDefeat);
    Frames(90);
    End(true);
    // The battle has already been reported when it ended. This second push must not report it
    // again, which the single call below proves.
    battle->EndBattleGoToGameSceneAndServerDataPush();
    Settle();
    EXPECT_EQ(server.Calls(GetParam().script), 1);
    // The saved defeat must be gone once the result is in, or the next start would report it.
    EXPECT_EQ(SavedResultType(), 0);
    GoHome();
}

INSTANTIATE_TEST_SUITE_P(Battle, BattleOfTheMap,
                         testing::Values(MapBattle{"ship", "do_result_npc.php", BattleKind::kNpc, 0},
                                         MapBattle{"monster", "do_result_monster.php", BattleKind::kMonster, 0},
                                         MapBattle{"player", "do_result_pvp.php", BattleKind::kPlayer, 3},
                                         MapBattle{"legend", "do_result_pvp_dummy.php", BattleKind::kDummy, 30},
                                         MapBattle{"colony", "do_result_colony.php", BattleKind::kColony, 0}),
                         [](const auto& info) { return info.param.target; });

TEST_F(BattleResults, CraftThatAreCalledOffAColonyAreInTheHangarAgain) {
    Attack("colony");
    // Some craft are in the air when the battle is called off. GoHome then finds out whether the
    // hangar has as many as the server says.
    battle->uiBattlePanel->CallItct(0);
    Frames(30);
    battle->EndBattleGoToGameSceneAndServerDataPush();
    WaitUntil([this] { return battle->uiBattleResult->object->Active(); });
    GoHome();
}

TEST_F(BattleResults, ATapBeforeTheResultIsReadSpeedsItUpAndDoesNotLeaveIt) {
    Attack("monster");
    End(true);
    Do({"touch 640 48"});  // where the button to leave will be
    Settle(90);
    // The early tap must not have left the battle, so its scene is still there and GoHome can tap
    // the button itself.
    ASSERT_TRUE(Screens::Loaded("BattleScene"));
    GoHome();
}

TEST_F(BattleResults, AStrengthenedPartWearsAsTheServerIsTold) {
    constexpr int kTitaniumPad = 1009;
    const Ref<PartsManager> ships = PartsManager::instance();
    const List<Shared<MyItem>> spare = Equipment::Spare();
    const auto pad = std::ranges::find(spare, kTitaniumPad, [](const auto& item) { return item->id_lut_item; });
    ASSERT_NE(pad, spare.end());
    // The pad goes in before the attack, so that the battle begins with the strengthened part.
    Equipment::PutIn(*ships->GetMyItctStrgParts(false), *pad, 1);
    Attack("ship");
    // The part is looked up again after the attack, so that the one that takes part in the battle
    // is changed.
    PartsController& hangar = *ships->GetMyItctStrgParts(false);
    hangar.hp = hangar.generalLutParts->hp;  // The enemy has only worn the pad down.
    // If the part has 800 of its own and 1000 with the pad, 20 percent are lost, and 0.07 times 20
    // is 1.4, which makes one point of wear. With less than one point the two ways of counting
    // would look the same.
    ASSERT_GE(ToInt(0.07f * (100 - 100.0f * hangar.hp / hangar.GetHP())), 1) << "too little to tell";
    End(true);
    GoHome();
}

TEST_F(BattleResults, ANoticeTakesThePlaceOfTheOneBefore) {
    Attack("monster");
    // All three are added at once, so they compete for the same place.
    for (int level : {1, 2, 3})
        battle->bnManager->AddYourBattleNotice(EBattleNoticeType::PartsDestroy, Comandcenter, level, "");
    int mostInSight = 0;
    for (int frame = 0; frame < 60; ++frame) {
        Settle(1);
        int inSight = 0;
        for (const Ref<Object>& notice : battle->bnManager->formParent->Children())
            inSight += notice->name.starts_with("yourBattleNotice") && notice->rect->at.x < notice->rect->size.x;
        mostInSight = std::max(mostInSight, inSight);
    }
    // Exactly one: two would mean that they overlap, and zero that none was ever shown.
    EXPECT_EQ(mostInSight, 1);
    End(true);
    GoHome();
}

TEST_F(BattleResults, InTheArenaThePlayerLeadsAMonsterAndHisShipStaysWhole) {
    Look("monster");
    PartsManager& ships = *PartsManager::instance();
    const auto champion = Make<ReqMonsterOutput>();
    champion->arr_parts = fleet::Monster(9, 0);
    // With this reply in place the attack on a monster becomes a battle of the arena, and the
    // champion's parts become the player's ship.
    ships.tempReqMonsterArenaOutput = Make<ReqMonsterArenaOutput>();
    ships.tempReqMonsterArenaOutput->arr_monster = {champion};
    Tap("btnShort1");
    Do({"if BasePopSelect tap BasePopSelect//btnOk"});
    WaitForFight();
    EXPECT_EQ(battle->battleType, BattleKind::kArena);
    EXPECT_EQ(ships.myShip->listParts[0]->kind_parts, MON_head);
    Frames(300);
    // Both sides have to be hit, since the own ship could stay whole simply because nobody fired.
    for (ShipData* side : {ships.myShip.get(), ships.enemyShip.get()})
        EXPECT_LT(side->GetPartsHp(true), side->GetPartsMaxHp());
    End(true);
    EXPECT_EQ(server.Calls("do_result_pvp_dummy.php"), 1);
    Tap("uiBattleResult//btnResult");
    Settle(90);
    // The champion took the hits, so the captain's own ship is back without any wear.
    EXPECT_EQ(ships.myShip->GetCCparts()->durability, 100);
    EXPECT_EQ(ships.myShip->listParts[0]->kind_parts, Comandcenter);
}

TEST_F(BattleResults, ThePlayerWaitsUntilABattleThatStillRunsIsOver) {
    int closed = 0;
    popups->OpenBattleEndCheckPopup(60, [&] { ++closed; });
    Settle(10);
    const Ref<BattleEndCheckPopup> popup = popups->battleEndCheckPopup;
    EXPECT_FALSE(popup->okBtn->object->Active());
    // The popup was opened for 60 seconds, so 62 are enough to bring up its button.
    Pass(62);
    Do({"see STRKEY#BATTLE#CONTINUE", "tap okBtn"});
    Settle(2);
    EXPECT_EQ(closed, 1);
    // The reference turns false once the popup is destroyed, so it was removed and not just
    // hidden.
    EXPECT_FALSE(popup);
}

TEST_F(BattleResults, ARevengeIsSavedAndReportedAsOne) {
    TakeRevenge();
    // A revenge is saved as type 300, apart from the 3 of an ordinary battle with a player.
    EXPECT_EQ(SavedResultType(), 300);
    End(false);
    EXPECT_EQ(server.Calls("do_result_pvp_revenge.php"), 1);
    EXPECT_EQ(PublicFunc::instance()->revenge_id, 0);
    GoHome();
}

TEST_F(BattleResults, ARevengeIsFree) {
    const int64_t food = www->nx_basic->food_num;
    TakeRevenge();
    EXPECT_EQ(www->nx_basic->food_num, food);
    ExpectTheServersStocks();
}

TEST_F(BattleResults, DamageThatOnlyMetHerShieldsIsShownAsTaken) {
    TakeRevenge();
    ShipData& mine = *PartsManager::instance()->myShip;
    const int hull = mine.GetPartsHp(true);
    WaitUntil([&] { return mine.takenByShields > 0; });
    // The hull must still be whole, otherwise the damage on the result screen could come from
    // there.
    ASSERT_EQ(mine.GetPartsHp(true), hull);
    End(true);
    EXPECT_NE(battle->uiBattleResult->txtDamaged->text, "0");
}

TEST_F(BattleResults, ShotsThatLandBehindTheResultScreenDontChangeTheReport) {
    TakeRevenge();
    WaitUntil([] { return PartsManager::instance()->myShip->takenByShields > 0; });
    End(true);
    // The texts are copied, because the screen may be filled again below.
    const std::string dealt = battle->uiBattleResult->txtDamage->text, taken = battle->uiBattleResult->txtDamaged->text;
    Settle(90);
    battle->ReSetBattleResultInfomation();
    // Filling the result again must give the same numbers, although shots went on landing in the
    // meantime. The first total is the damage dealt, the second the damage taken.
    EXPECT_EQ(Utills::GetComma1000(ToLong(battle->fMyTotalDamage)), dealt);
    EXPECT_EQ(Utills::GetComma1000(ToLong(battle->fEmTotalDamage)), taken);
}

TEST_F(BattleResults, LootThatFindsNoRoomIsNamedAndNotShownAsWon) {
    constexpr int64_t kAlmostFull = 1'199'999;
    // The store has room for one more unit of food. It is set on the server and on the client, as
    // both work out what fits.
    server.Obey(Format("do=stocks food={0} iron=0", kAlmostFull));
    www->nx_basic->food_num = kAlmostFull;
    www->nx_basic->iron_num = 0;
    TakeRevenge();
    End(true);
    const std::string& heading = battle->uiBattleResult->txtYouGot->text;
    EXPECT_TRUE(heading.starts_with("Your stores are full. Lost: ") && heading.ends_with(" food")) << heading;
    const auto rewards = battle->uiBattleResult->rectRewardContents->object->GetAllInChildren<ScrollViewItem>();
    const auto isFood = [](const auto& cell) { return cell->txtName->text == "Food"; };
    const auto food = std::ranges::find_if(rewards, isFood);
    ASSERT_NE(food, rewards.end());
    // Only the unit that fitted is shown as won. The rest is named in the heading as lost.
    EXPECT_EQ((*food)->txtDescription->text, "x1") << "what found room";
    ExpectTheServersStocks();
}

TEST_F(BattleResults, WhatARevengeDropsIsInTheInventoryAtOnce) {
    TakeRevenge();
    WinItems();
}

TEST_F(BattleResults, WhatALegendDropsIsInTheInventoryAtOnce) {
    Attack("legend");
    WinItems();
}

TEST_F(BattleResults, ARevengeOnALegendSpellsOutItsName) {
    Look("legend");
    const SectorObject legend = *SectorManager::instance()->selectSectorObj;
    PublicFunc::instance()->revenge_id = 5;
    // The attack is started directly, as for a revenge, because the ordinary way by the map would
    // drop the mark.
    game->RealAttack(legend.id_object);
    WaitForFight();
    const std::string shown = battle->uiShipNameTag->txtShipName->text;
    EXPECT_EQ(shown.find("STRKEY"), shown.npos) << shown;
    EXPECT_TRUE(shown.ends_with(Concat(" #", legend.pvp_flag))) << shown;
}

TEST_F(BattleResults, ARevengeThatWasCalledOffLeavesTheNextBattleAnOrdinaryOne) {
    // The mark is left over from a revenge that never began. Attack goes by the map, which must
    // clear it, so the battle is reported as an ordinary one.
    PublicFunc::instance()->revenge_id = 5;
    Attack("player");
    End(true);
    EXPECT_EQ(server.Calls("do_result_pvp.php"), 1);
    EXPECT_EQ(server.Calls("do_result_pvp_revenge.php"), 0);
    GoHome();
}

TEST_F(BattleResults, ACaptainOfTheStoryBringsHisOwnShip) {
    Look("ship");
    www->DoNamedPowerBattle(10'001, [](DoNamedPowerBattleOutput& reply) {
        // The reply brings the captain's ship and starts the battle, so no enemy is taken from the
        // map.
        PartsManager::instance()->SetBattle(Make<DoNamedPowerBattleOutput>(reply));
    });
    WaitForFight();
    EXPECT_EQ(battle->idNamed, 10'001);
    End(true);
    GoHome();
}

TEST_F(BattleResults, ARaidEndsWithThePlayersRank) {
    PrepareRaid();
    PartsManager::instance()->GotoBattleScene();
    WaitForFight();
    Frames(150);
    End(false);
    Settle(90);
    EXPECT_FALSE(battle->uiBattleResult->objRaid->txtRank->text.empty());
    GoHome();
}

// What decides a battle with a monster are not its shells, so some may be left.
TEST_F(BattleResults, ABossThatFellIsShownAsDestroyed) {
    PrepareRaid();
    PartsManager::instance()->GotoBattleScene();
    WaitForFight();
    End(true);
    Settle(90);
    // The mark must be fully visible, with an alpha of 1, even if some shells still stand.
    EXPECT_EQ(battle->uiBattleResult->objRaid->imgDestroyed->colour.a, 1);
    GoHome();
}

// It has lain idle since the raid began, and counts as built again before the end.
TEST_F(BattleResults, APartWhoseUpgradeIsRefusedDuringARaidWasNotHit) {
    PrepareRaid();
    PartsManager& ships = *PartsManager::instance();
    const Ref<PartsController> gun =
        *std::ranges::find(ships.myShip->listParts, ATK_vulcan, &PartsController::kind_parts);
    const Shared<Parts> record = gun->dataParts;
    // The client doesn't hear of the empty stores, so it starts the upgrade and the server refuses
    // it.
    server.Arrange([](Captain& captain) { captain.stocks.food = captain.stocks.iron = 0; });
    // The refusal is held back so that it comes only after the battle has begun.
    server.Stall("do_parts_upgrade.php", 2);
    game->OnUpgradeParts(gun, EErrorMessage::none);
    ships.GotoBattleScene();
    Frames(5);
    WaitForFight();
    ASSERT_FALSE(record->IsBuildAndUpgrade());
    // The record is back to normal, but the part in the battle still counts as under work. It was
    // no target, so its wear has to be that of a part without damage.
    ASSERT_TRUE(ships.GetPartsController(record->id_parts, *ships.myShip)->IsUnderWork());
    End(false);
    const int untouched = Rules::Worn(100, 0, 0);
    EXPECT_EQ(record->durability, untouched);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(PartOf(captain, record->id_parts).durability, untouched); });
}

TEST_F(BattleResults, ALostAnswerIsAskedForAgainAndCountsOnce) {
    Attack("monster");
    // The server gets the report but its answer is lost. Asking again must not count the battle
    // twice.
    server.BreakOff("do_result_monster.php");
    battle->EndBattle(false, true);
    WaitUntil([this] { return popups->IsShowPop() == 3; });
    server.Behave();
    PartsManager::instance()->myShip->listParts[0]->hp = 1;  // Shots that were in flight still land.
    Do({"tap BasePop//okBtn", "wait BasePopSelect 2", "tap BasePopSelect//btnOk", "wait uiBattleResult 5"});
    GoHome();
}

TEST_F(BattleResults, WhoeverLeavesWithoutTheAnswerStillHasWhatTheServerGaveHer) {
    Attack("monster");
    server.BreakOff("do_result_monster.php");
    battle->EndBattle(false, true);
    WaitUntil([this] { return popups->IsShowPop() == 3; });
    server.Behave();
    // The first button closes the message and btnNo gives up asking, so she goes home without ever
    // seeing the result.
    Do({"tap BasePop//okBtn", "wait BasePopSelect 2", "tap BasePopSelect//btnNo", "gone BattleScene 5"});
    Settle(300);
    ExpectTheServersStocks();
}

TEST_F(BattleResults, AVictoryThatIsOnlyReportedAtTheNextStartHasBroughtItsSpoils) {
    Attack("player");
    // The refused report stays saved, and the next login sends it again. The stocks must then
    // include what the victory brought.
    server.Refuse("do_result_pvp.php", 96);
    battle->EndBattle(false, true);
    WaitUntil([this] { return popups->IsShowPop() == 3; });
    server.Behave();
    www->ReLogin();
    Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
    Settle(120);
    ExpectTheServersStocks();
}

TEST_F(BattleResults, WhoQuitsABattleAgainstAPlayerHasLostIt) {
    const std::pair<const char*, const char*> battles[] = {{"player", "do_result_pvp.php"},
                                                           {"legend", "do_result_pvp_dummy.php"}};
    for (const auto& [target, script] : battles) {
        // One part is broken before the battle, so the saved report has something to name: part 2,
        // at 100 percent, one in all.
        PartsManager::instance()->myShip->listParts[1]->dataParts->durability = 0;
        Attack(target);
        EXPECT_THAT(Preferences::GetText("LAST_BATTLE_RESUILT"),
                    testing::HasSubstr("@id_parts_broken_0#2@parts_broken_per_0#100@parts_borken_num#1@"));
        www->ReLogin();
        Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
        Settle(120);
        EXPECT_EQ(server.Calls(script), 1);
        server.Arrange([](Captain& captain) { EXPECT_EQ(captain.battle.start, 0) << "it still runs"; });
        // The login has replaced the managers, and the map is closed. Both must be set up again
        // before the next target is looked for.
        game = GameManager::instance();
        popups = PopupManager::instance();
        OpenMap();
    }
}

TEST_F(BattleResults, ARefusedResultShowsNoVictoryAndLetsThePlayerLeave) {
    Attack("colony");
    server.Refuse("do_result_colony.php", 96);
    battle->EndBattle(false, true);
    WaitUntil([this] { return popups->IsShowPop() == 3; });
    // No result screen may appear, since the server has not accepted the victory that the client
    // claims.
    EXPECT_FALSE(battle->uiBattleResult->object->Active());
    Do({"tap BasePop//okBtn", "wait BasePopSelect 2", "tap BasePopSelect//btnNo"});
    Settle(90);
    EXPECT_FALSE(Screens::Loaded("BattleScene"));
}

}  // namespace
