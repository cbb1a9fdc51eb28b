// How strong ships are, as far as a battle can be foreseen from their parts.
#pragma once

#include "shared/Records.h"

struct ShipStrength {
    double firepower = 0;  // damage a second
    double hull = 0;       // hit points and shields
};

// As it would fight now: a part that is in the hold, broken or being upgraded takes no part in a battle.
ShipStrength StrengthOf(const List<Shared<Parts>>& ship);

// The chance to beat that ship, from 0 to 1. Real battles bear it out: tests/battle/BalanceTest.cpp.
double ChanceToBeat(const ShipStrength& mine, const ShipStrength& theirs);
// The same for the usual ships of a level, on average.
double ChanceAgainst(const ShipStrength& mine, int level);
// The highest level of ships, up to that one, whom she beats as often as they beat her.
int LevelOfEquals(const ShipStrength& mine, int most);
