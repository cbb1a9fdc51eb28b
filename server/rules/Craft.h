// Interceptors: the lines on which they are made, and the hangar.
#pragma once

#include "engine/storage/Json.h"
#include "server/Captain.h"
#include "server/rules/Numbers.h"
#include "shared/replies/PartReplies.h"

int& CraftInHangar(Captain& captain, int type);  // type 1 to 3
int CraftInHangar(const Captain& captain, int type);
int Lost(const JsonValue& told, int had);          // what the phone says of a battle, as far as it can be
int CraftLevel(const Captain& captain, int type);  // of the lab that designs them
Shared<GeneralLUTParts> LabRow(const Captain& captain, int type);  // refuses without a lab
int Lines(const Captain& captain);
int64_t SecondsToMake(const Captain& captain, int type);
int CraftPopulation(const Captain& captain, bool withOrders);
void SettleCraft(Captain& captain);
// The first that waits takes a line that became free, unless the factory is in the hold.
void FillLine(Captain& captain, int line, int64_t at);
int64_t SecondsOfOrders(const Captain& captain);

List<Shared<PdItct>> TellOrders(const Captain& captain, bool running, bool waiting);
Shared<StrgItct> TellHangar(const Captain& captain);
