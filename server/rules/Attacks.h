// Other captains attack the player's ship and her colonies, and the logbook keeps all battles between captains.
#pragma once

#include <array>

#include "server/Captain.h"

struct Rival;

// The player's side in a battle, as a log's `my_order` has it.
enum class Side { Attacker = 1, Defender = 2 };

SectorObject AsObject(const Rival& rival);

// `won` and `medals` are the player's. The caller adds what was lost.
BattleLog& WriteLog(Captain& captain, Side side, const SectorObject& other, bool won, int medals);
// `other` is none where a colony belonged to nobody. `fallen` counts the player's craft by kind.
void WriteColonyLog(Captain& captain, Side side, const Colony& colony, const Rival* other, bool won,
                    const std::array<int, 3>& fallen);

// What happened since the player left at that moment. It costs medals, guards and colonies; her ship is mended by the
// time she is back.
void SufferAttacks(Captain& captain, int64_t left);
// A rival has just won against the ship, and revenge is open.
void Ambush(Captain& captain);
