// What a ship is built from: every kind of part with its price, strength and pace.
#include "server/tables/Book.h"
#include "server/tables/Stages.h"
#include "shared/parts/PartTable.h"

namespace {

// Which stages the levels of a kind belong to: the first, how many levels there are, and the stages between two.
struct Levels {
    int from;
    int count;
    int apart = 1;
    int Stage(int level) const { return std::min(from + (level - 1) * apart, kStageCount); }
};

// How many of a kind a player may own: so many when it opens, one more after every so many stages, and never more than.
struct Share {
    int first = 1;
    int every = kStageCount;
    int most = 1;
};

struct Part {
    int kind;
    std::string name;  // the words of its text key
    int grade;         // 1 common to 4 legendary; from 2 on it costs core as well
    int power;         // what it takes of the ship's power
    double hp;         // hit points at stage 1
    double price;      // of the stage's price; 0: no player builds it
    double work;       // of the stage's time
    Levels levels;
    Share share;
    int material = 0;  // what its steps from stage 10 on use up, where there is no module for it
};

constexpr int kFirstModuleStage = 10, kLastEarlyStage = 7;

// "Large Vulcan" is STRKEY#PARTS#LARGEVULCAN.
std::string NameKey(const Part& part) {
    std::string key = "STRKEY#PARTS#";
    for (char letter : part.name)
        if (std::isalnum(static_cast<unsigned char>(letter)))
            key += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return key;
}

// What nobody can own has no words of its own.
std::string AboutKey(const Part& part) {
    const int kind = part.kind;
    const bool foreign = (kind > 1 && kind < 100) || kind == IC_stydy_viper || (kind > 1100 && kind <= 1120) ||
                         (kind > 2000 && kind < 3000) || kind > 4000;
    return foreign ? "STRKEY#PARTS#ABOUT#OTHERS" : NameKey(part) + "#ABOUT";
}

// What all families have in common: kind, level, hit points and the price of the step to that level.
template <class Row>
Row Step(Book& book, const Part& part, int level) {
    const int stage = part.levels.Stage(level);
    const Stage& pace = kStages[stage - 1];
    Row row;
    row.kind_parts = part.kind;
    row.name = NameKey(part);
    row.level = level;
    row.hp = Rounded(part.hp * Strength(stage));
    row.cc_level_limit = stage;
    if (part.price == 0) return row;
    // By now a ship has so many parts that each must take less time, and more of what the stores hold.
    const int late = part.kind == Comandcenter ? 0 : std::max(0, stage - kLastEarlyStage);
    const double price = pace.price * part.price * (1 + 0.08 * late);
    row.upgrade_sec = std::max(5, static_cast<int>(pace.seconds * part.work / (1 + 0.3 * late)) / 5 * 5);
    row.upgrade_food = Rounded(price);
    row.upgrade_iron = Rounded(price);
    if (part.grade > 1 || stage >= kFirstModuleStage) row.upgrade_core = Rounded(pace.core * part.price * part.grade);
    const int module = part.material ? part.material : PartFamilyOf(part.kind).module.item;
    if (module && level > 1 && stage >= kFirstModuleStage)
        row.upgrade_bp_set = book.Uses({{module, 1 + (stage - kFirstModuleStage) / 5}});
    return row;
}

// The kind's own row, and how many of it a player may own.
void Announce(Book& book, const Part& part) {
    LUTParts row;
    row.kind_parts = part.kind;
    row.name = NameKey(part);
    row.desc = AboutKey(part);
    row.population_parts = part.power;
    row.grade = part.grade;
    row.is_open = part.price > 0;
    book.parts.push_back(row);
    if (part.price == 0) return;
    for (int level = part.levels.from; level <= kStageCount; ++level) {
        const int more = (level - part.levels.from) / part.share.every;
        book.partsNumLimit.push_back({0, level, part.kind, std::min(part.share.first + more, part.share.most)});
    }
}

// Announces a part and writes its levels; `fill` adds what its family has of its own.
template <class Row>
void Write(Book& book, std::vector<Row>& rows, const Part& part, const std::function<void(Row& row, int level)>& fill) {
    Announce(book, part);
    for (int level = 1; level <= part.levels.count; ++level) {
        rows.push_back(Step<Row>(book, part, level));
        fill(rows.back(), level);
    }
}

void WriteCommandCentres(Book& book) {
    std::vector<Part> centres = {{Comandcenter, "Command Centre", 1, 0, 3000, 1, 1, {1, kStageCount}, {}, kHull}};
    for (const char* name : {"Alien 88 Bridge", "Handsome Bob's Bridge", "Dal Bridge", "Haste Bridge", "Mondo Bridge",
                             "Lyx Bridge", "Zeta Bridge", "Santa's Sleigh"})
        centres.push_back({static_cast<int>(centres.size()) + 1, name, 1, 0, 3000, 0, 0, {1, kStageCount}, {}});
    for (const Part& part : centres)
        Write<LUTCCParts>(book, book.ccParts, part, [](LUTCCParts& row, int level) {
            row.max_population_parts = kStages[level - 1].power;
            row.max_food_num = row.max_iron_num = kStages[level - 1].storage;
        });
}

void WriteProduction(Book& book) {
    // clang-format off
    const std::vector<Part> factories = {
        {PD_food, "Food Factory", 1, 1, 800, 0.3, 0.5, {1, 10}, {2, 3, 8}},
        {PD_iron, "Iron Works",   1, 1, 800, 0.3, 0.5, {1, 10}, {2, 3, 8}},
    };
    // clang-format on
    // A factory fills within a coffee break at first, and over night in the end.
    constexpr double perHour = 1200, growth = 1.35;
    const std::vector<double> hoursToFill = {0.5, 1, 1.5, 2, 3, 4, 5, 6, 8, 10};
    for (const Part& part : factories)
        Write<LUTPdParts>(book, book.pdParts, part, [&](LUTPdParts& row, int level) {
            const double hours = hoursToFill.at(static_cast<size_t>(level - 1));
            row.pd_type = part.kind - PD_food + 1;
            row.pd_sec = static_cast<int>(hours * 3600);
            row.pd_num = Rounded(hours * perHour * std::pow(growth, level - 1));
        });
}

void WriteInterceptorParts(Book& book) {
    const std::vector<std::pair<int, int>> linesAndHaste = {{1, 0},  {1, 8},  {2, 12}, {2, 18}, {3, 22},
                                                            {3, 28}, {4, 34}, {4, 42}, {4, 50}};
    Write<LUTItctPdParts>(book, book.itctPdParts,
                          {IC_production, "Interceptor Factory", 1, 3, 900, 0.4, 0.6, {3, 9, 2}, {}, kEngine},
                          [&](LUTItctPdParts& row, int level) {
                              const auto& [lines, haste] = linesAndHaste.at(static_cast<size_t>(level - 1));
                              row.itct_pd_num = lines;
                              row.itct_pd_acc = haste;
                          });
    const std::vector<int> room = {6, 10, 15, 21, 28, 35, 43, 51, 60};
    Write<LUTItctStrgParts>(
        book, book.itctStrgParts, {IC_hangar, "Hangar", 1, 3, 1100, 0.4, 0.6, {3, 9, 2}, {}, kEngine},
        [&](LUTItctStrgParts& row, int level) { row.max_population_itct = room.at(static_cast<size_t>(level - 1)); });
    Write<LUTItctStrgParts>(book, book.itctStrgParts,
                            {MON_IC_hangar, "Brood Chamber", 1, 0, 1100, 0, 0, {1, kStageCount}, {}},
                            [](LUTItctStrgParts& row, int level) { row.max_population_itct = 3 * level; });

    struct Lab {
        Part part;
        double craftPrice;  // of the stage's price
        int craftSeconds;
    };
    // clang-format off
    const std::vector<Lab> labs = {
        {{IC_stydy_natter,    "Natter Lab",    1, 2, 700, 0.35, 0.5, {3, 5, 3}, {}, kEngine}, 0.010, 60},
        {{IC_stydy_marceline, "Marceline Lab", 2, 2, 700, 0.35, 0.5, {6, 5, 3}, {}, kEngine}, 0.015, 150},
        {{IC_stydy_swordfish, "Swordfish Lab", 2, 3, 700, 0.40, 0.5, {9, 5, 2}, {}, kEngine}, 0.020, 300},
    };
    // clang-format on
    for (const Lab& lab : labs)
        Write<LUTItctStudyParts>(book, book.itctStudyParts, lab.part, [&](LUTItctStudyParts& row, int level) {
            row.itct_food = row.itct_iron = Rounded(kStages[row.cc_level_limit - 1].price * lab.craftPrice);
            row.itct_pd_sec = lab.craftSeconds * (4 + level) / 5;
            row.itct_pd_type = lab.part.kind - IC_stydy_natter + 1;
        });
}

enum Target { Parts = 1, Craft = 2, All = 3 };

struct Weapon {
    Part part;
    double reload;          // seconds from the end of an attack to the next
    Target target = Parts;  // of small guns: craft
    Target first = Parts;   // whom it prefers
};

// clang-format off
// Small guns keep the sky clear of interceptors; everything else goes for the ship.
const std::vector<Weapon> weapons = {
    {{ATK_large_vulcan, "Large Vulcan",    1, 2, 900,  0.30, 0.6, {1, 20},   {3, 3, 8}}, 1.6},
    {{ATK_laser,        "Laser",           1, 3, 1350, 0.30, 0.6, {2, 19},   {2, 3, 7}}, 3},
    {{ATK_railgun,      "Railgun",         1, 3, 900,  0.35, 0.6, {3, 18},   {2, 3, 7}}, 7},
    {{ATK_cannon,       "Cannon",          1, 4, 1000, 0.35, 0.6, {4, 17},   {2, 3, 6}}, 0.8},
    {{ATK_guidemissile, "Guided Missile",  2, 4, 900,  0.40, 0.6, {5, 16},   {2, 3, 6}}, 4, All, Craft},
    {{ATK_vulcan,       "Vulcan",          1, 2, 800,  0.25, 0.5, {3, 18},   {2, 3, 6}}, 1},
    {{ATK_mini_laser,   "Mini Laser",      1, 2, 800,  0.25, 0.5, {4, 17},   {2, 3, 6}}, 2},
    {{ATK_mini_cannon,  "Mini Cannon",     1, 3, 800,  0.25, 0.5, {5, 16},   {2, 3, 6}}, 2},
    {{ATK_cerberus,     "Cerberus",        3, 6, 1700, 0.50, 0.8, {7, 14},   {1, 5, 3}}, 1.5},
    {{ATK_crescendo,    "Crescendo",       3, 6, 1700, 0.60, 0.8, {8, 5, 3}, {1, 6, 3}}, 2},
    {{ATK_accord,       "Accord",          3, 5, 1500, 0.50, 0.8, {9, 12},   {2, 3, 5}}, 2},
    {{ATK_spielban,     "Spielban",        3, 6, 1700, 0.50, 0.8, {11, 10},  {1, 4, 3}}, 0.4},
    {{ATK_energyball,   "Energy Ball",     4, 6, 2000, 0.60, 1.0, {6, 15},   {1, 4, 4}}, 8},
    {{ATK_electronic,   "Chain Lightning", 4, 6, 2000, 0.60, 1.0, {7, 14},   {1, 4, 4}}, 7, All, Parts},
    {{ATK_wide_laser,   "Wide Laser",      4, 6, 2000, 0.60, 1.0, {8, 13},   {1, 4, 4}}, 6},
    {{ATK_tron,         "Tron",            4, 6, 2000, 0.60, 1.0, {10, 11},  {1, 5, 2}}, 1.8},
    // Nobody sells these.
    {{ATK_ninetail,        "Ninetail",      3, 6, 1200, 0, 0, {7, 14}, {}}, 1.5},
    {{ATK_buffalo,         "Buffalo",       3, 6, 1200, 0, 0, {7, 14}, {}}, 1.5},
    {{MON_parasitic,       "Parasite Sac",  1, 2, 900,  0, 0, {1, 20}, {}}, 3},
    {{MON_large_parasitic, "Parasite Hive", 1, 3, 1100, 0, 0, {1, 20}, {}}, 0.8},
    {{MON_tentacle,        "Tentacle",      1, 2, 900,  0, 0, {1, 20}, {}}, 3, All, Craft},
    {{MON_eyeflash,        "Eye",           1, 2, 900,  0, 0, {1, 20}, {}}, 4},
    {{MON_large_eyeflash,  "Great Eye",     1, 3, 1100, 0, 0, {1, 20}, {}}, 0.25},
    {{MON_spit,            "Spitting Maw",  1, 3, 1000, 0, 0, {1, 20}, {}}, 3},
    {{MON_needle,          "Bone Spear",    1, 3, 1000, 0, 0, {1, 20}, {}}, 4},
};
// clang-format on

struct Shield {
    Part part;
    double points;  // at stage 1
    int range;      // in cells; 0: the whole ship
    int pause;      // seconds between two heals
};
// clang-format off
const std::vector<Shield> shields = {
    {{DEF_all,         "Aegis Shield",     1, 3, 900,  0.40, 0.6, {5, 16},   {1, 4, 4}}, 1200, 0, 10},
    {{DEF_section,     "Induction Shield", 1, 2, 800,  0.30, 0.5, {4, 10},   {2, 3, 6}}, 700,  6, 10},
    {{DEF_nightingale, "Nightingale",      4, 5, 1000, 0.60, 0.8, {6, 5, 3}, {1, 5, 3}}, 200,  6, 4},
};
// clang-format on

void WriteOnShip(Book& book, const Part& part, const std::function<void(LUTAtkParts& row, int level)>& fill) {
    Write<LUTAtkParts>(book, book.atkParts, part, [&](LUTAtkParts& row, int level) {
        row.shield_speed = -1;  // neither shields nor heals
        if (const PartFamily* family = FindPartFamily(part.kind); level == 1 && family && family->Legendary()) {
            std::vector<std::pair<int, int>> six;
            for (int i = 0; i < 6; ++i) six.push_back({family->blueprint + i, 1});
            row.upgrade_bp_set = book.Uses(six);
        }
        if (fill) fill(row, level);
    });
}

void WriteWeaponsAndShields(Book& book) {
    for (const Weapon& weapon : weapons)
        WriteOnShip(book, weapon.part, [&](LUTAtkParts& row, int level) {
            const PartFamily& family = PartFamilyOf(weapon.part.kind);
            row.atk_speed = static_cast<float>(weapon.reload);
            row.atk_target = family.small ? Craft : weapon.target;
            row.atk_first_target = family.small ? Craft : weapon.first;
            const EKindMissile missile = family.weapon.missile;
            if (missile == Missile_ic_tron) return;  // Its drones carry it.
            row.missile_kind = missile;
            row.missile_level = level;
            row.missile_num = 1;
        });
    for (const Shield& shield : shields)
        WriteOnShip(book, shield.part, [&](LUTAtkParts& row, int level) {
            row.shield_point = Rounded(shield.points * Strength(row.cc_level_limit));
            row.shield_range = shield.range ? shield.range + level / 3 : 0;
            row.shield_speed = shield.pause;
            if (shield.part.kind == DEF_nightingale)
                row.missile_level = 2 + level;  // its heal, in percent of its own hit points
        });
}

void WriteSkills(Book& book) {
    using FiveLevels = std::array<int, 5>;
    struct Skill {
        Part part;
        FiveLevels seconds;  // how long it lasts
        FiveLevels pause;    // before each use; an even fight lasts 30 to 50 seconds
        FiveLevels percent;  // the speed of missiles in the zone
    };
    // clang-format off
    const std::vector<Skill> skills = {
        {{SKILL_spot_attack, "Converging Fire", 2, 4, 1000, 0.5, 0.8, {5, 5, 3}, {}, kPulse},
         {8, 10, 12, 14, 16}, {22, 21, 20, 19, 18}, {100, 100, 100, 100, 100}},
        {{SKILL_nuclear, "Nuclear Strike", 2, 4, 1000, 0.5, 0.8, {7, 5, 3}, {}, kPulse},
         {1, 1, 1, 1, 1}, {36, 34, 32, 30, 28}, {100, 100, 100, 100, 100}},
        {{SKILL_zzone, "Z Zone", 3, 4, 1000, 0.5, 0.8, {9, 5, 2}, {}, kPulse},
         {10, 12, 14, 16, 18}, {26, 25, 24, 23, 22}, {120, 130, 140, 150, 165}},
        {{SKILL_wideraider, "Wide Raider", 3, 4, 1000, 0.5, 0.8, {11, 5, 2}, {}, kPulse},
         {10, 12, 14, 16, 18}, {26, 25, 24, 23, 22}, {100, 100, 100, 100, 100}},
    };
    // clang-format on
    const FiveLevels charges = {2, 2, 3, 3, 4};
    for (const Skill& skill : skills)
        Write<LUTSkillParts>(book, book.skillParts, skill.part, [&](LUTSkillParts& row, int level) {
            const size_t i = static_cast<size_t>(level - 1);
            row.delay_time = skill.pause[i];
            row.skill_value_1 = skill.seconds[i];
            row.skill_value_2 = skill.percent[i];
            if (skill.part.kind == SKILL_nuclear) {
                row.missile_kind = Missile_skill_nuclear;
                row.missile_level = level;
            }
            row.skill_charge_time = 1800 + 600 * level;
            row.skill_charge_num = charges[i];
            row.skill_charge_food = row.skill_charge_iron = row.upgrade_food / 20;
        });
}

// What stands on ships, and in space, without fighting.
void WriteFittings(Book& book) {
    // clang-format off
    std::vector<Part> parts = {
        {POWER_system,       "Power System",   1, 1, 700, 0.2, 0.4, {1, 1}, {2, 4, 6}},
        {IC_stydy_viper,     "Viper Lab",      2, 3, 700,  0, 0, {9, 5, 2}, {}},  // The shop would list it among the labs.
        {DEF_physical_flare, "Physical Flare", 2, 2, 700,  0, 0, {1, 1}, {}},
        {DEF_energy_flare,   "Energy Flare",   2, 2, 700,  0, 0, {1, 1}, {}},
        {LEGEND_RANK1,       "Reaper",         4, 0, 9000, 0, 0, {1, 1}, {}},
        {LEGEND_RANK2,       "Sword",          4, 0, 7000, 0, 0, {1, 1}, {}},
        {LEGEND_RANK3,       "Mark",           4, 0, 5000, 0, 0, {1, 1}, {}},
        {MON_head,           "Monster Head",   1, 0, 3000, 0, 0, {1, 20}, {}},
        {3001,               "Food Colony",    1, 0, 6000, 0, 0, {1, 20}, {}},
        {3002,               "Iron Colony",    1, 0, 6000, 0, 0, {1, 20}, {}},
        {3003,               "Uranium Colony", 1, 0, 6000, 0, 0, {1, 20}, {}},
    };
    // clang-format on
    for (int i = 1; i <= 14; ++i) parts.push_back({1100 + i, "Monster Shell", 1, 0, 600, 0, 0, {1, 20}, {}});
    // One row of these serves three levels.
    for (int i = 1; i <= 6; ++i) parts.push_back({1114 + i, "Monster Spike", 1, 0, 600, 0, 0, {1, 1}, {}});
    int first = 2000;
    for (int faction = 1; faction <= 7; ++faction) {
        for (int i = 1; i <= 3; ++i) parts.push_back({first + i, "Cargo Bay", 1, 2, 900, 0, 0, {1, 20}, {}});
        parts.push_back({first + 101, "Emblem", 1, 1, 1200, 0, 0, {1, 20}, {}});
        first += 10;
    }
    int place = 4001;
    for (const char* name :
         {"Haste Billboard", "Black Beach Prison", "Broken Black Beach Prison", "Ancient Archives", "Billboard",
          "Ancient Relic", "Meteor", "Space Waste", "Ancient Robot", "Kiv", "Collector"})
        parts.push_back({place++, name, 1, 0, 20000, 0, 0, {1, 1}, {}});
    // The first monsters are young: a new player's two guns fell one of level 1 in some twenty seconds.
    constexpr std::array kYoungHeadHitPoints = {800, 1800};
    for (const Part& part : parts)
        WriteOnShip(book, part, [&](LUTAtkParts& row, int level) {
            if (part.kind == MON_head && level <= std::ssize(kYoungHeadHitPoints))
                row.hp = kYoungHeadHitPoints.at(static_cast<size_t>(level - 1));
        });
}

void WriteGuildMark(Book& book) {
    Write<LUTGuildParts>(book, book.guildParts, {GUILD_PARTS01, "Guild 01", 2, 1, 1500, 0.3, 0.5, {5, 5, 3}, {}},
                         [](LUTGuildParts& row, int level) { row.parts_point = 10 * level * level; });
}

// The construction ship is raised with uranium, at once. The first step costs what the first missions give.
void WriteConstructionShip(Book& book) {
    constexpr int kMostRepairRobots = 5;  // The repair page has no more slots.
    for (int uranium : {0, 150, 600, 1800, 4000}) {
        LUTSPT row;
        row.level = static_cast<int>(book.spt.size()) + 1;
        row.max_build_num = 1 + row.level;
        row.max_repair_num = std::min(row.max_build_num, kMostRepairRobots);
        row.upgrade_uranium = uranium;
        row.cc_level_limit = 1;
        book.spt.push_back(row);
    }
}

}  // namespace

void WriteParts(Book& book) {
    WriteCommandCentres(book);
    WriteProduction(book);
    WriteInterceptorParts(book);
    WriteWeaponsAndShields(book);
    WriteSkills(book);
    WriteFittings(book);
    WriteGuildMark(book);
    WriteConstructionShip(book);
}
