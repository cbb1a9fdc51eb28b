#include "shared/Firepower.h"

#include "engine/basics/Numbers.h"
#include "shared/PartKinds.h"

namespace {

// One salvo of a weapon.
struct Fire {
    float damage;
    float pause;  // seconds until the next one
    float beam;   // seconds that its beam lasts
    float links;  // how often its lightning leaps on, or its grip closes
};

// A weapon whose row holds no time at all does nothing.
float Per(float damage, float seconds) { return seconds > 0 ? damage / seconds : 0; }

// So many shots, and the milliseconds between them.
template <int shots, int gap>
float Salvo(const Fire& f) {
    return Per(f.damage * shots, f.pause + gap / 1000.0f * shots);
}
float Beam(const Fire& f) { return Per(f.damage * (f.beam / 0.1f), f.pause + f.beam); }
// It squeezes once for each of its holds.
float Grip(const Fire& f) { return Per(f.damage * f.links, f.pause + f.beam); }
float Rail(const Fire& f) { return Per(f.damage * (f.beam + f.beam), f.pause + f.beam); }
float EnergyBall(const Fire& f) { return Per(f.damage * 25, f.pause + f.beam); }
float Lightning(const Fire& f) { return Per(f.damage * 4, f.pause + f.links * 0.5f + 2); }
float Crescendo(const Fire& f) { return (f.damage + 1) * 5 * 0.04f; }
template <int shots>
float Shots(const Fire& f) {
    return Per(f.damage, f.pause) * shots;
}
float Pair(const Fire& f) { return Per(f.damage + f.damage, f.pause); }
float Once(const Fire& f) { return f.damage; }

constexpr int kTronCraft = 5;
constexpr float kSecondsPerCraftPause = 0.1f;

constexpr struct {
    int kind;
    float (*perSecond)(const Fire&);
} kWeapons[] = {{ATK_vulcan, Salvo<4, 50>},
                {ATK_mini_cannon, Salvo<2, 250>},
                {ATK_large_vulcan, Salvo<8, 50>},
                {ATK_guidemissile, Salvo<4, 100>},
                {MON_large_parasitic, Salvo<4, 100>},
                {MON_parasitic, Salvo<6, 100>},
                {ATK_cannon, Salvo<1, 0>},
                {MON_eyeflash, Salvo<1, 0>},
                {MON_large_eyeflash, Salvo<1, 0>},
                {MON_spit, Salvo<1, 0>},
                {ATK_mini_laser, Beam},
                {ATK_laser, Beam},
                {ATK_wide_laser, Beam},
                {MON_tentacle, Grip},
                {ATK_railgun, Rail},
                {MON_needle, Rail},
                {ATK_energyball, EnergyBall},
                {ATK_electronic, Lightning},
                {ATK_crescendo, Crescendo},
                {ATK_cerberus, Shots<3>},
                {ATK_accord, Shots<1>},
                {ATK_spielban, Shots<1>},
                {ATK_ninetail, Shots<1>},
                {ATK_buffalo, Shots<1>},
                {ATK_tron, Pair},
                {SKILL_nuclear, Once}};

Shared<LUTMissile> MissileOf(const StaticTables& tables, const GeneralLUTParts& row) {
    if (row.lutMissile) return row.lutMissile;
    if (const auto missile = tables.GetLUTMissile(row.missile_kind, row.missile_level)) return missile;
    if (row.kind_parts != ATK_tron) return {};
    const Shared<LUTItct> craft = tables.GetLUTItct(kTronCraft, row.level);
    return craft ? tables.GetLUTMissile(craft->missile_kind, craft->missile_level) : Shared<LUTMissile>();
}

}  // namespace

float Firepower::Of(int kind_parts, const LUTMissile& missile, float damage, float pause) {
    const auto* weapon = std::ranges::find(kWeapons, kind_parts, [](const auto& each) { return each.kind; });
    if (weapon == std::end(kWeapons)) return 0;
    return weapon->perSecond({.damage = damage,
                              .pause = pause,
                              .beam = missile.laser_keep_sec,
                              .links = static_cast<float>(missile.chain_count)});
}

int Firepower::OfPart(const StaticTables& tables, const GeneralLUTParts& row, float moreDamage, float haste) {
    const Shared<LUTMissile> missile = MissileOf(tables, row);
    if (!missile) return 0;
    const auto damage = static_cast<float>(missile->atk_dmg);
    return FloorToInt(Of(row.kind_parts, *missile, damage + damage * moreDamage, row.atk_speed / (1 + haste)));
}

float Firepower::OfCraft(const LUTItct& row, float damage) {
    return Per(damage, static_cast<float>(row.atk_speed) * kSecondsPerCraftPause);
}

int Firepower::OfCraft(const StaticTables& tables, const LUTItct& row, float moreDamage) {
    const Shared<LUTMissile> missile = tables.GetLUTMissile(row.missile_kind, row.missile_level);
    if (!missile) return 0;
    const auto damage = static_cast<float>(missile->atk_dmg);
    return FloorToInt(OfCraft(row, damage + damage * moreDamage));
}
