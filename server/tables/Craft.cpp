// What flies: interceptors, and the missiles and beams of parts, interceptors and skills.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "shared/Firepower.h"
#include "shared/parts/MissileTable.h"

namespace {

constexpr int kAtAim = 2, kAtTarget = 1;            // strikes what lies at its aim point, or follows its target
constexpr float kOne = 1, kAround = 2, kCross = 3;  // strikes one object, those around or in its way, or a cross
constexpr float kCrescendoHaste = 2;                // by which its beam moves faster once it has hit

struct Missile {
    int kind;
    const char* name;
    double dps;   // damage a second at stage 1, of a part or craft that fires it
    float speed;  // 1 crosses the gap between two ships in little more than a second
    int range;
    float rangeType;
    int targeting;
    float hold = 0;  // seconds that a beam lasts or a shot lives on
    int chain = 0;
    float tick = 0.1f;  // seconds between two hits of what lasts
};

// What a weapon deals in a plain battle is what the game shows for it (tests/battle/FirepowerTest.cpp): pauses, ticks
// and ranges are chosen so.
const std::vector<Missile> missiles = {
    {Missile_parts_vulcan, "Vulcan Round", 30, 1.4f, 0, kOne, kAtAim},
    {Missile_parts_mini_cannon, "Small Shell", 26, 2.5f, 3, kAround, kAtAim},
    {Missile_parts_large_vulcan, "Large Vulcan Round", 40, 1.4f, 0, kOne, kAtTarget},
    {Missile_parts_cannon, "Cannon Shell", 45, 1.1f, 1, kAround, kAtTarget},
    {Missile_parts_guidemissile, "Guided Rocket", 44, 1.2f, 0, kOne, kAtTarget},
    {Missile_parts_cerberus, "Cerberus Shot", 95, 1.5f, 0, kOne, kAtAim},
    {Missile_parts_accord, "Accord Shot", 80, 1.5f, 1, kOne, kAtTarget},
    {Missile_parts_spielban, "Spielban Column", 95, 1, 3, kAround, kAtTarget, 1, 0, 1},
    {Missile_ic_tron, "Drone Shot", 45, 1.4f, 1, kOne, kAtTarget},
    {Missile_ic_natter, "Natter Round", 12, 1.6f, 0, kOne, kAtTarget},
    {Missile_ic_marceline, "Marceline Round", 16, 1.6f, 0, kOne, kAtTarget},
    {Missile_ic_swordfish, "Swordfish Beam", 30, 1, 0, kOne, kAtTarget, 1, 0, 1},
    {Missile_ic_monster01, "Monster Spit", 10, 1.6f, 0, kOne, kAtTarget},
    {Missile_skill_nuclear, "Nuclear Missile", 1500, 1, 6, kAround, kAtTarget},
    {Missile_parts_mini_laser, "Small Beam", 30, 2, 0, kOne, kAtTarget, 2},
    {Missile_parts_laser, "Beam", 60, 2, 0, kOne, kAtTarget, 3, 0, 0.08f},
    {Missile_parts_energyball, "Energy Ball", 160, 0.5f, 5, kAround, kAtAim, 7, 0, 0.4f},
    {Missile_parts_electronic, "Lightning", 120, 1, 0, kOne, kAtTarget, 0, 4, 10},
    {Missile_parts_slow_hunter, "Crescendo Beam", 90, 0.3f, 0, kOne, kAtAim, 40, 0, 1.6f},
    {Missile_parts_railgun, "Railgun Slug", 70, 1.8f, 0, kAround, kAtAim, 20, 0, 0.01f},
    {Missile_parts_wide_laser, "Wide Beam", 170, 1.5f, 1, kAround, kAtAim, 3, 0, 0.4f},
    {Missile_monster_parasitic, "Parasite", 36, 2.5f, 0, kOne, kAtTarget},
    {Missile_monster_large_parasitic, "Large Parasite", 70, 2, 1, kAround, kAtTarget},
    {Missile_monster_tentacle, "Tentacle", 30, 8, 0, kOne, kAtTarget, 4, 4},
    {Missile_monster_eyeflash, "Glance", 30, 1, 0, kCross, kAtTarget},
    {Missile_monster_large_eyeflash, "Great Glance", 200, 1, 1, kCross, kAtTarget},
    {Missile_monster_spit, "Acid", 36, 1, 0, kOne, kAtTarget},
    {Missile_monster_needle, "Bone Needle", 30, 1.5f, 1, kOne, kAtAim, 2, 0, 1},
};

// `perDamage` tells what one point of a hit's damage is worth in a second.
void WriteMissile(Book& book, const Missile& missile, int level, int stage,
                  const std::function<double(const LUTMissile& row)>& perDamage) {
    LUTMissile row;
    row.kind_missile = missile.kind;
    row.name = missile.name;  // no screen shows it
    row.level = level;
    row.speed = missile.speed;
    row.draw_speed = missile.kind == Missile_parts_slow_hunter ? kCrescendoHaste : 1;
    row.range = missile.range;
    row.range_type = missile.rangeType;
    row.targeting_type = missile.targeting;
    row.is_pass = missile.kind == Missile_parts_railgun || missile.kind == Missile_monster_needle;
    row.is_sec_dmg = missile.hold > 0;
    row.chain_count = missile.chain;
    row.laser_keep_sec = missile.hold;
    row.time_md = std::max(missile.hold, 1.0f);
    row.tick_time = missile.tick;
    row.type = FindMissileKind(missile.kind).DamageType();
    row.atk_dmg = std::max(1, static_cast<int>(std::lround(missile.dps * Strength(stage) / perDamage(row))));
    row.min_dmg = missile.kind == Missile_parts_slow_hunter ? 1 : row.atk_dmg;
    book.missile.push_back(row);
}

struct Craft {
    int kind;
    const char* key;  // of its text
    int room;
    double hp;
    int pause;  // tenths of a second between two shots
    int range;
    int missile;
    int levels;
    int from, apart;  // the stages of the levels
};
const std::vector<Craft> crafts = {
    {1, "NATTER", 2, 240, 15, 12, Missile_ic_natter, 5, 3, 3},
    {2, "MARCELINE", 3, 360, 20, 8, Missile_ic_marceline, 5, 6, 3},
    {3, "SWORDFISH", 4, 500, 8, 15, Missile_ic_swordfish, 5, 9, 2},
    {4, "MONSTER1", 2, 240, 50, 12, Missile_ic_monster01, 5, 1, 4},
    {5, "DRONE", 1, 300, 15, 8, Missile_ic_tron, 11, 10, 1},
};

const Missile& Of(int kind) {
    const auto found = std::ranges::find(missiles, kind, &Missile::kind);
    if (found == missiles.end())
        throw std::logic_error("missile " + std::to_string(kind) + " has no line in Craft.cpp");
    return *found;
}

}  // namespace

void WriteCraft(Book& book) {
    for (const Craft& craft : crafts) {
        const std::string name = std::string("STRKEY#ITCT#") + craft.key;
        for (int level = 1; level <= craft.levels; ++level) {
            const int stage = craft.from + (level - 1) * craft.apart;
            LUTItct row;
            row.kind_itct = craft.kind;
            row.name = name;
            row.level = level;
            row.hp = Rounded(craft.hp * Strength(stage));
            row.population_itct = craft.room;
            row.atk_speed = craft.pause;
            row.atk_target = row.atk_first_target = 1;
            row.atk_range = craft.range;
            row.atk_degree = 10;
            row.move_speed = 1;
            row.missile_kind = craft.missile;
            row.missile_level = level;
            book.itct.push_back(row);
            WriteMissile(book, Of(craft.missile), level, stage,
                         [&](const LUTMissile&) { return Firepower::OfCraft(row, 1); });
        }
    }
    // Parts and skills fire the missile of their own level; the same missile of two kinds of part is written once.
    std::map<std::pair<int, int>, bool> written;
    for (const LUTAtkParts& part : book.atkParts)
        if (part.missile_kind != 0 && !std::exchange(written[{part.missile_kind, part.missile_level}], true))
            WriteMissile(book, Of(part.missile_kind), part.missile_level, part.cc_level_limit,
                         [&](const LUTMissile& row) { return Firepower::Of(part.kind_parts, row, 1, part.atk_speed); });
    for (const LUTSkillParts& part : book.skillParts)
        if (part.missile_kind)
            WriteMissile(book, Of(part.missile_kind), part.missile_level, part.cc_level_limit,
                         [](const LUTMissile&) { return 1; });
}
