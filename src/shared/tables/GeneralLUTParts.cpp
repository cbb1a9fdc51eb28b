/*
 * Fetches a part's missile row by missile_kind and missile_level, which must be filled first.
 */
#include "shared/tables/GeneralLUTParts.h"

#include "shared/tables/StaticTables.h"

void GeneralLUTParts::SetLutMissile(const StaticTables& tables) {
    lutMissile = tables.GetLUTMissile(missile_kind, missile_level);
}
