#include "social/GuildManager.h"

static const Registered<GuildManager> registered;

void GuildManager::DeleteGuild() { id_guild = 0; }
