/*
 * Works out damage per second. The part's family chooses the formula, the missile's row gives beam
 * time and chain count, and damage and pause come from the caller. The versions that take the
 * tables look up the missile, add the bonus to its damage and pass it on to the float versions;
 * without a missile they give 0.
 */
#include "shared/Firepower.h"

#include "engine/basics/Numbers.h"
#include "shared/parts/PartTable.h"

namespace {

// What one attack of a weapon does.
struct Attack {
    float damage;
    float pause;  // seconds until the next one
    float beam;   // seconds that its beam lasts
    float links;  // how often its lightning leaps on, or its grip closes
};

// A weapon whose row holds no time at all does nothing.
float Per(float damage, float seconds) { return seconds > 0 ? damage / seconds : 0; }

float PerSecond(const PartFirepower& weapon, const Attack& a) {
    const auto shots = static_cast<float>(weapon.shots);
    switch (weapon.count) {
        case PartFirepower::None: return 0;
        // Each shot adds its gap to the cycle: 3 shots of 10 with gaps of 0.2 and a pause of 1.4
        // deal 30 in 2 seconds, so 15.
        case PartFirepower::PerSalvo: return Per(a.damage * shots, a.pause + weapon.gap * shots);
        // Damage counts once for every 0.1 seconds of beam: 5 damage, 2 seconds of beam and a
        // pause of 3 make 100 in 5 seconds, so 20.
        case PartFirepower::PerBeam: return Per(a.damage * (a.beam / 0.1f), a.pause + a.beam);
        case PartFirepower::PerGrip: return Per(a.damage * a.links, a.pause + a.beam);
        case PartFirepower::PerSlug: return Per(a.damage * (a.beam + a.beam), a.pause + a.beam);
        case PartFirepower::PerBall: return Per(a.damage * 25, a.pause + a.beam);
        // Links only lengthen the cycle: with 4 of them and a pause of 1, the fourfold damage is
        // spread over 5 seconds.
        case PartFirepower::PerLightning: return Per(a.damage * 4, a.pause + a.links * 0.5f + 2);
        // The pause plays no part here: a damage of 9 gives 10 * 5 * 0.04 = 2.
        case PartFirepower::PerCrescendo: return (a.damage + 1) * 5 * 0.04f;
        case PartFirepower::PerShot: return Per(a.damage, a.pause) * shots;
        case PartFirepower::PerPair: return Per(a.damage + a.damage, a.pause);
        case PartFirepower::PerStrike: return a.damage;
    }
    return 0;
}

constexpr int kTronCraft = 5;
// Craft rows count their pause in tenths of a second, so an atk_speed of 15 is 1.5 seconds.
constexpr float kSecondsPerCraftPause = 0.1f;

// Takes the missile that the row already holds, then the one its kind and level name. Only
// ATK_tron parts go on to the missile of their craft, at the part's own level. Null when none is
// found.
Shared<LUTMissile> MissileOf(const StaticTables& tables, const GeneralLUTParts& row) {
    if (row.lutMissile) return row.lutMissile;
    if (const auto missile = tables.GetLUTMissile(row.missile_kind, row.missile_level)) return missile;
    if (row.kind_parts != ATK_tron) return {};
    const Shared<LUTItct> craft = tables.GetLUTItct(kTronCraft, row.level);
    return craft ? tables.GetLUTMissile(craft->missile_kind, craft->missile_level) : Shared<LUTMissile>();
}

}  // namespace

float Firepower::Of(int kind_parts, const LUTMissile& missile, float damage, float pause) {
    const PartFamily* weapon = FindPartFamily(kind_parts);
    if (!weapon) return 0;
    return PerSecond(weapon->firepower, {.damage = damage,
                                         .pause = pause,
                                         .beam = missile.laser_keep_sec,
                                         .links = static_cast<float>(missile.chain_count)});
}

int Firepower::OfPart(const StaticTables& tables, const GeneralLUTParts& row, float moreDamage, float haste) {
    const Shared<LUTMissile> missile = MissileOf(tables, row);
    if (!missile) return 0;
    const auto damage = static_cast<float>(missile->atk_dmg);
    // A moreDamage of 0.5 turns 100 into 150, and a haste of 0.25 shortens a pause of 2 to 1.6.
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
