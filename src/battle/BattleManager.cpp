#include "battle/BattleManager.h"

static const Registered<BattleManager> registered;
