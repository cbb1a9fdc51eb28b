// The texts of all languages in the documents folder: the game's own, and behind them what the server has added since.
// "VERSION" tells for each server how far they have come.
#pragma once

// A language's place in kLanguages (shared/Languages.h), and that of its texts in the server's additions.
enum class ETranslateLang { CN, DE, EN, FR, JP, KR, PO, RU, TH };

struct LanguageFiles {
    static bool Written();
    // Whether they begin with the game's own texts as those are now: an update can change texts alone.
    static bool Current();
    // Writes all anew with the game's own texts. False when that failed; the next start then tries again.
    static bool Write();
    static bool WriteTexts();  // the same, but "VERSION" stays as it is
};
