/*
 * Fires weapons that send out missiles and follows each missile from the pool to its target and
 * back. The parameterised test lets both ships fight until each has done damage, then silences
 * them and waits for the pool to come to rest. Several later tests hold fire first and send single
 * shots through arrShooter, so that they can change a missile's target or row in flight. Copies in
 * the pool are reused, so a shot is over when its object goes inactive. The energy ball's choice
 * of a point is checked without a battle.
 */
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"
#include "tests/support/Battle.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/Shooter.h"
#include "weapons/shots/EnergyBallMissile.h"

namespace {

// One weapon per row: part is mounted on both ships, missile selects the pool that has to come to
// rest, and name labels the test.
struct ShotCase {
    const char* name;
    int part, missile;
    bool atCraft;  // its row lets it fire only at craft
    int mostHits;  // of one volley, whose blasts may reach several parts
};
const ShotCase kShotCases[] = {
    {"Vulcan", ATK_vulcan, Missile_parts_vulcan, true, 4},
    {"MiniCannon", ATK_mini_cannon, Missile_parts_mini_cannon, true, 8},
    {"LargeVulcan", ATK_large_vulcan, Missile_parts_large_vulcan, false, 8},
    {"Cannon", ATK_cannon, Missile_parts_cannon, false, 3},
    {"Rocket", ATK_guidemissile, Missile_parts_guidemissile, false, 4},
    {"Cerberus", ATK_cerberus, Missile_parts_cerberus, false, 3},
    {"Accord", ATK_accord, Missile_parts_accord, false, 1},
    {"Tron", ATK_tron, Missile_ic_tron, false, 1},
    {"EnergyBall", ATK_energyball, Missile_parts_energyball, false, 45},
};

class ShotsTest : public BattleTest, public testing::WithParamInterface<ShotCase> {};

// Both ships carry the weapon, so that each copy of the pool flies for either side.
TEST_P(ShotsTest, StrikesForBothSidesWithItsRowsDamageAndReturnsToThePool) {
    const ShotCase& shot = GetParam();
    Begin({{shot.part}, {PD_food}}, {{shot.part}, {PD_food}});
    const int objects = CountObjects();
    PartsController* const guns[] = {&Mine(shot.part), &Theirs(shot.part)};
    // Neither plan has craft, so a weapon limited to them would never fire. Its target setting is
    // switched to parts before the first step.
    for (PartsController* gun : guns)
        if (shot.atCraft) gun->generalLutParts->atk_target = static_cast<int>(EAttackAbleType::OnlyParts);
    ASSERT_TRUE(StepUntil([&] { return guns[0]->totalDamage > 0 && guns[1]->totalDamage > 0; }));
    // Damage that is no multiple of the row's value would mean a hit that counted only in part.
    for (const PartsController* gun : guns) EXPECT_EQ(gun->totalDamage % gun->lutMissile->atk_dmg, 0);
    EXPECT_EQ(CountObjects(), objects);

    // No new shots from here on, so the pool can come to rest and the totals are final when they
    // are compared.
    HoldFire();
    const List<Ref<Missile>> pool = MissilePoolManager::instance()->GetListMissile(shot.missile);
    EXPECT_TRUE(
        StepUntil([&] { return std::ranges::none_of(pool, [](const auto& copy) { return copy->object->Active(); }); }));
    // The bound is volleys times hits times damage: a cannon that fired twice may have done at
    // most 2 * 3 = 6 times its atk_dmg. A count of 0 is taken as one volley.
    for (const PartsController* gun : guns)
        EXPECT_LE(gun->totalDamage, std::max(gun->missileCount, 1) * shot.mostHits * gun->lutMissile->atk_dmg);
}

// The name becomes part of the test's name, so it must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Weapons, ShotsTest, testing::ValuesIn(kShotCases),
                         [](const auto& each) { return each.param.name; });

using MissileTest = BattleTest;

TEST_F(MissileTest, ThePoolPassesOverBusyBeamsAndGivesUpAfterOneLap) {
    Begin({{ATK_wide_laser}, {ATK_cannon}}, {{ATK_vulcan}});
    MissilePoolManager& pool = *MissilePoolManager::instance();
    // The pool holds two of these beams. Once both are given out, the third call returns nothing
    // rather than a beam in use.
    EXPECT_TRUE(pool.GetMissile(Missile_parts_wide_laser, 5));
    EXPECT_TRUE(pool.GetMissile(Missile_parts_wide_laser, 5));
    EXPECT_FALSE(pool.GetMissile(Missile_parts_wide_laser, 5));
    const List<Ref<Missile>> shells = pool.GetListMissile(Missile_parts_cannon);
    // Shells are given out in turn, even one that was handed out just before: index 1, then 0,
    // then 1 again.
    for (const size_t next : {1u, 0u, 1u}) EXPECT_EQ(pool.GetMissile(Missile_parts_cannon, 5), shells[next]);
}

TEST_F(MissileTest, WithoutAPoolThereIsNoShotAndTheWeaponGoesOn) {
    Begin({{ATK_cannon}}, {{ATK_vulcan}});
    MissilePoolManager::instance()->RemoveAllMissile();
    // The count goes on rising although no shot gets a missile, so a weapon must cope with an
    // empty answer from the pool.
    EXPECT_TRUE(StepUntil([&] { return Mine(ATK_cannon).missileCount >= 2; }));
    EXPECT_EQ(Mine(ATK_cannon).totalDamage, 0);
}

TEST_F(MissileTest, AShotWhoseTargetIsGoneEnds) {
    Begin({{ATK_vulcan}}, {{ATK_vulcan}});
    HoldFire();
    PartsController& gun = Mine(ATK_vulcan);
    const Ref<Missile> bullet = gun.arrShooter[0]->ShotBullet(EAttackAbleType::All, Theirs(ATK_vulcan), gun.otherShip);
    bullet->targetParts = nullptr;
    // Without a target the bullet has only its aim point to end at, here 3 to the right of where
    // it is.
    bullet->v2ToPos = bullet->v2MissilePos + Vec2(3, 0);
    EXPECT_TRUE(StepUntil([&] { return !bullet->object->Active(); }));
}

TEST_F(MissileTest, ARocketWithoutATargetBurstsWhicheverHitTestItUses) {
    Begin({{ATK_guidemissile}}, {{ATK_vulcan}});
    HoldFire();
    PartsController& gun = Mine(ATK_guidemissile);
    // The row's targeting_type selects the hit test, and neither choice may depend on a target
    // being there.
    for (const int targeting : {1, kStrikesAtAimPoint}) {
        const Ref<Missile> rocket =
            gun.arrShooter[0]->ShotBullet(EAttackAbleType::All, Theirs(ATK_vulcan), gun.otherShip);
        rocket->lut->targeting_type = targeting;
        rocket->targetParts = nullptr;
        EXPECT_TRUE(StepUntil([&] { return !rocket->object->Active(); })) << targeting;
    }
}

TEST_F(MissileTest, AnEnergyBallHumsEveryHalfSecondOfTheBattlesTime) {
    Begin({{ATK_energyball}}, {{ATK_vulcan}});
    HoldFire();
    const auto hums = [] {
        int count = 0;
        // The count covers the hums of earlier balls too, which is why expected grows by 4 with
        // each speed instead of starting anew.
        for (int i = 0; i < Audio::kEffectCount; ++i) count += Audio::Effect(i).Clip() == Audio::Clip("Energy_Backing");
        return count;
    };
    int expected = 0;
    for (const float speed : {1.0f, 0.7f, 2.0f}) {
        battle->SetGameSpeed(speed);
        PartsController& gun = Mine(ATK_energyball);
        const Ref<Missile> ball =
            gun.arrShooter[0]->ShotBullet(EAttackAbleType::All, Theirs(ATK_vulcan), gun.otherShip);
        // 2.2 seconds of battle time hold the hums at 0.5, 1, 1.5 and 2, with 0.2 to spare against
        // rounding. At speed 2 that is 1.1 seconds of steps.
        Steps(static_cast<int>(std::lround(2.2f / speed / FixedStep::kLength)));
        EXPECT_EQ(hums(), expected += 4) << speed;
        // While the clock stands still, steps go on but must bring no hum.
        Clock::SetScale(0);
        Steps(50);
        EXPECT_EQ(hums(), expected) << speed;
        Clock::SetScale(1);
        // Ended by hand, or this ball would hum on during the next speed's count.
        ball->object->SetActive(false);
    }
}

TEST_F(MissileTest, APowerShellBurstsLargerAndEquipmentAddsToItsDamage) {
    Begin({{ATK_cannon, {{ePanda_tank, 1000}, {eExplosive_ammo, 250}}}}, {{ATK_vulcan}});
    const PartsController& gun = Mine(ATK_cannon);
    ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(gun.lastFireMissile); }));
    EXPECT_EQ(gun.lastFireMissile->BlastSize(), gun.lutMissile->range + 2);
    // The 250 counts as thousandths: 10 * 1.25 = 12.5, which is cut to 12.
    EXPECT_EQ(gun.lastFireMissile->CalDamage(10), 12);
}

TEST(EnergyBall, BurnsAPartWhereBothOverlap) {
    const Box part{{0, 0, 0}, {4, 4, 1}};
    // The part reaches from -2 to 2 both ways and the ball's radius is 2. At 3.8 they share only
    // the strip from 1.8 to 2, and at (3, 3) only a corner. The point is drawn at random, hence 50
    // draws for each centre.
    for (const Vec2 centre : {Vec2(0, 0), Vec2(3, 3), Vec2(-3, 3), Vec2(3, -3), Vec2(3.8f, 0), Vec2(-3.8f, 0)})
        for (int draw = 0; draw < 50; ++draw) {
            const Vec2 point = EnergyBallMissile::GetEnergyBallBombPosition(centre, part, 2);
            EXPECT_TRUE(Missile::ContainBndAndPos(part, point)) << centre.x << " " << centre.y;
        }
}

}  // namespace
