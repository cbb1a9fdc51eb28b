// What many scripts ask about the player.
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"

// Level 0 stands for a player whose centre isn't known, so the field is sent in any case.
JsonObject::Member Requests::CcLevel() {
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    return {"cc_level", centre ? centre->level : 0};
}

// Before `nx_basic` has arrived the layout is sent as 0.
JsonObject::Member Requests::CurrentFormation() {
    const Shared<NxBasic>& basic = WWWServer::instance()->nx_basic;
    return {"current_formation", basic ? basic->current_formation : 0};
}

// This and the guild's id are read when the request is put together, not when its reply comes.
JsonObject::Member Requests::IdUser() { return {"id_user", WWWServer::instance()->id_user}; }
JsonObject::Member Requests::IdGuild() { return {"id_guild", GuildManager::instance()->id_guild}; }
JsonObject::Member Requests::LanguageCode() { return {"language_code", PublicFunc::instance()->GetLanguage()}; }
