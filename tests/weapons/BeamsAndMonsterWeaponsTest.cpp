/*
 * Fires beams and monster weapons one at a time in a quiet battle and checks hits, duration, sound
 * and return to the pool. FireOnce gives the missile of a single attack, StepUntil runs the battle
 * until a condition holds or time is up, and DamageTakenBy sums up what a ship has lost. Expected
 * damage is taken from the weapon's own row, so a change of balance doesn't break the tests. Some
 * missiles are taken from the pool and aimed by hand, for targets that the tables don't give them.
 */
#include "core/animation/SpriteSheetAnimation.h"
#include "engine/media/Audio.h"
#include "tests/weapons/WeaponBattle.h"
#include "weapons/beams/LaserLineEffect.h"

namespace {

// A weapon and the limits for its hits. They are equal where the number is fixed, as with the
// three of the chain lightning, and apart where it depends on how the beam meets its target.
struct AttackCase {
    const char* name;
    int part;
    int fewestHits, mostHits;  // of one attack
};
constexpr AttackCase kAttacks[] = {{"Laser", ATK_laser, 18, 36},
                                   {"Railgun", ATK_railgun, 2, 20},
                                   {"ChainLightning", ATK_electronic, 3, 3},
                                   {"WideLaser", ATK_wide_laser, 3, 30},
                                   {"Spielban", ATK_spielban, 1, 4},
                                   {"Parasite", MON_parasitic, 6, 6},
                                   {"LargeParasite", MON_large_parasitic, 4, 12},
                                   {"Tentacle", MON_tentacle, 4, 4},
                                   {"Eye", MON_eyeflash, 1, 1},
                                   {"GreatEye", MON_large_eyeflash, 3, 13},
                                   {"Spit", MON_spit, 1, 1},
                                   {"Needle", MON_needle, 1, 3}};

// Each attack is run twice, once from either ship, as the two sides shoot in opposite directions.
class OneAttack : public QuietBattle, public testing::WithParamInterface<std::tuple<AttackCase, bool>> {};

TEST_P(OneAttack, DealsItsRowsDamageAndReturnsToThePool) {
    const auto& [attack, byEnemy] = GetParam();
    const std::vector<Piece> armed = {{attack.part}}, target = {{PD_food}};
    BeginQuietly({.mine = byEnemy ? target : armed, .enemy = byEnemy ? armed : target});
    PartsController& weapon = byEnemy ? Theirs(attack.part) : Mine(attack.part);
    const LUTMissile& row = *weapon.GetLUTMissile();
    // Counted before the shot. The same number afterwards means that the attack has left no object
    // behind and destroyed none that belongs to the pool.
    const int objects = CountObjects();

    ASSERT_TRUE(FireOnce(weapon));
    EXPECT_TRUE(StepUntil([&] { return InFlight(row.kind_missile).empty(); }, 25));
    const int damage = DamageTakenBy(*weapon.otherShip);
    // Each hit must deal the row's full damage, so the sum divides evenly, and the quotient is the
    // number of hits. A laser may deal 18 to 36 times its atk_dmg.
    EXPECT_EQ(damage % row.atk_dmg, 0);
    EXPECT_GE(damage / row.atk_dmg, attack.fewestHits);
    EXPECT_LE(damage / row.atk_dmg, attack.mostHits);
    EXPECT_EQ(DamageTakenBy(*weapon.thisShip), 0);
    EXPECT_EQ(CountObjects(), objects);
}

INSTANTIATE_TEST_SUITE_P(Weapons, OneAttack, testing::Combine(testing::ValuesIn(kAttacks), testing::Bool()),
                         [](const auto& info) {
                             // Gives "Laser" and "LaserOfEnemy", so the two runs of a weapon have
                             // different names.
                             return Concat(std::get<0>(info.param).name, std::get<1>(info.param) ? "OfEnemy" : "");
                         });

TEST_F(QuietBattle, TheSpielbansColumnIsAsHighAsItBurns) {
    BeginQuietly({.mine = {{ATK_spielban}}});
    const Ref<Missile> shot = FireOnce(Mine(ATK_spielban));
    const auto halves = shot->object->GetAllInChildren<SpriteSheetAnimation>(Hidden::Include);
    ASSERT_EQ(halves.size(), 2u);
    for (const Ref<SpriteSheetAnimation>& half : halves)
        EXPECT_NEAR(half->mask->sprite->size.y / Sprite::kPixelsPerUnit * half->object->LocalScale().y,
                    static_cast<float>(shot->lut->range), 0.01f);
}

TEST_F(QuietBattle, AVirusNarrowsALaserAndHoldsItsDamageAndItsTime) {
    BeginQuietly({.mine = {{ATK_laser}}});
    const Ref<Missile> beam = FireOnce(Mine(ATK_laser));
    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
    // Set only after the first hit, when the beam is known to be burning on its target.
    Mine(ATK_laser).fVirusStopTime = 5;
    const int before = DamageTakenBy(EnemyShip());
    // At 50 steps a second this is 4 of the virus's 5 seconds. The beam stays lit at a fifth of
    // its width but does no damage.
    Steps(200);
    EXPECT_FLOAT_EQ(beam->laserLineEffect[0]->laserScaleVirus, 0.2f);
    EXPECT_TRUE(beam->laserLineEffect[0]->blaser);
    EXPECT_EQ(DamageTakenBy(EnemyShip()), before);

    Mine(ATK_laser).fVirusStopTime = 0;
    // Once the virus is gone the beam goes on with the time it had left. It must still do damage
    // before it ends.
    EXPECT_TRUE(StepUntil([&] { return !beam->object->Active(); }, 4));
    EXPECT_GT(DamageTakenBy(EnemyShip()), before);
}

struct BeamCase {
    int part;
    const char* sound;
};
constexpr BeamCase kBeams[] = {
    {ATK_laser, "Laser_Lauch"}, {ATK_wide_laser, "Wide_Laser_Lauch"}, {ATK_crescendo, "Crescendo_Launch"}};

class BeamSound : public QuietBattle, public testing::WithParamInterface<BeamCase> {
protected:
    // Looks through all the channels for effects, as a clip may play on any of them. A channel
    // that holds the clip but has stopped doesn't count.
    static bool Sounds(const char* clip) {
        for (int i = 0; i < Audio::kEffectCount; ++i)
            if (Audio::Effect(i).Playing() && Audio::Effect(i).Clip() == Audio::Clip(clip)) return true;
        return false;
    }
};

TEST_P(BeamSound, LastsAsLongAsTheBeamBurns) {
    const auto& [part, sound] = GetParam();
    BeginQuietly({.mine = {{part}}});
    const Ref<Missile> shot = FireOnce(Mine(part));
    const Ref<LaserLineEffect> beam = shot->laserLineEffect[0];
    // True as soon as the sound and the beam disagree, whether the sound ends early or goes on too
    // long. It is tested at every step, so it must stay false for the whole time.
    const auto differs = [&] { return Sounds(sound) != beam->blaser; };
    ASSERT_TRUE(beam->blaser);
    EXPECT_FALSE(StepUntil(differs, 40));

    // The Crescendo's burns until the end of the battle.
    if (!beam->blaser) ASSERT_TRUE(FireOnce(Mine(part)));
    EXPECT_TRUE(Sounds(sound));
    // The loss of the weapon has to silence the beam at once, with no step in between.
    Mine(part).SetDestroyState();
    EXPECT_FALSE(Sounds(sound));
}

INSTANTIATE_TEST_SUITE_P(Weapons, BeamSound, testing::ValuesIn(kBeams),
                         [](const auto& info) { return std::string(info.param.sound); });

TEST_F(QuietBattle, APartThatFallsToItsAcidEndsNoBeamOnAnother) {
    BeginQuietly({.mine = {{ATK_laser}}, .enemy = {{PD_food}}});
    const Ref<Missile> beam = FireOnce(Mine(ATK_laser));
    // The beam is aimed at the cannon, while the acid that finishes the other part is credited to
    // this same beam. Only the loss of its own target may end it.
    beam->targetParts = &Theirs(ATK_cannon);
    Theirs(PD_food).hp = 1;
    Theirs(PD_food).DamageAcidbomb(5, beam);
    EXPECT_TRUE(Theirs(PD_food).IsDestroyed());
    EXPECT_TRUE(beam->laserLineEffect[0]->blaser);
}

TEST_F(QuietBattle, TheCrescendoGrowsEverySecondMovesOnFromAWreckAndEndsWithTheFight) {
    BeginQuietly({.mine = {{ATK_crescendo}}, .enemy = {{ATK_laser}}});
    const LUTMissile& row = *Mine(ATK_crescendo).GetLUTMissile();
    // The damage climbs from min_dmg to atk_dmg over time_md seconds, in whole points: a gap of
    // 100 over 30 seconds would give 3 a second.
    const int growth = FloorToInt(static_cast<float>(row.atk_dmg - row.min_dmg) / row.time_md);
    const Ref<Missile> beam = FireOnce(Mine(ATK_crescendo));
    // Steps until the damage taken goes up and returns the difference, which is the strength of
    // one hit. It returns 0 if no hit comes in time.
    const auto nextHit = [] {
        const int before = DamageTakenBy(EnemyShip());
        StepUntil([before] { return DamageTakenBy(EnemyShip()) > before; });
        return DamageTakenBy(EnemyShip()) - before;
    };
    // 510 steps are 10.2 seconds, just past the tenth growth, so the next hit has grown ten times.
    Steps(510);
    EXPECT_EQ(nextHit(), row.min_dmg + 10 * growth);
    // Another 40 seconds bring it to the full damage. It must then equal atk_dmg exactly, although
    // the growth was rounded down.
    Steps(40 * 50);
    EXPECT_EQ(nextHit(), row.atk_dmg);

    const Ref<PartsController> first = beam->targetParts;
    // With one hit point left, the next hit destroys the target. The same beam must then have
    // another part as its target and not end with the first.
    first->hp = 1;
    ASSERT_TRUE(StepUntil([&] { return first->IsDestroyed(); }));
    EXPECT_TRUE(beam->targetParts && beam->targetParts != first);
    battle->EndBattle(false, true);
    EXPECT_TRUE(StepUntil([&] { return !beam->object->Active(); }, 2));
}

TEST_F(QuietBattle, ATentacleHoldsACraftForFourHitsAndLetsItGo) {
    BeginQuietly({.enemy = {{MON_tentacle}}, .craft = {0, 1}});
    InterceptorController& craft = Launch(*MyShip().listInterceptor[0]);
    // Enough to live through the four hits, or the craft would be gone before it could be let go.
    craft.hp = kSturdyHp;
    // Waits until the craft has done damage, so that it is out and fighting before the tentacle is
    // sent.
    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }));
    const Ref<Missile> tentacle = MissilePoolManager::instance()->GetMissile(Missile_monster_tentacle, 1);
    PartsController& root = Theirs(MON_tentacle);
    tentacle->SettingMissile(root.GetLUTMissile(), EAttackAbleType::All, root.otherShip, root.object, Ref(&craft), 1);

    ASSERT_TRUE(StepUntil([&] { return craft.eCondition == EObjectCondition::eTentacle; }, 5));
    const float caught = Clock::Now();
    ASSERT_TRUE(StepUntil([&] { return craft.eCondition == EObjectCondition::eNormal; }, 5));
    // The hold lasts 3.5 seconds from the catch to the release. The tolerance covers the steps at
    // both ends.
    EXPECT_NEAR(Clock::Now() - caught, 3.5f, 0.1f);
    EXPECT_EQ(kSturdyHp - craft.hp, 4 * root.GetLUTMissile()->atk_dmg);
    EXPECT_TRUE(StepUntil([&] { return !tentacle->object->Active(); }, 2));
}

// No table sends these after craft, but equipment and skills may.
TEST_F(QuietBattle, ANeedleEndsInACraftAndACrescendoGoesOnToAPart) {
    BeginQuietly({.enemy = {{MON_needle}, {ATK_crescendo}}, .craft = {1}});
    InterceptorController& craft = *MyShip().listInterceptor[0];
    craft.object->SetActive(true);  // It stays in its hangar.
    craft.hp = kSturdyHp;
    // Takes the missile that belongs to the part's row but gives it the craft as target instead of
    // a part. The sender is noted before the missile is set going.
    const auto fireAtCraft = [&](PartsController& part) {
        const Ref<Missile> shot = MissilePoolManager::instance()->GetMissile(part.GetLUTMissile()->kind_missile, 1);
        shot->fromParts = &part;
        shot->SettingMissile(part.GetLUTMissile(), EAttackAbleType::All, part.otherShip, part.object, Ref(&craft), 1);
        return shot;
    };
    const Ref<Missile> needle = fireAtCraft(Theirs(MON_needle));
    // The needle must be gone as soon as the craft is hit, so its state is checked right at that
    // step.
    ASSERT_TRUE(StepUntil([&] { return craft.hp < kSturdyHp; }, 5));
    EXPECT_FALSE(needle->object->Active());

    // The craft is the target here as well, but the damage is looked for on the ship, since the
    // beam has to go on to one of its parts.
    fireAtCraft(Theirs(ATK_crescendo));
    EXPECT_TRUE(StepUntil([] { return DamageTakenBy(MyShip()) > 0; }, 10));
}

}  // namespace
