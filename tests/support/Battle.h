// A battle between two given ships on the real battle screen, taken step by step.
//
//     Begin({{ATK_cannon}}, {{ATK_laser, {{eIce_bomb, 20, 700}}}});
//     EXPECT_TRUE(StepUntil([&] { return Mine(ATK_cannon).totalDamage > 0; }));
#pragma once

#include "battle/BattleManager.h"
#include "battle/BattlePlan.h"
#include "battle/parts/PartsController.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "tests/support/Home.h"

class BattleTest : public HomeTest {
protected:
    using Item = BattlePlan::Item;
    using Piece = BattlePlan::Piece;

    // Returns when the fight is on.
    void Begin(const BattlePlan& plan, uint64_t seed = 1) {
        Random::Seed(seed);
        plan.Start();
        ASSERT_TRUE(StepUntil([this] {
            battle = BattleManager::instance();
            return battle && battle->eGameState >= EGameState::EGame_Battle;
        }));
    }
    void Begin(std::vector<Piece> mine, std::vector<Piece> enemy) { Begin({.mine = mine, .enemy = enemy}); }

    // The server has done all that it was asked when this returns.
    static void Steps(int count) {
        Http::WaitForAll(10);
        for (int i = 0; i < count; ++i) {
            App::Frame(FixedStep::kLength);
            Http::WaitForAll(10);
        }
    }
    static bool StepUntil(const std::function<bool()>& done, float seconds = 30) {
        for (float time = 0; time < seconds && !done(); time += FixedStep::kLength) Steps(1);
        return done();
    }

    static bool Wins(const List<Shared<Parts>>& mine, const List<Shared<Parts>>& theirs, uint64_t seed = 1) {
        BattlePlan{.mine = {{ATK_large_vulcan}}, .enemy = {{ATK_large_vulcan}}, .level = 1}.Start();
        PartsManager::instance()->arrBattleMyTempParts = mine;
        PartsManager::instance()->arrBattleEnemyTempParts = theirs;
        return WinsWhatBegins(seed);
    }
    // Its luck begins with the battle screen, so that it doesn't depend on what has happened at home.
    static bool WinsWhatBegins(uint64_t seed = 1) {
        const auto reached = [](EGameState state) {
            return BattleManager::IsCreate() && BattleManager::instance()->eGameState >= state;
        };
        EXPECT_TRUE(StepUntil([seed] {
            Random::Seed(seed);  // The guns use it in the very frame in which the screen is made.
            return BattleManager::IsCreate();
        }));
        EXPECT_TRUE(StepUntil([&] { return reached(EGameState::EGame_Battle); }));
        EXPECT_TRUE(StepUntil([&] { return reached(EGameState::EGame_Destroy); }, 200));
        const bool won = BattleManager::instance()->bWin;
        BattleManager::instance()->GoToGameScene();
        EXPECT_TRUE(StepUntil([] { return !BattleManager::IsCreate(); }));
        return won;
    }

    static ShipData& MyShip() { return *PartsManager::instance()->myShip; }
    static ShipData& EnemyShip() { return *PartsManager::instance()->enemyShip; }
    // The first part of a kind.
    static PartsController& Mine(int kind) { return PartOf(MyShip(), kind); }
    static PartsController& Theirs(int kind) { return PartOf(EnemyShip(), kind); }

    // No part begins another attack, unless its timer is set.
    static void HoldFire(PartsController& part) {
        part.generalLutParts = Make<GeneralLUTParts>(*part.generalLutParts);
        part.generalLutParts->atk_speed = 1000;
    }
    static void HoldFire() {
        for (const ShipData* ship : {&MyShip(), &EnemyShip()})
            for (PartsController& part : ship->AllParts()) HoldFire(part);
    }
    // Of all components on the battle screen and the two ships: it stays the same while only pools are used.
    int CountObjects() const {
        int count = 0;
        for (const Ref<Object>& root :
             {battle->transItct, battle->transEffectmissile, MyShip().objShip, EnemyShip().objShip})
            count += root->GetAllInChildren<Component>(Hidden::Include).Count();
        return count;
    }

    Ref<BattleManager> battle;

private:
    static PartsController& PartOf(const ShipData& ship, int kind) {
        const auto found =
            std::ranges::find_if(ship.listParts, [kind](const auto& part) { return part->kind_parts == kind; });
        if (found == ship.listParts.end()) throw std::runtime_error("the ship has no part " + std::to_string(kind));
        return **found;
    }
};
