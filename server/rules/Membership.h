// The guild behind a name, for lists that show captains.
#pragma once

#include "server/rules/Guilds.h"

// Writes name and emblem of somebody's guild into a record, and returns the guild's id; 0 and an empty name for none.
template <class Told>
int TellGuildOf(const Captain& captain, int user, Told& told) {
    const auto hasUser = [user](const Guild& guild) {
        return std::ranges::find(guild.members, user, &Comrade::id) != guild.members.end();
    };
    const Guild* guild = hasUser(captain.guild) ? &captain.guild : nullptr;
    for (const Guild& other : OtherGuilds())
        if (!guild && other.id != captain.guild.id && hasUser(other)) guild = &other;
    told.guild_name = guild ? guild->name : "";
    told.guild_emblem = guild ? guild->emblem : 0;
    told.emblem_color = guild ? guild->colour : 0;
    return guild ? guild->id : 0;
}
