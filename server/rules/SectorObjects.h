// What flies about in the player's sector.
#pragma once

#include "server/Captain.h"

struct Rival;

// Fills the sector anew when the player has changed it, has grown, or has not looked for hours.
void FillSector(Captain& captain);
// These two leave alone what the game will not replace on its map.
void FillShips(Captain& captain);  // computer ships, monsters and the event ship
void FillPlayers(Captain& captain);

List<Shared<SectorObject>> ObjectsOf(const Captain& captain, int type);
// The game gives quest objects new places whenever the map opens. Landmarks travel with the monsters, whose list it
// keeps.
List<Shared<SectorObject>> MonstersAndLandmarks(const Captain& captain);
// The sector's other named objects, and whatever a mission or the wanted list has sent the player after.
List<Shared<SectorObject>> QuestObjects(const Captain& captain);
// Whom the story lets her fight by his number: the same as the map shows.
SectorObject StoryFoe(const Captain& captain, int flag);
// The ship that is next on the wanted list; without a level when all have been caught.
SectorObject WantedShip(const Captain& captain);
// Each is a level above the one before it on that list.
inline int LevelOfWanted(int row) { return 5 + row; }
// Refuses when nothing of that kind has the id any more. Event ships are asked for as computer ships.
SectorObject ObjectOf(const Captain& captain, int type, int id_object);
// Takes a beaten object off the map and puts another in its place.
SectorObject ReplaceObject(Captain& captain, const SectorObject& beaten);

// The hull by which the map names a ship is the tens digit of its `sub_type`, its grade the units digit.
int HullOfLevel(int level);
// The parts of what is no ordinary ship: containers, gold goblins and named objects. Empty for all others.
List<Shared<Parts>> SpecialShipOf(const SectorObject& object);
// How many times the usual spoils it carries.
double SpoilsFactorOf(const SectorObject& object);
