/*
 * Runs the screens on which weapons, equipment, load and effects are tried out, and the buttons
 * that repeat crafting and won battles. Each screen is loaded as the game would load it, given
 * some frames to settle and then stepped or driven through its component. The screens are built
 * from templates, so a setting changed in a template shows in those loaded after it. The buttons
 * need no screen of their own and are put on bare objects.
 */
#include "battle/BattleManager.h"
#include "engine/templates/Templates.h"
#include "server/rules/Story.h"
#include "tests/support/Battle.h"
#include "tools/BombTest.h"
#include "tools/PerformanceTest.h"
#include "tools/TestButtons.h"

namespace {

class TestScreens : public BattleTest {
protected:
    template <class T>
    Ref<T> Open(const std::string& screen) {
        // The frames after loading let the screen's objects start before one of them is looked up.
        // Hidden ones are found too.
        Screens::Load(screen);
        Settle(10);
        return Object::FindAnyOf<T>(Hidden::Include);
    }
};

TEST_F(TestScreens, EveryWeaponCanBeTriedAlone) {
    // This is the manager inside the template and not one in a running screen. Each Open below
    // builds its screen from it, so the weapon must be set before.
    BattleManager& settings =
        *Templates::Pattern("Screens/TestWeapon").GetAllInChildren<BattleManager>(Hidden::Include)[0];
    // The template outlives the test, so the weapon chosen in it is put back at the end.
    const ETestPrefab before = settings.eTestPrefab;
    for (int weapon = 0; weapon <= static_cast<int>(ETestPrefab::MONNeedle); ++weapon) {
        settings.eTestPrefab = static_cast<ETestPrefab>(weapon);
        battle = Open<BattleManager>("TestWeapon");
        const int kind = settings.strTestPrefabNames[static_cast<size_t>(weapon)];
        ASSERT_EQ(MyShip().listParts.size(), 1u);
        // Enough hit points to outlast the enemy's fire until the weapon has scored.
        Mine(kind).hp = 1'000'000;
        if (KindRange{ATK_vulcan, ATK_mini_cannon}.Has(kind)) continue;  // They shoot only at craft.
        const auto strength = [] { return EnemyShip().GetPartsHp(true) + EnemyShip().totalSectionSp; };
        // The strength at the start is taken once, when the lambda is made, and compared at each
        // step. It includes the section's sp, since a hit may be taken from that and leave the
        // parts whole.
        EXPECT_TRUE(StepUntil([&, whole = strength()] { return strength() < whole; })) << kind;
    }
    settings.eTestPrefab = before;
}

TEST_F(TestScreens, ThePartUnderTestWearsTheEquipmentOfTheScreen) {
    Open<BattleManager>("TestEquipment");
    const PartsController& railgun = Mine(ATK_railgun);
    EXPECT_EQ(railgun.dataParts->level, 10);
    EXPECT_GT(railgun.nChangeTargetTime, 0);
    // The third slot, counted from 0, so the items have to be in their own slots and not just
    // somewhere on the part.
    EXPECT_EQ(railgun.dataParts->arr_my_item[2]->id_item, 3);
}

TEST_F(TestScreens, TenMoreFollowASecondTapAndTheSlowReadingIsKept) {
    const Ref<PerformanceTest> test = Open<PerformanceTest>("PerformanceTest");
    test->AddParts10();
    test->AddEffect10();
    Steps(4);
    // One part is added per step, so four are there by now. The second tap drops the rest of the
    // first ten and starts ten new ones: 4 + 10 = 14. The effects were tapped once and reach their
    // ten.
    test->AddParts10();
    Steps(20);
    EXPECT_EQ(test->parts.Count(), 14);
    EXPECT_EQ(test->effect.Count(), 10);
    // A slow frame, of 29.9 per second, with the ten effects still there. It has to stay in the
    // second text after the reset, while the first shows the next frame at 60 with everything
    // gone.
    App::Frame(1 / 29.9);
    test->Reset();
    App::Frame(1 / 60.0);
    EXPECT_TRUE(test->m_txt->text.starts_with("프레임60\n이펙트 0개\n인터셉터 0개\n파츠 0개")) << test->m_txt->text;
    EXPECT_TRUE(test->m_txt_limit->text.starts_with("프레임29.9\n이펙트 10개")) << test->m_txt_limit->text;
    EXPECT_FALSE(Object::FindAnyOf<PartsController>(Hidden::Include));
}

TEST_F(TestScreens, ABombIsScaledFromItsFirstSize) {
    const Ref<BombTest> bomb = Open<BombTest>("BombTest");
    const ParticleSystem& system = *bomb->object->GetAllInChildren<ParticleSystem>()[0];
    // Copies of the sizes before any scaling. Factor 3 after factor 2 must give 3 times these and
    // not 6 times, and -1 counts as 1.
    const Vec3 least = system.minVelocity, most = system.maxVelocity;
    for (const auto& [factor, scale] : {std::pair{2.0f, 2.0f}, {3, 3}, {-1, 1}}) {
        bomb->SetScale(factor);
        EXPECT_EQ(Vec2(system.startSize, system.startSpeed), Vec2(scale));
        EXPECT_EQ(system.minVelocity, least * scale);
        EXPECT_EQ(system.maxVelocity, most * scale);
    }
}

TEST_F(TestScreens, CraftingGoesOnUntilAStockFallsShort) {
    const Ref<TestEquipmake> button = Object::Make("Craft")->Add<TestEquipmake>();
    // The food is enough for exactly two pieces of 10000 each. The third must not even be
    // requested, so both scripts are called twice.
    server.Obey("do=stocks food=20000 iron=90000 uranium=9000");
    button->OnClick({});
    Settle();
    EXPECT_EQ(server.Calls("do_equip_create_finish.php"), 2);
    EXPECT_EQ(server.Calls("do_equip_create.php"), 2);
    EXPECT_EQ(www->nx_basic->food_num, 0);
}

TEST_F(TestScreens, ReportedWinsCountForAMission) {
    constexpr int kMissionToWinBattles = 473;
    const Ref<testQuestBattle> button = Object::Make("Win")->Add<Button>()->object->Add<testQuestBattle>();
    button->count = 2;
    button->sector = button->objectNPC = button->objectSub = 1;
    button->Call();
    button->Call();  // begins anew
    Settle();
    // The count is kept by the server, so the reports must have come in first, which Settle sees
    // to.
    server.Arrange(
        [](Captain& captain) { EXPECT_EQ(MissionOf(captain, kMissionToWinBattles)->goals[0].value, 3 + 2); });
}

}  // namespace
