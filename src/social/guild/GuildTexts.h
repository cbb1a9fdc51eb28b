// How the guild's pages word the facts of a guild.
#pragma once

#include <string>

struct NxGuildInfo;

namespace GuildTexts {

std::string Members(const NxGuildInfo& guild);    // "12/20"
std::string Master(const NxGuildInfo& guild);     // her level and name
std::string Condition(const NxGuildInfo& guild);  // two lines: the level that it asks for, and whether one must apply
std::string Remark(const NxGuildInfo& guild);

}  // namespace GuildTexts
