// Damaged parts: as many are repaired at a time as the construction ship has robots, the others wait in a queue.
#pragma once

#include "server/Captain.h"
#include "shared/replies/PartReplies.h"

inline bool IsRepairOrdered(const OwnPart& part) { return part.repairEnd > 0 || part.repairPlace > 0; }
void StartRepair(Captain& captain, OwnPart& part);
void StopRepair(Captain& captain, OwnPart& part);
void CancelRepair(Captain& captain, OwnPart& part);  // gives back what it cost
// They don't say what the repairs that they hold have cost.
void PriceRepairsOfOlderSaves(Captain& captain);
// Ends the repairs whose time has come and starts the next ones at that moment.
void SettleRepairs(Captain& captain);
// Spoils need a gun that fires and food for the attack. Who has no way to either gets a letter with what it takes.
void HelpStranded(Captain& captain);
// Until the last of the queue would be done, with all robots at work.
int64_t SecondsOfRepairs(const Captain& captain);
List<Shared<BrokenParts>> TellBroken(const Captain& captain);
