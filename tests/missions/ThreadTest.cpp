// A new captain follows the story from its first heading to the Ancient Archives. She fights and talks on the real
// screens; what takes hours of building is given to her between two starts of the game.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/UIBattleResult.h"
#include "core/player/PublicFunc.h"
#include "game/home/UIMainPanel.h"
#include "missions/BlackBoxManager.h"
#include "missions/CBMoveToPlace.h"
#include "missions/ClientEventManager.h"
#include "missions/EventManager.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "shared/ObjectKinds.h"
#include "ship/PartsManager.h"
#include "tests/map/MapTest.h"

namespace {

constexpr int kEquipmentMenu = 6;

// Plays one captain through several starts of the game. A helper acts on a screen, or reports a
// deed straight to a manager, and Listen then clears what pops up and notes each talk; Reached
// holds those notes and the missions she has against what the story should have come to.
class StoryThread : public MapTest {
protected:
    StoryThread() : MapTest({}) {}

    // Taps through whatever is said or shown, until nothing has come for a while.
    void Listen() {
        // Six looks in a row must find nothing. Whatever shows sets quiet to -1, which the loop
        // raises to 0, so a popup at the fifth look starts the whole count again. The limit on
        // looks, 600, is never reset, and a failed assertion here leaves only Listen; its caller
        // goes on.
        constexpr int kQuietLooks = 6;
        for (int quiet = 0, most = 600; quiet < kQuietLooks; ++quiet) {
            ASSERT_GT(--most, 0) << "popup " << popups->IsShowPop() << " never ends";
            Settle(4);
            if (popups->IsShowPop() != 0 || game->objCantTouchImage->Shown() || game->bChangeUIAnimation) quiet = -1;
            // The pack is noted before OnBackPopUp below, which may close the popup or move it on.
            // Seeing the same pack at several looks does no harm, as heard is a set.
            if (PopupManager::IsOpenPop(popups->dialogPopup)) heard.insert(popups->dialogPopup->id_dialog_pack);
            if (PopupManager::IsOpenPop(popups->phonePopup)) heard.insert(popups->phonePopup->id_dialog_pack);
            if (popups->IsShowJoinPop()) Do({"tap inputNickName", "type Tamsin"});
            popups->OnBackPopUp();
            Do({"if btnEffect tap btnEffect"});  // where the hand points
            // A battle is for Finish to see through, so there is no waiting for quiet. This also
            // keeps the rounds of Finish short, since each Listen during a battle ends after one
            // look.
            if (PublicFunc::instance()->bBattleIng) return;
        }
    }
    void Open(EPLACE place) {
        game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(place), {}, nullptr);
        Listen();
    }
    // Goes back four times at most and listens after each step, because a talk can stand in the
    // way of the next one. When she is home already, nothing is done and nothing is listened to.
    void GoHome() {
        for (int most = 4; most > 0 && !game->IsMain(); --most) {
            game->OnBack();
            Listen();
        }
        ASSERT_TRUE(game->IsMain());
    }
    // Sees the battle that is beginning through to that end, and leaves its result.
    void Finish(bool win) {
        // There may be no BattleManager yet, so each round asks for it anew and tests it before
        // done may use it. Giving up throws, because an ASSERT would leave only this lambda and
        // the steps after it would still run.
        const auto until = [this](const std::function<bool(BattleManager&)>& done) {
            for (int most = 200; !BattleManager::instance() || !done(*BattleManager::instance()); --most) {
                if (most == 0) throw std::runtime_error("the battle does not go on");
                Listen();
                if (const auto battle = BattleManager::instance(); battle && battle->btnSkip->object->Active())
                    battle->OnSkip();
            }
        };
        // The battle has to be running before EndBattle decides it. The outcome comes from win and
        // not from any fighting, so it does not depend on the strength of her ship.
        until([](BattleManager& battle) { return battle.eGameState == EGameState::EGame_Battle; });
        BattleManager::instance()->EndBattle(false, win);
        until([](BattleManager& battle) { return battle.uiBattleResult->object->Active(); });
        Settle(20);
        Tap("uiBattleResult//btnResult");
        Settle(40);
        Listen();
    }
    // Stops short of btnShort1, which Fight taps. The callers that go from here straight to Finish
    // count on the battle beginning without that button.
    void Provoke(const std::string& kind) {
        Open(EPLACE::Sector);
        Do({"approach " + kind, "touch 640 360"});
        Listen();
    }
    void Fight(const std::string& kind, bool win = true) {
        Provoke(kind);
        Tap("btnShort1");
        Finish(win);
    }
    // The game is ended, and started again with a whole ship whose command centre has that level.
    void ComeBack(
        int level, const std::function<void(Captain&)>& change = [](Captain&) {}) {
        // The captain is changed before the new start, so that the game loads her in this state.
        // The settings here come first and change comes last, so a caller can overrule any of
        // them.
        server.Arrange([&](Captain& captain) {
            FirstOfKind(captain, Comandcenter)->level = level;
            for (OwnPart& part : captain.parts) part.durability = 100;
            captain.stocks.food = 500'000;
            captain.attendDay = captain.now / 86'400;  // or Kiv's studio would open by itself
            change(captain);
        });
        game->StopRoutine(&GameManager::CheckTimer);
        Play();
        Screens::Load("GameScene");
        Settle(40);
        // The pointers from before the load belong to the earlier start. Both are fetched again
        // before Listen, which uses them at its first look.
        game = GameManager::instance();
        popups = PopupManager::instance();
        Listen();
    }
    static void Own(Captain& captain, int kind) { IntoHold(captain, AddPart(captain, kind, 1, 0, 0)); }

    // She has heard these talks, and the mission is hers to do now.
    testing::AssertionResult Reached(int mission, std::initializer_list<int> talks = {}) {
        for (const int talk : talks)
            if (!heard.contains(talk)) return testing::AssertionFailure() << "nobody has said " << talk;
        // A mission that she holds but has completed fails just like one she does not hold. The
        // failure then lists the events still waiting, which shows where the thread has stopped.
        const Shared<BlackBox> held = Missions().GetBlackBox(mission);
        if (held && held->is_complete == 0) return testing::AssertionSuccess();
        auto failure = testing::AssertionFailure() << "the story waits at";
        for (const Shared<NxEvent>& event : EventManager::instance()->arrEvent) failure << " " << event->id_lut_event;
        return failure;
    }
    // Looked up at every call, so unlike game and popups it needs no renewing after ComeBack.
    static BlackBoxManager& Missions() { return *BlackBoxManager::instance(); }

    // Never emptied, not even by ComeBack. A talk named in Reached may therefore have been heard
    // at any time since the test began.
    std::set<int> heard;
};

// Every section builds on the one before, so Reached is asserted and a failure ends the test
// there. The missions do not come in the order of their numbers: 2 is followed by 5, 7 and then 4.
TEST_F(StoryThread, LeadsFromTheFirstHeadingToTheArchives) {
    constexpr int kOldCross = 21;
    ComeBack(2, [](Captain& captain) {
        captain.quests.clear();  // as the tutorial leaves her
        captain.events.clear();
        captain.missions.clear();
    });
    ASSERT_TRUE(Reached(2, {400}));

    // The market
    Fight("ship", false);
    Fight("ship");
    GoHome();
    ASSERT_TRUE(Reached(5, {3, 401}));
    Fight("monster");
    ASSERT_TRUE(Reached(7));
    // The step is expected to throw, since there should be nothing left to approach.
    EXPECT_ANY_THROW(Tour::Step("approach 10100")) << "the monster that was marked for the favour is still there";
    Open(EPLACE::BlackMarket);
    GoHome();
    ASSERT_TRUE(Reached(4, {402, 403}));
    EXPECT_TRUE(game->uiMain->m_btn_inventory->object->Active()) << "the market sells what goes there";

    // Zeta, whose ships are made the only ones about
    ComeBack(2, [](Captain& captain) {
        for (SectorObject& object : captain.objects)
            if (object.npc_type > 0) object.npc_type = 1;
    });
    for (int patrol = 0; patrol < 3; ++patrol) Fight("ship");
    GoHome();
    ASSERT_TRUE(Reached(403, {404, 9, 10, 14, 405, 140}));
    // ComeBack keeps this from opening by itself, so it is opened here on purpose and given a long
    // time before she leaves.
    game->OpenKiv();
    Settle(240);
    GoHome();

    // Interceptors, for which she has built one part ahead. Their chapter waits for her next victory.
    ComeBack(3, [](Captain& captain) { Own(captain, IC_hangar); });
    // Shows that the mission is not there yet, so that it is the victory on the next line that
    // brings it.
    ASSERT_FALSE(Missions().GetBlackBox(10));
    Fight("ship");
    GoHome();
    ASSERT_TRUE(Reached(10, {142, 406}));
    // The missions are told of two constructions directly; no part is built on the screen.
    for (const int kind : {201, 401}) Missions().PartsConstruct(kind);
    Listen();
    ASSERT_TRUE(Reached(11));
    Missions().ConstructItct(3);
    Listen();
    ComeBack(4);
    ASSERT_TRUE(Reached(15, {407, 408}));

    // Bob
    Missions().ItctOut(3);
    Missions().GetResAcc(2, 1000);
    Listen();
    ASSERT_TRUE(Reached(16, {409}));
    Open(EPLACE::Logbook_battle);
    Tap("btnRevenge");
    Finish(true);
    Do({"see STRKEY#BATTLE#VICTORY"});
    GoHome();
    ASSERT_TRUE(Reached(17, {410}));
    // Adding 0 makes a plain integer of the name, so Concat writes the digits that approach is to
    // look for.
    Fight(Concat(NAMED_bob + 0));
    GoHome();

    // Another sector, a colony, a guild and its raid, equipment
    ComeBack(5, [](Captain& captain) { captain.craft1 = 3; });
    ASSERT_TRUE(Reached(13, {16, 17, 411, 412}));
    // The name was typed in Listen, and has to have outlived the starts since then.
    EXPECT_EQ(www->GetUserName(), "Tamsin");
    Open(EPLACE::Sector);
    ClientEventManager::instance()->GoneTutorialTouchEffectPopup();
    Missions().MoveSector(2);
    Listen();
    ASSERT_TRUE(Reached(14));
    Missions().ColonyBattleWin(COLONY_food);
    GoHome();
    ComeBack(8, [](Captain& captain) { captain.menus.push_back(kEquipmentMenu); });
    ASSERT_TRUE(Reached(19, {413, 414}));
    Open(EPLACE::Logbook_black);
    GoHome();
    ASSERT_TRUE(Reached(18));
    // The deed is done while the logbook is open, so that GoHome has a way to go back and listens
    // to what her return brings.
    const auto meanwhile = [this](const std::function<void(Captain&)>& deed) {
        Open(EPLACE::Logbook_black);
        server.Arrange(deed);
        GoHome();
    };
    Missions().PartsConstruct(GUILD_PARTS01);
    meanwhile([](Captain& captain) { captain.guild = OtherGuilds().front(); });
    ASSERT_TRUE(Reached(27));
    meanwhile([](Captain& captain) {
        captain.guild.waves.emplace_back().battles.push_back({.user = captain.id});
        captain.makings.push_back({MakeEquipment(captain, 1008, 1), captain.now + 600});
        // The finished piece must be the last in items when the next line fits it, since that line
        // takes its id from the back of the list. The piece in the making above is a separate one,
        // due 600 after now.
        captain.items.push_back(MakeEquipment(captain, 1008, 1));
        PresentLayout(captain).places.front().equips.push_back({.id_item = captain.items.back().id_item});
    });
    ASSERT_TRUE(Reached(23, {415, 416}));

    // The legends. Each beats her once, and can be met again.
    Open(EPLACE::Sector);
    // Nothing is provoked first: opening the sector must bring on this battle by itself, and she
    // loses it.
    Finish(false);
    Fight(Concat(NAMED_noisy_pig + 0));
    ComeBack(9);
    ASSERT_TRUE(Reached(24, {25, 26, 417}));
    // The defeat comes first, and Provoke must then find the same opponent again for the victory.
    for (const bool win : {false, true}) {
        Provoke(Concat(NAMED_eden_island + 0));
        Finish(win);
    }
    ComeBack(11);
    ASSERT_TRUE(Reached(26, {44, 45, 418}));
    Fight(Concat(NAMED_kaiba + 0));
    GoHome();
    ASSERT_TRUE(Reached(25, {40, 43, 419}));
    for (const bool win : {false, true}) {
        Provoke(Concat(NAMED_archives_guardian + 0));
        Finish(win);
        Settle();
        Listen();
        GoHome();
    }
    ASSERT_TRUE(Reached(22, {29, 420}));
    const auto isArchives = [](const Shared<SectorObject>& object) { return object->pvp_flag == NAMED_archives; };
    EXPECT_FALSE(std::ranges::any_of(SectorManager::instance()->listSectorObj, isArchives));
    EXPECT_EQ(PublicFunc::instance()->GetHaveItem(kOldCross)->item_num, 0);
    EXPECT_TRUE(Reached(433)) << "the long road goes on";
}

TEST_F(StoryThread, TheHoldOpensAsSoonAsTheCentreHasItsLevel) {
    ComeBack(3, [](Captain& captain) {
        captain.stocks.iron = captain.stocks.uranium = 500'000;
        captain.quests.push_back(11);  // Bob has been beaten.
    });
    const Ref<PartsController> centre = game->PM()->GetMyCCPartsController();
    // Asked before and after the upgrade. The first answer has to be no, or the second would prove
    // nothing.
    const auto opened = [this] { return game->uiMain->m_btn_cargo->object->Active(); };
    EXPECT_FALSE(opened());
    game->OnUpgradeParts(centre, EErrorMessage::none);
    Settle();
    // The price is worked out from the build time that remains, so the upgrade must have begun.
    // The uranium given above has to cover this as well as the upgrade.
    game->FinishPartsNow(centre->dataParts->id_parts,
                         PublicFunc::instance()->GetUraniumFromTime(centre->dataParts->GetBuildRemainTime(), true));
    Listen();
    EXPECT_TRUE(opened());
}

}  // namespace
