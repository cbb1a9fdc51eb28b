#include "weapons/shots/CannonMissile.h"

#include "engine/objects/Object.h"

template struct Registered<CannonMissile>;

void CannonMissile::MissileChage(bool bNormal) {
    Missile::MissileChage(bNormal);
    objMissileNormal->SetActive(bNormal);
    objMissileEquip->SetActive(!bNormal);
}
