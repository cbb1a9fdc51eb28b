/*
 * Fills a row from a guild's record and passes the row itself to the caller when it is tapped.
 */
#include "social/guild/ScrollViewGuildList.h"

#include "core/Utills.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/GuildTexts.h"

template struct Registered<ScrollViewGuildList>;

void ScrollViewGuildList::SetGuildInfo(Shared<NxGuildInfo> guild, std::function<void(ScrollViewGuildList&)> tapped) {
    info = std::move(guild);
    ReSetGuildInfo();
    Utills::AddButtonEvent(btn, [this, tapped] { tapped(*this); });
}

// Reads `info` without a check, so SetGuildInfo must have run first. Calling it again shows
// changes made to the record since.
void ScrollViewGuildList::ReSetGuildInfo() {
    GuildManager::instance()->GetGuildEmblem(imgEmblem, info->guild_emblem, info->emblem_color);
    txtGuildName->text = PlayerText(info->guild_name);
    txtGuildLv->text = Concat(info->guild_level);
    txtGuildCurrent->text = GuildTexts::Members(*info);
    txtGuildNeed->text = GuildTexts::Condition(*info);
}
