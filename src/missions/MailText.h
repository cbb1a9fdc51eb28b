// What a mail says, in its row of the logbook and in the pane beside it.
#pragma once

#include "resources/ResManager.h"

// The server sends either words or a text key. The keys of some packages end in the number of their day or level.
inline std::string MailText(const std::string& msg) {
    for (const char* key : {"STRKEY#REWARD#2WEEKSPACKAGE", "STRKEY#REWARD#1WEEKPACKAGE", "STRKEY#REWARD#GROWTH"})
        if (msg.find(key) != msg.npos) return Format(Localized(key), msg.substr(msg.rfind('#') + 1));
    return msg.find("STRKEY") != msg.npos ? Localized(msg) : msg;
}
