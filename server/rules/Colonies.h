// Colonies of the sectors. Those that the player holds send their goods by mail.
#pragma once

#include "server/Captain.h"
#include "shared/replies/SectorReplies.h"

std::string NameOf(const Colony& colony);  // a text key
void SettleColonies(Captain& captain);
// The colonies of a sector, founded when somebody first comes there.
void FindColonies(Captain& captain, int sector);
int NativeGuards(int level);                 // Natters of a colony that the player does not hold
void GiveColony(Captain& captain);           // the iron colony of her sector, without a fight
Colony& ColonyBy(Captain& captain, int id);  // refuses when there is none
int OwnColonies(const Captain& captain);
List<Shared<SectorObject>> ColoniesOnMap(const Captain& captain);
Shared<ReqColonyOutput> Look(const Captain& captain, const Colony& colony);
Shared<MyColony> TellMine(const Captain& captain, const Colony& colony);
bool IsDelivery(const Mail& mail);
std::string PackDeliveries(const Captain& captain);
