// What flies about in the player's sector, and what a fight with it costs and brings.
#pragma once

#include "server/Captain.h"
#include "server/rules/Numbers.h"
#include "shared/replies/BattleReplies.h"

enum Target { AShip = 1, AMonster = 2, APlayer = 3, AColony = 4, ADummy = 30 };

// Fills the sector anew when the player has changed it, has grown, or has not looked for hours.
void FillSector(Captain& captain);
void FillShips(Captain& captain);  // computer ships and monsters only
List<Shared<SectorObject>> ObjectsOf(const Captain& captain, int type);
// Ships that a mission or the wanted list has sent the player after.
List<Shared<SectorObject>> Hunted(const Captain& captain);
// Refuses when nothing of that kind has the id any more.
SectorObject ObjectOf(const Captain& captain, int type, int id_object);
// Takes a beaten object off the map and puts another in its place.
SectorObject ReplaceObject(Captain& captain, const SectorObject& beaten);

List<Shared<Parts>> ShipOf(const SectorObject& object);
List<Shared<ItctYou>> CraftOf(const SectorObject& object);
Shared<NewItctYou> Together(const List<Shared<ItctYou>>& craft);
int FoodFor(int level);  // that an attack costs
Shared<Rewards> SpoilsOf(const SectorObject& object);
int TierOf(int medals);
int MedalsToWin(const Captain& captain, const SectorObject& object);
int MedalsToLose(const Captain& captain, const SectorObject& object);
