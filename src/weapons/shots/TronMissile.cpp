#include "weapons/shots/TronMissile.h"

#include "shared/tables/PartRecords.h"

template struct Registered<TronMissile>;

void TronMissile::OnLaunch(Aim) { lut->range = 1; }
