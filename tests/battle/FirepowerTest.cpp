// The figure by which a player buys a weapon must be what the weapon does.
#include "battle/screens/UIBattleResult.h"
#include "core/player/PublicFunc.h"
#include "server/rules/Fleet.h"
#include "shared/parts/PartTable.h"
#include "tests/support/Battle.h"
#include "weapons/craft/InterceptorController.h"

namespace {

constexpr float kSeconds = 40;  // an even fight lasts about so long
// Fits an int. LostPerSecond measures from this figure, so its result holds only for a ship that
// MakeTarget has filled.
constexpr int kHitPoints = 1'000'000'000;

class FirepowerTest : public BattleTest {
protected:
    // A usual ship faces the weapons. It neither shoots back nor breaks.
    void Face(BattlePlan battle, bool monsters, int plan = 1) {
        (monsters ? battle.mine : battle.enemy) = {{ATK_large_vulcan}};
        battle.level = 1;
        battle.Start();
        // The single gun given above is a placeholder: the target's parts are swapped for a
        // cruiser after Start and before the steps that bring up the battle.
        PartsManager& ships = *PartsManager::instance();
        (monsters ? ships.arrBattleMyTempParts : ships.arrBattleEnemyTempParts) = fleet::Cruiser(8, plan);
        ASSERT_TRUE(StepUntil([] {
            return BattleManager::IsCreate() && BattleManager::instance()->eGameState >= EGameState::EGame_Battle;
        }));
        MakeTarget(monsters ? MyShip() : EnemyShip());
    }
    // With the pool at 0 and no section shields, damage lands on the hit points, where it can be
    // counted.
    static void MakeTarget(ShipData& ship) {
        ship.totalAllTypeSp = 0;
        for (PartsController& part : ship.AllParts()) {
            HoldFire(part);
            part.hp = kHitPoints;
            part.listPartsShield.clear();
        }
    }
    static void Fight() { Steps(static_cast<int>(kSeconds / FixedStep::kLength)); }
    static float LostPerSecond(const ShipData& ship) {
        // Summed in 64 bits, since three parts that each lost nearly all their points would
        // already overflow an int.
        int64_t lost = 0;
        for (const PartsController& part : ship.AllParts()) lost += kHitPoints - part.hp;
        return static_cast<float>(lost) / kSeconds;
    }
    static void Leave() {
        BattleManager::instance()->EndBattle(true, false);
        StepUntil([] { return BattleManager::instance()->uiBattleResult->object->Active(); });
        BattleManager::instance()->GoToGameScene();
        // Face waits on the same singleton, so a manager that still exists could be taken for that
        // of the next battle.
        ASSERT_TRUE(StepUntil([] { return !BattleManager::IsCreate(); }));
    }
    // Small guns only strike craft.
    static std::vector<int> Weapons(bool monsters) {
        std::vector<int> kinds;
        for (const PartFamily& part : PartFamilies())
            if (IsWeapon(part.kind) && !part.small && part.Alive() == monsters) kinds.push_back(part.kind);
        return kinds;
    }
    // For 90 dealt, the figure shown must lie between 60 and 120. Both bounds are strict, so a
    // weapon that deals nothing fails even if it shows 0.
    static void ExpectWithinAThird(float shown, float dealt, const std::string& what) {
        EXPECT_GT(shown, dealt * 2 / 3) << what;
        EXPECT_LT(shown, dealt * 4 / 3) << what;
    }
};

TEST_F(FirepowerTest, AWeaponDealsWhatItShows) {
    const std::vector<int> weapons = Weapons(false);
    std::map<int, float> shown, dealt;
    BattlePlan battle;
    for (const int kind : weapons) battle.mine.push_back({kind});
    // What strikes several parts at once depends on how they stand.
    for (int plan = 0; plan < fleet::CruiserPlans(); ++plan) {
        Face(battle, false, plan);
        Fight();
        for (const int kind : weapons) {
            // Both sums run over the same plans, so comparing them compares the averages, and one
            // odd layout weighs less.
            shown[kind] += static_cast<float>(PublicFunc::instance()->GetDPS(Mine(kind)));
            dealt[kind] += static_cast<float>(Mine(kind).totalDamage) / kSeconds;
        }
        Leave();
    }
    for (const int kind : weapons) ExpectWithinAThird(shown[kind], dealt[kind], Concat("weapon ", kind));
}

TEST_F(FirepowerTest, MonstersAndCraftDealWhatTheyShow) {
    const std::vector<int> weapons = Weapons(true);
    BattlePlan battle;
    for (const int kind : weapons) battle.enemy.push_back({kind});
    Face(battle, true);
    Fight();
    for (const int kind : weapons)
        ExpectWithinAThird(static_cast<float>(PublicFunc::instance()->GetDPS(Theirs(kind))),
                           static_cast<float>(Theirs(kind).totalDamage) / kSeconds, Concat("weapon ", kind));
    Leave();

    for (int kind = 1; kind <= 4; ++kind) {
        // The plus signs turn both enumerators into int, which gives the conditional a single
        // type.
        BattlePlan flight{.enemy = {{kind == 4 ? +MON_spit : +PD_food}}};
        flight.enemyCraft[static_cast<size_t>(kind - 1)] = 6;
        Face(flight, true);
        HoldFire();
        Steps(1000);  // By then all that take off are on their way.
        // Restores the hit points lost during take-off, so that LostPerSecond covers just the
        // forty seconds of Fight.
        MakeTarget(MyShip());
        Fight();
        float shown = 0;
        // Craft that are not out deal nothing, so their figure is left out of the sum.
        for (const Ref<InterceptorController>& craft : EnemyShip().listInterceptor)
            if (craft->bOut) shown += static_cast<float>(craft->GetDPS());
        ExpectWithinAThird(shown, LostPerSecond(MyShip()), Concat("craft ", kind));
        Leave();
    }
}

}  // namespace
