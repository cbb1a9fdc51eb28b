// The player's guild, and the others whose members nobody plays.
#pragma once

#include "server/Captain.h"
#include "shared/replies/GuildReplies.h"

constexpr int kMostComrades = 20, kLongestGuildRemark = 120;

// The invented guilds as they are until the player joins them, the best first.
const std::vector<Guild>& OtherGuilds();
// Every guild as it is now: the player's own one, those that she has left, and the others. Whoever has come to hers may
// still be listed in his old one, so the first that lists him counts.
std::vector<const Guild*> AllGuilds(const Captain& captain);
const Guild* GuildById(const Captain& captain, int id);
const Guild* GuildOf(const Captain& captain, int user);  // that somebody is in
Guild& OwnGuild(Captain& captain);                       // refuses when there is none

void JoinGuild(Captain& captain, const Guild& guild);
void FoundGuild(Captain& captain, const std::string& name);
void LeaveGuild(Captain& captain);
void SetPosition(Captain& captain, int user, EGuildPosition position);
void Report(Captain& captain, EGuildHistory type, int user, const std::string& value = {});
// Answers the player's application, brings applicants to a guild that she leads, and lets her comrades raid.
void SettleGuild(Captain& captain);
int GuildRank(const Captain& captain, const Guild& guild);

std::string DateOf(int64_t moment);
std::string NameOfComrade(const Captain& captain, int user);  // also of the player herself
Shared<NxGuildInfo> Tell(const Captain& captain, const Guild& guild);
Shared<NxGuildUserInfo> Tell(const Captain& captain, const Comrade& comrade);
