/*
 * Drives the guild's battle page and the boss screen behind it through taps, while the captain's
 * data is changed on the server underneath. The fixture joins a guild and opens the page; a test
 * then arranges server state or a refusal, taps, and compares buttons, texts and counters with
 * what the server holds. The tests of the totals and of the summary hand invented parts and
 * reports straight to the screen, so that their sums can be followed by hand.
 */
#include "tests/social/GuildTest.h"

#include "battle/screens/ScrollViewBattleInfo.h"
#include "core/widgets/UIButton.h"
#include "server/rules/Raids.h"
#include "shared/PartKinds.h"
#include "ship/PartsManager.h"
#include "social/raid/SubUIGuildBattle.h"
#include "social/raid/UIRaidSummarySituation.h"
#include "social/raid/UIWormhole.h"

namespace {

class RaidTest : public GuildTest {
protected:
    RaidTest() {
        Join([](Captain& captain) {
            InventRaids(captain.guild, 1);
            // An untaken reward and a fight of her own in the first wave are what btnRwd collects;
            // the game counts them as one in is_raid_reward.
            captain.guild.waves[0].rewarded = false;
            captain.guild.waves[0].battles.push_back({.user = captain.id, .percent = 5});
        });
        Open(EGuildUIPage::battle);
    }
    // The check of the boss is sent after a moment.
    void PressAttack() {
        Do({"tap btnAttack"});
        Settle(70);
    }

    Ref<SubUIGuildBattle> page = screen->subuiGuildBattle;
    Ref<UIWormhole> wormhole = game->uiWormhole;
};

TEST_F(RaidTest, ARewardIsCollectedOnceFromItsRow) {
    const int64_t food = www->nx_basic->food_num;
    ASSERT_EQ(guild->is_raid_reward, 1);
    server.Refuse("do_raid_monster_get_reward.php", 7);
    Play({"tap btnRwd"});
    CloseMessage();
    server.Behave();
    Play({"tap btnRwd", "gone btnRwd"});
    server.Arrange([&](const Captain& captain) {
        // The expected amount comes from the server's own account of the wave, so it holds for
        // whatever was invented. Had the refused tap added food as well, the sum would be too
        // high.
        EXPECT_EQ(www->nx_basic->food_num, food + TellBoss(captain, captain.guild.waves[0])->reward[0]->num);
    });
    EXPECT_EQ(guild->is_raid_reward, 0);
    EXPECT_TRUE(page->btnFunc->interactable) << "it still challenges the present wave";
}

TEST_F(RaidTest, TheTabIsMarkedUntilTheLastRewardIsTaken) {
    server.Arrange([](Captain& captain) {
        Wave& present = captain.guild.waves.back();
        present.fallen = true;
        present.battles.push_back({.user = captain.id, .percent = 100});
    });
    // The game last counted one reward, in the fixture, but the refreshed list holds two. Counting
    // down from the old number would clear the mark one reward too early.
    Play({"tap btnRef"});
    const auto marked = [this] { return screen->TabOf(EGuildUIPage::battle)->newMark->Active(); };
    Play({"tap btnRwd", "wait ItemRwdEff"});
    EXPECT_TRUE(marked()) << "another wave has fallen since the home screen asked";
    Play({"back", "gone ItemRwdEff", "tap btnRwd"});
    EXPECT_FALSE(marked());
}

TEST_F(RaidTest, WhoLeavesTheGuildIsToldWhereHerRewardsAre) {
    Play({"tap btnsRadioTap 1", "tap btnWithdraw", "tap BasePopSelect//btnOk", "see STRKEY#MAIL#REST"});
}

TEST_F(RaidTest, NoBattleBeginsWhileAnotherWaveIsOnItsWay) {
    server.Refuse("sc_raid.php", 30);
    // Play would wait for the refusal to arrive, and the button could not be seen while the
    // request is still under way.
    Do({"tap btnItem 1"});
    EXPECT_FALSE(page->btnFunc->interactable) << "it would be reported for that wave";
    Settle();
    CloseMessage();
    EXPECT_TRUE(page->btnFunc->interactable) << "the wave before is still shown";
}

TEST_F(RaidTest, TheListOfFightersAddsUpTheFightsOfEach) {
    server.Arrange([](Captain& captain) {
        const int comrade = captain.guild.members.front().id;
        // Her fights stand on both sides of the comrade's, so adding up neighbours is not enough:
        // 31 + 22 = 53 for her, 40 for the comrade.
        captain.guild.waves[0].battles = {{captain.id, 31}, {comrade, 40}, {captain.id, 22}};
    });
    Play({"tap btnItem 1", "see 53%", "see 40%"});
}

TEST_F(RaidTest, NobodyAttacksABossThatIsTakenOrHasChanged) {
    Play({"tap btnFunc", "wait btnAttack"});
    Settle();
    const int whole = wormhole->nhp;
    EXPECT_GT(game->PM()->fEmRaidBuffHP, 0);
    EXPECT_GT(game->PM()->fEnemyShipScale, 1);
    server.Arrange([](Captain& captain) { captain.guild.nextFight = captain.now; });
    PressAttack();
    Do({"see STRKEY#SERVERERR391", "wait objDoRef"});
    Pass(60);
    PressAttack();
    Do({"wait objDoAttack"});
    EXPECT_LT(wormhole->nhp, whole);

    Pass(1'000);
    PressAttack();
    Do({"see STRKEY#CHANGERAIDINFO"});
    // Of the three presses so far one was refused, one brought fresh hit points and one found
    // another wave; none may have sent the attack itself.
    EXPECT_EQ(server.Calls("do_raid_monster.php"), 0);

    server.Arrange([](Captain& captain) { captain.guild.tickets = 0; });
    PressAttack();
    Do({"see STRKEY#SERVERERR393"});
    CloseMessage();
    EXPECT_TRUE(wormhole->btnAttack->interactable);
    Back();
    EXPECT_TRUE(page->btnFunc->Shown() && page->btnFunc->interactable);
    EXPECT_EQ(game->PM()->fEmRaidBuffHP, 0) << "the next enemy must not have the boss's strengths";
    EXPECT_EQ(game->PM()->fEnemyShipScale, 1) << "nor its size";
}

TEST_F(RaidTest, ANewLoginLeavesTheBossAndItsStrengthsBehind) {
    Play({"tap btnFunc", "wait btnAttack"});
    ASSERT_GT(game->PM()->fEnemyShipScale, 1);
    www->ReLogin();
    Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
    EXPECT_EQ(PartsManager::instance()->fEnemyShipScale, 1) << "a revenge from the logbook meets no boss";
}

TEST_F(RaidTest, TotalsCountStrengthsEquipmentAndWounds) {
    const auto part = [](int kind, int x, std::initializer_list<std::pair<int, int>> equipment = {}) {
        const auto made = Make<Parts>();
        made->kind_parts = kind;
        made->level = 1;
        made->x = x;
        for (const auto& [item, value] : equipment) {
            made->arr_my_item.push_back(Make<MyItem>());
            made->arr_my_item.back()->id_lut_item = item;
            made->arr_my_item.back()->equip_value_1 = value;
        }
        return made;
    };
    game->PM()->fEmRaidBuffHP = 0.2f;
    game->PM()->fEmRaidBuffSP = 0.25f;
    const auto shield = part(DEF_all, 0, {{1008, 50}, {1009, 155}}), wreck = part(ATK_large_vulcan, 0);
    shield->damaged = 300;
    // These wounds exceed the points they are taken from. The totals must stop at 0, since one
    // below it would show in the sum of nsp and ndp.
    shield->sp_damaged = wreck->damaged = 1'000'000;
    wormhole->CalStat({shield, wreck, part(77'777, 0)});
    const GeneralLUTParts row = *www->GetGeneralParts(DEF_all, 1);
    // The strength of 0.2 alone gives a fifth. The items must supply the rest of the quarter and
    // the 15 points, which fits 50 as 5 percent and 155 as 15.5 with the fraction dropped.
    EXPECT_EQ(shield->hp_max, row.hp + row.hp / 4 + 15);
    EXPECT_EQ(wormhole->nhp, shield->hp_max - 300);
    EXPECT_EQ(wormhole->nspmax, row.shield_point + row.shield_point / 4);
    EXPECT_EQ(wormhole->nsp + wormhole->ndp, 0);

    // The gun is five cells wide: at 14 its edge is twelve cells from the power system.
    const int plain = wormhole->ndpmax;
    // With x in the gun's middle, its near edge lies at 14 - 2 = 12, still boosted, or at 15 - 2 =
    // 13, no longer. The wreck above counts in ndpmax at full strength, which makes plain the
    // value without a boost.
    for (const auto& [x, boosted] : {std::pair(14, true), {15, false}}) {
        wormhole->CalStat({part(POWER_system, 0, {{926, 500}}), part(ATK_large_vulcan, x)});
        EXPECT_EQ(wormhole->ndp > plain, boosted) << x;
    }
}

TEST_F(RaidTest, TheSummaryAddsBattlesUpAndSkipsWhatItCannotRead) {
    Play({"tap btnItem 1", "tap objScrollBattlePerson 1", "wait uiSituation"});
    UIRaidSummarySituation& summary = *page->uiSituation;
    const auto damages = [](const List<Ref<ScrollViewBattleInfo>>& rows) {
        std::string all;
        for (const auto& row : rows)
            if (row->object->Active()) all += row->txtDamage->text + " ";
        return all;
    };
    EXPECT_NE(damages(summary.listMy), "") << "a comrade's report";

    // A report splits at @ into her side and the enemy's, at # into entries and at = into fields.
    // For 504, 10 and the quoted 12.5 make 22.5, shown as 22; the 512 entries show their sixth
    // field, 100 and 201. The entry cut short and the nan add nothing, and the enemy's 7 and 8 get
    // no row.
    summary.Init(
        {"1=504=1=10=0=0=0#2=512=1=9=0=100=0#3=512=2=0=0=201=0@1=1001=1=7=0=0=0#2=1109=1=8=0=0=0#3=1201=1=5=0=0=0",
         "\"1=504=1=12.5=0=0=0\"#4=504=1#x=y=z=1=2=3=4@4=1202=1=6=0=0=0", "@", "5=99999=1=1=0=0=0#6=504=1=nan=0=0=0"},
        "Kim");
    EXPECT_EQ(damages(summary.listMy), "201 100 22 1 ");
    EXPECT_EQ(damages(summary.listEm), "6 5 ");
    // This tap turns round her list alone. ChangeTap(1) then puts both lists in rising order and
    // joins the two entries of 512 into 100 + 201 = 301.
    Play({"tap uiSituation//btnDamage"});
    EXPECT_EQ(damages(summary.listMy), "1 22 100 201 ");
    EXPECT_EQ(damages(summary.listEm), "6 5 ");
    summary.ChangeTap(1);
    EXPECT_EQ(damages(summary.listMy), "1 22 301 ");
    EXPECT_EQ(damages(summary.listEm), "5 6 ");
    Back();
    EXPECT_TRUE(page->Shown() && !summary.Shown());
}

}  // namespace
