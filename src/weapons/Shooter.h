// A muzzle of a part or a craft. It takes a missile from the pool, links it to its owner and sends it off.
#pragma once

#include "weapons/Missile.h"

class Shooter : public Component {
public:
    int id = 0;        // its number on its owner
    int idParent = 0;  // its owner's id, which every missile takes along
    Ref<SpriteRenderer> m_sprite;
    Shared<LUTMissile> missileLut;
    Ref<PartsController> partsController, preTarget;
    Ref<InterceptorController> interceptorController;

    void InitShooter(int number, Shared<LUTMissile> row, PartsController& part);
    void InitShooter(int number, Shared<LUTMissile> row, InterceptorController& craft);
    void InitShooter(int number, Shared<LUTMissile> row);
    void SetTestBattleObjectID(int idTestBattle) { idParent = idTestBattle; }

    // The result is empty when there was no shot: the pool has no such missile, or the battle is over.
    Ref<Missile> ShotBullet(EAttackAbleType atk_target, PartsController& target, Shared<ShipData> othership);
    Ref<Missile> ShotBullet(EAttackAbleType atk_target, InterceptorController& target, Shared<ShipData> othership);
    void ShotBullet(Vec2 v2ToPos, Shared<ShipData> othership);
    static void SetMissileScale(Missile& missile, const ShipData& othership);

    void OnCreate() override;

private:
    Ref<Missile> TakeMissile();
    void TurnAlongMuzzle(Missile& missile, const ShipData& othership) const;
    void PutOnOwnLayer(const Missile& missile) const;
};
