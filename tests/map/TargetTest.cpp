/*
 * Drives the sector map through its detail view of a target and checks what the side panels, the
 * selection and the server calls show afterwards. Most tests open the map, bring a target into the
 * middle with Look or an "approach" command, disturb the scene with a refresh, a late reply or
 * another panel, and compare labels or singletons with expected values. SectorManager,
 * PartsManager, PublicVar and the reply delay are shared state that the game reads too. So a delay
 * is set just before the request it should hold up, and taken back to 0 when the later steps need
 * prompt replies.
 */
#include "cells/PictureInfo.h"
#include "cells/UIbubblePop.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/app/Http.h"
#include "engine/drawing/Camera.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/MapSpace.h"
#include "map/SubUISectorSideInfoLeft.h"
#include "map/SubUISectorSideInfoRight.h"
#include "map/UISectorIcon.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "server/Captain.h"
#include "shared/EquipKinds.h"
#include "ship/AddedFirepower.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "tests/map/MapTest.h"

namespace {

// Builds a level 1 part with durability 100, so the totals can be worked out from the level 1 rows
// of the parts table. Its item sits in the first of two slots and the second stays null. With the
// default arguments the item is still there, with id 0 and value 0, and adds no bonus.
Shared<Parts> TargetPart(int kind, int x, int id_lut_item = 0, int value = 0) {
    const auto part = Make<Parts>();
    part->kind_parts = kind;
    part->level = part->use_skill = 1;
    part->durability = 100;
    part->x = x;
    const auto item = Make<MyItem>();
    item->id_lut_item = id_lut_item;
    item->equip_value_1 = value;
    part->arr_my_item = {item, nullptr};
    return part;
}

}  // namespace

// Feeds hand-made ships straight to the left panel and reads the totals on the right one. The same
// power system with value 500 raises the gun at x = -13 by 0.5 and the gun at x = 13 by nothing,
// so the place of a part decides whether the equipment reaches it.
TEST_F(MapTest, TotalsCountEquipmentAndLeaveOutAPlayersBrokenParts) {
    OpenMap();
    Look("player");
    const GeneralLUTParts gun = *www->GetGeneralParts(ATK_laser, 1);
    const auto show = [&](EBattleType type, List<Shared<Parts>> parts) {
        map->SetSideInfoLeftValue({.type = type, .parts = std::move(parts)});
    };
    // Uses the same number format as the label, with grouped thousands and no decimals, because
    // the comparison is between texts.
    const auto firepower = [&](float bonus) { return Format("{0:N0}", PublicFunc::instance()->GetDPS(gun, bonus, 0)); };

    show(EBattleType::ePvp, {TargetPart(POWER_system, 0, 926, 500), TargetPart(ATK_laser, -13)});
    EXPECT_EQ(map->subUIRight->txtOrange->text, firepower(0.5f));
    show(EBattleType::ePvp, {TargetPart(POWER_system, 0, 926, 500), TargetPart(ATK_laser, 13)});
    EXPECT_EQ(map->subUIRight->txtOrange->text, firepower(0));

    // The firepower of this kind is expected from AddedFirepower instead of GetDPS, so it needs
    // its own expectation.
    show(EBattleType::eNpc, {TargetPart(ATK_tron, 0)});
    EXPECT_EQ(map->subUIRight->txtOrange->text, Format("{0:N0}", AddedFirepower(*www->GetGeneralParts(ATK_tron, 1))));

    // A wreck counts differently by battle type. In PvP it adds nothing, and neither does the part
    // of kind 9999, so the total is "0". Against an NPC the same wreck gives its full gun.hp plus
    // 50 from an item value of 500.
    const Shared<Parts> wreck = TargetPart(ATK_laser, 0, 1009, 500);
    wreck->durability = 0;
    show(EBattleType::ePvp, {wreck, TargetPart(9999, 0)});
    EXPECT_EQ(map->subUIRight->txtRed->text, "0");
    show(EBattleType::eNpc, {wreck});
    EXPECT_EQ(map->subUIRight->txtRed->text, Format("{0:N0}", gun.hp + 50));

    // The target has to be left before the own ship can be looked at. Its total must then equal
    // GetPartsHp(false) of the real ship, not of a made-up one.
    Do({"back"});
    Settle();
    Look("myship");
    const int fit = PartsManager::instance()->myShip->GetPartsHp(false);
    EXPECT_EQ(map->subUIRight->txtRed->text, Format("{0:N0}", fit)) << "one part is being upgraded";
}

// An item value of 500 has to reach the tooltip as a factor of 1.5, that is 1 + 500 / 1000.
TEST_F(MapTest, TheTooltipOfACraftCountsTheEquipmentOfTheShipInView) {
    constexpr const char* kNatter = "icon_interceptor_natter_01";
    OpenMap();
    Look("player");
    // Set after Look, because looking at a player fills this list with the parts of that ship and
    // would replace the made-up one.
    PartsManager::instance()->arrBattleEnemyTempParts = {TargetPart(IC_production, 0, eInterceptor_factory, 500)};
    popups->OpenBubblePop(Sprites::Find(kNatter), Vec3(0));
    EXPECT_EQ(popups->uiBubblePop->txtBox->text, PictureInfo::Of(kNatter, 1.5f).description);
}

// Refreshes the icons right after the touch, without a Settle in between, so the rebuild meets a
// target that is still moving to the middle.
TEST_F(MapTest, ATargetThatIsComingUpStaysInTheMiddleWhenTheMapIsRefreshed) {
    OpenMap();
    Do({"approach monster", "touch 640 360"});
    const Ref<SectorManager> sector = SectorManager::instance();
    const Shared<SectorObject> target = sector->selectSectorObj;
    // Reversing the list gives the objects other positions, so a selection remembered by index
    // would land on another object. Only one that follows the object itself passes the check
    // below.
    std::ranges::reverse(sector->listSectorObj);
    map->InitSectorIcon();
    Settle();
    EXPECT_TRUE(map->bDetailMode);
    EXPECT_EQ(sector->selectSectorRect->sectorObject, target);
    // The touch alone does not prove the position. The rebuilt icon has to end less than 10 units
    // from the centre.
    EXPECT_LT(glm::distance(sector->selectSectorRect->rectTransform->at, kMapCentre), 10);
}

// Covers three cases in one run: the target comes back as a new record, it has gone while the view
// is at rest, and it has gone while the view is still opening.
TEST_F(MapTest, ATargetStaysInViewWhenTheListsComeLateUnlessItHasGone) {
    OpenMap();
    const Ref<SectorManager> sector = SectorManager::instance();
    // Only this request is held up, for 6 seconds, since the delay returns to 0 right after it.
    // The commands below sleep for 4, so the target is open before the list arrives.
    Http::DelayReplies(6);
    sector->ReqSectorRefreshQuest();
    Http::DelayReplies(0);
    Do({"approach colony", "touch 640 360", "sleep 4"});
    // Kept to prove that the reply really replaced the records. Without that, the checks after
    // Arrive would pass on the old object.
    const Shared<SectorObject> before = sector->selectSectorObj;
    ASSERT_TRUE(map->bDetailMode && !map->bDetailModeAnimationIng);
    Arrive();
    EXPECT_LT(glm::distance(map->selectSectorIcon->rectTransform->at, kMapCentre), 10);
    EXPECT_TRUE(map->bDetailMode);
    EXPECT_NE(sector->selectSectorObj, before) << "the list has come with new records";
    // The selection has to point into the new list. An object from the old one would no longer be
    // updated or removed with it.
    EXPECT_TRUE(sector->listColony.Contains(sector->selectSectorObj));
    EXPECT_FALSE(map->btnWormhole->object->Active());

    // With the view at rest, a vanished target ends detail mode at once and the wormhole button
    // returns.
    sector->RemoveSectorObject(sector->selectSectorObj);
    map->InitSectorIcon(true);
    EXPECT_FALSE(map->bDetailMode);
    EXPECT_TRUE(map->btnWormhole->object->Active());

    // A pause of 0.3 catches the opening animation halfway, and the assertion makes sure of it. In
    // this state the removal must not bring the wormhole button back at once, unlike in the case
    // above.
    Do({"approach monster", "touch 640 360", "sleep 0.3"});
    ASSERT_TRUE(map->bDetailModeAnimationIng && map->rectDetailFrame->object->Active()) << "its menu is on the way up";
    sector->RemoveSectorObject(sector->selectSectorObj);
    map->InitSectorIcon(true);
    EXPECT_FALSE(map->btnWormhole->object->Active()) << "it would lie on the target";
}

// The reply to the attack is held for 2 seconds and the gift routine gets 0.5 of them, so the
// check falls while the attack is still pending.
TEST_F(MapTest, TheMonthsGiftDoesNotOpenBetweenAnAttackAndItsBattle) {
    OpenMap();
    Look("monster");
    Http::DelayReplies(2);
    // The question is confirmed only if it comes up, so the test works with and without it.
    Do({"tap btnShort1", "if BasePopSelect tap BasePopSelect//btnOk"});
    ASSERT_TRUE(game->bAttackOnItsWay);
    // Makes the gift available, so that a closed panel means it was held back and not that there
    // was nothing to give.
    game->uiKiv->bAbleMonthRwd = true;
    game->StartRoutine(&GameManager::CoCheckMonthRwd);
    Do({"sleep 0.5"});
    EXPECT_FALSE(game->IsOpen(game->uiKiv));
    Http::DelayReplies(0);
}

// The collector is reached from the map while a monster is selected. On the way back both the
// title and the target of the attack have to be the monster's again.
TEST_F(MapTest, AVisitToTheCollectorLeavesTheTargetToAttack) {
    OpenMap();
    Look("monster");
    const Shared<SectorObject> target = SectorManager::instance()->selectSectorObj;
    const std::string title = game->uiPoptitle->m_txt_poptitle->text;
    // Takes an icon that is not the selected one, since changing the selected icon would alter the
    // target itself. This needs at least two icons on the map.
    const Ref<UISectorIcon> collector =
        map->arrSectorIcon[0] == map->selectSectorIcon ? map->arrSectorIcon[1] : map->arrSectorIcon[0];
    // A fresh record turns the icon into a collector, so the test does not depend on one being in
    // the sector. The record it held before stays untouched.
    collector->sectorObject = Make<SectorObject>();
    collector->sectorObject->object_type = OBJ_collector;
    collector->sectorObject->pvp_flag = NAMED_collector;
    collector->OnSelectObject();
    Settle();
    ASSERT_FALSE(game->IsOnTop(map));
    EXPECT_NE(game->uiPoptitle->m_txt_poptitle->text, title);
    Back();
    EXPECT_EQ(game->uiPoptitle->m_txt_poptitle->text, title);
    Tap("btnShort1");
    EXPECT_EQ(server.Calls("do_monster.php"), 1);
    // One call alone would not show whom it was for, so the object of the battle is compared with
    // the one selected at the start.
    EXPECT_EQ(SectorManager::instance()->battleObject, target);
}

TEST_F(MapTest, ASmallCaptainTellsWhatMedalsAreAtStake) {
    Preferences::SetInt(StoredKeys::kPvpIntroduced, 1);
    // The levels are changed on the server before the map opens, because the map shows what the
    // server sends.
    server.Arrange([](Captain& captain) {
        for (SectorObject& object : captain.objects)
            if (object.object_type == OBJ_player) object.object_level = 3;
    });
    OpenMap();
    Look("player");
    EXPECT_TRUE(map->subUILeft->objDefeatScore->Shown());
    // Only the type is filled in, so the other values keep their defaults. The panel then has to
    // show its message in place of the medals.
    map->SetSideInfoLeftValue({.type = EBattleType::ePvp});
    EXPECT_TRUE(map->subUILeft->txtSystemMsg->object->Shown()) << "a server may give none for her";
}

// The black market draws an outlaw's ship while a player is the target. That drawing must not
// replace the enemy's parts, or the next battle would be fought against the wrong ship.
TEST_F(MapTest, ShipsThatAreOnlyLookedAtAreNotTheNextEnemy) {
    OpenMap();
    Look("player");
    const List<Shared<Parts>> target = PartsManager::instance()->arrBattleEnemyTempParts;
    // Two empty lists would be equal as well, so the comparison at the end means something only if
    // there are parts here.
    ASSERT_FALSE(target.empty());
    game->OpenBlackMarket(EBlackMenu::eWanted, EBlackTap::ePack);
    Settle();
    const Ref<Object> wanted = game->uiBlackMarket->object;
    ASSERT_FALSE(
        wanted->GetAllInChildren<PartsController2DIcon>(Hidden::Include).empty());  // An outlaw's ship is drawn.
    Back();
    ASSERT_TRUE(game->IsOnTop(map) && map->bDetailMode);
    EXPECT_EQ(PartsManager::instance()->arrBattleEnemyTempParts, target);
}

// The first two drags stay on the spot for a whole second, the third is quick but moves. Neither a
// long press nor a movement may close the target, wherever it starts.
TEST_F(MapTest, OnlyAShortTapClosesATarget) {
    OpenMap();
    Look("player");
    for (const char* other : {"drag 640 360 640 360 1", "drag 180 250 180 250 1", "drag 180 250 300 330 0.2"}) {
        Do({other});
        Settle();
        EXPECT_TRUE(map->bDetailMode) << other;
    }
    for (const char* tap : {"touch 640 360", "touch 180 250"}) {  // on its picture, and beside it
        // A touch that works closes the target, so the second round has to open it again. In the
        // first round it is still open from the drags.
        if (!map->bDetailMode) Look("player");
        Do({tap});
        Settle();
        EXPECT_FALSE(map->bDetailMode) << tap;
    }
}

// Only the storage is filled in. The label must then begin with 100 and a production of 0, and the
// list of interceptors says that there are none.
TEST_F(MapTest, AColonyWithoutProductionOrGuardCanBeLookedAt) {
    OpenMap();
    Look("colony");
    ReqColonyOutput colony;
    colony.strg_num = 100;
    map->ShowColony(colony);
    EXPECT_TRUE(map->subUIRight->txtGreen->text.starts_with("100 (0"));
    Do({"see STRKEY#NO#INTERCEPTORS"});
}

// A monster is looked at first, so a ship name left over from it would show in the comparison.
TEST_F(MapTest, ThePrisonIsAnnouncedByItsOwnName) {
    OpenMap();
    Look("monster");
    Back();
    Settle(40);
    Look("50002");
    EXPECT_EQ(PartsManager::instance()->tempShipName, SectorManager::instance()->selectSectorObj->object_name);
}

// The calls add up over both rounds: none after the skipped advert, one after the finished one.
// The touch block has to be gone in either case, or the map would stay dead.
TEST_F(MapTest, TheBillboardPaysOnlyForAnAdvertThatWasWatched) {
    OpenMap();
    for (const auto& [ending, rewards] : {std::pair("skipped", 0), {"finished", 1}}) {
        Do({Concat("advert ", ending), "sleep 3"});
        Look(Concat(NAMED_billboard));
        Do({"unseen STREKY", "tap btnOk", "sleep 6"});
        Settle();
        EXPECT_EQ(server.Calls("do_get_ad_rwd.php"), rewards);
        EXPECT_FALSE(map->imgBlockSectorTouch->Active());
    }
    EXPECT_GT(PublicVar::lastAdRwdFoodNum, 0) << "at level " << game->GetCCLevel();
}

// Imitates the return from a battle: the id of the fought object is set and the scene is started
// again. The map has to open that object by itself.
TEST_F(MapTest, TheArchivesAreLookedAtAgainAfterTheirBattle) {
    constexpr int sectorOfArchives = 5;
    Do({"server do=story event=214"});  // She has not opened them yet.
    OpenMap();
    FlyTo(sectorOfArchives);
    PublicVar::nBattleObjectid = NAMED_archives;
    AnnounceCompletedMission(false);  // by beating their guardian
    Pass(400);                        // so the players are asked for, too
    // A short delay makes the lists arrive after the scene has started, so the target has to wait
    // for them.
    Http::DelayReplies(0.3f);
    game->InitGameScene();
    Settle(100);
    Http::DelayReplies(0);
    ASSERT_TRUE(map->bDetailMode);
    EXPECT_EQ(SectorManager::instance()->selectSectorObj->pvp_flag, NAMED_archives);
    // The id is used up once the target is open. Left standing, it would open the same target at
    // the next start of the scene.
    EXPECT_EQ(PublicVar::nBattleObjectid, 0);
}

// Checks the lock at about 1 second and its release at about 3 seconds after the preview starts.
TEST_F(MapTest, APreviewZoomsOutAndLocksThePanelsForAWhile) {
    // Both sizes start at 5: the camera's own and the stored one. The last check expects the
    // camera back at that number.
    PublicVar::mainCameraSize = Camera::Main()->size = 5;
    game->OpenRanking(0);
    Settle();
    game->ShowLeagueShip(game->PM()->listReqPartsMyShip);  // The ranking's clips end sooner than the zoom.
    Do({"sleep 1"});
    EXPECT_TRUE(game->bChangeUIAnimation);
    EXPECT_FALSE(game->uiMain->btnLegendShipBack->interactable);
    // The view must reach half the ship's height plus 5. A ship 20 high needs a size of at least
    // 15.
    EXPECT_GE(Camera::Main()->size, PartsManager::instance()->legendShip->shipSizeY / 2 + 5);
    Do({"sleep 2"});
    EXPECT_FALSE(game->bChangeUIAnimation);
    EXPECT_TRUE(game->uiMain->btnLegendShipBack->interactable);
    game->ResetCameraWhenLegend();
    EXPECT_EQ(Camera::Main()->size, 5);
}
