#include "server/rules/Time.h"

#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Guilds.h"
#include "server/rules/Occasions.h"
#include "server/rules/Repairs.h"
#include "server/rules/Story.h"

void Settle(Captain& captain) {
    if (captain.parts.empty()) return;
    SettleRepairs(captain);
    HelpStranded(captain);
    SettleCraft(captain);
    SettleColonies(captain);
    SettleGuild(captain);
    SettleWorldQuest(captain);
    CountDeeds(captain);
}
