/*
 * Keeps the traits of missiles and beams in one constant table and looks them up by kind.
 * MissileKinds builds the table at its first call, and FindMissileKind searches it from the top
 * and hands out a reference to the row itself. Nothing is copied, and both the table and the
 * fallback row last as long as the program, so callers may keep what they get. The weapons in
 * PartTable.cpp name their missiles by the same kinds, which is how a part and its shot come
 * together.
 */
#include "shared/parts/MissileTable.h"

#include <algorithm>

// A row names only what differs from the defaults of MissileKind. Missile_ic_tron gives just kind,
// name and hit, so it does physical damage, has a tick of 0.1 seconds, strikes a shield at its
// edge and has 5 explosions in the pool. The initialisers must stand in the order in which the
// header declares the fields, or the row doesn't compile. Whether craft or monsters fire a kind
// isn't set here: FiredByCraft and FiredByMonsters compare the kind with others, so the order of
// EKindMissile decides that.
const std::vector<MissileKind>& MissileKinds() {
    using enum MissileKind::Heading;
    using enum MissileKind::Turn;
    using enum MissileKind::ShieldAim;
    using enum EAudioClip;
    // clang-format off
    static const std::vector<MissileKind> kinds = {
        {.kind = Missile_parts_vulcan, .name = "VulcanMissile", .hit = Vulcan_Burst, .heading = OfMuzzle,
         .turns = ToParts, .aimsAnew = true, .sharesAim = true, .overlapping = true, .farCraft = true, .explosions = 8},
        {.kind = Missile_parts_mini_cannon, .name = "MiniCannonMissile", .hit = Canon_Burst, .strikesArea = true,
         .heading = OfMuzzle, .aimsAnew = true, .sharesAim = true, .overlapping = true, .explosions = 2},
        {.kind = Missile_parts_large_vulcan, .name = "LargeVulcanMissile", .hit = Vulcan_Burst, .heading = OfMuzzle,
         .turns = ToParts, .shieldAim = AtFront, .sharesAim = true, .explosions = 8},
        {.kind = Missile_parts_cannon, .name = "CannonMissile", .hit = Canon_Burst, .strikesArea = true,
         .turns = ToPartsAndCraft, .shieldAim = AtFront, .copies = 2, .explosions = 1},
        {.kind = Missile_parts_guidemissile, .name = "RocketLauncherMissile", .hit = Missile_Boom,
         .heading = OfLauncher, .shieldAim = AtPartItself, .farCraft = true, .explosions = 6},
        {.kind = Missile_parts_cerberus, .name = "CerberusMissile", .hit = Canon_Burst, .turns = ToPartsAndCraft,
         .shieldAim = AtFront, .copies = 6},
        {.kind = Missile_parts_accord, .name = "AccordMissile", .hit = Accord_Burst, .energy = true,
         .overlapping = true},
        {.kind = Missile_parts_spielban, .name = "SpielbanMissile", .hit = Spielban_Burst, .energy = true,
         .tick = 0.2f, .strikesArea = true, .copies = 4},

        {.kind = Missile_parts_mini_laser, .name = "MiniLaserMissile", .hit = Small_Laser_Burst, .energy = true,
         .strikesSteadily = true, .aimsAnew = true, .held = true, .beam = true, .fades = true, .untilKill = true,
         .ownImpact = true, .copies = 2, .explosions = 1},
        {.kind = Missile_parts_laser, .name = "LaserMissile", .hit = Laser_Burst, .energy = true,
         .strikesSteadily = true, .shieldAim = AtFront, .held = true, .beam = true, .fades = true, .untilKill = true,
         .ownImpact = true, .copies = 2, .explosions = 1},
        {.kind = Missile_parts_energyball, .name = "EnergyBallMissile", .hit = Energy_Burst, .energy = true,
         .strikesArea = true, .strikesSteadily = true, .turns = ToPartsAndCraft, .copies = 2, .explosions = 20},
        {.kind = Missile_parts_electronic, .name = "ChainLightningMissile", .hit = Lighting_Brust, .energy = true,
         .tick = 1, .copies = 20, .explosions = 8},
        {.kind = Missile_parts_railgun, .name = "RailgunMissile", .hit = Railgun_Burst, .tick = 0.01f,
         .strikesArea = true, .turns = ToPartsAndCraft, .shieldAim = AtFront, .explosions = 15},
        {.kind = Missile_parts_wide_laser, .name = "WideLaserMissile", .hit = Wide_Laser_Burst, .energy = true,
         .tick = 0.3f, .strikesArea = true, .strikesSteadily = true, .turns = ToParts, .shieldAim = AtFront,
         .held = true, .beam = true, .fades = true, .keepsCopy = true, .copies = 2, .explosions = 50},
        {.kind = Missile_parts_slow_hunter, .name = "SlowhunterMissile", .hit = Crescendo_Burst, .energy = true,
         .tick = 0.2f, .strikesSteadily = true, .shieldAim = AtFront, .held = true, .beam = true, .ownImpact = true,
         .keepsCopy = true, .copies = 2},

        {.kind = Missile_ic_tron, .name = "TronMissile", .hit = Tron_Burst},
        {.kind = Missile_ic_natter, .name = "NatterMissile", .hit = Natter_Burst, .heading = OfCraft, .turns = ToParts},
        {.kind = Missile_ic_marceline, .name = "MarcelineMissile", .hit = Marceline_Burst, .heading = OfCraft,
         .turns = ToParts},
        {.kind = Missile_ic_swordfish, .name = "SwordfishMissile", .hit = Swordfish_Burst, .energy = true,
         .strikesArea = true, .turns = ToParts, .ownImpact = true},
        {.kind = Missile_ic_monster01, .name = "MonITCTMissile", .hit = Flier_Burst, .energy = true, .turns = ToParts},

        {.kind = Missile_skill_nuclear, .name = "SkillNuclearMissile", .hit = Nuclear_Burst, .strikesArea = true,
         .copies = 2, .explosions = 1},

        {.kind = Missile_monster_parasitic, .name = "MonParasiticMissile", .hit = Small_Worm_Boom,
         .heading = OutOfMonster, .explosions = 8},
        {.kind = Missile_monster_large_parasitic, .name = "MonLargeParasiticMissile", .hit = Big_Worm_Boom,
         .strikesArea = true, .heading = OutOfMonster, .explosions = 10},
        {.kind = Missile_monster_tentacle, .name = "MonTentacleMissile", .hit = Tentacle_Hold, .aimsAnew = true,
         .held = true, .copies = 2},
        {.kind = Missile_monster_eyeflash, .name = "MonEyeflashMissile", .hit = Small_Eyes_Boom, .energy = true,
         .shieldAim = AtPartItself, .oneMuzzle = true, .explosions = 4},
        {.kind = Missile_monster_large_eyeflash, .name = "MonLargeEyeflashMissile", .hit = Big_Eyes_Boom,
         .energy = true, .strikesArea = true, .shieldAim = AtPartItself, .oneMuzzle = true, .explosions = 24},
        {.kind = Missile_monster_spit, .name = "MonSpitMissile", .hit = Monster_Canon_Boom, .energy = true,
         .heading = OfMonster, .shieldAim = AtPartItself, .explosions = 1},
        {.kind = Missile_monster_needle, .name = "MonNeedleMissile", .hit = Bone_Boom, .tick = 0.01f,
         .strikesArea = true, .turns = ToPartsAndCraft, .explosions = 15},
    };
    // clang-format on
    return kinds;
}

// The search is linear and stops at the first row with this kind, so a second row for the same
// kind would have no effect. It takes an int, since kinds also come as plain numbers, and compares
// it with the `kind` field of the rows.
const MissileKind& FindMissileKind(int kind) {
    // The fallback is a MissileKind with nothing set: physical damage, a tick of 0.1 seconds,
    // Missile_Boom as its hit and an empty name. Whoever uses the name must be ready for that,
    // because an unknown kind gives no other sign.
    static const MissileKind plain;
    const auto found = std::ranges::find(MissileKinds(), kind, &MissileKind::kind);
    return found == MissileKinds().end() ? plain : *found;
}
