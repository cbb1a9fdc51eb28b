/*
 * Checks what a hit does to a part and how damage numbers are shown. Face sets up a battle in
 * which nobody fires and ends the flight of one shell, which then only stands for the attacker and
 * its items. Hit passes that shell to the target's Damaged, so each blow has a known size. Shield
 * points start at 0 and are set by hand before a blow. Effects that last, such as ice or repair
 * kits, need Steps before they show.
 */
#include "battle/parts/SectionShield.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tests/support/Battle.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/Shooter.h"

namespace {

// The player's cannon against a section shield and an all-round shield beside the enemy's own cannon.
class PartsDamageTest : public BattleTest {
protected:
    void Face(std::vector<Item> attackersItems = {}, std::vector<Item> targetsItems = {},
              std::vector<Item> poolsItems = {}, std::vector<Item> sectionsItems = {}) {
        Begin({{ATK_cannon, attackersItems}},
              {{ATK_cannon, targetsItems}, {DEF_section, sectionsItems}, {DEF_all, poolsItems}});
        HoldFire();
        attacker = &Mine(ATK_cannon);
        target = &Theirs(ATK_cannon);
        ASSERT_EQ(target->listPartsShield.size(), 1u);
        section = target->listPartsShield[0];
        shell = attacker->arrShooter[0]->ShotBullet(EAttackAbleType::OnlyParts, *target, attacker->otherShip);
        shell->EndFlight();
        SetShields(0, 0);
    }
    void SetShields(int pool, int sectionPoints) {
        target->thisShip->totalAllTypeSp = pool;
        section->SetCurSp(sectionPoints);
    }
    // Returns the hit points that the target lost.
    int Hit(int damage, bool ignoreShields = false) {
        const int before = target->hp;
        target->Damaged(*shell, damage, 1, 0, ignoreShields);
        return before - target->hp;
    }
    Ref<PartsController> attacker, target;
    Ref<SectionShield> section;
    Ref<Missile> shell;
};

TEST_F(PartsDamageTest, AHitMeetsThePoolThenTheSectionShieldThenThePart) {
    struct Case {
        int pool, section, damage;
        bool ignoresShields;
        int poolLeft, sectionLeft, lost;
    };
    Face();
    // In the second case the pool takes 20 of 50, the section shield 10 of the remaining 30, and
    // the part loses 20. In the third the pool takes all 30 and the section shield keeps its 10.
    for (const Case& each : {Case{100, 10, 30, false, 70, 10, 0}, Case{20, 10, 50, false, 0, 0, 20},
                             Case{30, 10, 30, false, 0, 10, 0}, Case{100, 10, 80, true, 100, 10, 80}}) {
        SetShields(each.pool, each.section);
        EXPECT_EQ(Hit(each.damage, each.ignoresShields), each.lost) << each.damage;
        EXPECT_EQ(target->thisShip->totalAllTypeSp, each.poolLeft) << each.damage;
        EXPECT_EQ(section->sp, each.sectionLeft) << each.damage;
    }
    EXPECT_EQ(target->totalDamaged, 100);
    // The target counts 20 + 80, the attacker only the 20: the hit that ignored the shields is not
    // credited to it.
    EXPECT_EQ(attacker->totalDamage, 20);
    EXPECT_EQ(section->shieldParts->totalDefence, 10);

    // The result counts everything that the enemy has lost, whoever fired.
    shell->fromParts = nullptr;
    SetShields(0, 0);
    Hit(7);
    battle->ReSetBattleResultInfomation();
    // Adds the full size of each hit, including what the shields took and the hit without a
    // shooter.
    EXPECT_EQ(battle->fMyTotalDamage, 30 + 50 + 30 + 80 + 7);
    EXPECT_EQ(battle->fEmTotalDamage, 0);
}

TEST_F(PartsDamageTest, DamageAgainstShieldsNeverReachesHitPoints) {
    Face({{eSun_power, 500}});
    SetShields(0, 200);
    EXPECT_EQ(Hit(100), 0);
    EXPECT_EQ(section->sp, 50);
    SetShields(0, 60);
    // The item adds half against shields, so 100 cost 150 points above. Here the shield's 60 are
    // used up and the part loses 100 - 60 = 40, not 150 - 60 = 90.
    EXPECT_EQ(Hit(100), 40);
}

TEST_F(PartsDamageTest, APartWithoutHitPointsFallsOnlyWhenThePoolIsEmpty) {
    Face();
    SetShields(10, 0);
    Hit(1'000'000, true);
    EXPECT_FALSE(target->IsDestroyed());
    // The part has no hit points left but stands while the pool holds 10. The hit that empties the
    // pool reports the fall; a later one does not.
    EXPECT_TRUE(target->Damaged(*shell, 10, 1, 0, false));
    EXPECT_FALSE(target->Damaged(*shell, 10, 1, 0, false));
    EXPECT_EQ(target->RecoveryHP(50), 0);
}

TEST_F(PartsDamageTest, EachBeamIsPacedByItself) {
    Face();
    for (int step = 0; step < 40; ++step) {
        // The numbers 7 and 8 tell two beams apart. In 40 steps the first lands twice and the
        // second three times; with one shared timer they would hold each other back.
        target->DamagedSec(*shell, 1, 7, 1, 0.5f, false);
        target->DamagedSec(*shell, 10, 8, 1, 0.3f, false);
        Steps(1);
    }
    EXPECT_EQ(target->totalDamaged, 2 * 1 + 3 * 10);
}

TEST_F(PartsDamageTest, CriticalHitsAbsorptionAndDrainAddUp) {
    Face({{eBuiltin_energy_amplifier, 1000, 1000}, {eEnergy_absorbing_device, 500}}, {{eDamage_absorption_pad, 250}});
    attacker->hp -= 100;
    // The critical hit doubles 100 to 200 and the pad takes off a quarter, which leaves 150. Half
    // of that, 75, is drained, so the attacker lacks 25 and the next hit stops at its full hit
    // points.
    EXPECT_EQ(Hit(100), 150);
    EXPECT_EQ(attacker->totalRecovered, 75);
    Hit(100);
    EXPECT_EQ(attacker->hp, attacker->GetHP());
}

TEST_F(PartsDamageTest, APerfectDefenceCostsTheShieldNothing) {
    Face({}, {}, {}, {{eInduction_shield, 1000}});
    SetShields(0, 5);
    EXPECT_EQ(Hit(100), 0);
    EXPECT_EQ(section->sp, 5);
}

TEST_F(PartsDamageTest, IceAcidAndVirusLandOnlyWithoutAShieldAndRunOut) {
    Face({{eIce_bomb, 20, 1000}, {eVirus_grenade, 1000, 20}, {eHydrochloric_acid_bomb, 15, 5, 100}});
    SetShields(1000, 0);
    Hit(100);
    EXPECT_TRUE(target->listEquipNeedCor.empty());
    SetShields(0, 0);
    Hit(100);
    const float timer = target->timer;
    Steps(40);
    EXPECT_FLOAT_EQ(target->fFreesingRate, 1);
    EXPECT_EQ(target->timer, timer);
    Steps(100);
    EXPECT_EQ(target->fFreesingRate, 0);
    EXPECT_GT(target->timer, timer);
    // The first hit went into the pool, so the sum is the 100 of the second and three ticks of 10.
    EXPECT_EQ(target->totalDamaged, 100 + 3 * 10);
}

TEST_F(PartsDamageTest, OnlyTheStrongerOfTwoIceBombsCountsAndTheRecordKeepsBoth) {
    Face({{eIce_bomb, 20, 700}, {eIce_bomb, 20, 900}});
    Hit(1);
    Steps(2);
    // The stronger rate wins: 0.9, neither the sum of 1.6 nor a cap of 1.
    EXPECT_FLOAT_EQ(target->fFreesingRate, 0.9f);
    EXPECT_TRUE(attacker->dataParts->arr_my_item[0] && attacker->dataParts->arr_my_item[1]);
}

TEST_F(PartsDamageTest, RepairKitsHealAndABrokenPoolComesBackOnce) {
    Face({}, {{eEnergy_emergency_recovery_kit, 10, 100}}, {{eAegis_shield, 5, 300, 10}});
    Hit(target->hp / 2);
    Steps(60);
    EXPECT_NEAR(target->totalRecovered, target->GetHP() / 10, 1);
    // The pool returns with 30 percent. The next hit takes exactly that much, and staying at 0
    // shows that it returns once.
    const int restored = Theirs(DEF_all).GetSP() * 30 / 100;
    EXPECT_EQ(target->thisShip->totalAllTypeSp, restored);
    Hit(restored);
    Steps(60);
    EXPECT_EQ(target->thisShip->totalAllTypeSp, 0);
}

// As much ice as several attackers lay on one part.
TEST_F(PartsDamageTest, IceStopsARepairKitAndTakesNothingBack) {
    Face({{eIce_bomb, 20, 2000}}, {{eEnergy_emergency_recovery_kit, 10, 100}});
    Hit(target->hp / 2);
    // 2000 is twice a full freeze, which must not turn the repair negative. The wait ends when the
    // ice has run out and the kit is still listed.
    ASSERT_TRUE(
        StepUntil([this] { return target->listEquipNeedCor.size() == 2 && !target->listEquipNeedCor[1]->bActive; }));
    EXPECT_EQ(target->totalRecovered, 0);
    EXPECT_TRUE(StepUntil([this] { return target->totalRecovered > 0; }, 1.1f));
}

// As a player reads it.
std::string Read(const UIDmgHudText& number) {
    std::string digits;
    for (const Ref<SpriteRenderer>& digit : number.arrSpNum)  // the last one first
        if (digit->Enabled() && digit->sprite) digits = digit->sprite->name.back() + digits;
    return digits;
}

TEST_F(PartsDamageTest, ALongNumberShowsItsFirstFiveDigits) {
    Face();
    DmgHudTextManager& numbers = *DmgHudTextManager::instance();
    const UIDmgHudText& number = *numbers.listHudText[numbers.index];
    numbers.ShowDmgHudText(EDMGHudTextType::eShieldDmg, "123456", {0, 0}, true);
    EXPECT_EQ(Read(number), "12345");
    EXPECT_EQ(number.arrSpNum[0]->sprite->name, "digit-critical-5");
    Steps(52);
    EXPECT_FALSE(number.object->Active());
}

TEST_F(PartsDamageTest, QuickHitsAtOnePlaceAddUpAndOtherNumbersStandBelow) {
    Face();
    DmgHudTextManager& numbers = *DmgHudTextManager::instance();
    const size_t first = numbers.index;
    for (int hit = 0; hit < 3; ++hit) numbers.ShowDmgHudText(EDMGHudTextType::eAcidBomb, "4", {0, 50}, false);
    numbers.ShowDmgHudText(EDMGHudTextType::eShieldDmg, "7", {0, 50}, false);
    ASSERT_EQ(numbers.index, first + 2);
    const UIDmgHudText &sum = *numbers.listHudText[first], &shield = *numbers.listHudText[first + 1];
    EXPECT_EQ(Read(sum), "12");
    EXPECT_EQ(Read(shield), "7");
    EXPECT_LE(shield.v2StartPos.y, sum.v2StartPos.y - 2);
}

TEST_F(PartsDamageTest, OnlyLargeDamageIsWrittenLargerAndKeepsMoreRoom) {
    Face();
    DmgHudTextManager& numbers = *DmgHudTextManager::instance();
    const size_t first = numbers.index;
    const auto show = [&](const char* damage, float y) -> const UIDmgHudText& {
        // The slot must be noted before the call, which moves index on. The heights 0, 20 and 40
        // keep the numbers apart, so none is added to another.
        const UIDmgHudText& number = *numbers.listHudText[numbers.index];
        numbers.ShowDmgHudText(EDMGHudTextType::eNormalDmg, damage, {0, y}, false);
        return number;
    };
    const UIDmgHudText &small = show("12", 0), &usual = show("999", 20), &large = show("90000", 40);
    EXPECT_EQ(small.object->LocalScale().x, small.loscale);
    EXPECT_EQ(usual.object->LocalScale().x, usual.loscale);
    EXPECT_GT(large.object->LocalScale().x, 1.5f * large.loscale);
    EXPECT_FALSE(small.Covers({0, small.v2StartPos.y + 2.1f}, 1));
    EXPECT_TRUE(large.Covers({0, large.v2StartPos.y + 2.1f}, 1));
    EXPECT_EQ(numbers.index, first + 3);
}

}  // namespace
