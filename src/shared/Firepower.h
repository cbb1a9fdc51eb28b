// What weapons and craft deal in a second. The game shows these figures, and the local server weighs ships by them.
#pragma once

#include "shared/tables/StaticTables.h"

class Firepower {
public:
    // Of a weapon whose shots do so much damage, with that pause between two attacks. 0 for what is no weapon.
    static float Of(int kind_parts, const LUTMissile& missile, float damage, float pause);
    // Skills are used now and then, so they stay out of what a ship's weapons add up to.
    static bool AddsUp(const GeneralLUTParts& row) { return row.id_lut_skill_parts == 0; }
    // Equipment adds a share to the damage, and one to the pace.
    static int OfPart(const StaticTables& tables, const GeneralLUTParts& row, float moreDamage = 0, float haste = 0);
    static float OfCraft(const LUTItct& row, float damage);
    static int OfCraft(const StaticTables& tables, const LUTItct& row, float moreDamage = 0);
};
