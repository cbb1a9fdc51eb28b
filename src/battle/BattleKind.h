// The kinds of battles, as `BattleManager::battleType` numbers them. Missions and the story know these numbers too.
#pragma once

namespace BattleKind {

constexpr int kNone = 0, kNpc = 1, kMonster = 2;
constexpr int kPlayer = 3;  // a revenge too
constexpr int kColony = 4, kArena = 5, kRaid = 10;
constexpr int kDummy = 30;         // a ship that the server lets stand in for a player
constexpr int kKeptRevenge = 300;  // only of a result that is kept until the server has it

}  // namespace BattleKind
