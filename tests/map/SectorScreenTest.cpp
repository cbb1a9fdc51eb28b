/*
 * Drives the map screen by taps, drags and the back key and checks what it shows: the ship's
 * place, cursors, target details, name tags and portals. Many tests put the server's answers in an
 * awkward order, by delaying, refusing or losing them, and then look whether the map can still be
 * used. A delay holds for the requests sent while it is set, so it is put back to 0 before the
 * requests that shall be quick. The test of the attack checks instead sets up all obstacles at
 * once and removes them one by one.
 */
#include "base/craft/UIInterceptorPanel.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UICursor.h"
#include "engine/app/Http.h"
#include "game/home/UIMainSideBtn.h"
#include "map/MapSpace.h"
#include "map/PortalEffectObject.h"
#include "map/UISectorIcon.h"
#include "map/universe/UIUniverse.h"
#include "market/inventory/UICollector.h"
#include "missions/EventManager.h"
#include "resources/ResManager.h"
#include "resources/UILocalizingText.h"
#include "server/rules/Story.h"
#include "ship/PartsManager.h"
#include "tests/map/MapTest.h"

TEST_F(MapTest, TheMapCanBeLeftAfterTheUniverseHidATargetThatWasComingUp) {
    // The universe is opened either right after the touch or four frames later, while the target
    // is still on its way.
    for (const int framesBeforeUniverse : {0, 4}) {
        OpenMap();
        Do({"approach monster", "touch 640 360"});
        Settle(framesBeforeUniverse);
        game->OpenUniverse();
        Settle();
        // Three back keys must be enough. The limit keeps a map that can't be left from looping
        // for ever.
        for (int most = 3; most > 0 && !game->IsMain(); --most) Back();
        ASSERT_TRUE(game->IsMain()) << framesBeforeUniverse;
    }
}

TEST_F(MapTest, TheMapFollowsTheFingerAndACursorPointsBackToTheShip) {
    OpenMap();
    EXPECT_FALSE(map->myShipCursor->object->Shown());
    // Two moves of 400 take the ship 800 to the left of the centre. A drag is no tap, so no target
    // may be opened by it.
    Do({"press 1000 360", "move by -400 0", "move by -400 0", "sleep 0.2", "release", "sleep 0.2"});
    EXPECT_NEAR(map->mySectorIcon->rectTransform->at.x, kMapCentre.x - 800, 1);
    EXPECT_FALSE(map->bDetailMode);
    ASSERT_TRUE(map->myShipCursor->object->Shown());
    EXPECT_LT(map->myShipCursor->object->rect->at.x, -400);

    // Far more turns of the wheel than the zoom allows, so the scale must stop exactly at its
    // maximum.
    Do({"wheel 20 640 360", "sleep 0.2"});
    EXPECT_EQ(map->currentScale, map->maxScale);
    Tap("Sector/btnShip");
    Settle();
    EXPECT_TRUE(game->IsMain());
}

TEST_F(MapTest, TheMapOpensWithTheShipInSightWhereverItWasLeft) {
    OpenMap();
    // Each drag moves the map by 800 to the left and 200 up, which together take the ship out of
    // sight.
    Do({"drag 1000 500 200 300 0.5", "drag 1000 500 200 300 0.5", "sleep 0.5"});
    ASSERT_TRUE(map->myShipCursor->object->Shown());
    Back();
    OpenMap();
    EXPECT_NEAR(glm::distance(map->mySectorIcon->rectTransform->at, kMapCentre), 0, 1);
}

TEST_F(MapTest, TheMapFollowsTheFingerAfterAnotherPanelLayOverIt) {
    OpenMap();
    // At the largest zoom a distance on the map differs from one on the screen. That is why the
    // ship's place is compared in screen units below: 50 + 150 = 200 for the finger and the ship
    // alike.
    Do({"wheel 20 640 360", "sleep 0.2"});
    Tap("Sector/btnBlackMarket");
    Settle();
    Back();
    Settle();
    const Rect& ship = *map->mySectorIcon->rectTransform;
    const Vec2 before = ship.ToScreen(Vec2(0));
    Do({"press 640 360", "move by -50 0", "move by -150 0", "sleep 0.2", "release"});
    EXPECT_NEAR(ship.ToScreen(Vec2(0)).x, before.x - 200, 2);
}

TEST_F(MapTest, APaintedShipWearsItsPaintOnTheMap) {
    OpenMap();
    // The same image is looked at before and after, and no colour at all means that the ship is
    // unpainted.
    const Ref<Image> coat = map->mySectorIcon->imgCoat;
    EXPECT_EQ(coat->colour.a, 0);
    Back();
    DoAndSettle({"tap m_btn_menu", "tap m_btn_construction", "tap btnPainting", "tap swatch 2", "tap btnApply",
                 "tap PopupParent//btnOk"},
                30);
    // Goes back as often as it takes, without relying on how many panels the painting has left
    // open.
    WaitFor("the home screen", [this] {
        if (!game->IsMain()) Back();
        return game->IsMain();
    });
    OpenMap();
    EXPECT_TRUE(coat->object->Shown() && coat->sprite);
    EXPECT_EQ(coat->colour, ResManager::instance()->GetCoatColor(www->nx_basic->id_painting));
    EXPECT_EQ(coat->colour.a, 1);
}

TEST_F(MapTest, NamesFollowTheLanguage) {
    OpenMap();
    const int english = PublicFunc::instance()->GetLanguage(), german = 15;
    PublicFunc::instance()->SetLanguage(german);
    // The texts are translated again in place, so the map needn't be opened anew.
    game->uILocalizingText->IntLocalizing();
    Do({"see Mein Schiff"});
    // The language outlives this test, so the next ones need the old one back.
    PublicFunc::instance()->SetLanguage(english);
}

TEST_F(MapTest, ALandmarkKeepsItsCourseWhenTheMapOpensAgain) {
    const auto startsOfPrisons = [] {
        std::vector<std::pair<int, int>> starts;
        for (const Shared<SectorObject>& obj : SectorManager::instance()->listSectorObj)
            if (obj->pvp_flag == NAMED_prison) starts.emplace_back(obj->first_x, obj->first_y);
        return starts;
    };
    OpenMap();
    const auto before = startsOfPrisons();
    // Makes sure that there is a landmark to compare, since two empty lists would be equal too.
    ASSERT_EQ(before.size(), 1u);
    Tap("Sector/btnShip");
    Settle();
    OpenMap();
    EXPECT_EQ(startsOfPrisons(), before);
}

TEST_F(MapTest, SheStaysWhereSheIsUntilThePanelThatSheWantsHasOpened) {
    const std::pair<Action, Ref<UIBase>> panels[] = {{[this] { game->OpenInterceptor(false); }, game->uiInterceptor},
                                                     {[this] { game->OpenUICollector(); }, game->uiCollector}};
    for (const auto& [open, panel] : panels) {
        // The answer takes 2 seconds, so the back key after 1 second falls into the wait. It must
        // neither find a button nor open a popup, and must not cancel the panel either.
        Http::DelayReplies(2);
        open();
        Do({"sleep 1", "back"});
        EXPECT_EQ(Tour::Look().buttons, std::vector<std::string>());
        EXPECT_EQ(popups->IsShowPop(), 0);
        // The request on its way keeps its delay, and only later ones are quick.
        Http::DelayReplies(0);
        Do({"sleep 3"});
        EXPECT_TRUE(game->IsOnTop(panel));
        Back();
    }
}

TEST_F(MapTest, AListThatComesAfterAFlightDoesNotBringBackTheOldSector) {
    OpenMap();
    const Ref<SectorManager> sector = game->SM();
    for (const int destination : {5, 6}) {
        game->OpenUniverse();
        Settle();
        if (destination == 6) sector->AllClearList();  // One got lost, so all of them are asked for.
        // The two lists of the old sector are asked for with 5 seconds of delay, and the flight is
        // made without any. So their answers come when the new sector is already there, and the 6
        // seconds of sleep below outlast them.
        Http::DelayReplies(5);
        sector->ReqSectorRefreshQuest();
        sector->ReqSectorRefreshUserDeath();
        Http::DelayReplies(0);
        game->uiUniverse->selectSector = destination;
        game->uiUniverse->RealEntrance(false, false);
        Do({"sleep 6"});
        // Without a colony the loop below would check nothing.
        EXPECT_FALSE(sector->listColony.empty());
        for (const Shared<SectorObject>& colony : sector->listColony) EXPECT_EQ(colony->id_lut_sector, destination);
    }
}

TEST_F(MapTest, AListThatWasLostIsCaughtUpWhenTheMapOpens) {
    const Ref<SectorManager> sector = SectorManager::instance();
    PublicFunc::instance()->bBattleIng = true;  // Meanwhile the game takes no lists.
    PublicVar::nBattleObjectid = 1;
    sector->ChangeNPCMONwhenCCLvup();
    sector->ReqSectorRefreshQuest();
    Arrive();
    // Reads the number and clears it in one step, so that it can't leak into other tests even if
    // the check fails. Lists that arrive during a battle must leave it alone.
    EXPECT_EQ(std::exchange(PublicVar::nBattleObjectid, 0), 1) << "nobody remembers whom she fights";
    PublicFunc::instance()->bBattleIng = false;
    OpenMap();
    Look("ship");
    EXPECT_TRUE(map->bDetailMode);
    EXPECT_EQ(popups->IsShowPop(), 0);
}

TEST_F(MapTest, OnASlowLineTheMapOpensWithTheShipsThatAreKnown) {
    SectorManager::instance()->ChangeNPCMONwhenCCLvup();
    Arrive();
    // The map is looked at after 2 seconds, well before the answer at 5.
    Http::DelayReplies(5);
    Do({"tap m_btn_adventure", "sleep 2"});
    SectorManager::Objects shown;
    // The icons in use, without her own ship, must stand for the very objects of the model and in
    // the same order.
    for (const Ref<UISectorIcon>& icon : game->uiSector->arrSectorIcon)
        if (icon->bUsed && icon != game->uiSector->mySectorIcon) shown.push_back(icon->sectorObject);
    EXPECT_EQ(shown, SectorManager::instance()->listSectorObj);
    Http::DelayReplies(0);
}

TEST_F(MapTest, AColonyStaysWhereSheSeesItWhenTheListComesLate) {
    Http::DelayReplies(3);
    Do({"tap m_btn_adventure", "sleep 1.5", "approach colony"});
    // Holds the old object, so that the check below can tell whether the list was really replaced.
    // Otherwise the touch would prove nothing.
    const Shared<SectorObject> before = SectorManager::instance()->listColony[0];
    Http::DelayReplies(0);
    Arrive();
    EXPECT_FALSE(SectorManager::instance()->listColony.Contains(before)) << "the list has come";
    // The view was brought to the old colony, so the middle of the screen hits the new one only if
    // it is shown at the same place.
    Do({"touch 640 360", "wait rectDetailFrame", "see STRKEY#ATTACK"});
    EXPECT_EQ(SectorManager::instance()->selectSectorObj->object_type, OBJ_colony);
}

constexpr int kFavour = 5;
// A cursor without an icon is passed over, as there is no object to ask for its type.
bool PointsToMonster(const UISector& map) {
    return std::ranges::any_of(map.listQuestCursor, [](const Ref<UICursor>& cursor) {
        return cursor->uiSectorIcon && cursor->uiSectorIcon->sectorObject->object_type == OBJ_monster;
    });
}

TEST_F(MapTest, ACursorLeadsToAMonsterWhileTheBlackMarketWaitsForItsFavour) {
    server.Arrange([](Captain& captain) { AddMission(captain, kFavour); });
    OpenMap();
    EXPECT_TRUE(PointsToMonster(*map));
    Tap("Sector/btnShip");
    Settle();
    // The mission is completed on the server while the map is closed, and opening it again must
    // bring the news.
    server.Arrange([](Captain& captain) { MissionOf(captain, kFavour)->complete = true; });
    OpenMap();
    EXPECT_FALSE(PointsToMonster(*map));
}

TEST_F(MapTest, ACursorThatStayedForWantOfAListGoesAfterTheNextBattle) {
    server.Arrange([](Captain& captain) { AddMission(captain, kFavour); });
    OpenMap();
    server.Arrange([](Captain& captain) { MissionOf(captain, kFavour)->complete = true; });
    AnnounceCompletedMission(false);
    // The list of quests is refused for the first round only, as Behave() ends that round. So the
    // cursor is still there after the first battle and gone after the second.
    server.Refuse("sc_sector_refresh_quest.php", 106);
    for (const bool stays : {true, false}) {
        game->InitGameScene();  // back from a battle
        Settle();
        ClosePopups();
        EXPECT_EQ(PointsToMonster(*map), stays);
        server.Behave();
    }
}

TEST_F(MapTest, ATargetThatIsRefusedLeavesTheMapUsable) {
    OpenMap();
    server.Refuse("sc_object_monster.php", 106);
    Look("monster");
    // If one of these stayed set, the map would still be waiting for a target that never comes, so
    // all four are checked before the next one is tried.
    EXPECT_FALSE(map->bDetailMode || map->bSelectShip || game->bChangeUIAnimation || popups->IsLoading());
    ClosePopups();
    Look("ship");
    EXPECT_TRUE(map->rectDetailFrame->object->Shown());
    EXPECT_FALSE(map->listPartsController.empty());
}

TEST_F(MapTest, AShieldedPlayerIsNotAttacked) {
    OpenMap();
    Look("shielded");
    Tap("btnShort1");
    Do({"see STRKEY#PROTECTED#SHIELD"});
    // The client itself knows of the shield, so no attack may have been sent.
    EXPECT_EQ(server.Calls("do_pvp.php"), 0);
}

// Every obstacle is there at first. Each row expects one to be named, and then takes it away.
TEST_F(MapTest, TheAttackChecksRunInTheirOrder) {
    OpenMap();
    // The attack that passes all checks at the end shall be refused too, so that no battle begins
    // and the state after a refusal can be seen.
    server.Refuse("do_colony.php", 96);
    const Ref<PartsManager> ships = PartsManager::instance();
    const List<Ref<PartsController>>& parts = ships->myShip->listParts;
    NxBasic& player = *www->nx_basic;
    // A reference into the part's own numbers: 0 makes any load too much, and 100'000 is room
    // enough.
    int& population = ships->GetMyCCPartsController()->generalLutParts->max_population_parts;
    const auto setGuns = [&](EPartsState state) {
        for (const Ref<PartsController>& part : parts)
            if (part->parts_type == EPartsType::attack) part->eState = state;
    };
    // The target is chosen first, so that the obstacles are met by the attack button and not on
    // the way to it.
    Look("colony");
    game->StopRoutine(&GameManager::CheckTimer);  // Nothing mends itself meanwhile.
    parts[1]->bOnPower = false;
    ships->listRepair.push_back(Make<BrokenParts>());
    game->home->my_colony_num = kMostColonies;
    // The store is exactly full. One place more is enough to remove this obstacle.
    player.inven_num = PublicFunc::instance()->GetMyInvenItemCount();
    setGuns(EPartsState::upgrading);
    parts[1]->dataParts->durability = 0;
    population = 0;
    player.food_num = 0;

    // The order of the rows is what is tested. All later obstacles are still there when a row is
    // checked, so a check that ran too early would show another message.
    const std::pair<const char*, std::function<void()>> obstacles[] = {
        {"STRKEY#ERR#MORE#POWER", [&] { parts[1]->bOnPower = true; }},
        {"STRKEY#ERR#NEEDPARTSREPAIRCOMPLETE", [&] { ships->listRepair.clear(); }},
        {"STRKEY#COLONY#FULL", [&] { --game->home->my_colony_num; }},
        {"STRKEY#CANTOPTAINITEMWHYINVENTORYFUUL", [&] { ++player.inven_num; }},
        {"STRKEY#NOEXIST#ATTACK#PARTS", [&] { setGuns(EPartsState::stay); }},
        {"STRKEY#ASKATTACKWHYBROKENPARTS", [&] { parts[1]->dataParts->durability = 1; }},
        {"STRKEY#OVERPOWERPARTS", [&] { population = 100'000; }},
        {"STRKEY#RES#BUY#TO#URANIUM", [&] { player.food_num = map->needBattleFood; }},
    };
    for (const auto& [key, remove] : obstacles) {
        SCOPED_TRACE(key);
        Do({"tap btnShort1"});
        Do({Concat("see ", key)});
        // Some obstacles may be named without a popup, and then there is nothing to close.
        if (popups->IsShowPop() != 0) popups->OnBackPopUp();
        EXPECT_EQ(server.Calls("do_colony.php"), 0);
        remove();
    }
    Do({"tap btnShort1"});
    Settle();
    EXPECT_EQ(server.Calls("do_colony.php"), 1);

    // The server said no: nothing is paid, and nothing waits for a battle.
    EXPECT_EQ(player.food_num, map->needBattleFood);
    EXPECT_EQ(PublicVar::nBattleObjectid, 0);
    EXPECT_FALSE(map->imgBlockSectorTouch->Active() || game->bAttackOnItsWay);
}

// The panels stay where they are until the target has come, and that must not hold the message.
TEST_F(MapTest, TheBackKeyAsksAgainForATargetThatGotLost) {
    OpenMap();
    // A failed connection and not a refusal by the game, so asking once more can help.
    server.AnswerStatus("sc_object_monster.php", 502);
    Look("monster");
    Do({"see STRKEY#ERR#INTERNETCONNECT"});
    server.Behave();
    // The back key closes the message and sends the request again. The target then comes up
    // without another touch.
    Back();
    EXPECT_EQ(popups->IsShowPop(), 0);
    Do({"sleep 1", "see STRKEY#ATTACK"});
}

TEST_F(MapTest, NobodyFliesBeforeThePriceIsKnown) {
    OpenMap();
    // Without this answer the universe has no price to show, and the dash stands for it.
    server.Refuse("sc_universe.php", 31);
    Do({"tap btnUniverse", "sleep 1.2", "back", "tap sector//btnSector 3", "sleep 1"});
    EXPECT_EQ(game->uiUniverse->txtCostValue->text, "-");
    server.Behave();
    // The first tap only asks for the price again and shows it. She has to see it before the
    // second tap flies.
    Do({"tap btnEntrance", "sleep 1"});
    EXPECT_EQ(server.Calls("do_sector_move.php"), 0);
    EXPECT_GT(game->uiUniverse->txtCostValue->text.size(), 3u);
    Do({"tap btnEntrance", "sleep 1"});
    EXPECT_EQ(server.Calls("do_sector_move.php"), 1);

    Settle();
    // She is in another sector now. An unknown price must be shown as a dash here too, and not as
    // a free flight home.
    server.Refuse("sc_universe.php", 31);
    Do({"tap btnUniverse", "sleep 1.2", "back", "tap sector//btnSector 1", "sleep 1"});
    EXPECT_EQ(game->uiUniverse->txtCostValue->text, "-") << "the way back is as free as when she lived there";
}

TEST_F(MapTest, AShipThatLeavesPassesAPortal) {
    OpenMap();
    Do({"approach monster"});
    // A list that holds the landmarks alone, so that all real monsters leave at once. It is marked
    // as sent because it would count as missing if there were no landmarks.
    ReqSectorNewOutput refresh;
    refresh.arr_mob.MarkSent();
    for (const Shared<SectorObject>& obj : SectorManager::instance()->listMon)
        if (obj->object_type != OBJ_monster) refresh.arr_mob.push_back(obj);  // Landmarks never leave.
    SectorManager::instance()->ReceivedShipsAndMonsters(refresh);
    // The model has lost the ships already. The portals appear when the icons are brought in line
    // with it, and must be gone again after a while.
    map->InitSectorIcon();
    EXPECT_FALSE(map->listPortal.empty());
    Settle(200);
    EXPECT_TRUE(map->listPortal.empty());
}

TEST_F(MapTest, NameTagsCoverNeitherEachOtherNorTheButtons) {
    OpenMap();
    Do({"tap modalController//btnArrow", "sleep 1"});  // Two buttons make room for the notices.
    // Turns both corners into screen units, so that tags and buttons from differently scaled
    // parents can be compared.
    const auto onScreen = [](const Rect& rect) {
        const Vec2 low = rect.ToScreen(rect.Own().low);
        return Area{low, rect.ToScreen(rect.Own().High()) - low};
    };
    for (const auto& obj : SectorManager::instance()->listSectorObj) obj->speed = 0;  // The tags can come to rest.
    int seen = 0;
    for (const char* kind : {"ship", "monster", "player", "colony", "cargo"}) {
        Do({Concat("approach ", kind), "sleep 1"});
        // Starts with the buttons and grows by each tag that has been checked, so every tag is
        // compared with all before it. The view moves with each kind, so the list starts anew.
        std::vector<Area> taken;
        for (const Ref<Button>& button : {map->btnShip, map->btnWormhole, map->btnBack, game->uiMainSideBtn->btnColony})
            taken.push_back(onScreen(*button->object->rect));
        const auto expectRoom = [&](const Rect& plate, const std::string& name) {
            // Tags that are hidden or still fading need no room.
            if (!plate.object->Shown() || CanvasGroup::Above(*plate.object).alpha < 0.9f) return;
            for (const Area& other : taken) {
                const Vec2 shared = onScreen(plate).Clipped(other).size;
                // Two areas collide only if they share at least 3 in both directions: 40 by 2 is a
                // touching edge and passes, 40 by 5 fails.
                EXPECT_LT(std::min(shared.x, shared.y), 3) << name;
            }
            taken.push_back(onScreen(plate));
            ++seen;
        };
        auto cursors = map->rectCursorMove->object->GetAllInChildren<UICursor>();
        // Invisible cursors must go first, or their arrows could be taken for the nearest ones
        // below.
        std::erase_if(cursors, [](const Ref<UICursor>& cursor) { return cursor->canvasGroup->alpha == 0; });
        for (const Ref<UICursor>& cursor : cursors) {
            expectRoom(*cursor->plate, cursor->txtName->text);
            const auto distance = [&, name = onScreen(*cursor->plate).Centre()](const Ref<UICursor>& arrow) {
                return glm::distance(name, onScreen(*arrow->imgArrow->object->rect).Centre());
            };
            // A name must lie closer to its own arrow than to any other, or she would read it as
            // the name of the wrong target.
            EXPECT_EQ(*std::ranges::min_element(cursors, {}, distance), cursor) << cursor->txtName->text;
        }
        for (const Ref<UISectorIcon>& icon : map->arrSectorIcon)
            expectRoom(*icon->nameTag->rectPlate, icon->txtName->text);
    }
    // Guards against passing with hardly a tag on the screen.
    EXPECT_GT(seen, 10);
}
