#include "battle/PartsEquip.h"

void PartsEquip::CheckMyEquip(bool) {}
