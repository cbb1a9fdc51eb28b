/*
 * Finds the missile row that a part's row names by kind and level.
 */
#include "net/tables/GeneralLUTParts.h"

#include "net/tables/StaticTables.h"

void GeneralLUTParts::SetLutMissile(const StaticTables& tables) {
    lutMissile = tables.GetLUTMissile(missile_kind, missile_level);
}
