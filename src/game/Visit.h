// Looking at another captain's ship, from the ranking, the guild or the logbook.
#pragma once

#include "game/GameManager.h"

struct BattleLogShipOutput;

// One of GameManager's operations that put a panel aside for a ship, such as ShowLeagueShip.
using ShowVisitedShip = void (GameManager::*)(const List<Shared<Parts>>& parts);

// Shows the ship in its paint and under its captain's name, with the way back in place of the bottom bar.
void VisitShip(ShowVisitedShip show, const BattleLogShipOutput& ship, const std::string& captain);
