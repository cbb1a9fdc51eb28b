#include "resources/LanguageFiles.h"

#include "core/PublicVar.h"
#include "engine/Assets.h"
#include "engine/Documents.h"
#include "engine/Format.h"

static constexpr int kEnglish = 10, kServers = 3;

int LanguageFiles::Supported(int language) {
    static constexpr int others[] = {6, 14, 15, 22, 23, 28, 30, 36};
    return std::ranges::find(others, language) == std::end(others) ? kEnglish : language;
}

bool LanguageFiles::Written() { return !Documents::Read("VERSION").value_or("").empty(); }

bool LanguageFiles::Write() {
    for (const char* name : Names) {
        const std::string texts = Assets::Read(Concat("Txt/", name)).value_or("");
        if (texts.empty() || !Documents::Write(name, texts)) return false;
    }
    std::string version;
    for (int server = 0; server < kServers; ++server) version += Concat(PublicVar::APP_VERSION, "@1@\n");
    return Documents::Write("VERSION", version);
}
