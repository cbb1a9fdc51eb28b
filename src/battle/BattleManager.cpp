#include "battle/BattleManager.h"

template struct Registered<BattleManager>;
