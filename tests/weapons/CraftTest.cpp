/*
 * Plays battles with craft and checks how they fight, take damage and come home. Most run in a
 * QuietBattle, where parts have so much health that the damage done can be read back from what
 * they lost. Launch activates a craft of a ship's listInterceptor before sending it off, the
 * battle is then stepped until a condition holds, and EndBattle starts the way home. The two
 * colony battles use BattleTest directly, since there the loss of craft or parts has to decide the
 * outcome.
 */
#include "battle/controllers/TronController.h"
#include "tests/weapons/WeaponBattle.h"
#include "weapons/craft/TronICController.h"

namespace {

class OneCraft : public QuietBattle, public testing::WithParamInterface<std::tuple<int, bool>> {};

TEST_P(OneCraft, LaunchesFightsAndLandsInItsHangar) {
    // Kinds count from 1 but the slots of a plan from 0, so kind 3 puts its one craft at index 2.
    const auto [kind, ofEnemy] = GetParam();
    BattlePlan plan{.mine = {{PD_food}}, .enemy = {{PD_food}}};
    (ofEnemy ? plan.enemyCraft : plan.craft)[static_cast<size_t>(kind - 1)] = 1;
    BeginQuietly(plan);
    // Counted before the launch, so that the comparison after the fight shows that flying and
    // firing left no extra objects behind.
    const int objects = CountObjects();
    InterceptorController& craft = Launch(*(ofEnemy ? EnemyShip() : MyShip()).listInterceptor[0]);

    // 50 steps make a second, so the craft fights for 30 seconds.
    Steps(30 * 50);
    const int damage = DamageTakenBy(*craft.otherShip), shot = craft.GetLUTMissile()->atk_dmg;
    EXPECT_EQ(craft.targetParts->parts_type, EPartsType::attack);
    // No remainder means that each hit took the row's full damage; the quotient is then the number
    // of hits.
    EXPECT_EQ(damage % shot, 0);
    EXPECT_GE(damage / shot, 5);
    EXPECT_EQ(CountObjects(), objects);

    // The end of the battle calls the craft home. It goes inactive on landing, and its depth is
    // left out when its place is compared with the hangar's.
    battle->EndBattle(false, true);
    ASSERT_TRUE(StepUntil([&] { return !craft.object->Active(); }, 10));
    EXPECT_LT(glm::distance(Vec2(craft.object->Position()), Vec2(craft.myShip->m_hangar_pos->Position())), 1);
    EXPECT_FALSE(craft.IsLost());
}

// Players have no fliers.
INSTANTIATE_TEST_SUITE_P(Craft, OneCraft,
                         testing::Values(std::tuple(1, false), std::tuple(2, false), std::tuple(3, false),
                                         std::tuple(1, true), std::tuple(2, true), std::tuple(3, true),
                                         std::tuple(4, true)));

TEST_F(QuietBattle, ASwordfishBurnsWhatLiesAheadOfIt) {
    BeginQuietly({.craft = {0, 0, 1}});
    const InterceptorController& craft = Launch(*MyShip().listInterceptor[0]);
    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
    // The craft's own x axis in world space is the way its nose points. A positive dot product
    // puts a burnt part in the half plane in front of it.
    const Vec2 place(craft.object->Position()), ahead = Vec2(craft.object->ToWorld({1, 0, 0})) - place;
    for (const PartsController& part : EnemyShip().AllParts()) {
        if (part.hp < kSturdyHp) EXPECT_GT(glm::dot(Vec2(part.hitPos) - place, ahead), 0);
    }
}

TEST_F(QuietBattle, ADroneFightsIsLaunchedAgainAndEndsWithoutAHangar) {
    BeginQuietly({.mine = {{ATK_tron}}});
    TronController& tron = *Mine(ATK_tron).object->Get<TronController>();
    TronICController& drone = *tron.listDron[0];
    tron.SetTimerMax();
    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
    // The drone's hit is credited to the tron that launched it. Stepping stops at the first
    // damage, so exactly one missile has counted.
    EXPECT_EQ(tron.totalDamage, drone.GetLUTMissile()->atk_dmg);

    // A hit for the drone's whole health brings it down and takes the tron's count back to 0.
    // Filling the timer again then sends out the same drone, with its health restored.
    EXPECT_TRUE(drone.Damaged(*drone.lastFireMissile, drone.GetHP(), 1, 0, false));
    EXPECT_EQ(tron.itctCount, 0);
    tron.SetTimerMax();
    ASSERT_TRUE(StepUntil([&] { return drone.GetTargetAble(); }, 2));
    EXPECT_EQ(drone.hp, drone.GetHP());

    battle->EndBattle(false, true);
    EXPECT_TRUE(StepUntil([&] { return !drone.object->Active(); }, 1));
}

TEST_F(QuietBattle, ACraftTakesABeamOnceASecondHealsToFullAndSurvivesAfterTheFight) {
    BeginQuietly({.craft = {1}});
    InterceptorController& craft = Launch(*MyShip().listInterceptor[0]);
    Missile& beam = *MissilePoolManager::instance()->GetListMissile(Missile_ic_natter)[0];
    for (int contact = 0; contact < 3; ++contact) {  // after 0, 0.6 and 1.2 seconds
        craft.DamagedSec(beam, 5, 77, 1, false);
        Steps(30);
    }
    // RecoveryHP returns what it gave back, not the 30 offered. The contacts at 0 and 1.2 seconds
    // cost 5 each and the one at 0.6 cost nothing, so 10 was missing.
    EXPECT_EQ(craft.RecoveryHP(30), 10);
    EXPECT_EQ(craft.RecoveryHP(30), 0);

    battle->EndBattle(false, true);
    craft.Damaged(beam, craft.GetHP(), 1, 0, false);
    EXPECT_TRUE(craft.GetTargetAble());
}

TEST_F(QuietBattle, AMiniLaserStopsWhenItHasBurntItsCraft) {
    BeginQuietly({.enemy = {{ATK_mini_laser}}, .craft = {0, 1}});
    InterceptorController& craft = Launch(*MyShip().listInterceptor[0]);
    // Health for three hits, so that the craft outlives the first one and falls while the beam is
    // burning.
    craft.hp = 3 * Theirs(ATK_mini_laser).GetLUTMissile()->atk_dmg;
    const Ref<Missile> beam = FireOnce(Theirs(ATK_mini_laser));
    ASSERT_TRUE(beam);
    ASSERT_TRUE(StepUntil([&] { return craft.IsLost(); }, 2));
    EXPECT_EQ(craft.hp, 0);
    EXPECT_TRUE(StepUntil([&] { return !beam->object->Active(); }, 0.5f));
}

TEST_F(BattleTest, AColonysGuardsChaseTheAttackersWhoseLastLossEndsTheBattle) {
    Begin({.mine = {{ATK_cannon}},
           .enemy = {{FirstColony}, {ATK_vulcan}},
           .craft = {0, 1},
           .enemyCraft = {2, 2, 2},
           .colony = true});
    // With the parts' weapons silent, only the six guards can shoot the attacker down, and the
    // vulcan's raised health keeps it from winning first.
    HoldFire();
    Theirs(ATK_vulcan).hp = 1'000'000;
    InterceptorController& attacker = *MyShip().listInterceptor[0];
    attacker.object->SetActive(true);
    attacker.GoInterceptor();
    ASSERT_TRUE(StepUntil([&] { return attacker.IsLost(); }, 120));
    EXPECT_GT(battle->eGameState, EGameState::EGame_Battle);
    EXPECT_FALSE(battle->bWin);
}

// They fire only while they hover, and the guards fly about.
TEST_F(BattleTest, MarcelinesTakeAColonyWithGuards) {
    // Nobody holds fire here, so nine attackers of kind 2 face the vulcans as well as two guards
    // of kind 1.
    Begin({.mine = {{ATK_cannon}},
           .enemy = {{FirstColony}, {ATK_vulcan}, {ATK_vulcan}},
           .craft = {0, 9},
           .enemyCraft = {2},
           .level = 8,
           .colony = true});
    for (const Ref<InterceptorController>& attacker : MyShip().listInterceptor) {
        attacker->object->SetActive(true);
        attacker->GoInterceptor();
    }
    ASSERT_TRUE(StepUntil([&] { return battle->eGameState > EGameState::EGame_Battle; }, 60));
    EXPECT_TRUE(battle->bWin);
}

}  // namespace
