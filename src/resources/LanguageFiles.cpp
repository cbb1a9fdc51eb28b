/*
 * Copies the game's own texts of each language into the documents folder and tells whether that
 * was done and is still up to date. "VERSION" is written last and so vouches for the texts.
 */
#include "resources/LanguageFiles.h"

#include "core/PublicVar.h"
#include "engine/basics/Format.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"
#include "shared/Languages.h"

static constexpr int kServers = 3;

bool LanguageFiles::Written() { return !Documents::Read("VERSION").value_or("").empty(); }

bool LanguageFiles::Current() {
    return std::ranges::all_of(kLanguages, [](const Language& one) {
        return Documents::Read(one.file).value_or("").starts_with(Assets::Read(Concat("Txt/", one.file)).value_or(""));
    });
}

bool LanguageFiles::WriteTexts() {
    for (const Language& one : kLanguages) {
        const std::string texts = Assets::Read(Concat("Txt/", one.file)).value_or("");
        if (texts.empty() || !Documents::Write(one.file, texts)) return false;
    }
    return true;
}

bool LanguageFiles::Write() {
    // A failure leaves before "VERSION" is touched; on a first start Written therefore stays
    // false.
    if (!WriteTexts()) return false;
    std::string version;
    for (int server = 0; server < kServers; ++server) version += Concat(PublicVar::APP_VERSION, "@1@\n");
    return Documents::Write("VERSION", version);
}
