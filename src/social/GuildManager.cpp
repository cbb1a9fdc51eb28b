#include "social/GuildManager.h"

#include "requests/PlayerReplies.h"

static const Registered<GuildManager> registered;

void GuildManager::DeleteGuild() { id_guild = 0; }

void GuildManager::CheckGuildAccept(const ReqSubHomeOutput& reply) { id_guild = reply.id_guild; }

void GuildManager::SetMiddleHideNewMark(bool) {}
