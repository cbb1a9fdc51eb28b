// The player's guild.
#pragma once

#include "core/MonoSingleton.h"

class GuildManager : public MonoSingleton<GuildManager> {
public:
    int id_guild = 0, raidTicket = 0;
    bool bRaidBattle = false;  // a fight of a raid is being started or fought
    void DeleteGuild();
};
