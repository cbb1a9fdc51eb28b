// The home screen as the player uses it, with the game's own server behind it.
#include "base/hold/UIFormationSide.h"
#include "base/robots/ConstructToolParent.h"
#include "battle/parts/PartsController.h"
#include "boot/settings/PopAccountConnect.h"
#include "boot/settings/UIOption.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/AttackedAlarmPopup.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "missions/logbook/UILogBook.h"
#include "popups/NoticePopup.h"
#include "popups/PopupManager.h"
#include "popups/celebrations/TierUpDownEffect.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "popups/drawer/Modalpop.h"
#include "resources/UILocalizingText.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/ShipData.h"
#include "ship/UITouchPop.h"
#include "social/chat/ChatController.h"
#include "tests/support/Home.h"
#include "weapons/SkyBoxMovement.h"

namespace {

// Puts the home screen through what a player does to it, with harvests, panels, camera moves,
// painting, battles and logins, while the game's server answers. Replies and movements take time,
// so a test acts, lets frames pass with Settle, Frames or Arrive, and then looks at the widgets,
// the managers or the server's captain. Where a case is hard to reach by tapping, the test writes
// into the game's objects or has the server refuse, delay or break off. SlowHome starts without
// the home screen and covers the time before its data has come.
TEST_F(HomeTest, ShowsTheShipAndItsStocks) {
    ASSERT_TRUE(game->home);
    EXPECT_FALSE(popups->IsShowEffectLoading());
    EXPECT_GT(PartsManager::instance()->myShip->listParts.size(), 20u);
    EXPECT_EQ(Preferences::GetText("LAST_BATTLE_RESUILT"), "");
    Frames(200);  // the numbers count up
    EXPECT_EQ(game->uiResouce->m_txt_uranium->text, Utills::GetComma1000(www->nx_basic->uranium_num));
    EXPECT_EQ(server.Calls("sc_home.php"), 1);
    EXPECT_EQ(server.Calls("sc_event.php"), 1);
}

TEST_F(HomeTest, WhatIsHarvestedGoesToTheStocks) {
    constexpr int food = 101;
    PartsManager& ships = *PartsManager::instance();
    // Lets the time pass, has the ships reckon their harvest and returns the first garden, or an
    // empty reference if the ship has none.
    const auto fill = [&](int64_t seconds) {
        Pass(seconds);
        ships.CheckHarvest();
        for (const Ref<PartsController>& part : ships.myShip->listParts)
            if (part->kind_parts == food) return part;
        return Ref<PartsController>();
    };
    const Ref<PartsController> garden = fill(36000);
    ASSERT_EQ(garden->uiTouchPop->GetUITouchPopType(), ETouchPop::Food);
    const int64_t before = www->nx_basic->food_num;
    garden->uiTouchPop->OnTouch();
    Arrive();
    const int64_t after = www->nx_basic->food_num;
    // After ten hours the garden is full, so the harvest is its whole pd_num.
    EXPECT_EQ(after - before, garden->generalLutParts->pd_num);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(captain.stocks.food, after); });

    garden->Harvest(true);  // at once again: nothing
    EXPECT_EQ(www->nx_basic->food_num, after);
    // The game books a harvest before the server has agreed. The stocks rise at once and fall back
    // when the refusal arrives, and the garden has to be full again, which is the 1 at the end.
    server.Refuse("do_get_pd.php", 30);
    fill(36000)->Harvest(true);
    EXPECT_GT(www->nx_basic->food_num, after);
    Arrive();
    EXPECT_EQ(www->nx_basic->food_num, after);
    float full = 0;
    garden->GetHarvestAmount(full);
    EXPECT_EQ(full, 1);
}

TEST_F(HomeTest, AGaugeWithoutAMaximumIsEmpty) {
    UIMainPanel& main = *game->uiMain;
    UIResouceInfoPanel& stocks = *game->uiResouce;
    // With every maximum at 0 a plain division would give no number or an infinite one, and
    // neither equals the 0 expected of each bar.
    www->nx_basic->cc_max_level = 0;
    main.SetProfileName("");
    main.ShowGageInfoAnotherShip(Make<ShipData>());
    stocks.maxfood = stocks.maxiron = stocks.lastfood = stocks.lastiron = 0;
    Frames(200);  // the numbers count down
    for (const Ref<Image>& bar :
         {main.imgLevel, main.m_img_hp, main.m_img_sp, main.m_img_ap, stocks.m_img_foodfill, stocks.m_img_ironfill})
        EXPECT_EQ(bar->fill, 0) << bar->object->name;
}

TEST_F(HomeTest, NamesOfPlayersStandAsTheyWereTyped) {
    // The name contains a tag for the size of text. Escaped, it has to appear letter by letter in
    // each label instead of changing how the label is drawn.
    const std::string name = "<size=90>Bo", written = Label::Escape(name);
    PublicFunc::instance()->SetLoginType(static_cast<int>(ELoginType::guest));
    www->user_name = name;
    game->uiMain->SetProfileName("");
    game->uiPoptitle->SetTitle(name, name, 1, 1);
    game->uiOption->LoginBtnsSetting();
    popups->OpenAccountConnect(3, name, {}, {}, {});
    const PopAccountConnect& accounts = *popups->popAcctounconnect;
    // The escaped name is searched for rather than compared, so a label may have other words
    // around it.
    for (const Ref<Label>& label : {game->uiMain->mTxtName, game->uiPoptitle->txtName, game->uiPoptitle->txtGuild,
                                    game->uiOption->txtMail, accounts.txtNowAccInfo, accounts.txtOldAccInfo})
        EXPECT_NE(std::string(label->text).find(written), std::string::npos)
            << label->object->name << ": " << std::string(label->text);
}

// The server may know more than the tables of this phone.
TEST_F(HomeTest, MissingRowsHoldNothingUp) {
    www->dicLUTEvent.Clear(), www->dicLUTBlackBox.Clear(), www->dicLUTBlackBoxGoal.Clear(), www->dicLUTModal.Clear(),
        www->dicLUTDialog.Clear();
    // Both counts are taken beforehand, because the start of the screen has already asked once and
    // may have logged errors of its own.
    const int before = server.Calls("sc_sub_home.php"), faults = Log::Errors();
    www->ReqHomeOne([this](ReqHomeOneOutput& reply) { game->ReceivedHome(reply); });
    Settle();
    EXPECT_EQ(server.Calls("sc_sub_home.php"), before + 1);
    EXPECT_FALSE(game->modalPopScrollView->listModalPop.empty());
    EXPECT_EQ(Log::Errors(), faults);
    // The entry has to be opened even though the table of dialogs is empty by now.
    game->home->is_menu_equip = 0;
    game->EquipMenuAppearCheck();
    EXPECT_EQ(game->home->is_menu_equip, 1);
}

TEST_F(HomeTest, TheDrawersCardsFollowTheLanguage) {
    const auto cards = [&] {
        std::string texts;
        // The texts of all cards run together into one, so a single card that changes its language
        // is enough to tell the two apart.
        for (const auto& card : game->modalPopScrollView->listModalPop) texts += card->text1->text + card->text2->text;
        return texts;
    };
    const int english = PublicFunc::instance()->GetLanguage(), german = 15;
    const std::string before = cards();
    PublicFunc::instance()->SetLanguage(german);
    game->uILocalizingText->IntLocalizing();
    EXPECT_NE(cards(), before);
    PublicFunc::instance()->SetLanguage(english);
}

TEST_F(HomeTest, TheMenuIsFoldedUntilItsButtonIsTapped) {
    // Measured anew at each call. The limit of 20 leaves room for a folded box that is not quite 0
    // wide. The second check shows that opening a panel from the menu has folded it again.
    const auto width = [&] { return game->uiMain->m_rect_buttonsbox->Width(); };
    EXPECT_LT(width(), 20);
    Do({"tap m_btn_menu", "sleep 0.5", "tap m_btn_inventory", "sleep 1", "back", "sleep 1"});
    EXPECT_TRUE(game->IsMain());
    EXPECT_LT(width(), 20);
}

TEST_F(HomeTest, ASectorWithoutASkyOfItsOwnKeepsThePresentOne) {
    const Sprite* const sky = game->skyBox->backgraoundCamera->sky;
    // None of these numbers has a sky, whether it lies below the sectors or beyond them.
    for (const int sector : {-1, 0, 99}) game->skyBox->ChangeBg(sector);
    // Two missing skies would be equal as well, so there has to be one in the first place.
    EXPECT_TRUE(sky);
    EXPECT_EQ(game->skyBox->backgraoundCamera->sky, sky);
}

TEST_F(HomeTest, ALegendShowsItselfInPlaceOfThePlayersShip) {
    PartsManager& ships = *PartsManager::instance();
    // The smallest legend there can be: one finished centre of level 1. Forty frames give the two
    // ships time to change places.
    const auto centre = Make<Parts>();
    centre->kind_parts = Comandcenter, centre->level = 1, centre->is_complete = 1;
    game->bHideMyShipAndConstructionAndKiv = true;
    ships.SetLegendShipPartsData({centre});
    Frames(40);
    EXPECT_EQ(ships.legendShip->listParts[0]->partsMaterial->colour.a, 1);
    EXPECT_EQ(ships.myShip->listParts[0]->partsMaterial->colour.a, 0);
}

TEST_F(HomeTest, AWindowOfAnotherShapeShowsTheWholeShip) {
    // Opens the window anew, higher than it is wide, so the camera has to step back for a ship
    // that is broad. What is checked is the position of each part, not its outline.
    App::Open({.width = 540, .height = 720, .headless = true});
    Settle();
    for (const Ref<PartsController>& part : PartsManager::instance()->myShip->listParts) {
        const Vec2 pixels = Camera::Main()->ToScreen(part->object->Position());
        EXPECT_TRUE((Area{Vec2(0), App::WindowSize()}).Contains(pixels)) << part->object->name;
    }
}

TEST_F(HomeTest, AnUnpaintedShipHasNoCoatAfterAPanelHidIt) {
    // The panel hides the ship and going back shows it again. Bringing the parts back must not
    // make their coats visible, as these stay at 0 on a ship without paint.
    game->OpenOption(EOptionTap::none);
    Settle(60);
    Back();
    Settle(60);
    size_t coats = 0;
    for (const Ref<PartsController>& part : PartsManager::instance()->myShip->listParts)
        for (const Ref<SpriteRenderer>& coat : part->m_partsmoveandreoder->listCoat) {
            ++coats;
            EXPECT_EQ(coat->colour.a, 0) << part->object->name;
        }
    // Without a coat on the ship the loop would have checked nothing.
    EXPECT_GT(coats, 0u);
}

TEST_F(HomeTest, AScaffoldStandsAroundWhatIsBuiltAsLongAsTheShipIsSeen) {
    const List<Ref<PartsController>>& parts = PartsManager::instance()->myShip->listParts;
    // Counts the scaffolds that stand, while built below counts the parts whose data say that they
    // are under construction or being upgraded.
    const auto scaffolds = [&parts] {
        return std::ranges::count_if(parts, [](const auto& part) { return bool(part->constructToolParent); });
    };
    const auto built =
        std::ranges::count_if(parts, [](const auto& part) { return part->dataParts->IsBuildAndUpgrade(); });
    // Something must be under construction, or the comparisons would only set 0 against 0.
    EXPECT_GT(built, 0);
    EXPECT_EQ(scaffolds(), built);
    // Hiding the ship takes the scaffolds away, and showing it has to put up as many again.
    game->ShowMyShip(false);
    EXPECT_EQ(scaffolds(), 0);
    game->ShowMyShip(true);
    EXPECT_EQ(scaffolds(), built);
}

TEST_F(HomeTest, AListThatIsDraggedBeyondItsEdgeLeavesTheShipWhereItIs) {
    www->bLoadData = true;
    const Ref<ScrollView> list = Instantiate<ScrollView>("Blocks/ScrollView", game->uiPanel);
    list->object->rect->size = {200, 200};
    const Vec3 before = Camera::Main()->object->Position();
    const Vec2 middle = list->object->rect->ToScreen(list->object->rect->Own().Centre());
    // The finger comes down inside the list, so the whole drag belongs to it, even after the
    // finger has left it.
    Input::Feed({0, middle, {0, 0}, Touch::Phase::Began}), App::Frame();
    // The last of the 29 steps lies 29 * 8 = 232 pixels to the side of the middle and as far up or
    // down, outside the list. The check after the loop makes sure of that.
    for (int step = 1; step < 30; ++step)
        Input::Feed({0, middle + Vec2(step * 8), {8, 8}, Touch::Phase::Moved}), App::Frame();
    EXPECT_FALSE(Input::OverWidget(Input::PointerPosition()));
    EXPECT_EQ(Camera::Main()->object->Position(), before);
}

TEST_F(HomeTest, TheWheelZoomsTheShipAfterATouchOnAKey) {
    const Vec2 key{80, 60};
    Input::Feed({0, key, {0, 0}, Touch::Phase::Began}), App::Frame();
    Input::Feed({0, key + Vec2(0, 90), {0, 0}, Touch::Phase::Ended}), Frames(2);  // slips off, so that nothing opens
    const float before = Camera::Main()->size;
    Input::FeedWheel(1, {640, 360});
    Frames(3);
    const float zoomed = Camera::Main()->size;
    // A smaller size means that the camera shows less of the world, so the ship looks larger.
    EXPECT_LT(zoomed, before);

    // With a window open the same turn of the wheel must leave the camera alone.
    PopupManager::instance()->OpenBasePopup("A window");
    Frames(1);
    Input::FeedWheel(1, {640, 360});
    Frames(3);
    EXPECT_EQ(Camera::Main()->size, zoomed);
}

TEST_F(HomeTest, PanelsPileUpAndGoOneAfterTheOther) {
    game->OpenInventory(EInventoryPage::inven, EInventoryTap::all);
    game->OpenSellPanel();  // too early: the first one is on its way
    Settle();
    // The request for the second panel was dropped, not put off: after everything has settled the
    // inventory still lies on top.
    EXPECT_TRUE(game->IsOnTop(game->uiInventory));
    game->OpenSellPanel();
    Settle();
    game->OpenUICollector();
    Settle();
    // The inventory, the sale and the collector lie on one another, and the title belongs to the
    // topmost.
    EXPECT_EQ(game->m_uistack.size(), 3u);
    EXPECT_EQ(game->uiPoptitle->m_txt_poptitle->text, "STRKEY#COLLECTOREXCHANGE");

    popups->OpenBasePopup("A window that has come meanwhile");
    game->CloseAllUI();
    Settle(90);
    // CloseAllUI clears the panels but not the windows in front of them.
    EXPECT_NE(popups->IsShowPop(), 0);
    EXPECT_TRUE(game->IsMain());
    EXPECT_FALSE(game->bCloseAllUI);
    EXPECT_FALSE(game->uiPoptitle->object->Active());
    EXPECT_TRUE(game->uiInventory->object->Active());  // it goes on listening
}

TEST_F(HomeTest, PanelsThatAreOnTheirWayCloseWithTheOthers) {
    const auto openInventory = [this] {
        game->OpenInventory(EInventoryPage::inven, EInventoryTap::all);
        Settle();
    };
    openInventory();
    // The sale is still coming in when everything is told to close. Home has to be reached
    // nevertheless, and bCloseAllUI must fall back, or the closing would count as still going on.
    game->OpenSellPanel();
    game->CloseAllUI();
    Settle(90);
    EXPECT_TRUE(game->IsMain());
    EXPECT_FALSE(game->bCloseAllUI);

    openInventory();
    // Here a panel is on its way out instead. Opening the inventory once more shows that the
    // interrupted closing has left nothing locked.
    game->LeavePanel();
    game->CloseAllUI();
    Settle();
    EXPECT_TRUE(game->IsMain());
    openInventory();
    EXPECT_TRUE(game->IsOnTop(game->uiInventory));
}

TEST_F(HomeTest, WindowsAtTheSideGoWhereTheirArrowsPoint) {
    const std::pair<Ref<Button>, Ref<Rect>> windows[] = {
        {game->modalPopScrollView->btnArrow, game->modalPopScrollView->moveRect},
        {game->uiFormationSideBtn->btnArrow, game->uiFormationSideBtn->rectFormation}};
    for (const auto& [arrow, window] : windows)
        for (int tap = 0; tap < 3; ++tap) {
            const Rect& icon = *arrow->icon->object->rect;  // drawn with its tip at the left
            // The icon's left end is at -1 and its right end at 1. Unturned, -1 lies further left
            // on the screen and the tip points left; turned round, it lies further right. This is
            // read before the tap, since the arrow may turn with its window.
            const bool pointsRight = icon.ToScreen({-1, 0}).x > icon.ToScreen({1, 0}).x;
            const float before = window->ToScreen(Vec2(0)).x;
            arrow->Click();
            Settle();
            EXPECT_NE(window->ToScreen(Vec2(0)).x, before) << arrow->object->Parent()->name;
            EXPECT_EQ(window->ToScreen(Vec2(0)).x > before, pointsRight) << arrow->object->Parent()->name;
        }
}

TEST_F(HomeTest, APanelClosesTheWindowsAtTheSides) {
    const Ref<ChatController> chat = game->uiMainSideBtn->chatController;
    const Ref<ModalPopScrollView> drawer = game->modalPopScrollView;
    chat->ForcedOpenClose(true);
    drawer->OnArrow();
    Settle();
    ASSERT_TRUE(chat->IsOpenChatObject() && drawer->IsOpenModalPopObject());
    game->OpenInventory(EInventoryPage::inven, EInventoryTap::all);
    Settle();
    // The panel has closed both windows, even though they were opened in different ways.
    EXPECT_FALSE(chat->IsOpenChatObject() || drawer->IsOpenModalPopObject());
    Back();
    EXPECT_TRUE(drawer->IsOpenModalPopObject());  // The player had left it open.
    Back();
    EXPECT_FALSE(drawer->IsOpenModalPopObject());
}

TEST_F(HomeTest, LimitsOfStocksFollowTheLanguage) {
    // The label is written anew by IntLocalizing, so the language has to be set before it.
    const auto in = [this](int language) {
        PublicFunc::instance()->SetLanguage(language);
        game->uILocalizingText->IntLocalizing();
        return game->uiResouce->m_txt_maxfood->text;
    };
    EXPECT_EQ(in(22), "最大 1,200,000");
    EXPECT_EQ(in(10), "Max. 1,200,000");
}

TEST_F(HomeTest, AShipIsPaintedOnceHoweverOftenTheButtonIsTapped) {
    DoAndSettle({"tap m_btn_menu", "tap m_btn_construction", "tap btnPainting", "tap swatch 2"}, 30);
    // The first attempt is refused. After going back, the ship has to wear what it wore before,
    // though the colour had been picked.
    server.Refuse("do_change_painting.php", 95);
    DoAndSettle({"tap btnApply", "tap PopupParent//btnOk"}, 30);
    Back();
    // Only sprites tagged coat_main carry the plain colour of the paint. The others are passed
    // over, as their colour says nothing about it.
    const auto wears = [](int paint) {
        const Colour colour = ResManager::instance()->GetCoatColor(paint);
        return std::ranges::all_of(PartsManager::instance()->myShip->listParts, [&colour](const auto& part) {
            return std::ranges::all_of(part->m_partsmoveandreoder->listCoat, [&colour](const auto& coat) {
                return coat->object->tag != "coat_main" || coat->colour == colour;
            });
        });
    };
    const int none = www->nx_basic->id_painting;
    EXPECT_TRUE(wears(none));

    server.Behave();
    const int64_t uranium = www->nx_basic->uranium_num;
    // The slow answer leaves time for a second tap on the same button. It must not bring up
    // another question, which is why no window may be open.
    Http::DelayReplies(2);
    Do({"tap btnApply", "tap PopupParent//btnOk", "sleep 0.5", "tap btnApply", "sleep 0.5"});
    EXPECT_EQ(popups->IsShowPop(), 0);
    Http::DelayReplies(0);
    Settle();
    // The price has gone once. A second order would show here as twice the sum.
    EXPECT_EQ(www->nx_basic->uranium_num, uranium - www->nx_basic->change_color_uranium);
    ExpectTheServersStocks();
    EXPECT_TRUE(wears(www->nx_basic->id_painting));
    EXPECT_FALSE(wears(none));
}

TEST_F(HomeTest, ThePlayersShipFadesBehindTheLogbookAndLaterComersWaitForIt) {
    const Ref<PartsController> part = PartsManager::instance()->myShip->listParts[0];
    game->OpenLogbook(0);
    Settle();
    // One part stands for the whole ship. Its partsAlphaVal falls to 0 behind the logbook and has
    // to be 1 again afterwards.
    EXPECT_EQ(part->partsAlphaVal, 0);
    // Both are asked for while the logbook covers the ship. They must stay hidden now and appear
    // by themselves when it closes.
    game->ShowKivAd(0);
    game->ShowCargoAD();
    Settle();
    EXPECT_FALSE(game->kivAD->object->Shown() || game->cargoAD->object->Shown());
    // Asks with the cargo's own place on the screen whether a tap there would hit it. While it is
    // hidden it must not catch taps either.
    const auto cargoTakesTaps = [this] {
        const Vec2 pixels = Camera::Main()->ToScreen(game->cargoAD->object->Position());
        return static_cast<bool>(game->PM()->CheckCargoADInPosition(Vec3(pixels, 0)));
    };
    EXPECT_FALSE(cargoTakesTaps());
    game->OnBack();
    Settle();
    EXPECT_TRUE(game->kivAD->object->Shown() && game->cargoAD->object->Shown());
    EXPECT_TRUE(cargoTakesTaps());
    EXPECT_EQ(part->partsAlphaVal, 1);

    // The same wait has to work under the hold, which is a different panel.
    game->OpenCargo({});
    Settle();
    ClosePopups();
    game->ShowKivAd(0);
    Settle();
    EXPECT_FALSE(game->kivAD->object->Shown());
    game->OnBack();
    Settle();
    EXPECT_TRUE(game->kivAD->object->Shown());
}

TEST_F(HomeTest, TheSectorMapHidesTheShipUntilItCloses) {
    const Ref<PartsManager> ships = PartsManager::instance();
    // The map hides the ship through bShowMyShip. On the way back the flag must rise again and the
    // ship must return to the origin, where the home camera expects it.
    game->OpenSector(-1, false, false, -1);
    Settle();
    ASSERT_TRUE(game->IsOnTop(game->uiSector));
    EXPECT_FALSE(ships->bShowMyShip);
    Back();
    EXPECT_TRUE(game->IsMain());
    EXPECT_TRUE(ships->bShowMyShip);
    EXPECT_EQ(ships->objMyShip->Position(), Vec3(0));
}

TEST_F(HomeTest, NeitherAPartNorAFingerKeepsTheCameraFromTheMapAndBack) {
    const Ref<Camera> camera = Camera::Main();
    // A reference, so that the limit is read as it stands at each comparison.
    const float& widest = game->m_cameramoveandzoom->maxzoomOrtherSize;
    // A selected part draws the camera to itself, which could hold it back when the map needs a
    // far wider view.
    game->SelectParts(PartsManager::instance()->myShip->listParts[0], false);
    Do({"tap m_btn_adventure"});
    Settle();
    EXPECT_GT(camera->size, widest);
    // The finger comes down while the camera is still returning, and then a part is selected.
    // Neither may stop it halfway at the size of the map, which is beyond what home allows.
    Do({"back", "sleep 0.45", "drag 640 400 700 420 0.15"});
    game->SelectParts(PartsManager::instance()->myShip->listParts[0], false);
    Settle();
    EXPECT_LE(camera->size, widest);

    Do({"tap m_btn_adventure"});
    Settle();
    Do({"back", "sleep 0.48", "tap m_btn_adventure"});  // The camera is still on its way.
    EXPECT_TRUE(game->IsOpen(game->uiSector));
    EXPECT_LE(PublicVar::mainCameraSize, widest);  // The next login shows home like this.
}

TEST_F(HomeTest, WhoHurriesOutOfTheHoldIsNotTakenToTheMap) {
    game->OpenCargo({});
    Settle();
    ClosePopups();              // what explains the hold
    // This movement of the camera is still going on when the hold is left, and must not end on the
    // map.
    game->CameraMoveCenter(1);  // as the page of formations does
    Back();
    EXPECT_TRUE(game->IsMain());
}

TEST_F(HomeTest, TheBackKeyClosesWhatLiesInFront) {
    // Chat, selected part and window are opened in an order other than the one in which they
    // close: the window goes first, then the chat, then the selection.
    game->uiMainSideBtn->chatController->ForcedOpenClose(true);
    game->SelectParts(PartsManager::instance()->myShip->listParts[0], false);
    popups->OpenBasePopup("Dinner is ready.");
    Back();
    EXPECT_EQ(popups->IsShowPop(), 0);
    EXPECT_TRUE(game->uiMainSideBtn->chatController->IsOpenChatObject());
    Back();
    EXPECT_FALSE(game->uiMainSideBtn->chatController->IsOpenChatObject());
    EXPECT_TRUE(game->selectParts);
    Back();
    EXPECT_FALSE(game->selectParts);
    EXPECT_EQ(popups->IsShowPop(), 0);
    // With nothing left to close, the key asks whether to leave. Pressed again it takes the
    // question away and does not answer it with yes.
    Back();
    EXPECT_NE(popups->IsShowPop(), 0);  // leave the game?
    Back();
    EXPECT_EQ(popups->IsShowPop(), 0);
    EXPECT_FALSE(App::Quitting());
}

TEST_F(HomeTest, TheScreenIsBuiltAnewAfterABattle) {
    game->OpenSector(-1, false, false, -1);
    Settle();
    const size_t parts = PartsManager::instance()->myShip->listParts.size();
    // The battle is laid over the home screen, which hides its panels but is not unloaded.
    // Unloading the battle makes it ask for its data again, hence two calls of sc_home.php with
    // the one at the start.
    PublicFunc::instance()->AddScene("BattleScene");
    Settle();
    EXPECT_FALSE(game->uiPanel->Active());
    PublicFunc::instance()->UnloadScene("BattleScene");
    Settle(120);
    EXPECT_TRUE(game->uiPanel->Active());
    EXPECT_EQ(server.Calls("do_logging.php"), 0);  // nothing went wrong on the way
    EXPECT_EQ(server.Calls("sc_home.php"), 2);
    EXPECT_EQ(PartsManager::instance()->myShip->listParts.size(), parts);
    // The map was open before the battle and lies on top again, so the ship has been built anew
    // but must stay hidden.
    EXPECT_FALSE(PartsManager::instance()->bShowMyShip);
    EXPECT_TRUE(game->IsOnTop(game->uiSector));
}

TEST_F(HomeTest, RefusedNoticesAfterABattleDoNotLeaveTheScreenCovered) {
    game->OpenSector(-1, false, false, -1);
    Settle();
    PublicFunc::instance()->AddScene("BattleScene");
    Settle();
    server.Refuse("sc_sub_home.php", 31, 17);
    // The cover is up when the battle ends, as if the game were still loading. The refusal of the
    // notices has to take it away just as an answer would.
    popups->OpenEffectLoadingPopup(false, false, 0);
    PublicFunc::instance()->UnloadScene("BattleScene");
    Settle(120);
    EXPECT_FALSE(popups->IsShowEffectLoading());
    EXPECT_TRUE(game->IsOnTop(game->uiSector));
}

TEST_F(HomeTest, WhatABattleHasWornStaysWornWithoutTheServersList) {
    // The data are shared with the ship, so the wear written below is what RebuildHomeShip finds.
    const Shared<Parts> part = PartsManager::instance()->myShip->listParts[1]->dataParts;
    ASSERT_EQ(part->durability, 100);
    PublicFunc::instance()->AddScene("BattleScene");
    Settle();
    part->durability = 40;  // as the result of the battle does
    // Without this list the game has nothing but its own 40, and must neither put it back to 100
    // nor show the part as whole.
    server.Refuse("sc_parts_repair.php", 31);
    PublicFunc::instance()->UnloadScene("BattleScene");
    Settle(120);
    game->RebuildHomeShip();
    EXPECT_EQ(part->durability, 40);
    EXPECT_EQ(PartsManager::instance()->GetPartsController(part->id_parts, *PartsManager::instance()->myShip)->eState,
              EPartsState::broken);
}

TEST_F(HomeTest, TheHoldShowsThePowerOfTheShip) {
    game->OpenCargo({});
    Settle();
    const Ref<Label> power = game->uiMain->txtAllPowerCargo;
    ASSERT_TRUE(power);
    EXPECT_TRUE(power->object->Shown());
    // Two labels show the same sum, and the one in the hold must not lag behind the one at home.
    EXPECT_EQ(power->text, game->uiMain->txtAllPower->text);
}

TEST_F(HomeTest, EachNoticeMarksTheButtonsThatLeadToIt) {
    const auto logbook = game->uiMainSideBtn->btnLogBook->object->Get<UIButton>();
    const auto& tabs = game->uiLogBook->btnsRadioTap;
    const UIBlackMarketPanel& market = *game->uiBlackMarket;
    // Each row names a notice and the buttons that lead to it. The logbook stands in three rows,
    // as it leads to three of its tabs.
    const std::pair<int HomeNotice::*, List<Ref<UIButton>>> cases[] = {
        {&HomeNotice::is_black_box_notice, {logbook, tabs[0]}},
        {&HomeNotice::is_battle_log_notice, {logbook, tabs[1]}},
        {&HomeNotice::is_mail_notice, {logbook, tabs[2]}},
        {&HomeNotice::is_rumor_notice, {market.btnRumor->object->Get<UIButton>(), market.btnsMenuRadio[1]}},
        {&HomeNotice::is_arrest_notice, {market.btnWanted->object->Get<UIButton>(), market.btnsMenuRadio[2]}},
    };
    game->home->is_menu_black_inner = 1;  // The market trades with her.
    for (const auto& [notice, marked] : cases) {
        // A fresh HomeNotice clears the mark of the row before, so a single notice is set at a
        // time.
        game->homeNotice = Make<HomeNotice>();
        (*game->homeNotice).*notice = 1;
        game->CheckNewMark();
        // Looks at the buttons of all rows, not just the marked ones. For a mail the logbook and
        // its third tab are marked, while the other two tabs and the market have to stay dark.
        for (const auto& any : cases)
            for (const Ref<UIButton>& button : any.second)
                EXPECT_EQ(button->newMark->Active(), marked.Contains(button)) << button->object->name;
    }
    // Nothing leads there while it refuses her, nor before a rumour has brought her the entry.
    for (int NxHomeData::*door : {&NxHomeData::is_menu_black_inner, &NxHomeData::is_menu_wanted}) {
        // The notice of the last row is still set, so the closed door alone can keep the mark
        // away. The old value is put back before the next door is tried.
        const int open = std::exchange((*game->home).*door, 0);
        game->CheckNewMark();
        EXPECT_FALSE(market.btnsMenuRadio[2]->newMark->Active());
        (*game->home).*door = open;
    }
    game->home->is_menu_black_inner = 0;

    // The notices are gone and the market is closed, so a mark on the menu can only come from what
    // is added below.
    game->homeNotice = {};
    const Ref<UIButton> menu = game->uiMain->m_btn_menu->object->Get<UIButton>();
    // The same news is tried with the entry in the menu and without it: a button must not be
    // marked for a place that is not there yet. It ends with the entry closed, so the next case
    // starts clean.
    const auto marksMenuOnceThere = [&](int NxHomeData::*entry) {
        for (const bool there : {true, false}) {
            (*game->home).*entry = there;
            game->CheckNewMark();
            EXPECT_EQ(menu->newMark->Active(), there);
        }
    };
    const auto found = Make<MyItem>();
    found->bNew = true;
    found->item_num = 1;
    // Replaces the whole inventory, so that no other new item can mark the menu.
    PublicFunc::instance()->listMyItem = {found};
    marksMenuOnceThere(&NxHomeData::is_menu_collection);
    PublicFunc::instance()->ShowITCTNewMark(1);
    marksMenuOnceThere(&NxHomeData::is_menu_interceptor);

    // The item is no longer new and both entries are closed, which leaves the workshop as the only
    // reason for a mark.
    found->bNew = false;
    game->homeNotice = Make<HomeNotice>();
    game->homeNotice->list_equip_craft_notice = {1};  // The workshop has finished something.
    game->CheckNewMark();
    EXPECT_TRUE(menu->newMark->Active());
    EXPECT_TRUE(game->uiMain->m_btn_inventory->object->Get<UIButton>()->newMark->Active());
}

TEST_F(HomeTest, ANewItemMarksTheMenuAtOnceAndOnlyUntilItIsUsedUp) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    inventory->listMyItem = {};
    const auto expectMarks = [this](bool shown) {
        for (const Ref<Button>& button : {game->uiMain->m_btn_menu, game->uiMain->m_btn_inventory})
            EXPECT_EQ(button->object->Get<UIButton>()->newMark->Active(), shown) << button->object->name;
    };
    // No CheckNewMark follows here, because adding and removing items has to bring the marks up to
    // date by itself.
    inventory->AddMyItem(101, 1, true);
    expectMarks(true);
    inventory->DelMyItem(101, 1, true);
    expectMarks(false);
}

TEST_F(HomeTest, AMenuThatIsHiddenWhileItFoldsComesBackFolded) {
    const float folded = game->uiMain->m_rect_buttonsbox->size.x;
    game->ShowSystemMenu();
    Settle();
    game->HideSystemMenu();
    // Hidden and shown again within one frame, while the menu is still folding. The movement is
    // cut off, and the box must not come back half open.
    game->SetVisibleMainResouceInfo(false);
    game->SetVisibleMainResouceInfo(true);
    Settle();
    EXPECT_NEAR(game->uiMain->m_rect_buttonsbox->size.x, folded, 1);
}

TEST_F(HomeTest, AMenuButtonThatIsIntroducedBlinksAndStays) {
    constexpr int kHoldButton = 4;
    const CanvasGroup& hold = *game->uiMain->m_btn_cargo->object->Get<CanvasGroup>();
    float faintest = 1;
    bool introduced = false;
    game->uiMain->SetShowAnimationButton(0, kHoldButton, [&](int) { introduced = true; });
    // At most 600 frames, so that the loop also ends if the introduction never does.
    for (int most = 600; !introduced && most > 0; --most) {
        App::Frame();
        faintest = std::min(faintest, hold.alpha);
    }
    EXPECT_TRUE(introduced);
    // The faintest value of all frames proves that the button blinked, since at the end it is
    // fully visible again either way.
    EXPECT_LT(faintest, 0.05f);
    EXPECT_EQ(hold.alpha, 1);
}

TEST_F(HomeTest, AnIntroductionThatIsInterruptedGivesTheScreenBack) {
    constexpr int kHoldButton = 4;
    // A panel that covers the menu and the hiding of the main screen both break the blinking off
    // before it can finish by itself.
    const std::function<void()> interruptions[] = {[&] { game->OpenRanking(0); },  // Its reply came late.
                                                   [&] { game->SetVisibleMainResouceInfo(false); }};
    for (const auto& interrupt : interruptions) {
        // Counted rather than noted as a yes or no, because whoever waits for the introduction
        // must hear of its end exactly once, even when it is cut short.
        int introduced = 0;
        game->uiMain->SetShowAnimationButton(0, kHoldButton, [&](int) { ++introduced; });
        Frames(5);
        interrupt();
        Settle(200);
        EXPECT_EQ(introduced, 1);
        // This object keeps taps away during the introduction. Left active, it would lock the
        // whole screen.
        EXPECT_FALSE(game->objCantTouchImage->Active());
        Back();
    }
}

#ifndef NDEBUG
TEST_F(HomeTest, DebugOutlinesLieOnTheShipForOneFrame) {
    // The outlines are searched anew at each call, as they last for one frame and earlier
    // references would point at nothing.
    const auto lines = [] {
        List<Ref<LineRenderer>> all;
        for (Object* root : WorldRoots())
            if (root->name == "DebugLine") all.push_back(root->Get<LineRenderer>());
        return all;
    };
    ShipData& ship = *game->PM()->myShip;
    const Box centre = ship.listParts[0]->bounds;
    PartsMoveAndSelect::DrawBoundGrid(centre, Colour::White);
    // One line for each side of the box.
    EXPECT_EQ(lines().Count(), 4);
    Frames(1);
    EXPECT_TRUE(lines().empty());

    game->PM()->PrintDrawBatchGrid(ship);
    // Starting with low above and high below anything on the ship, the first corner replaces both.
    Vec2 low(1000), high(-1000);
    for (const Ref<LineRenderer>& line : lines()) {
        if (line->startColour.g != 1) continue;  // only covered cells are green
        low = glm::min(low, Vec2(line->from));
        high = glm::max(high, Vec2(line->from));
    }
    Vec2 shipLow(1000), shipHigh(-1000);
    for (const Ref<PartsController>& part : ship.listParts) {
        shipLow = glm::min(shipLow, Vec2(part->bounds.Low()));
        shipHigh = glm::max(shipHigh, Vec2(part->bounds.High()));
    }
    // The size has to agree exactly and the place only to within half a cell, since an odd width
    // cannot be centred on the grid.
    EXPECT_EQ(high - low, shipHigh - shipLow);
    EXPECT_LE(glm::distance(low, shipLow), 0.5f);  // A ship of odd width is drawn half a cell to the left.
}
#endif

TEST_F(HomeTest, WhoseShipCannotBePutBackAfterABattleLogsInAgain) {
    AllowExceptions();  // the home screen loses its panels
    PublicFunc::instance()->AddScene("BattleScene");
    Settle();
    // Takes away what the home screen needs to build itself up again, so that its return from the
    // battle fails.
    game->uiPanel->DestroyNow();
    PublicFunc::instance()->UnloadScene("BattleScene");
    Settle(120);
    // The failure is reported to the server once.
    EXPECT_EQ(server.Calls("do_logging.php"), 1);
    EXPECT_FALSE(game);  // a new home screen has taken its place
}

TEST_F(HomeTest, WhoeverGotNoAnswerLogsInAgainWhateverElseIsSaid) {
    // Two failures come together: one order is never answered, the other is refused with a
    // message. Closing that message must still lead to the new login, as the game no longer knows
    // what the server has booked.
    server.BreakOff("do_buy_res.php");
    server.Refuse("do_spt_upgrade.php", 107, 32);
    www->DoBuyRes(1, {});
    www->DoSptUpgrade({});
    Settle();
    Do({"see STRKEY#ERR#MAXLEVEL#SUPPORTSHIP", "tap okBtn", "wait ReLoginScene"});
}

TEST_F(HomeTest, RepairsGoOnWhileTheAppIsAway) {
    PartsManager& ships = *PartsManager::instance();
    // Both look the part up in the list each time, so they stay right if the ship is built anew in
    // between.
    const auto stateOf = [&](size_t part) { return ships.myShip->listParts[part]->eState; };
    const auto idOf = [&](size_t part) { return ships.myShip->listParts[part]->dataParts->id_parts; };
    // Only the server knows of this damage. The game learns of it by asking when it comes back to
    // the foreground, which the two calls of Pause bring about.
    server.Arrange([&](Captain& captain) {
        for (OwnPart& part : captain.parts) {
            if (part.id != idOf(0) && part.id != idOf(1)) continue;
            part.durability = 40;
            if (part.id == idOf(1)) part.repairEnd = server.Now() + 300;
        }
    });
    App::Pause(true);
    App::Pause(false);
    Arrive();
    EXPECT_EQ(stateOf(0), EPartsState::broken);
    EXPECT_EQ(stateOf(1), EPartsState::repairing);
    // One second more than the repair takes. CheckRepair then ends it by the game's own clock,
    // without asking the server.
    Pass(301);
    ships.CheckRepair();
    EXPECT_EQ(stateOf(1), EPartsState::stay);

    App::Pause(true);
    // Away for one second more than ten minutes, after which the home screen has to give way to a
    // new login.
    Pass(601);
    App::Pause(false);
    Settle(10);
    EXPECT_FALSE(Screens::Loaded("GameScene"));  // the session has to be renewed
}

// Leaves the loading of the home screen to the test, so that its replies can be slowed down first
// and the time without a ship can be observed.
class SlowHome : public GameTest {
protected:
    SlowHome() : GameTest({.advanced = true}) {}
};

TEST_F(SlowHome, WhoComesBackFromTheBackgroundBeforeTheShipStandsFindsItsRepairs) {
    Play();
    // Changed after the login, so the game can learn of the broken part only from what it asks
    // later.
    server.Arrange([](Captain& captain) { captain.parts[0].durability = 40; });
    Http::DelayReplies(5);
    Screens::Load("GameScene");
    Frames(30);
    Http::DelayReplies(0);  // Whatever is asked from now on overtakes the home reply.
    ASSERT_TRUE(GameManager::IsCreate());
    Do({"background 1"});
    Http::WaitForAll(10);
    Frames(2);
    // Makes sure that the case is met: the replies to the return are here, and the ship is not.
    ASSERT_FALSE(PartsManager::instance()->myShip);
    Arrive();
    EXPECT_TRUE(PartsManager::instance()->myShip);
    // The list of repairs came before there was a ship to apply it to, and must not have been lost
    // by the time the ship stands.
    EXPECT_FALSE(GameManager::instance()->listAllBroken.empty());
}

TEST_F(SlowHome, APinchMayEndBeforeTheShipIsThere) {
    Play();
    // Two fingers, one fixed at 640 and the other apart to its right. From 200 to 100 they close
    // in, which is a pinch.
    const auto touch = [this](Touch::Phase phase, float apart) {
        for (const int finger : {0, 1})
            Input::Feed({.finger = finger, .position = {640 + finger * apart, 360}, .phase = phase});
        Frames(1);
    };
    // The pinch begins on the screen before and goes on over a home screen without a ship, where
    // zooming finds nothing to work on.
    touch(Touch::Phase::Began, 200);
    Http::DelayReplies(5);
    Screens::Load("GameScene");
    Frames(30);
    touch(Touch::Phase::Moved, 100);
    touch(Touch::Phase::Ended, 100);
    Frames(1);
    // Confirms that the ship was missing to the end, or the pinch would have met an ordinary home
    // screen.
    EXPECT_FALSE(PartsManager::instance()->myShip);
}

TEST_F(HomeTest, MaintenanceIsAnnouncedToTheSecond) {
    // Starts from an empty list and sets the maintenance so many seconds ahead. The notice depends
    // on the exact second: 3600 and 60 bring one, 3599 does not, nor does a time that passed a
    // minute ago.
    const auto announced = [this](int64_t seconds) {
        PublicFunc::instance()->listNoti.clear();
        popups->bShowingNotice = true;  // so that new ones wait in the list
        game->home->dt_server_maintenance = Utills::GetTimeStamp() + seconds;
        game->CheckServerMaintenance();
        return PublicFunc::instance()->GetNoticeCnt() > 0;
    };
    EXPECT_TRUE(announced(3600));
    EXPECT_FALSE(announced(3599));
    EXPECT_TRUE(announced(60));
    EXPECT_FALSE(announced(-60));
}

TEST_F(HomeTest, ANewLeagueIsCelebratedOnceThePlayerIsFree) {
    www->my_tier = 4;
    Preferences::SetInt("KEY_MYTIER", 3);
    game->OpenInventory(EInventoryPage::inven, EInventoryTap::all);
    Settle();
    // Set once more, in case a reply during Settle has brought the server's value.
    www->my_tier = 4;
    EXPECT_FALSE(game->CheckChangeTier());
    // The old league stays stored while a panel is open, so the celebration is put off and not
    // lost.
    EXPECT_EQ(Preferences::GetInt("KEY_MYTIER"), 3);
    // Emptying the stack makes the player free at once, without waiting for a panel to close. The
    // celebration then stores the new league, and so the next check finds no change.
    game->m_uistack.clear();
    EXPECT_TRUE(game->CheckChangeTier());
    EXPECT_EQ(Preferences::GetInt("KEY_MYTIER"), 4);
    EXPECT_FALSE(game->CheckChangeTier());
}

TEST_F(HomeTest, OnTheMapANewLeagueWaitsForTheStoryWhichThenLeadsHome) {
    const auto celebrates = [this] { return PopupManager::IsOpenPop(popups->tierUpDownEffect); };
    game->OpenSector(-1, false, false, -1);
    Settle();
    // The window stands for the story on the map. While it is open, no celebration may come,
    // though the stored league is one lower than hers.
    popups->OpenBasePopup("A legend's rank is yours.");
    Preferences::SetInt("KEY_MYTIER", www->my_tier - 1);
    Settle(90);
    EXPECT_FALSE(celebrates());
    // Goes back as the story does, by the routine and not by the key, so the map closes beneath
    // the window.
    game->StartRoutine(&GameManager::CoOnBack);
    Settle();
    EXPECT_TRUE(game->IsMain());
    EXPECT_NE(popups->IsShowPop(), 0);  // The map was meant, not what lies in front of it.
    Back();
    Settle(90);
    EXPECT_TRUE(celebrates());
}

TEST_F(HomeTest, ALeagueIsNoNewsAfterASlowStart) {
    ASSERT_FALSE(game->CheckChangeTier());
    // A league of 0 means that none is known yet. With sc_sub_home.php refused it stays so, and
    // must neither be celebrated nor replace the stored one.
    const int tier = std::exchange(www->my_tier, 0);
    server.Refuse("sc_sub_home.php", 1);
    Screens::Load("GameScene");
    Settle();
    Back();  // the message
    // Asked of the new manager, since loading the screen has replaced the one that game referred
    // to.
    EXPECT_FALSE(GameManager::instance()->CheckChangeTier());
    EXPECT_EQ(Preferences::GetInt("KEY_MYTIER"), tier);
}

TEST_F(HomeTest, TheLeagueOfAnotherPlayerOfTheDeviceIsNoNews) {
    ASSERT_FALSE(game->CheckChangeTier());
    // If the league was 3, another player comes with 4, which is no news, and then rises to 5,
    // which is. The first player returns with 4, more than the 3 last seen, but a change of player
    // again only stores the value.
    ++www->id_user;
    ++www->my_tier;
    EXPECT_FALSE(game->CheckChangeTier());
    ++www->my_tier;
    EXPECT_TRUE(game->CheckChangeTier());
    Back();
    --www->id_user;
    --www->my_tier;
    EXPECT_FALSE(game->CheckChangeTier());
}

TEST_F(HomeTest, ALeagueThatOnlyTheServerKnowsLeavesTheScreenAsItIs) {
    // No row describes this league, so its picture is switched off instead of showing a wrong one.
    // A known league has to switch it on again.
    www->my_tier = 99;
    game->SetHomeData(game->home);
    EXPECT_FALSE(game->uiMainSideBtn->imgGrade->object->Active());
    www->my_tier = 4;
    game->SetHomeData(game->home);
    EXPECT_TRUE(game->uiMainSideBtn->imgGrade->object->Active());
}

TEST_F(HomeTest, WhoCanNotPayInTheMarketHearsOfIt) {
    game->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eRes);
    Settle();
    ASSERT_TRUE(game->uiBlackMarket->object->Shown());
    server.Refuse("do_buy_res.php", 103, 54);
    bool refused = false;
    // The market shows a message of its own for such a refusal, and the handler given with the
    // order still has to be called.
    www->DoBuyRes(1, {}, [&](const DefaultMsg&) { refused = true; });
    Arrive();
    EXPECT_TRUE(refused);
}

TEST_F(HomeTest, AttacksOnTheShipAreToldBeforeThoseOnColonies) {
    const auto result = Make<PvpResult>();
    // Three attacks on the ship cost 12 medals, and one on a colony has none to tell. The loss is
    // written in red.
    result->pvp_battle_count = 3;
    result->pvp_battle_get_medal = -12;
    result->colony_battle_count = 1;
    game->PvpNotiShow(result);
    const Ref<AttackedAlarmPopup> alarm = popups->attakedAlarmPopup;
    ASSERT_TRUE(alarm);
    EXPECT_EQ(alarm->txtMedal->text, "<color=#f7365c>-12</color>");
    // The first tap leads from the ship to the colonies, where the medals are hidden, and the
    // second closes the window. The server is told once that both have been read.
    alarm->ClickOk();
    EXPECT_TRUE(alarm->object->Active());
    EXPECT_FALSE(alarm->objMedal->Active());
    alarm->ClickOk();
    EXPECT_FALSE(alarm->object->Active());
    Arrive();
    EXPECT_EQ(server.Calls("do_read_battle_noti.php"), 1);
}

}  // namespace
