/*
 * Uses the skills of both ships, from the press of a button or the enemy's own start to the effect
 * and its end. The SkillManager singleton keeps a flag per side for each lasting skill, and a
 * Skill counts its uses in useNum; the tests read both. The player's skills start in their
 * cool-down, so AwaitCoolDown has to come before a Press that is meant to work. QuietBattle's
 * sturdy parts let the damage of a strike be read part by part.
 */
#include "engine/drawing/Camera.h"
#include "tests/weapons/WeaponBattle.h"
#include "weapons/skills/SkillCamera.h"
#include "weapons/skills/SkillManager.h"
#include "weapons/skills/UISkillBtnParent.h"

namespace {

class SkillBattle : public QuietBattle {
protected:
    static SkillManager& Skills() { return *SkillManager::instance(); }
    // Buttons are numbered from 1 on the screen and from 0 here, so Press(0) taps "skillBtn 1".
    static void Press(int button) { Do({Concat("tap skillBtn ", button + 1).c_str()}); }
    // ASSERT_TRUE needs a function that returns void, and a failure leaves only this helper, not
    // the test that called it.
    static void AwaitCoolDown(const Skill& skill) {
        ASSERT_TRUE(StepUntil([&] { return skill.IsSkillAble(); }, 70));
    }
};

// Pointers to members let one test read a different pair of flags for each skill.
struct LastingSkill {
    int part;
    bool SkillManager::*mine;
    bool SkillManager::*enemys;
};
class LastingSkills : public SkillBattle, public testing::WithParamInterface<LastingSkill> {};

TEST_P(LastingSkills, TheEnemyUsesItAtOnceAndThePlayerAfterItsCoolDown) {
    const auto [part, mine, enemys] = GetParam();
    BeginQuietly({.mine = {{part}, {ATK_vulcan}}, .enemy = {{part}, {ATK_vulcan}}});
    const Skill& skill = *Mine(part).skill;
    const int objects = CountObjects();
    EXPECT_TRUE(Skills().*enemys);
    // A press during the cool-down must not count as a use.
    Press(0);
    EXPECT_EQ(skill.useNum, 0);

    // The player's wait is longer than the enemy's whole skill, so by now the enemy's flag has
    // been cleared again after a single use.
    AwaitCoolDown(skill);
    EXPECT_FALSE(Skills().*enemys);
    EXPECT_EQ(Theirs(part).skill->useNum, 1);
    Press(0);
    // The flag does not rise with the press: aiming comes first, for which 2.1 seconds are
    // allowed.
    ASSERT_TRUE(StepUntil([&] { return Skills().*mine; }, 2.1f));
    ASSERT_TRUE(StepUntil([&] { return !(Skills().*mine); }));
    // The tolerance of 0.05 covers two steps of 0.02 seconds.
    EXPECT_NEAR(Clock::Now() - skill.startUseTime, skill.skillDuration, 0.05f);
    // The button shows uses left over uses allowed: after one of three it would read "2/3".
    EXPECT_EQ(Skills().uiSkillBtnParent->uiSkillBtns[0]->skillAbleNumText->text,
              Concat(skill.useAbleNum - 1, "/", skill.useAbleNum));
    EXPECT_EQ(CountObjects(), objects);
}

INSTANTIATE_TEST_SUITE_P(Skills, LastingSkills,
                         testing::Values(LastingSkill{SKILL_spot_attack, &SkillManager::bIngConvergingFireSkill,
                                                      &SkillManager::bIngConvergingFireSkillEnemy},
                                         LastingSkill{SKILL_zzone, &SkillManager::bIngZZoneSkill,
                                                      &SkillManager::bIngZZoneSkillEnemy},
                                         LastingSkill{SKILL_wideraider, &SkillManager::bIngWideRaiderSkill,
                                                      &SkillManager::bIngWideRaiderSkillEnemy}));

TEST_F(SkillBattle, BothNuclearStrikesBurstWhereTheyWereAimed) {
    BeginQuietly({.mine = {{SKILL_nuclear}}, .enemy = {{PD_food}, {PD_iron}, {SKILL_nuclear}}});
    const LUTMissile& row = *Mine(SKILL_nuclear).GetLUTMissile();
    AwaitCoolDown(*Mine(SKILL_nuclear).skill);
    Press(0);
    const Vec2 aim = Vec2(Theirs(PD_food).object->Position()) + Vec2(0, 4);
    Steps(20);
    // The strike goes where the camera looks once aiming ends, so moving the camera is how the
    // test aims. The point lies 4 above the centre of a part, which shows that it is not snapped
    // to one.
    Camera::Main()->object->SetPosition(Vec3(aim, -10));
    ASSERT_TRUE(StepUntil([] { return Skills().objNuClearMark->Active(); }, 2));
    EXPECT_EQ(Skills().v2NuclearSkillPos, aim);

    ASSERT_TRUE(StepUntil([] { return DamageTakenBy(EnemyShip()) > 0; }, 15));
    for (PartsController& part : EnemyShip().AllParts()) {
        // The blast is worked out anew for each part: one it touches loses exactly the row's
        // damage, whatever its distance, and the others lose nothing.
        const bool inBlast = Missile::IsSphereBombCheck(part.bounds, aim, static_cast<float>(row.range));
        EXPECT_EQ(kSturdyHp - part.hp, inBlast ? row.atk_dmg : 0) << part.kind_parts;
    }
    EXPECT_FALSE(Skills().objNuClearMark->Active());
    EXPECT_TRUE(StepUntil([] { return DamageTakenBy(MyShip()) > 0 && InFlight(Missile_skill_nuclear).empty(); }, 10));
}

TEST_F(SkillBattle, ANuclearMissileThatWasLeftBehindSpoilsNoSkillOfTheNextBattle) {
    BeginQuietly({.mine = {{SKILL_nuclear}}});
    // Starts the missile without the skill's aiming, so that it is still under way when the battle
    // is left. The 60 steps after that give it 1.2 seconds outside any battle.
    Mine(SKILL_nuclear).SkillNuclearAnimation();
    battle->GoToGameScene();
    Steps(60);
    BeginQuietly({.mine = {{SKILL_nuclear}}});
    AwaitCoolDown(*Mine(SKILL_nuclear).skill);
    Press(0);
    EXPECT_TRUE(StepUntil([] { return Skills().objNuClearMark->Active(); }, 3));
}

TEST_F(SkillBattle, TheEnemysNuclearMissileFliesNoseFirst) {
    BeginQuietly({.enemy = {{SKILL_nuclear}}});
    ASSERT_TRUE(StepUntil([] { return !InFlight(Missile_skill_nuclear).empty(); }, 70));
    const Ref<Missile> missile = InFlight(Missile_skill_nuclear)[0];
    Steps(60);
    const Vec2 before = missile->v2MissilePos;
    // One step's movement gives the direction of flight, to be compared with the picture's own x
    // axis, its nose.
    Steps(1);
    const Object& picture = *missile->arrSpriteRenderer[0]->object;
    const Vec2 nose(picture.ToWorld({1, 0, 0}) - picture.Position());
    EXPECT_GT(glm::dot(nose, missile->v2MissilePos - before), 0);
}

TEST_F(SkillBattle, AnAimThatIsBrokenOffCountsAndLeavesNothingOnTheScreen) {
    BeginQuietly({.mine = {{SKILL_spot_attack}}});
    PartsController& part = Mine(SKILL_spot_attack);
    AwaitCoolDown(*part.skill);
    Press(0);
    EXPECT_TRUE(Skills().GetSkillCamera()->Shown());
    // The part breaks while the aiming view is open. The 3 seconds that follow are longer than
    // aiming takes, so a skill that still went off would show in its flag.
    part.SetDestroyState();
    Steps(150);
    EXPECT_EQ(part.skill->useNum, 1);
    EXPECT_FALSE(Skills().bIngConvergingFireSkill);
    EXPECT_FALSE(Skills().GetSkillCamera()->Shown());
    EXPECT_FALSE(Skills().rtConvergingFireSkillBackEff->Shown());
    EXPECT_TRUE(Skills().uiSkillBtnParent->Shown());
}

TEST_F(SkillBattle, TheEnemysZZoneSlowsThePlayerAndKeepsHisOwnBack) {
    BeginQuietly({.mine = {{SKILL_zzone}}, .enemy = {{SKILL_zzone}}});
    const auto percent = static_cast<float>(Theirs(SKILL_zzone).generalLutParts->skill_value_2);
    // The value is the inverse of the row's percentage: 200 would give 50.
    EXPECT_FLOAT_EQ(Skills().GetZZoneValue(), 100 / percent * 100);
    // Goes to the manager directly, past the button. The enemy's skill is running, so the press
    // brings up a message and uses nothing.
    Skills().PressSkillBtn(Mine(SKILL_zzone).skill);
    Do({"see STRKEY#ENEMIESAREUSINGSKILL"});
    EXPECT_EQ(Mine(SKILL_zzone).skill->useNum, 0);
}

TEST_F(SkillBattle, ButtonsStandInTheOrderOfTheSkillsAndEndWithTheBar) {
    BeginQuietly(
        {.mine = {{SKILL_wideraider}, {SKILL_zzone}, {SKILL_wideraider}, {SKILL_nuclear}, {SKILL_spot_attack}}});
    List<int> types, buttons;
    for (const Shared<Skill>& skill : Skills().GetMySkill()) {
        types.push_back(skill->skillType);
        buttons.push_back(skill->idxIcon);
    }
    // The list is sorted by type, not by place on the ship, and the two wide raiders both stay in
    // it. The bar has four buttons, so the fifth skill gets -1.
    EXPECT_EQ(types, (List<int>{1, 2, 3, 4, 4}));
    EXPECT_EQ(buttons, (List<int>{0, 1, 2, 3, -1}));
}

}  // namespace
