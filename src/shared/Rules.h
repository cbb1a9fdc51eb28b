// Rules that the game's screens show and the local server settles by, so both must come from here. Prices stand in
// Prices.h.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

struct GeneralLUTParts;
struct LUTEquip;

class Rules {
public:
    static constexpr int64_t kSeasonSeconds = 7 * 86'400;  // of the league and of the guilds' raids
    // Kinds that belong to the ship for good: they can be neither put into the hold nor sold.
    static bool StaysOnShip(int kind_parts);
    // A part of one of these kinds must be there before one of this kind can be built. Empty where nothing is asked.
    static std::span<const int> Forerunners(int kind_parts);
    // The kind of part that a place in the league earns; 0 for one that is no legend's.
    static int LegendKind(int rank);
    // What a part has made after so many seconds.
    static int Harvest(const GeneralLUTParts& row, int64_t seconds);
    // How much of what comes in finds room. A store may hold more than its limit.
    static int64_t Stored(int64_t stock, int64_t amount, int64_t limit);
    // A harvest comes in whole as long as there is any room, even beyond the limit, and into a full store not at all.
    static int64_t StoredHarvest(int64_t stock, int64_t harvest, int64_t limit);
    // What a battle takes off a part's durability. `damage` is what it lost of its hit points, in percent.
    static float BattleWear(float damage);
    // What is left of it then. Equipment spares the part a share of the wear.
    static int Worn(int durability, float damage, float spared);
    // How long a production part needs for one craft of a study part.
    static int64_t SecondsPerCraft(const GeneralLUTParts& study, const GeneralLUTParts& production);

    // Goals of these kinds count won battles, which the game reports one by one. Of all others it tells how far the
    // player has come.
    static bool CountsWonBattles(int black_box_type);

    // Repairs and interceptors: each that waits goes to the slot that is free first. Takes the seconds that the slots
    // are still busy and those that each waiting one needs; returns those until all are done.
    static int64_t UntilAllDone(std::vector<int64_t> slots, std::span<const int64_t> waiting);

    // Which parts take equipment at all, which take that for weapons, and whether a piece fits a kind of part.
    static bool HasEquipmentSlots(int kind_parts);
    static bool TakesWeaponEquipment(int kind_parts);
    static bool Fits(const LUTEquip& row, int kind_parts);
    static constexpr int kForOnePart = 1, kForWeapons = 2, kForAllParts = 3;  // the kinds of equipment

    // What may come of making equipment, in percent. The game shows the amounts without their sign.
    struct Odds {
        std::array<float, 4> grades{};        // C, B, A, S
        float forOnePart = 0, forOthers = 0;  // the latter: for weapons, and just as likely for all parts
    };
    static Odds OfEquipment(int resources, int material);
};
