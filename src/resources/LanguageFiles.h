// The texts of the nine languages in the documents folder: the game's own, and behind them what the server has added
// since. "VERSION" tells for each server how far they have come.
#pragma once

#include <array>

// The order of the files, and of the translations in the server's additions.
enum class ETranslateLang { CN, DE, EN, FR, JP, KR, PO, RU, TH };

struct LanguageFiles {
    static constexpr std::array<const char*, 9> kNames = {"CN", "DE", "EN", "FR", "JP", "KR", "PO", "RU", "TH"};
    // The same as devices count languages.
    static constexpr std::array<int, 9> kNumbers = {6, 15, 10, 14, 22, 23, 28, 30, 36};
    // One of the nine by the device's number, or English.
    static int Supported(int language);
    static ETranslateLang TranslationOf(int language);
    static const char* FileOf(int language) { return kNames.at(static_cast<size_t>(TranslationOf(language))); }

    static bool Written();
    // Whether they begin with the game's own texts as those are now: an update can change texts alone.
    static bool Current();
    // Writes all anew with the game's own texts. False when that failed; the next start then tries again.
    static bool Write();
    static bool WriteTexts();  // the same, but "VERSION" stays as it is
};
