/*
 * Plays short battles between hand-picked parts and checks what a weapon or healer aims at,
 * strikes or repairs, and how a volley copes with an interruption. Begin lists the parts of both
 * sides, Mine and Theirs fetch them by kind, and the battle moves on only through Steps and
 * StepUntil. The waits that set the scene sit in ASSERT_TRUE, so that a test ends there if the
 * moment never comes.
 */
#include "tests/support/Battle.h"
#include "weapons/Shooter.h"

namespace {

using PartsFireTest = BattleTest;

TEST_F(PartsFireTest, AVirusHoldsAVolleyAndItGoesOnAfterwards) {
    Begin({{ATK_large_vulcan}}, {{ATK_cannon, {{eVirus_grenade, 1000, 20}}}});
    HoldFire();
    PartsController& gun = Mine(ATK_large_vulcan);
    gun.SetTimerMax();
    // Catches the volley halfway, so that a hold can be told from a volley that has not begun or
    // is already over.
    ASSERT_TRUE(StepUntil([&] { return gun.missileIdx == 3; }));
    const Ref<Missile> shell =
        Theirs(ATK_cannon).arrShooter[0]->ShotBullet(EAttackAbleType::OnlyParts, gun, gun.thisShip);
    shell->EndFlight();
    gun.Damaged(*shell, 1, 1, 0, false);
    Steps(40);
    EXPECT_EQ(gun.missileIdx, 3);
    EXPECT_TRUE(StepUntil([&] { return !gun.bFire; }));
    // The count ran on from 3 to the last shooter, so the volley was finished after the virus, not
    // dropped.
    EXPECT_EQ(gun.missileIdx, gun.arrShooter.Count());
}

TEST_F(PartsFireTest, AccordPartsShareOneTargetUntilItFalls) {
    Begin({{ATK_accord}, {ATK_accord}}, {{PD_food}, {PD_iron}, {ATK_vulcan}});
    const Shared<ShipData> ship = Mine(ATK_accord).thisShip;
    const auto aimTogether = [&] {
        return ship->targetAccord && ship->targetAccord->AbleTargeted() &&
               std::ranges::all_of(ship->listAccordparts,
                                   [&](const auto& part) { return part->arrTargetParts[0] == ship->targetAccord; });
    };
    ASSERT_TRUE(StepUntil(aimTogether));
    // Kept apart, since the loss of this part is checked after the ship has moved on to another
    // target.
    const Ref<PartsController> first = ship->targetAccord;
    EXPECT_TRUE(StepUntil([&] { return ship->targetAccord != first; }));
    EXPECT_TRUE(first->IsDestroyed());
}

TEST_F(PartsFireTest, TheHeadsOfTheCerberusTakeThreePartsFromTopToBottom) {
    Begin({{ATK_cerberus}}, {{PD_food}, {PD_iron}, {ATK_vulcan}});
    const PartsController& gun = Mine(ATK_cerberus);
    ASSERT_TRUE(StepUntil([&] { return gun.bFire; }));
    const auto height = [&](size_t head) { return gun.arrTargetParts[head]->object->Position().y; };
    EXPECT_GT(height(0), height(1));
    EXPECT_GE(height(1), height(2));
}

TEST_F(PartsFireTest, AHealerRepairsWhatItTouchesAndNothingElse) {
    Begin({{ATK_cannon}, {DEF_nightingale}, {PD_food}, {PD_iron}}, {{ATK_vulcan}});
    HoldFire();
    for (const int kind : {PD_food, PD_iron}) Mine(kind).hp = 1;
    const PartsController& healer = Mine(DEF_nightingale);
    ASSERT_TRUE(StepUntil([&] { return healer.totalRecovery > 0; }));
    // Adding 99 rounds the percentage up: 250 hp at 5 percent gives (1250 + 99) / 100 = 13, not
    // 12.
    EXPECT_EQ(Mine(PD_food).hp, 1 + (healer.GetHP() * healer.generalLutParts->missile_level + 99) / 100);
    EXPECT_EQ(Mine(PD_iron).hp, 1);
}

TEST_F(PartsFireTest, LightningStrikesNoPartTwice) {
    Begin({{ATK_electronic}}, {{ATK_laser}, {ATK_cannon}, {IC_hangar}});  // each outlives one strike
    const PartsController& coil = Mine(ATK_electronic);
    ASSERT_TRUE(StepUntil([&] { return coil.totalDamage > 0; }));
    Steps(40);
    // The first part is the yardstick: a second strike on only some of the parts would make the
    // sums differ.
    const int once = coil.otherShip->listParts[0]->totalDamaged;
    for (const Ref<PartsController>& part : coil.otherShip->listParts) EXPECT_EQ(part->totalDamaged, once);
}

}  // namespace
