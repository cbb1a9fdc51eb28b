// The languages of the game, a line each. One more needs its line, and its texts in assets/Txt.
#pragma once

#include <array>
#include <string_view>
#include <vector>

struct Language {
    int number;                            // by which settings and the server know it
    std::string_view code;                 // as devices call it
    const char* file;                      // of its texts
    const char* name;                      // as its own speakers call it
    const char* key;                       // of its name in the player's language
    std::string_view thousands, decimals;  // the marks in its numbers
    int inSettings, inChat;                // its places in their lists of languages
    const char* captain;                   // what a player without a name is called
    // Shown while the game starts, before any file of texts has been read. Dots follow, one after another.
    std::string_view starting, dot;

    static const Language& Of(int number);  // English for a number that none has
    // The one that is meant by "de", "DE" or "de_AT.UTF-8"; null when the game doesn't speak it.
    static const Language* Find(std::string_view locale);
    // The first that the game speaks, of locales with colons between them; or else English.
    static const Language& OfDevice(std::string_view locales);
    static std::vector<const Language*> By(int Language::*place);
};

// In the order in which the server sends translations: new ones follow at the end.
// clang-format off
inline constexpr std::array kLanguages = {
    Language{6, "zh-cn", "CN", "中文", "STRKEY#LANGCH", ",", ".", 3, 1, "舰长", "船艦建造中.", "."},
    Language{15, "de", "DE", "Deutsch", "STRKEY#LANGDE", ".", ",", 5, 4, "Captain", "Schiff im Bau.", "."},
    Language{10, "en", "EN", "English", "STRKEY#LANGEN", ",", ".", 2, 2, "Captain", "Ship under construction.", "."},
    Language{14, "fr", "FR", "Le français", "STRKEY#LANGFR", "\u00A0", ",", 4, 3, "Captain", "Vaisseau en cours de construction.", "."},
    Language{22, "ja", "JP", "日本語", "STRKEY#LANGJP", ",", ".", 6, 5, "キャプテン", "船艦建造中", "。"},
    Language{23, "ko", "KR", "한국어", "STRKEY#LANGKR", ",", ".", 1, 6, "함장", "함선 구축 중입니다", "."},
    Language{28, "pt", "PO", "Português", "STRKEY#LANGPO", ".", ",", 9, 9, "Captain", "Nave em construção", "."},
    Language{30, "ru", "RU", "русский", "STRKEY#LANGRU", "\u00A0", ",", 7, 7, "Капитан", "Корабль в процессе строительства.", "."},
    Language{36, "th", "TH", "ไทย", "STRKEY#LANGTH", ",", ".", 8, 8, "กัปตัน", "ยานกำลังก่อสร้าง.", "."},
};
// clang-format on
