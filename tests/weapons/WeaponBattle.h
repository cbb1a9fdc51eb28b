// A battle in which nobody fires unless the test says so, and parts stand whatever hits them.
#pragma once

#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "tests/support/Battle.h"
#include "weapons/Missile.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/InterceptorController.h"

class QuietBattle : public BattleTest {
protected:
    static constexpr int kSturdyHp = 10'000'000;

    // Both ships also get a cannon, since a ship without weapons has lost.
    void BeginQuietly(BattlePlan plan) {
        plan.mine.push_back({ATK_cannon});
        plan.enemy.push_back({ATK_cannon});
        Begin(plan);
        HoldFire();
        for (const ShipData* ship : {&MyShip(), &EnemyShip()})
            for (PartsController& part : ship->AllParts()) part.hp = kSturdyHp;
    }

    static List<Ref<Missile>> InFlight(int kind) {
        List<Ref<Missile>> copies = MissilePoolManager::instance()->GetListMissile(kind);
        std::erase_if(copies, [](const Ref<Missile>& copy) { return !copy->object->Active(); });
        return copies;
    }
    static Ref<Missile> FireOnce(PartsController& weapon) {
        const int kind = weapon.GetLUTMissile()->kind_missile;
        weapon.SetTimerMax();
        return StepUntil([kind] { return !InFlight(kind).empty(); }) ? InFlight(kind)[0] : nullptr;
    }
    static int DamageTakenBy(const ShipData& ship) {
        int sum = 0;
        for (PartsController& part : ship.AllParts()) sum += kSturdyHp - part.hp;
        return sum;
    }
    static InterceptorController& Launch(InterceptorController& craft) {
        craft.object->SetActive(true);
        craft.GoInterceptor();
        return craft;
    }
};
