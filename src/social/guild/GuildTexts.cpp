/*
 * Turns the fields of a guild's record into text for labels and leaves the record unchanged.
 */
#include "social/guild/GuildTexts.h"

#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "social/PlayerText.h"

namespace GuildTexts {

constexpr size_t kMostRemarkLetters = 160;

// The limit is the general one from the server's basic data, not the guild's own `max_personnel`.
std::string Members(const NxGuildInfo& guild) {
    return Concat(guild.current_personnel, "/", WWWServer::instance()->nx_basic->max_guild_personnel);
}

std::string Master(const NxGuildInfo& guild) { return Format("Lv.{0} {1}", guild.cc_level, CaptainText(guild.name)); }

std::string Condition(const NxGuildInfo& guild) {
    // Only eAuto counts as open; any other type is worded as needing approval.
    const bool open = guild.accept_type == EGuildAcceptType::eAuto;
    return Format("Lv.{0}\n{1}", guild.condition_level,
                  Localized(open ? "STRKEY#GUILD#NOWACCEPT" : "STRKEY#GUILD#NEEDJUDGE1"));
}

std::string Remark(const NxGuildInfo& guild) { return PlayerText(guild.guild_remark, kMostRemarkLetters); }

}  // namespace GuildTexts
