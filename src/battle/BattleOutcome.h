// Books what comes of a battle: missions and the story hear who won, the ship's parts wear down, the stocks grow. The
// result screen only shows it.
#pragma once

#include <cstdint>

class BattleManager;
struct ResultPvpOutput;

namespace BattleOutcome {

void Report(const BattleManager& battle);
void WearParts();

struct NoRoom {
    int64_t food = 0, iron = 0;
};
// Returns what found no room. A store that is over its limit keeps what it has; a ship without command centre has no
// limit.
NoRoom StoreSpoils(const ResultPvpOutput& spoils);

}  // namespace BattleOutcome
