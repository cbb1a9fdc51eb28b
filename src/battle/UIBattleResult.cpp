/*
 * Ends the bonus count-up at once, without changing anything shown.
 */
#include "battle/UIBattleResult.h"

Routine UIBattleResult::BonusAnimaition() { co_return; }
