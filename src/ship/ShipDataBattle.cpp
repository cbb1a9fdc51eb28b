// A ship gets ready for a battle: its shields, skills and pools, and what its craft add up to.
#include "ship/ShipData.h"

void ShipData::AegisShieldEquipCheck() {}
