/*
 * Turns a request to fire into a flying missile. A muzzle gets its row and its owner first; each
 * shot then takes a copy from the pool, links it to that owner, gives it a heading and passes it
 * the target, after which its size is set. Because copies are used again, what an earlier flight
 * left on them has to be overwritten before the new one starts. Shots at a part, at a craft and at
 * a bare point share these steps but differ in their extras.
 */
#include "weapons/Shooter.h"

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Log.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/PartRecords.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/craft/TronICController.h"

template struct Registered<Shooter>;

namespace {

constexpr const char* kSiloLayer = "BOTTOM_PART_LIVE";  // the nuclear missile rises from below its part

}  // namespace

void Shooter::OnCreate() { m_sprite = object->Get<SpriteRenderer>(); }

void Shooter::InitShooter(int number, Shared<LUTMissile> row, PartsController& part) {
    InitShooter(number, std::move(row));
    partsController = &part;
    idParent = part.dataParts->id_parts;
}

// Unlike the form for parts, this one leaves idParent alone.
void Shooter::InitShooter(int number, Shared<LUTMissile> row, InterceptorController& craft) {
    InitShooter(number, std::move(row));
    interceptorController = &craft;
}

void Shooter::InitShooter(int number, Shared<LUTMissile> row) {
    id = number;
    missileLut = std::move(row);
}

Ref<Missile> Shooter::TakeMissile() {
    if (!missileLut) return {};
    const Ref<Missile> missile =
        MissilePoolManager::instance()->GetMissile(missileLut->kind_missile, missileLut->level);
    if (!missile) return {};
    // Both owners are written even when empty, or a copy last fired by a part would still name it
    // when a craft fires it. The cleared ids let the copy strike objects that it hit on an earlier
    // flight.
    missile->fromParts = partsController;
    missile->fromItct = interceptorController;
    missile->AttackObjectIDClear();
    return missile;
}

Ref<Missile> Shooter::ShotBullet(EAttackAbleType atk_target, PartsController& target, Shared<ShipData> othership) {
    if (!PublicFunc::instance()->IsBattleIng()) {
        Log::Warn("Battle is End --- ");
        return {};
    }
    const Ref<Missile> missile = TakeMissile();
    if (!missile) return {};
    // A drone's shots count for its Tron part, and carry that part's equipment.
    if (interceptorController && interceptorController->kind == EInterceptorKind::IC_tron)
        if (const Ref<TronICController> drone = interceptorController->object->Get<TronICController>())
            missile->fromParts = drone->tronController;
    TurnAlongMuzzle(*missile, *othership);
    // The chance comes from the muzzle's own part, not from missile->fromParts, so a muzzle
    // without a part rolls with 0 even if a drone's shot was linked to a Tron part above.
    missile->RollPower(*missileLut, partsController ? partsController->nPowerMissilePer : 0);
    missile->SettingMissile(missileLut, atk_target, othership, object, Ref(&target), idParent);
    PutOnOwnLayer(*missile);
    preTarget = &target;
    SetMissileScale(*missile, *othership);
    return missile;
}

// Shots at craft roll no power, keep the owner set by TakeMissile and do not change preTarget.
Ref<Missile> Shooter::ShotBullet(EAttackAbleType atk_target, InterceptorController& target,
                                 Shared<ShipData> othership) {
    const Ref<Missile> missile = TakeMissile();
    if (!missile) return {};
    TurnAlongMuzzle(*missile, *othership);
    missile->SettingMissile(missileLut, atk_target, othership, object, Ref(&target), idParent);
    PutOnOwnLayer(*missile);
    SetMissileScale(*missile, *othership);
    return missile;
}

void Shooter::ShotBullet(Vec2 v2ToPos, Shared<ShipData> othership) {
    const Ref<Missile> missile = TakeMissile();
    if (!missile) return;
    // This missile starts upright, turned by 90 degrees one way or the other according to the side
    // it is fired at. Other kinds get no heading here.
    if (missileLut->kind_missile == Missile_skill_nuclear) {
        missile->object->SetLocalAngles({0, 0, othership->bEnemy ? 90 : -90});
        if (const auto body = missile->object->GetInChildren<SpriteRenderer>()) body->layer = kSiloLayer;
        if (const auto flame = missile->object->GetInChildren<ParticleSystem>()) flame->layer = kSiloLayer;
    }
    missile->SettingMissile(missileLut, othership, object, v2ToPos);
    SetMissileScale(*missile, *othership);
}

// The enemy's muzzles are mirrored with its ship, and some of its shots fly backwards along their own x axis.
void Shooter::TurnAlongMuzzle(Missile& missile, const ShipData& othership) const {
    // Muzzle and launcher angles change sign with the side: a muzzle at 30 degrees gives 30 for a
    // shot at the enemy and -30 for one at the other ship. Craft and monster angles are taken as
    // they are.
    const float side = othership.bEnemy ? 1 : -1, angle = object->Angles().z, onShip = object->LocalAngles().z;
    Object& shot = *missile.object;
    switch (FindMissileKind(missileLut->kind_missile).heading) {
        // The copy keeps the rotation that it has from before.
        case MissileKind::AsBefore: return;
        case MissileKind::OfMuzzle: return SetHeading(shot, side * angle);
        case MissileKind::OfLauncher: return SetHeading(shot, side * onShip);
        case MissileKind::OfCraft: return SetHeading(shot, angle);
        case MissileKind::OfMonster: return SetHeading(shot, onShip);
        case MissileKind::OutOfMonster: return SetHeading(shot, onShip + 90);
    }
}

// Parasites crawl out of the monster's body before they fly.
void Shooter::PutOnOwnLayer(const Missile& missile) const {
    if (!m_sprite || FindMissileKind(missileLut->kind_missile).heading != MissileKind::OutOfMonster) return;
    for (const Ref<SpriteRenderer>& picture : missile.arrSpriteRenderer) {
        picture->layer = m_sprite->layer;
        // Only the depth is taken from the muzzle; x and y stay, so the picture does not shift on
        // its missile.
        picture->object->SetLocalPosition(Vec3(Vec2(picture->object->LocalPosition()), object->LocalPosition().z));
    }
}

void Shooter::SetMissileScale(Missile& missile, const ShipData& othership) {
    if (FindMissileKind(missile.missile_kind).beam) return;
    const PartsManager& ships = *PartsManager::instance();
    // The size is that of the firing ship, which is the one that is not the target: a shot at the
    // enemy gets fMyShipScale.
    missile.object->SetLocalScale(&othership == ships.enemyShip.get() ? ships.fMyShipScale : ships.fEnemyShipScale);
}
