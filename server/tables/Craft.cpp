// What flies: interceptors, and the missiles and beams of parts, interceptors and skills.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "shared/tables/EKindMissile.h"

namespace {

constexpr int kPhysical = 1, kEnergy = 2;
constexpr int kAtAim = 2, kAtTarget = 1;            // strikes what lies at its aim point, or follows its target
constexpr float kOne = 1, kAround = 2, kCross = 3;  // strikes one object, all within range, or a cross

struct Missile {
    int kind;
    const char* name;
    double dps;   // damage a second at stage 1, of a part or craft that fires it
    double hits;  // hits of one attack
    double busy;  // seconds that the attack itself takes
    float speed;  // 1 crosses the gap between two ships in little more than a second
    int range;
    float rangeType;
    int targeting;
    int type;
    float hold = 0;  // seconds that a beam lasts or a shot lives on
    int chain = 0;
    float tick = 0.1f;
};

// Beams hit ten times a second. What strikes many parts at once is given less, for it counts several times over.
const std::vector<Missile> missiles = {
    {Missile_parts_vulcan, "Vulcan Round", 30, 4, 0.2, 1.4f, 0, kOne, kAtAim, kPhysical},
    {Missile_parts_mini_cannon, "Small Shell", 26, 2, 0.5, 1.2f, 2, kAround, kAtAim, kPhysical},
    {Missile_parts_large_vulcan, "Large Vulcan Round", 40, 8, 0.4, 1.4f, 0, kOne, kAtTarget, kPhysical},
    {Missile_parts_cannon, "Cannon Shell", 30, 1, 0, 1.1f, 2, kAround, kAtTarget, kPhysical},
    {Missile_parts_guidemissile, "Guided Rocket", 44, 4, 0.4, 1.2f, 0, kOne, kAtTarget, kPhysical},
    {Missile_parts_cerberus, "Cerberus Shot", 75, 3, 0, 1.5f, 0, kOne, kAtAim, kPhysical},
    {Missile_parts_accord, "Accord Shot", 60, 1, 0, 1.5f, 1, kOne, kAtTarget, kEnergy},
    {Missile_parts_spielban, "Spielban Column", 20, 4, 0, 1, 10, kOne, kAtTarget, kEnergy, 1, 0, 0.25f},
    {Missile_ic_tron, "Drone Shot", 24, 2, 0, 1.4f, 1, kOne, kAtTarget, kPhysical},
    {Missile_ic_natter, "Natter Round", 12, 1, 0, 1.6f, 0, kOne, kAtTarget, kPhysical},
    {Missile_ic_marceline, "Marceline Round", 16, 1, 0, 1.6f, 0, kOne, kAtTarget, kPhysical},
    {Missile_ic_swordfish, "Swordfish Beam", 24, 10, 0, 1, 0, kOne, kAtTarget, kEnergy, 1},
    {Missile_ic_monster01, "Monster Spit", 12, 1, 0, 1.6f, 0, kOne, kAtTarget, kEnergy},
    {Missile_skill_nuclear, "Nuclear Missile", 1500, 1, 0, 1, 6, kAround, kAtTarget, kPhysical},
    {Missile_parts_mini_laser, "Small Beam", 30, 20, 2, 2, 0, kOne, kAtTarget, kEnergy, 2},
    {Missile_parts_laser, "Beam", 46, 30, 3, 2, 0, kOne, kAtTarget, kEnergy, 3},
    {Missile_parts_energyball, "Energy Ball", 35, 25, 7, 0.5f, 5, kAround, kAtAim, kEnergy, 7, 0, 0.2f},
    {Missile_parts_electronic, "Lightning", 35, 4, 4.5, 1, 0, kOne, kAtTarget, kEnergy, 0, 5, 1},
    {Missile_parts_railgun, "Railgun Slug", 12, 2, 1, 1.8f, 0, kOne, kAtAim, kPhysical, 1, 0, 0.01f},
    {Missile_parts_wide_laser, "Wide Beam", 40, 30, 3, 1.5f, 1, kOne, kAtAim, kEnergy, 3, 0, 0.3f},
    {Missile_monster_parasitic, "Parasite", 36, 6, 0.6, 2.5f, 0, kOne, kAtTarget, kPhysical},
    {Missile_monster_large_parasitic, "Large Parasite", 40, 4, 0.4, 2, 2, kAround, kAtTarget, kPhysical},
    {Missile_monster_tentacle, "Tentacle", 30, 4, 4, 8, 0, kOne, kAtTarget, kPhysical, 4, 4},
    {Missile_monster_eyeflash, "Glance", 36, 1, 0, 1, 0, kCross, kAtTarget, kEnergy},
    {Missile_monster_large_eyeflash, "Great Glance", 36, 1, 0, 1, 5, kCross, kAtTarget, kEnergy},
    {Missile_monster_spit, "Acid", 40, 1, 0, 1, 0, kOne, kAtTarget, kEnergy},
    {Missile_monster_needle, "Bone Needle", 16, 2, 1, 1.5f, 1, kOne, kAtAim, kPhysical, 1, 0, 0.5f},
};

LUTMissile Row(int kind, const char* name, int level) {
    LUTMissile row;
    row.kind_missile = kind;
    row.name = name;  // no screen shows it
    row.level = level;
    row.draw_speed = 1;
    return row;
}

void WriteMissile(Book& book, const Missile& missile, int level, int stage, double secondsBetweenAttacks) {
    LUTMissile row = Row(missile.kind, missile.name, level);
    const double attack = missile.dps * Strength(stage) * (secondsBetweenAttacks + missile.busy);
    row.atk_dmg = row.min_dmg = std::max(1, static_cast<int>(std::lround(attack / missile.hits)));
    row.speed = missile.speed;
    row.range = missile.range;
    row.range_type = missile.rangeType;
    row.targeting_type = missile.targeting;
    row.is_pass = missile.kind == Missile_parts_railgun || missile.kind == Missile_monster_needle;
    row.is_sec_dmg = missile.hold > 0;
    row.chain_count = missile.chain;
    row.laser_keep_sec = missile.hold;
    row.time_md = std::max(missile.hold, 1.0f);
    row.tick_time = missile.tick;
    row.type = missile.type;
    book.missile.push_back(row);
}

// The Crescendo's beam starts weak, gains every second and is at its strongest after two thirds of a minute.
void WriteCrescendo(Book& book, int level, int stage) {
    constexpr int secondsToGrow = 40;
    LUTMissile row = Row(Missile_parts_slow_hunter, "Crescendo Beam", level);
    row.min_dmg = std::max(1, static_cast<int>(4 * Strength(stage)));
    row.atk_dmg = row.min_dmg + secondsToGrow * std::max(1, static_cast<int>(0.4 * Strength(stage)));
    row.time_md = secondsToGrow;
    row.speed = 0.3f;
    row.draw_speed = 1.5f;
    row.range_type = kOne;
    row.targeting_type = kAtAim;
    row.is_sec_dmg = 1;
    row.laser_keep_sec = 60;
    row.tick_time = 0.2f;
    row.type = kEnergy;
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
    {3, "SWORDFISH", 4, 500, 25, 15, Missile_ic_swordfish, 5, 9, 2},
    {4, "MONSTER1", 2, 240, 20, 12, Missile_ic_monster01, 5, 1, 4},
    {5, "DRONE", 1, 300, 15, 8, Missile_ic_tron, 11, 10, 1},
};

const Missile& Of(int kind) {
    return *std::find_if(missiles.begin(), missiles.end(), [kind](const Missile& m) { return m.kind == kind; });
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
            WriteMissile(book, Of(craft.missile), level, stage, craft.pause * 0.1);
        }
    }
    // Parts and skills fire the missile of their own level; the same missile of two kinds of part is written once.
    std::map<std::pair<int, int>, bool> written;
    for (const LUTAtkParts& part : book.atkParts) {
        if (part.missile_kind == 0 || std::exchange(written[{part.missile_kind, part.missile_level}], true)) continue;
        if (part.missile_kind == Missile_parts_slow_hunter)
            WriteCrescendo(book, part.missile_level, part.cc_level_limit);
        else WriteMissile(book, Of(part.missile_kind), part.missile_level, part.cc_level_limit, part.atk_speed);
    }
    for (const LUTSkillParts& part : book.skillParts)
        if (part.missile_kind) WriteMissile(book, Of(part.missile_kind), part.missile_level, part.cc_level_limit, 1);
}
