// The ships of what flies about in the sector, and what a fight with them costs and brings.
#pragma once

#include "server/Captain.h"
#include "server/rules/Numbers.h"
#include "server/rules/SectorObjects.h"
#include "shared/replies/BattleReplies.h"

List<Shared<Parts>> ShipOf(const SectorObject& object);
List<Shared<ItctYou>> CraftOf(const SectorObject& object);
Shared<NewItctYou> Together(const List<Shared<ItctYou>>& craft);
int FoodFor(int level);  // that an attack costs
Shared<Rewards> SpoilsOf(const SectorObject& object);
int TierOf(int medals);              // of anybody with so many
int TierOf(const Captain& captain);  // She keeps hers until she has lost more than it took to enter.
int MedalsToWin(const Captain& captain, const SectorObject& object);
int MedalsToLose(const Captain& captain, const SectorObject& object);
