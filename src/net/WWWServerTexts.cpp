// The server's additions to the language files.
#include "core/PublicVar.h"
#include "engine/basics/Split.h"
#include "engine/storage/Documents.h"
#include "net/WWWServer.h"
#include "requests/Packed.h"
#include "resources/LanguageFiles.h"
#include "shared/Languages.h"
#include "shared/replies/PlayerReplies.h"

namespace {

constexpr const char* kVersionFile = "VERSION";

struct TextState {
    int app = 0;    // the game's version that wrote the files
    int texts = 0;  // the last addition that is in them
};
using TextStates = std::array<TextState, 3>;  // a line for each server

// A file that is missing or has too few lines gives zeros for all servers, while a line that can't
// be read resets its own server only. Zeros make CheckReqTranslate ask for the additions from 0.
TextStates ReadStates() {
    TextStates states;
    const std::string file = Documents::Read(kVersionFile).value_or("");
    const auto lines = Split<std::string_view>(file, '\n');
    if (lines.size() <= 2) return states;
    for (size_t i = 0; i < states.size(); ++i) {
        const auto fields = Split<std::string_view>(lines[i], '@');
        // The first number may have been read before the second one fails, so both are set back
        // together.
        if (fields.size() < 2 || !Packed::Read(fields[0], states[i].app) || !Packed::Read(fields[1], states[i].texts))
            states[i] = {};
    }
    return states;
}

void WriteStates(const TextStates& states) {
    std::string file;
    // Version 120 with addition 7 becomes the line "120@7@", and ReadStates finds each server by
    // the position of its line.
    for (const TextState& state : states) file += Concat(state.app, "@", state.texts, "@\n");
    Documents::Write(kVersionFile, file);
}

std::string InOneLine(const std::string& text) {
    std::string line;
    for (const char letter : text) {
        // An entry takes one line of the file, so a line break inside a text is written as a
        // backslash and an n. Carriage returns are dropped.
        if (letter == '\n') line += "\\n";
        else if (letter != '\r') line += letter;
    }
    return line;
}

// False when a file can't be written.
bool AddTexts(const List<Shared<CAddTranslate>>& added) {
    bool written = true;
    for (size_t i = 0; i < kLanguages.size(); ++i) {
        std::string file = Documents::Read(kLanguages[i].file).value_or("");
        // Without this the first new entry would run on from the last line of the file.
        if (!file.empty() && file.back() != '\n') file += '\n';
        // The position in `value` is that of the language. An entry with two values is therefore
        // added to the first two files and skipped for the others.
        for (const Shared<CAddTranslate>& text : added)
            if (text && text->value.size() > i) file += text->key + " @ " + InOneLine(text->value[i]) + "@\n";
        // The write stands on the right of &=, so it runs for every language even after one has
        // failed.
        written &= Documents::Write(kLanguages[i].file, file);
    }
    return written;
}

}  // namespace

void WWWServer::CheckReqTranslate(std::function<void()> done) {
    if (!LanguageFiles::Written()) LanguageFiles::Write();
    const TextStates states = ReadStates();
    // An address that matches none of the three uses the first line.
    const size_t server = cur_server == server_1 ? 0 : cur_server == server_2 ? 1 : cur_server == server_3 ? 2 : 0;
    const TextState before = states[server];
    if (before.app < PublicVar::APP_VERSION) LanguageFiles::WriteTexts();

    // The files hold the additions of one server at a time.
    const Reply<ReqTranslateOutput> arrived = [server, before, done](ReqTranslateOutput& reply) {
        // With 7 in the files and 9 offered, a failed write keeps 7, so the next check asks from 7
        // again.
        const bool news = !reply.arr_translate.Absent() && AddTexts(reply.arr_translate);
        // The other servers' lines fall back to zero. After a change of server the check thus
        // finds an app version of 0, has the texts written anew and asks from 0.
        TextStates after;
        after[server] = {PublicVar::APP_VERSION, news ? reply.version : before.texts};
        WriteStates(after);
        if (done) done();
    };
    // A retry runs the whole check again and reads the state from the file once more.
    ReqTranslate(before.texts, arrived, [this, done] { CheckReqTranslate(done); });
}

void WWWServer::ReqTranslate(int translate_version, Reply<ReqTranslateOutput> done, std::function<void()> again) {
    Post("sc_translate.php", {{"translate_version", translate_version}}, done, {},
         {.retry = {std::move(again)}, .withoutStore = true});
}
