// What src/social offers by name, though nothing calls it at present.
#include "net/WWWServer.h"
#include "social/guild/GuildManager.h"

void GuildManager::GetAcceptUser(std::function<void(const List<Shared<NxGuildAcceptUser>>&)> done) {
    // Without the authority of a sub master nothing is requested and done isn't called.
    if (!IsAuthority(EGuildPosition::eGuildSubMaster)) return;
    // The list belongs to the reply, so done has to copy what it wants to keep.
    WWWServer::instance()->ReqAcceptGuild(myGuild->id_guild,
                                          [done](ReqAcceptGuildOutput& reply) { done(reply.arr_accept_list); });
}

// The common path for the guild's texts. The type tells the server which text changes and field
// says where the local copy is, so a caller has to pass a matching pair.
void GuildManager::ChangeText(EGuildChangeType type, Text NxGuildInfo::*field, const std::string& text, Action done) {
    if (!myGuild || !IsAuthority(EGuildPosition::eGuildSubMaster)) return;
    const auto changed = [=, this](DoChangeGuildInfoOutput&) {
        // The guild is tested again because it may be gone by the time the reply comes; done runs
        // in either case.
        if (myGuild) (*myGuild).*field = text;
        if (done) done();
    };
    WWWServer::instance()->DoChangeGuildInfo(myGuild->id_guild, type, 0, text, IfAlive(this, changed));
}

void GuildManager::DoChangeGuildName(const std::string& name, Action done) {
    ChangeText(EGuildChangeType::eGuildName, &NxGuildInfo::guild_name, name, done);
}

void GuildManager::DoChangeGuildMsg(const std::string& remark, Action done) {
    ChangeText(EGuildChangeType::eGuildMsg, &NxGuildInfo::guild_remark, remark, done);
}
