// What a mail says, in its row of the logbook and in the pane beside it.
#pragma once

#include "resources/ResManager.h"

// Whose face stands beside it, as a place in ResManager::spriteNpcFace: whoever has signed it, else the letter carrier.
inline int FaceOfMail(const std::string& msg) {
    constexpr int kShipbuilder = 0, kMerchant = 4, kLetterCarrier = 12;
    constexpr std::pair<const char*, int> signers[] = {{"STRKEY#REWARD#RICH#MSG", kMerchant},
                                                       {"STRKEY#MAIL#STORY#TEXT1", kMerchant},
                                                       {"STRKEY#MAIL#STORY#TEXT2", kShipbuilder},
                                                       {"STRKEY#MAIL#STORY#TEXT3", kShipbuilder}};
    for (const auto& [key, face] : signers)
        if (msg.find(key) != msg.npos) return face;
    return kLetterCarrier;
}

// The server sends either words or a text key. The keys of some packages end in the number of their day or level.
inline std::string MailText(const std::string& msg) {
    for (const char* key : {"STRKEY#REWARD#2WEEKSPACKAGE", "STRKEY#REWARD#1WEEKPACKAGE", "STRKEY#REWARD#GROWTH"})
        if (msg.find(key) != msg.npos) return Format(Localized(key), msg.substr(msg.rfind('#') + 1));
    return msg.find("STRKEY") != msg.npos ? Localized(msg) : msg;
}
