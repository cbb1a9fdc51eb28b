// What is said on this server: the chat's channels and the system messages. It belongs to no single player.
#pragma once

#include "shared/replies/SocialReplies.h"

struct ChatChannel {
    int sector = 0, guild = 0;  // 0 and 0: all players
    List<NxChat> lines;         // `dt_input` holds the moment at which each was written
    int64_t nextRemark = 0;     // when one of the other captains speaks again
    std::string toAnswer;       // the player who has spoken since, if any
    int language = 0;           // in which she spoke
    FIELDS(sector, guild, lines, nextRemark, toAnswer, language)
};

struct Talk {
    // Ids rise across all channels: a game that has changed its sector asks the new channel with the old one's last.
    int lastLine = 0;
    List<ChatChannel> channels;
    // Only the latest system message is kept.
    int lastNews = 0;
    std::string news;
    int64_t nextNews = 0;
    FIELDS(lastLine, channels, lastNews, news, nextNews)
};
