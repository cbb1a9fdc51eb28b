// What things cost, wherever the price follows from an amount or a time. The game shows these prices and the local
// server charges them, so both must come from here.
#pragma once

#include "shared/tables/GeneralLUTParts.h"

class Prices {
public:
    // Uranium in place of missing food or iron.
    static int UraniumFromRes(int64_t amount);
    // Uranium for finishing a wait at once. `free`: the last minute costs nothing, as with parts being built.
    static int UraniumFromTime(int64_t seconds, bool free);
    // For finishing all repairs or all craft at once.
    static int64_t UraniumFromQueue(int64_t seconds) { return int64_t{2} * UraniumFromTime(seconds, false); }

    struct Repair {
        int food = 0, iron = 0, sec = 0;
    };
    static Repair OfRepair(const GeneralLUTParts& row, int durability);

    struct Amounts {
        int64_t food = 0, iron = 0, core = 0, uranium = 0;
    };
    // What a part brings when it is sold: half of all that was put into it.
    static Amounts OfSale(const StaticTables& tables, int kind_parts, int level);
    // The same for one level, in full.
    static Amounts OfStep(const GeneralLUTParts& row) {
        return {row.upgrade_food, row.upgrade_iron, row.upgrade_core, row.upgrade_uranium};
    }
};
