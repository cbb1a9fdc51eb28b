/*
 * Plays the guild screens against a test server: founding, joining, leaving, positions, the feed,
 * the ranking and the emblems on ships. A test usually arranges a captain on the server, acts by
 * named steps, and compares the server's record with what the client holds and shows. Refused or
 * delayed replies are set before the request they are meant for and lifted before the steps that
 * have to succeed. Several tests change the server alone, so that the client starts from an
 * outdated picture and must catch up.
 */
#include "tests/social/GuildTest.h"
#include "core/player/PublicFunc.h"

#include "battle/controllers/Guild01Controller.h"
#include "core/widgets/UIButton.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/widgets/Canvas.h"
#include "game/home/UIMainPanel.h"
#include "resources/ResManager.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "shared/Trade.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "social/chat/ScrollViewChat.h"
#include "social/guild/ScrollViewGuildUser.h"
#include "social/guild/SubUIGuildCreation.h"
#include "social/guild/SubUIGuildInfo.h"
#include "social/guild/SubUIGuildJoin.h"
#include "social/guild/SubUIGuildLog.h"
#include "social/guild/SubUIGuildPerson.h"
#include "social/ranking/SubUIRankingRanking.h"
#include "social/ranking/UIRanking.h"

namespace {

using enum EGuildPosition;

TEST_F(GuildTest, EachPositionMayDoItsOwn) {
    // Each row lists what one position may do; a sub-master, for example, expels members and sees
    // applicants but can't hand the guild over.
    const struct {
        EGuildPosition position;
        bool editsGuild, ticksMembers, handsOver, seesApplicants, expels;
    } cases[] = {{eGuildNomal, false, false, false, false, false},
                 {eGuildEpic, false, true, false, false, false},
                 {eGuildSubMaster, false, true, false, true, true},
                 {eGuildMaster, true, true, true, true, true}};
    for (const auto& may : cases) {
        SCOPED_TRACE(static_cast<int>(may.position));
        Join([&](Captain& captain) {
            // She has the name of the guild's master, which gives her no right.
            www->SetUserName(captain.name = Rivals::Find(captain.guild.members[0].id)->name);
            // The present master steps down first, so that the guild doesn't end up with two.
            if (may.position == eGuildMaster) captain.guild.members[0].position = eGuildNomal;
            SetPosition(captain, captain.id, may.position);
            captain.guild.applicants = {Rivals::All()[0].id};
        });
        EXPECT_EQ(guild->GetBtnMainGuild()->newMark->Active(), may.seesApplicants);
        Open(EGuildUIPage::info);
        EXPECT_EQ(screen->subuiInfo->btnEditInfo->Shown(), may.editsGuild);
        Play({may.editsGuild ? "see STRKEY#GUILD#DELETETITLE" : "see STRKEY#GUILDWIDHDRAW", "tap btnsRadioTap 3"});
        EXPECT_EQ(!screen->subuiLog->listJudge.empty(), may.seesApplicants);
        Play({"tap btnsRadioTap 4"});
        const SubUIGuildPerson& page = *screen->subuiPerson;
        ASSERT_EQ(page.btnOption->Shown(), may.ticksMembers);
        if (may.ticksMembers) {
            const int members = OnServer().members.Count();
            Play({"tap subuiPerson/btnOption", "tap scrollView/btnBack 2", "tap btnKick"});
            EXPECT_EQ(page.btnChangeMaster->Shown(), may.handsOver);
            // The bool counts as 0 or 1. With 10 members, a sub-master's kick leaves 9 on the
            // server and 8 rows, as her own is not listed; the same tap by an eGuildEpic changes
            // nothing and leaves 10 and 9.
            EXPECT_EQ(OnServer().members.Count(), members - may.expels);
            EXPECT_EQ(page.listScroll.Count(), members - may.expels - 1) << "she can't tick herself";
        }
        Back();
    }
}

TEST_F(GuildTest, AMasterWithoutANameIsCalledCaptainInTheReadersLanguage) {
    constexpr int kJapanese = 22;
    // Set before the screen opens, so that its labels are built in this language.
    PublicFunc::instance()->SetLanguage(kJapanese);
    Join([](Captain& captain) { SetPosition(captain, captain.id, eGuildMaster); });
    Open(EGuildUIPage::info);
    EXPECT_TRUE(screen->subuiInfo->txtMaster->text.ends_with(PublicFunc::instance()->GetUserDefaultName()));
}

TEST_F(GuildTest, OneToolAppointsAndDismisses) {
    Join([](Captain& captain) {
        captain.guild.members[0].position = eGuildNomal;
        SetPosition(captain, captain.id, eGuildMaster);
    });
    const auto subMasters = [&] { return std::ranges::count(OnServer().members, eGuildSubMaster, &Comrade::position); };
    Open(EGuildUIPage::person);
    // The two sub-masters stand on top.
    Play({"tap subuiPerson/btnOption", "tap scrollView/btnBack 1", "tap scrollView/btnBack 4", "tap btnSetSubMaster"});
    // One of the two ticked is a sub-master already. As the other is not, the tool appoints, and 2
    // become 3.
    EXPECT_EQ(subMasters(), 3);
    Play({"tap scrollView/btnBack 1", "tap scrollView/btnBack 2", "tap btnChangeMaster",
          "see STRKEY#GUILD#MASTERISONLY"});
    CloseMessage();
    // The ticks outlast the message. Both ticked members are sub-masters now, so the same button
    // dismisses them, and 3 become 1.
    Play({"tap btnSetSubMaster"});
    EXPECT_EQ(subMasters(), 1);
    Play({"tap scrollView/btnBack 1"});
    Do({"tap btnChangeMaster"});
    EXPECT_TRUE(PopupManager::HoldsScreen()) << "a second tap would be refused";
    Settle();
    EXPECT_EQ(OnServer().position, eGuildNomal);
}

TEST_F(GuildTest, JoinsTheGuildThatIsShownAndWearsItsEmblem) {
    const auto mark = game->PM()->objMyShip->GetInChildren<Guild01Controller>()->spGuildMark;
    Open(EGuildUIPage::info);
    Play({"tap objDepth/btnJoin", "tap scrollView 1", "tap inputsarch", "type Old Harbour", "tap btnInput"});
    // Old Harbour was typed after a row was picked, and the guild joined is still Loose Screws:
    // the search text doesn't change the choice. The refusal must not lose it either, as the
    // second try taps join alone.
    server.Refuse("do_guild_join.php", 0, 384);
    Play({"tap objRight/btnJoin", "see STRKEY#SERVERERR384"});
    CloseMessage();
    server.Behave();
    Play({"tap objRight/btnJoin"});
    EXPECT_EQ(OnServer().name, "Loose Screws");
    EXPECT_NE(mark->sprite, nullptr);

    Play({"tap btnWithdraw", "tap BasePopSelect//btnOk", "wait objDepth"});
    EXPECT_EQ(OnServer().id, 0);
    EXPECT_EQ(mark->sprite, nullptr);
}

TEST_F(GuildTest, AVisitedShipWearsTheEmblemOfItsCaptainAndHersHerOwn) {
    Join();
    PartsManager& ships = *game->PM();
    const Ref<Guild01Controller> mark = ships.objMyShip->GetInChildren<Guild01Controller>();
    // Differs from her own emblem by one, so that a mix-up shows in the sprites compared below.
    const int foreign = guild->guild_emblem + 1;
    const Sprite *hers = ResManager::instance()->GetGuildEmblem(guild->guild_emblem),
                 *his = ResManager::instance()->GetGuildEmblem(foreign);
    ships.SetGuildEnemyInfo(1, foreign, 2, "Old Harbour");
    ships.SetLegendShipPartsData({Make<Parts>(*mark->dataParts)});
    // News from home may renew her own emblem but must leave the visited ship's alone.
    HearFromHome();
    EXPECT_EQ(mark->spGuildMark->sprite, hers);
    EXPECT_EQ(ships.objLegendShip->GetInChildren<Guild01Controller>()->spGuildMark->sprite, his);
    for (const bool enemy : {false, true}) {  // in flat pictures, also of a copy, as celebrations draw it
        const auto flat = ships.CreatePartsController2D(Make<Parts>(*mark->dataParts), screen->object, enemy);
        EXPECT_EQ(flat->imgGuildEmblem->sprite, enemy ? his : hers);
    }
}

TEST_F(GuildTest, AnApplicantWaitsAndThenFindsHerGuild) {
    Open(EGuildUIPage::info);
    Play({"tap objDepth/btnJoin", "tap scrollView 2", "tap objRight/btnJoin"});
    EXPECT_FALSE(guild->IsHaveGuild());
    Pass(60);
    // She hears of it when she tries another.
    Play({"tap scrollView 1", "tap objRight/btnJoin", "see STRKEY#SERVERERR381"});
    // The refusal with 381 makes the client fetch the guild she already has, without a further
    // tap.
    EXPECT_EQ(guild->guild_name, "Quiet Thunder");
    EXPECT_TRUE(screen->subuiInfo->Shown());
}

TEST_F(GuildTest, AnswersThatComeDuringANewLoginLookForNoGameScreen) {
    server.Refuse("do_guild_join.php", 0, 381);
    server.Refuse("do_buy_blueprint.php", 31, 13);
    // The delay lets the three requests go out and their replies fall into the new login, when the
    // game screen no longer exists. The founding still has to count on the server.
    Http::DelayReplies(0.25f);
    www->DoJoinGuild(OtherGuilds().back().id, {}, {});
    www->DoBuyBlueprint(100, 1, {}, {});
    guild->CreateGuild("Lantern", "", 1, 1, EGuildAcceptType::eAuto, 1, false, [](int) {}, {});
    www->ReLogin();
    Do({"wait ReLoginScene", "sleep 0.7"});
    EXPECT_EQ(OnServer().name, "Lantern");
    EXPECT_FALSE(GameManager::IsCreate());
}

TEST_F(GuildTest, AFounderWhoseApplicationWasAcceptedFindsThatGuild) {
    Open(EGuildUIPage::info);
    Play({"tap objDepth/btnCreate", "tap inputGuildName", "type Lantern", "key Return"});
    // Happens while the form is open. Founding is then refused with 381, and the form has to give
    // way to the guild she is in.
    server.Arrange([](Captain& captain) { JoinGuild(captain, OtherGuilds().back()); });
    Play({"tap subuiCreation/btnCreate", "tap BasePopSelect//btnOk", "see STRKEY#SERVERERR381"});
    EXPECT_TRUE(guild->IsHaveGuild());
    EXPECT_TRUE(screen->subuiInfo->Shown());
}

TEST_F(GuildTest, FoundsEditsAndDissolves) {
    Open(EGuildUIPage::info);
    Play({"tap objDepth/btnCreate"});
    const SubUIGuildCreation& form = *screen->subuiCreation;
    // One letter, two ideographic spaces and 17 letters are refused as names, and the last one is
    // refused by the server as taken. The name accepted further down has exactly 16 letters but 31
    // bytes in UTF-8, so the limit counts letters.
    const std::pair<std::string, std::string> refused[] = {{"Ж", "STRKEY#GUILD#ERRNAME"},
                                                           {"\u3000\u3000", "STRKEY#GUILD#ERRNAME"},
                                                           {std::string(17, 'x'), "STRKEY#GUILD#ERRNAME"},
                                                           {"Red Kettle", "STRKEY#SERVERERR371"}};
    for (const auto& [name, why] : refused) {
        form.inputGuildName->Set("");
        Play({"tap inputGuildName", "type " + name, "key Return", "see " + why});
        CloseMessage();
    }
    // The answer comes while she chooses an emblem.
    form.inputGuildName->Set("");
    Http::DelayReplies(1);
    Do({"tap inputGuildName", "type Red Kettle", "tap subuiCreation/btnEdit", "sleep 2"});
    Http::DelayReplies(0);
    // Whatever came in during the choice of the emblem, this tap must end in the refusal again and
    // not in a guild.
    Play({"tap subuiEmblemSelect/btnOk", "tap subuiCreation/btnCreate", "see STRKEY#SERVERERR371"});
    CloseMessage();
    form.inputGuildName->Set("");
    // Entry 7 of the list stands for level 12, as the check below shows.
    form.dropLv->Choose(7);
    const int64_t uranium = www->nx_basic->uranium_num;
    // The tap that ends the typing comes before the server has looked at the name.
    Play({"tap inputGuildName", "type Шестнадцать букв"});
    Http::DelayReplies(1);
    // The sleep outlasts the delay of 1, so the question with btnOk can come after the name has
    // been checked.
    Do({"tap subuiCreation/btnCreate", "sleep 2", "tap BasePopSelect//btnOk", "wait btnEditInfo"});
    Http::DelayReplies(0);
    Settle();
    Play({"tap btnEditInfo", "tap btnNeedR", "tap subuiCreation/btnCreate"});
    EXPECT_EQ(OnServer().name, "Шестнадцать букв");
    EXPECT_EQ(www->nx_basic->uranium_num, uranium - Trade::kGuildPrice) << "founding costs, editing does not";
    EXPECT_EQ(OnServer().level, 12);
    EXPECT_EQ(OnServer().accepts, EGuildAcceptType::eAuto);

    server.Arrange([](Captain& captain) { captain.guild.lastApplicant += 3600; });
    // A master who withdraws dissolves the guild and has to type the word confirm, where an
    // ordinary member just taps btnOk.
    Play({"tap btnWithdraw", "see confirm", "tap inputText", "type confirm", "key Return", "wait objDepth"});
    EXPECT_EQ(OnServer().id, 0);
}

TEST_F(GuildTest, AnAnswerFromBeforeSheFoundedHerGuildDoesNotTakeItAway) {
    Http::DelayReplies(1);
    www->ReqSubHome(IfAlive(game.Get(), &GameManager::ReceivedSubHome));
    // The delay holds for the request sent while it was set. Lifting it here lets the founding be
    // answered first, so that the older answer, which knows of no guild, arrives last.
    Http::DelayReplies(0);
    guild->CreateGuild("Lantern", "", 1, 1, EGuildAcceptType::eAuto, 1, false, [](int) {}, {});
    Do({"sleep 2"});
    EXPECT_EQ(guild->guild_name, "Lantern");
}

TEST_F(GuildTest, WhoLeavesBeforeAListHasComeHearsNoMoreOfTheGuild) {
    Join();
    Http::DelayReplies(1);
    // Opened without waiting, so the list is still on its way when she withdraws; its late reply
    // must raise no message, as she has no guild by then.
    game->OpenGuild(EGuildUIPage::info);
    Do({"tap btnWithdraw", "tap BasePopSelect//btnOk", "sleep 5"});
    Http::DelayReplies(0);
    EXPECT_EQ(OnServer().id, 0);
    EXPECT_EQ(popups->IsShowPop(), 0);
}

TEST_F(GuildTest, NewsFromHomeInterruptNobodyWhoFillsInAForm) {
    Open(EGuildUIPage::info);
    Play({"tap objDepth/btnCreate", "tap inputGuildRemark", "type All welcome", "tap subuiCreation/btnEdit"});
    // Rebuilding the page at this moment would throw away the remark typed above.
    HearFromHome();
    Play({"tap subuiEmblemSelect/btnOk"});
    EXPECT_EQ(screen->subuiCreation->inputGuildRemark->text, "All welcome");

    Join([](Captain& captain) {
        captain.guild.members[0].position = eGuildNomal;
        SetPosition(captain, captain.id, eGuildMaster);
    });
    Play({"tap btnEditInfo"});
    HearFromHome();
    EXPECT_TRUE(screen->subuiCreation->Shown());
    // Losing the guild is the exception: there is nothing left to edit, so the form has to close.
    Join([](Captain& captain) { captain.guild = {}; });
    EXPECT_TRUE(screen->objDepth->Shown());
}

TEST_F(GuildTest, WhatFailedCanBeTriedAgain) {
    Join([](Captain& captain) {
        // Fills the feed beyond the 20 entries loaded first, so that pulling has more to fetch.
        for (int i = 0; i < 15; ++i) Report(captain, EGuildHistory::Edited, captain.id);
    });
    Open(EGuildUIPage::feed);
    const SubUIGuildLog& feed = *screen->subuiLog;
    const auto pull = [&] {
        feed.rectScrollView->SetPosition({0, 0});
        Play({"drag 640 200 640 400 0.5"});
    };
    server.Refuse("sc_guild_my_list.php", 0, 383);
    pull();
    CloseMessage();
    // A failed fetch must neither add nor drop rows, and must leave the list able to ask again.
    EXPECT_EQ(feed.listChat.Count(), 20);
    server.Behave();
    pull();
    EXPECT_EQ(feed.listChat.Count(), OnServer().news.Count());

    server.Refuse("sc_battle_log_ship.php", 93);
    Play({"tap btnsRadioTap 4", "tap scrollView/btn 1"});
    CloseMessage();
    server.Behave();
    Play({"tap scrollView/btn 1", "wait btnLegendShipBack"});
}

TEST_F(GuildTest, AnApplicantsShipIsVisitedFromTheFeed) {
    Join([](Captain& captain) {
        SetPosition(captain, captain.id, eGuildSubMaster);
        captain.guild.applicants = {Rivals::All()[0].id};
    });
    Open(EGuildUIPage::feed);
    // After the visit the feed has to come back with the same applicant's row, whose btnOk then
    // settles the application.
    Play({"tap scrollItem2/btn", "see " + Rivals::All()[0].name, "sleep 3", "tap btnLegendShipBack", "sleep 1",
          "tap scrollItem2/btnOk"});
    EXPECT_TRUE(OnServer().applicants.empty());
}

TEST_F(GuildTest, ASignTurnsUntilAPageHasItsRows) {
    Join();
    Open(EGuildUIPage::info);
    const struct {
        std::string tab, sign, row;
    } pages[] = {{"btnsRadioTap 3", "subuiLog/scrollViewLoading", "subuiLog//scrollItem"},
                 {"btnsRadioTap 4", "subuiPerson/objLoading", "subuiPerson//scrollView"}};
    Http::DelayReplies(1);
    for (const auto& [tab, sign, row] : pages) {
        // Half a second is less than the delay of 1, so the first look falls before the reply: the
        // sign shows and no row does.
        Do({"tap " + tab, "sleep 0.5"});
        EXPECT_TRUE(Tour::Shows(sign) && !Tour::Shows(row)) << sign;
        Do({"wait " + row});
        EXPECT_FALSE(Tour::Shows(sign)) << sign;
    }
    Http::DelayReplies(0);
}

TEST_F(GuildTest, APageThatDidNotArriveOffersAnotherTry) {
    Join();
    const struct {
        EGuildUIPage page;
        std::string script, row;
    } cases[] = {{EGuildUIPage::battle, "sc_raid.php", "objScrollBattleWave"},
                 {EGuildUIPage::feed, "sc_guild_my_list.php", "subuiLog//scrollItem"},
                 {EGuildUIPage::person, "sc_guild_my_list.php", "subuiPerson//scrollView"}};
    for (const auto& [page, script, row] : cases) {
        SCOPED_TRACE(row);
        // The refusal is in place before the page opens, so its first request fails. The feed and
        // the members come from the same script, but each page has to offer btnRetry by itself.
        server.Refuse(script, 0, 385);
        Open(page);
        CloseMessage();
        server.Behave();
        Play({"tap Guild//btnRetry", "wait " + row});
        EXPECT_FALSE(screen->objFailed->Shown());
        Back();
    }
}

TEST_F(GuildTest, TheCardShowsWhatWasSavedAlthoughTheServerDoesNotSendItAnew) {
    Join([](Captain& captain) {
        captain.guild.members[0].position = eGuildNomal;
        SetPosition(captain, captain.id, eGuildMaster);
    });
    Open(EGuildUIPage::info);
    const SubUIGuildInfo& card = *screen->subuiInfo;
    const std::string members = card.txtPerson->text;
    Play({"tap btnEditInfo"});
    screen->subuiCreation->inputGuildRemark->Set("We moved to the third moon.");
    // Saving succeeds, but the reload after it is refused. The card must then take the remark from
    // what she sent, and leave the count of members as it was.
    server.Refuse("sc_guild_my_list.php", 0, 385);
    Play({"tap subuiCreation/btnCreate"});
    CloseMessage();
    EXPECT_NE(card.txtGuildRemark->text.find("third moon"), std::string::npos) << card.txtGuildRemark->text;
    EXPECT_EQ(card.txtPerson->text, members);
    Play({"tap btnWithdraw", "see STRKEY#GUILD#ERRDELETEEXISTPERSON"});
}

TEST_F(GuildTest, TheRankingFollowsAGuildThatSheJoinsFromThere) {
    server.Arrange([](Captain& captain) { JoinGuild(captain, OtherGuilds().back()); });  // The game has not heard yet.
    game->OpenRanking(UIRanking::eUnion);
    Settle();
    Play({"tap scrollItem//btnVisit 1", "tap Rangking//btnGuildJoin", "see STRKEY#SERVERERR381"});
    CloseMessage();
    // The client has just learnt of her guild from the 381. The guild screen may be there but must
    // not come up over the ranking, and alpha 0 counts as hidden.
    EXPECT_FALSE(screen->Shown() && screen->object->Get<CanvasGroup>()->alpha > 0);
    Play({"tap btnUnionInfoBack"});
    EXPECT_TRUE(game->uiRanking->subUiRanking->objBottomInfo->Shown());
    EXPECT_EQ(game->uiRanking->subUiRanking->txtMyName->text, "Long Way Home");
}

TEST_F(GuildTest, WhoHasLeftAGuildJoinsAnotherFromTheRanking) {
    server.Arrange([](Captain& captain) { FirstOfKind(captain, Comandcenter)->level = 14; });  // The best ask for it.
    // The second round shows that leaving has cleared what the first join left behind.
    for (int time = 1; time <= 2; ++time) {
        game->OpenRanking(UIRanking::eUnion);
        Settle();
        Play({"tap scrollItem//btnVisit 1", "tap Rangking//btnGuildJoin", "tap btnUnionInfoBack"});
        EXPECT_TRUE(guild->IsHaveGuild());
        // Changed on the server alone; the client learns of it from the news after the way home.
        // The loop goes back 5 times at most, so a screen that won't close can't keep the test
        // running forever.
        server.Arrange(LeaveGuild);
        for (int most = 5; !game->IsMain() && most > 0; --most) Back();
        HearFromHome();
        EXPECT_FALSE(guild->IsHaveGuild());
    }
}

// A word that is too long may be broken, and a mask may cut it off, but no letter lies outside its label.
void ExpectTextsInside(const Object& screen) {
    // The overhang allowed on each side. With a room from 0 to 100, a caret that starts at -1.5
    // passes and one at -3 fails.
    constexpr float kSlack = 2;
    for (const Ref<Label>& label : screen.GetAllInChildren<Label>()) {
        if (label->Fits() || label->object->Parent()->Get<Mask>()) continue;
        const Area room = label->object->rect->Own();
        bool inside = true;
        // Goes one past the last letter, so that the caret behind it is checked too.
        for (int letter = 0; letter <= label->LetterCount(); ++letter) {
            const Area caret = label->CaretBefore(letter);
            inside &= glm::all(glm::greaterThanEqual(caret.low + kSlack, room.low)) &&
                      glm::all(glm::lessThanEqual(caret.High() - kSlack, room.High()));
        }
        EXPECT_TRUE(inside) << label->object->Parent()->name << "/" << label->object->name << ": " << label->text;
    }
    // Runs over the labels skipped above as well: a tag written by a player must not stand in a
    // label's text as it was typed.
    for (const Ref<Label>& label : screen.GetAllInChildren<Label>())
        EXPECT_EQ(label->text.find("<size=200>"), std::string::npos) << label->object->name;
}

TEST_F(GuildTest, WhatOthersWroteStaysInItsCell) {
    Preferences::SetInt(Concat("PRE_PVP_MENU_OPEN_1_", www->id_user), 1);
    std::string words;
    // 50 times 13 characters, 650 in all with places to break; the 600 letters in a row that
    // follow have none.
    for (int i = 0; i < 50; ++i) words += "WWWWWWWWWWWW ";
    for (const std::string& written :
         {std::string("<size=200><color=red>x"), words, std::string(600, 'W'), std::string("a\n\n\n\n\n\n\n\n\nb 🚀"),
          std::string("STRKEY#GUILD"), std::string()}) {
        SCOPED_TRACE(written.substr(0, 30));
        Join([&](Captain& captain) {
            // The server calls everybody whom it does not know by the player's name.
            constexpr int kStranger = 77;
            captain.name = captain.guild.name = captain.guild.remark = written;
            captain.medals = 849;  // the best of her league
            captain.guild.points = 99'999;
            captain.guild.applicants = {kStranger};
            captain.guild.members[0].position = eGuildNomal;
            SetPosition(captain, captain.id, eGuildMaster);
            Report(captain, EGuildHistory::Appointed, captain.id, "2");
            captain.guild.waves.push_back(
                {.number = captain.guild.waves.Count() + 1, .battles = {{captain.id, 5, "1=504=1=9=0=0=0@"}}});
        });
        Open(EGuildUIPage::info);
        ExpectTextsInside(*screen->object);
        for (const char* step :
             {"tap btnsRadioTap 2", "tap objScrollBattlePerson", "back", "tap btnsRadioTap 3", "tap btnsRadioTap 4"}) {
            Play({step});
            ExpectTextsInside(*screen->object);
        }
        // Set by hand with her own guild as the only row, because its name and remark carry the
        // words under test.
        screen->SetPage(EGuildUIPage::join);
        screen->subuiJoin->CreateScrollView({guild->myGuild});
        Play({"tap subuiJoin//scrollView"});
        ExpectTextsInside(*screen->object);
        screen->SetPage(EGuildUIPage::info);
        Back();

        game->OpenRanking(UIRanking::eUnion);
        Settle(30);
        ExpectTextsInside(*game->uiRanking->object);
        Play({"tap Rangking//btnsRadioTap 2"});
        ExpectTextsInside(*game->uiRanking->object);
        Play({"tap scrollItem//btnVisit 1", "wait btnLegendShipBack", "sleep 3"});
        ExpectTextsInside(*game->uiMain->object);
        // The first step leaves the visited ship and the second the ranking, so that the next
        // round starts from home.
        Back();
        Back();
    }
}

}  // namespace
