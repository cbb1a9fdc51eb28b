#include "resources/LanguageFiles.h"

#include "core/PublicVar.h"
#include "engine/basics/Format.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"

static constexpr int kEnglish = 10, kServers = 3;

int LanguageFiles::Supported(int language) {
    return std::ranges::find(kNumbers, language) == kNumbers.end() ? kEnglish : language;
}

ETranslateLang LanguageFiles::TranslationOf(int language) {
    return static_cast<ETranslateLang>(std::ranges::find(kNumbers, Supported(language)) - kNumbers.begin());
}

bool LanguageFiles::Written() { return !Documents::Read("VERSION").value_or("").empty(); }

bool LanguageFiles::Current() {
    return std::ranges::all_of(kNames, [](const char* name) {
        return Documents::Read(name).value_or("").starts_with(Assets::Read(Concat("Txt/", name)).value_or(""));
    });
}

bool LanguageFiles::WriteTexts() {
    for (const char* name : kNames) {
        const std::string texts = Assets::Read(Concat("Txt/", name)).value_or("");
        if (texts.empty() || !Documents::Write(name, texts)) return false;
    }
    return true;
}

bool LanguageFiles::Write() {
    if (!WriteTexts()) return false;
    std::string version;
    for (int server = 0; server < kServers; ++server) version += Concat(PublicVar::APP_VERSION, "@1@\n");
    return Documents::Write("VERSION", version);
}
