#include "weapons/shots/TronMissile.h"

#include "shared/tables/PartRecords.h"

template struct Registered<TronMissile>;

// All shots of this kind share the row, and each wants the same.
void TronMissile::OnLaunch(Aim) { lut->range = 1; }
