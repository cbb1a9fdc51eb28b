// The guild behind a name, for lists that show captains.
#pragma once

#include "server/rules/Guilds.h"

// Writes name and emblem of somebody's guild into a record, and returns the guild's id; 0 and an empty name for none.
template <class Told>
int TellGuildOf(const Captain& captain, int user, Told& told) {
    const Guild* guild = GuildOf(captain, user);
    told.guild_name = guild ? guild->name : "";
    told.guild_emblem = guild ? guild->emblem : 0;
    told.emblem_color = guild ? guild->colour : 0;
    return guild ? guild->id : 0;
}
