// What things are worth: prices in uranium, a part's strength, and the grades of the league.
#include <chrono>
#include <cstdio>

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "shared/Prices.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/ShipData.h"

namespace {

// One salvo of a weapon.
struct Fire {
    float damage;
    float pause;  // seconds until the next one
    float beam;   // seconds that its beam lasts
    float jumps;  // how often its lightning leaps on
};

// A weapon whose row holds no time at all does nothing.
float Per(float damage, float seconds) { return seconds > 0 ? damage / seconds : 0; }

// So many shots, and the milliseconds between them.
template <int shots, int gap>
float Salvo(const Fire& f) {
    return Per(f.damage * shots, f.pause + gap / 1000.0f * shots);
}
float Beam(const Fire& f) { return Per(f.damage * (f.beam / 0.1f), f.pause + f.beam); }
float Rail(const Fire& f) { return Per(f.damage * (f.beam + f.beam), f.pause + f.beam); }
float EnergyBall(const Fire& f) { return Per(f.damage * 25, f.pause + f.beam); }
float Lightning(const Fire& f) { return Per(f.damage * 4, f.pause + f.jumps * 0.5f + 2); }
float Crescendo(const Fire& f) { return (f.damage + 1) * 5 * 0.04f; }
template <int shots>
float Shots(const Fire& f) {
    return Per(f.damage, f.pause) * shots;
}
float Pair(const Fire& f) { return Per(f.damage + f.damage, f.pause); }
float Once(const Fire& f) { return f.damage; }

constexpr int kTronCraft = 5;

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
                {MON_tentacle, Beam},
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

Shared<LUTMissile> MissileOf(const GeneralLUTParts& row) {
    if (row.lutMissile) return row.lutMissile;
    const Ref<WWWServer> tables = WWWServer::instance();
    if (const auto missile = tables->GetLUTMissile(row.missile_kind, row.missile_level)) return missile;
    if (row.kind_parts != ATK_tron) return {};
    const Shared<LUTItct> craft = tables->GetLUTItct(kTronCraft, row.level);
    return craft ? tables->GetLUTMissile(craft->missile_kind, craft->missile_level) : Shared<LUTMissile>();
}

int64_t SecondsOf(const Clock::Date& date) {
    using namespace std::chrono;
    const sys_days day = year(date.year) / date.month / date.day;
    return day.time_since_epoch().count() * 86'400LL + date.hour * 3'600 + date.minute * 60 + date.second;
}

}  // namespace

int PublicFunc::GetUraniumFromRes(int64_t amount) { return Prices::UraniumFromRes(amount); }

int PublicFunc::GetUraniumFromTime(int64_t seconds, bool free) { return Prices::UraniumFromTime(seconds, free); }

void PublicFunc::GetRepairValue(int, const BrokenParts& part, int& food, int& iron, int& sec) {
    const Shared<GeneralLUTParts> row = WWWServer::instance()->GetGeneralParts(part.kind_parts, part.level);
    const Prices::Repair repair = row ? Prices::OfRepair(*row, part.durability) : Prices::Repair();
    food = repair.food;
    iron = repair.iron;
    sec = repair.sec;
}

void PublicFunc::GetRepairValue(int ccLevel, const BrokenParts& part, int& food, int& iron) {
    int sec = 0;
    GetRepairValue(ccLevel, part, food, iron, sec);
}

int PublicFunc::GetHPGeneralParts(const GeneralLUTParts& row, int addHp, float addHpPer, float legendHp) {
    return row.hp + addHp + FloorToInt((addHpPer + legendHp) * static_cast<float>(row.hp));
}

int PublicFunc::GetDPS(const GeneralLUTParts& row, float equipAddDamagePer, float equipDecMissileDelay) {
    const auto* weapon = std::ranges::find(kWeapons, row.kind_parts, [](const auto& each) { return each.kind; });
    if (weapon == std::end(kWeapons)) return 0;
    const Shared<LUTMissile> missile = MissileOf(row);
    if (!missile) return 0;
    const auto damage = static_cast<float>(missile->atk_dmg);
    return FloorToInt(weapon->perSecond({.damage = damage + damage * equipAddDamagePer,
                                         .pause = row.atk_speed / (1 + equipDecMissileDelay),
                                         .beam = missile->laser_keep_sec,
                                         .jumps = static_cast<float>(missile->chain_count)}));
}

int PublicFunc::GetDPS(const PartsController& part) {
    float per = 0, del = 0;
    return GetDPS(part, per, del);
}

int PublicFunc::GetDPS(const PartsController& part, float& per, float& del) {
    const float ofShip = part.thisShip ? part.thisShip->addLegendPartsDamage + part.thisShip->fRaidBuffDPS : 0;
    per = ofShip + (part.fExplosiveAddDamagePer + part.fPowerSupplyAddDamagePer);
    del = part.fDecreaseMissileDelay;
    return GetDPS(*part.generalLutParts, per, del);
}

PublicFunc::ELegendShip PublicFunc::GetLegendShip(int rank) {
    const int kind = Rules::LegendKind(rank);
    return kind == 0 ? ELegendShip::None : static_cast<ELegendShip>(kind - LEGEND_RANK1 + 1);
}

void PublicFunc::CheckLegendParts(int rank, float& addDam, float& addHp) {
    if (GetLegendShip(rank) == ELegendShip::None) return;
    const auto [damage, health] = ShipData::GetLegendBonus(rank);
    addDam = 1 + damage;
    addHp = 1 + health;
}

void PublicFunc::GetGradeAndGradeLv(int tier, int& grade, int& gradelv) {
    grade = tier == 0 ? 0 : (tier - 1) / 3 + 1;
    gradelv = tier == 0 ? 0 : 3 - (tier - 1) % 3;
}

std::string PublicFunc::GetDiffTime(const std::string& dt) {
    Clock::Date then{};
    if (std::sscanf(dt.c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &then.year, &then.month, &then.day, &then.hour, &then.minute,
                    &then.second) != 6)
        return "";
    return Utills::GetTimeMinute(std::max<int64_t>(0, SecondsOf(Clock::Local()) - SecondsOf(then)));
}
