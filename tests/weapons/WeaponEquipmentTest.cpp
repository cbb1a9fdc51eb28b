// Equipment that changes what a weapon or a lab does.
#include "tests/weapons/WeaponBattle.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/skills/SkillManager.h"

namespace {

using WeaponEquipment = QuietBattle;

TEST_F(WeaponEquipment, ARailgunSlugBouncesOverTheShipForItsTime) {
    // The equipment's value is in tenths of a second, so 20 stands for 2 seconds.
    constexpr int kTenthsOfSeconds = 20;
    BeginQuietly(
        {.mine = {{ATK_railgun, {{eNo_mercy, kTenthsOfSeconds}}}}, .enemy = {{PD_food}, {PD_iron}, {PD_food}}});
    const Ref<Missile> slug = FireOnce(Mine(ATK_railgun));
    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
    // Counted from the first hit, the slug must still fly after 1.8 seconds and be gone at most
    // 1.5 later, which brackets its 2 seconds.
    EXPECT_FALSE(StepUntil([&] { return !slug->object->Active(); }, 1.8f));
    EXPECT_TRUE(StepUntil([&] { return !slug->object->Active(); }, 1.5f));
    // One slug has to harm at least three of the parts, which it can do only by going on after its
    // first hit.
    EXPECT_GE(std::ranges::count_if(EnemyShip().listParts, [](const auto& part) { return part->hp < kSturdyHp; }), 3);
    EXPECT_EQ(DamageTakenBy(MyShip()), 0);
}

TEST_F(WeaponEquipment, ALaserAgainstShieldsHasAnotherColourWhileTheyHold) {
    BeginQuietly({.mine = {{ATK_laser, {{eSun_power, 500}}}}, .enemy = {{DEF_all}}});
    // Sets the shield by hand and fires one beam; a few steps let its line be drawn before the
    // picture is read. The beam must be gone before returning, or the next FireOnce could pick it
    // up as its own.
    const auto pictureOfNextBeam = [](int shield) {
        EnemyShip().totalAllTypeSp = shield;
        const Ref<Missile> beam = FireOnce(Mine(ATK_laser));
        Steps(5);
        const Sprite* picture = beam->object->GetAllInChildren<LaserLineEffect>().at(0)->lineRenderer->sprite;
        EXPECT_TRUE(StepUntil([&] { return !beam->object->Active(); }));
        return picture;
    };
    const Sprite* usual = pictureOfNextBeam(0);
    EXPECT_NE(pictureOfNextBeam(kSturdyHp), usual);
    // Beams are reused, so the third shot checks that the colour of the second does not stick.
    EXPECT_EQ(pictureOfNextBeam(0), usual);
}

TEST_F(WeaponEquipment, AVulcanWithBadTouchStrikesPartsToo) {
    // The enemy has no craft, the only thing a vulcan's row lets it fire at, so any damage here is
    // due to the equipment.
    BeginQuietly({.mine = {{ATK_vulcan, {{eBad_touch}}}}, .enemy = {{PD_food}}});
    FireOnce(Mine(ATK_vulcan));
    EXPECT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
}

TEST_F(WeaponEquipment, AVulcanWithBadTouchGainsAsMuchFromTheWideRaider) {
    BeginQuietly({.mine = {{ATK_vulcan, {{eBad_touch}}}}, .enemy = {{PD_food}}});
    FireOnce(Mine(ATK_vulcan));
    // The first round must be out of the air, since FireOnce returns whichever round it finds in
    // flight. The flag is then set directly, without a skill on board, and doubles the damage.
    ASSERT_TRUE(StepUntil([] { return InFlight(Missile_parts_vulcan).empty(); }));
    SkillManager::instance()->bIngWideRaiderSkill = true;
    const Ref<Missile> round = FireOnce(Mine(ATK_vulcan));
    EXPECT_EQ(round->CalDamage(100), 200);
}

TEST_F(WeaponEquipment, APowerShellReachesTheNextPart) {
    BeginQuietly({.mine = {{ATK_cannon, {{ePanda_tank, 1000}}}}, .enemy = {{PD_food}, {PD_iron}}});
    const Ref<Missile> shell = FireOnce(Mine(ATK_cannon));
    PartsController& target = Theirs(PD_food);
    // Placed by hand so that the distance is known: the shell bursts at the centre of its target,
    // and only a widened blast gets as far as the iron part.
    shell->PlaceAt(Vec2(target.bounds.centre));  // two cells from the next part
    shell->Bomb(target);
    EXPECT_LT(Theirs(PD_iron).hp, kSturdyHp);
}

// The parameter puts the lab on the enemy's ship when true and on the player's when false.
class FallenLab : public QuietBattle, public testing::WithParamInterface<bool> {};

TEST_P(FallenLab, LetsOutCraftThatFightWithoutAHangar) {
    const bool ofEnemy = GetParam();
    const std::vector<Piece> lab = {{IC_stydy_natter, {{eNatters_lab, 30}}}}, target = {{PD_food}};
    BeginQuietly({.mine = ofEnemy ? target : lab, .enemy = ofEnemy ? lab : target});
    PartsController& part = ofEnemy ? Theirs(IC_stydy_natter) : Mine(IC_stydy_natter);
    const auto flying = [&] {
        return std::ranges::count_if(part.thisShip->listInterceptor,
                                     [](const auto& craft) { return craft->object->Active(); });
    };
    // For 2 seconds the standing lab must let nothing out; its craft come only with its fall.
    Steps(100);
    EXPECT_EQ(flying(), 0);
    // Damaged needs a missile as the source of the hit, so the other side's cannon supplies one.
    // Twice kSturdyHp is more than the part has left, whatever that shell does by itself.
    const Ref<Missile> shell = FireOnce(ofEnemy ? Mine(ATK_cannon) : Theirs(ATK_cannon));
    part.Damaged(*shell, 2 * kSturdyHp, 1, 0, true);
    Steps(2);
    EXPECT_EQ(flying(), 3);
    // Neither plan has craft of its own, so the three must come from the lab and go on to do
    // damage without a hangar to return to.
    EXPECT_TRUE(StepUntil([&] { return DamageTakenBy(*part.otherShip) > 0; }));
}

INSTANTIATE_TEST_SUITE_P(Weapons, FallenLab, testing::Bool());

}  // namespace
