// What flies about on the sector map.
#pragma once

#include "shared/PartKinds.h"

// The `object_type` of a map object.
enum EKindObject : int {
    OBJ_my_ship = 0,
    OBJ_npc = 1,
    OBJ_monster = 2,
    OBJ_player = 3,
    OBJ_colony = 4,
    OBJ_named = 5,
    OBJ_arena = 6,
    OBJ_event = 7,
    OBJ_collector = 10,
    OBJ_raid = 10,  // The enemy of a guild raid stands on no map, and shares the Collector's number.
    OBJ_dummy = 30,
};

// The `sub_type` of a colony's map object, its `colony_type`, and the `type` of its deliveries.
enum EKindColony : int { COLONY_food = 1, COLONY_iron = 2, COLONY_uranium = 3 };

// Objects that the story knows by their `pvp_flag`.
enum ENamedObject : int {
    NAMED_bob = 10'001,
    NAMED_archives_guardian = 10'004,
    NAMED_eden_island = 10'006,
    NAMED_kaiba = 10'007,
    NAMED_noisy_pig = 10'009,
    NAMED_prison = 50'002,
    NAMED_broken_prison = 50'003,
    NAMED_archives = 50'004,
    NAMED_billboard = 50'005,
    NAMED_relic = 50'006,
    NAMED_meteor = 50'007,
    NAMED_waste = 50'008,
    NAMED_robot = 50'009,
    NAMED_collector = 999'999,
};

// The text key of a story ship's name; empty for those that have none.
constexpr const char* NameOfStoryShip(int pvp_flag) {
    switch (pvp_flag) {
        case NAMED_bob: return "STRKEY#CHANAME#BOB";
        case NAMED_kaiba: return "STRKEY#BLACKBOXTITLE26";
        case NAMED_archives_guardian: return "STRKEY#IDNAMERAZALGUL";
        case NAMED_eden_island: return "STRKEY#IDNAMEEDENISLAND";
        case NAMED_noisy_pig: return "STRKEY#IDNAMENOISYPIG";
        default: return "";
    }
}

// What else the `pvp_flag` says about an object.
inline constexpr KindRange kLegendFlags{1, 102}, kQuestShipFlags{10'001, 20'000}, kWantedShipFlags{20'001, 30'000},
    kGoldGoblinFlags{30'001, 40'000}, kNamedObjectFlags{50'001, 60'000};

// A named object is a single part, such as kind 4002 for the prison.
constexpr int PartKindOfNamed(int pvp_flag) { return pvp_flag - 46'000; }

// The `sub_type` of a computer ship holds its grade in the units digit and its hull in the tens digit. A captain's own
// ship keeps the name that the server gave it, and flies only once in a sector.
inline constexpr int kCaptainGrade = 5;
constexpr bool IsCaptainsShip(int sub_type) { return sub_type % 10 == kCaptainGrade; }
inline constexpr int kCargoBoxSubType = 100;  // The `sub_type` of a computer ship that is only a drifting container.
inline constexpr int kMostColonies = 5;       // That one player may own.
inline constexpr int kOpenSectors = 7;        // Sectors 1 to 7 can be entered.
