#include "battle/PartsController.h"

#include "net/tables/GeneralLUTParts.h"

int PartsController::GetHP() const { return generalLutParts->hp; }
int PartsController::GetSP() const { return generalLutParts->shield_point; }
