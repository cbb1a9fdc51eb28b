// Ships that nobody plays: the player's first one, the large one for a quick look, and all that he meets in space.
#pragma once

#include "server/Captain.h"

namespace fleet {

// What a new player flies, damaged and badly wired.
void BoardFirstShip(Captain& captain);
// A well-built ship of the middle of the game, with what belongs to it.
void BoardFlagship(Captain& captain);

// The same seed always builds the same ship. Levels count as the command centre's.
// A place among the legends brings the part that marks it and makes the others stronger.
List<Shared<Parts>> Cruiser(int level, int seed, int legend = 0);
List<Shared<Parts>> Monster(int level, int seed);
List<Shared<Parts>> ColonyOf(int type, int level, int seed);
// How many plans there are. A seed chooses one by its remainder.
int CruiserPlans();
int MonsterPlans();
// The bosses of raids.
List<Shared<Parts>> Dreadnought(int level, int seed);
List<Shared<Parts>> Queen(int level);

}  // namespace fleet
