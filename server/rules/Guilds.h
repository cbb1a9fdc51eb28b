// The player's guild, and the others whose members nobody plays.
#pragma once

#include "server/Captain.h"
#include "shared/replies/GuildReplies.h"

constexpr int kGuildPrice = 500, kMostComrades = 20;

// The invented guilds, the best first.
const std::vector<Guild>& OtherGuilds();
const Guild* GuildById(const Captain& captain, int id);  // the player's own one included
bool GuildNamed(const std::string& name);

void JoinGuild(Captain& captain, const Guild& guild);
void FoundGuild(Captain& captain, const std::string& name);
void Report(Captain& captain, int type, const std::string& name, const std::string& value = {});
// Now and then somebody would like to join a guild that the player leads.
void SettleGuild(Captain& captain);
int GuildRank(const Guild& guild);

Shared<NxGuildInfo> Tell(const Captain& captain, const Guild& guild);
Shared<NxGuildUserInfo> Tell(const Captain& captain, int user, int position);

// The raid: one boss after another.
Wave& PresentWave(Captain& captain);
Wave& WaveBy(Captain& captain, int number);  // refuses when it has not come yet
List<Shared<Parts>> BossOf(const Wave& wave);
int BossLeft(const Wave& wave);  // percent
int Tickets(Captain& captain);
constexpr int kMostTickets = 3, kRaidTicket = 604;  // the latter: as an item; the guild counts them
