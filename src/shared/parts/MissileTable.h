// Every kind of missile and beam: how it leaves its muzzle, what it aims at, and what a battle keeps ready for it. What
// only one of them does stands in its class; damage and speed stand in the server's tables.
#pragma once

#include <vector>

#include "shared/parts/EAudioClip.h"
#include "shared/tables/EKindMissile.h"

// The values of a missile row's `type`.
constexpr int kPhysicalDamage = 1, kEnergyDamage = 2;

struct MissileKind {
    // Which way it points as it leaves. The muzzles of the enemy's ship are mirrored with it.
    enum Heading { AsBefore, OfMuzzle, OfLauncher, OfCraft, OfMonster, OutOfMonster };
    // Some turn to their aim at once, whichever way the muzzle points.
    enum Turn { Never, ToParts, ToPartsAndCraft };
    // Where it strikes a part whose shield is up.
    enum ShieldAim { AtEdge, AtFront, AtPartItself };

    EKindMissile kind{};
    const char* name = "";  // of its class, and of its template in Prefabs/Missile
    EAudioClip hit = EAudioClip::Missile_Boom;

    bool energy = false;  // what its damage is, unless its row says so; otherwise it is physical
    float tick = 0.1f;    // seconds between the strikes of one shot, unless its row has them
    bool strikesArea = false;
    bool strikesSteadily = false;  // so often that only some of its strikes count for acid

    Heading heading = AsBefore;
    Turn turns = Never;
    ShieldAim shieldAim = AtEdge;
    bool aimsAnew = false;     // every attack chooses another part
    bool sharesAim = false;    // all muzzles of a part fire at the same target
    bool overlapping = false;  // the next attack comes while the shots of the last one still fly
    bool oneMuzzle = false;    // an attack uses one muzzle of the part, chosen by chance
    bool farCraft = false;     // also aims at craft that are far from its ship

    bool held = false;       // its part goes on attacking as long as it lasts
    bool beam = false;       // is drawn from end to end, whatever the size of the ship
    bool fades = false;      // ends by growing thin
    bool untilKill = false;  // ends when it has destroyed its target
    bool ownImpact = false;  // its target shows no other
    bool keepsCopy = false;  // lasts so long that no other shot may take its copy

    int copies = 0;      // in the pool, for each part that fires it; 0: as many as usual
    int explosions = 5;  // likewise

    int DamageType() const { return energy ? kEnergyDamage : kPhysicalDamage; }
    bool FiredByCraft() const { return kind >= Missile_ic_natter && kind <= Missile_ic_monster01; }
    bool FiredByMonsters() const { return kind >= Missile_monster_parasitic; }
};

const std::vector<MissileKind>& MissileKinds();
// A kind that the table doesn't know flies like any plain shot.
const MissileKind& FindMissileKind(int kind);
