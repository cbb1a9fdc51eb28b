/*
 * Reads the limits of a part from its table row and measures its losses against the same row.
 */
#include "battle/PartsController.h"

#include "net/tables/GeneralLUTParts.h"

int PartsController::GetHP() const { return generalLutParts->hp; }
int PartsController::GetSP() const { return generalLutParts->shield_point; }

float PartsController::GetLostPercent() const {
    const auto full = static_cast<float>(generalLutParts->hp);
    // With 30 of 120 left it gives 75. A row without hit points gives 0 instead of dividing by
    // zero.
    return full > 0 ? (1 - static_cast<float>(hp) / full) * 100 : 0;
}
