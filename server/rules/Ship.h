// The player's ship: its parts, the layouts that they stand in, and what the game is told of them.
#pragma once

#include "server/Captain.h"
#include "server/Script.h"
#include "server/rules/Numbers.h"

OwnPart& PartOf(Captain& captain, int id);  // refuses when the player has none of that id
OwnPart* FirstOfKind(Captain& captain, int kind, bool onShip = true);
int CentreLevel(const Captain& captain);
// What the tables say about a part; one that is being built counts as its first level.
Shared<GeneralLUTParts> RowOf(const OwnPart& part);
Shared<GeneralLUTParts> NextRowOf(const OwnPart& part);  // refuses at the top level

int CountOfKind(const Captain& captain, int kind);
int GunStepsLeft(const Captain& captain);  // until her guns have to wait for a larger command centre
int Population(const Captain& captain, bool inHold);
int BusyRobots(const Captain& captain);

Layout& PresentLayout(Captain& captain);
Place* PlaceOf(Layout& layout, int id_parts);
void CheckPlace(int x, int y);  // refuses one outside the grid
OwnPart& AddPart(Captain& captain, int kind, int level, int x, int y);
// The part leaves the ship and all layouts; its equipment stays with the player.
void RemovePart(Captain& captain, int id);
void MovePart(Captain& captain, OwnPart& part, int x, int y);
void IntoHold(Captain& captain, OwnPart& part);
void ApplyLayout(Captain& captain, int number, Layout layout);

Shared<Parts> Tell(const Captain& captain, const OwnPart& part);
List<Shared<Parts>> TellShip(const Captain& captain);
// A ship as text, for the lists that show many: "id_kind_level_x_y" by "@", three pieces of equipment behind "#".
std::string PackShort(const List<Shared<Parts>>& ship);
