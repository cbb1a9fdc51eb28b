// The result of a battle against a player, kept until the server has it: who quits to escape a defeat reports it at the
// next start. It is stored as "key#value@" for each field.
#include "battle/BattleKind.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Split.h"
#include "engine/storage/Json.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"

namespace {

constexpr const char *kFields = "LAST_BATTLE_RESUILT", *kType = "LAST_BATTLE_RESUILT_TYPE",
                     *kPlayer = "LAST_BATTLE_RESUILT_USER";
constexpr int kKeptTypes[] = {BattleKind::kPlayer, BattleKind::kDummy, BattleKind::kKeptRevenge};

void Store(int type, const std::string& fields) {
    Preferences::SetText(kFields, fields);
    Preferences::SetInt(kType, type);
    Preferences::SetInt(kPlayer, type == 0 ? 0 : WWWServer::instance()->id_user);
    Preferences::Save();
}

// It waits until she signs in again. Older versions named nobody.
bool IsOfAnotherPlayer() {
    const int player = Preferences::GetInt(kPlayer);
    return player != 0 && player != WWWServer::instance()->id_user;
}

bool IsKept(int type) { return std::ranges::find(kKeptTypes, type) != std::end(kKeptTypes); }

// Nothing when a part of the text is no field.
std::optional<JsonObject> ReadFields(const std::string& text) {
    JsonObject fields;
    for (const std::string& entry : Split(text, '@', Pieces::Filled)) {
        const size_t end = entry.find('#');
        if (end == entry.npos || end == 0 || fields.Find(entry.substr(0, end))) return {};
        fields.Add(entry.substr(0, end), entry.substr(end + 1));
    }
    return fields;
}

}  // namespace

// Whoever reads the phone's files must not find the key to the session; it is filled in when the result is sent.
void PublicFunc::SaveBattleResult(int type, const JsonObject& fields) {
    if (!IsKept(type)) return;
    std::string text;
    for (const auto& [key, value] : fields) text += key + "#" + (key == "skey" ? "" : value.AsText()) + "@";
    Store(type, text);
}

void PublicFunc::LoadBaatleResult(Action action1, Action action2) {
    const std::string text = Preferences::GetText(kFields);
    if (text.empty() || IsOfAnotherPlayer()) return action1();
    const std::optional<JsonObject> fields = ReadFields(text);
    if (!fields) {
        Log::Error("The battle result that was kept can't be read and is dropped.");
        DeleteLastBattleResuilt();
        return action2();
    }
    try {
        WWWServer::instance()->ResendResult(Preferences::GetInt(kType), *fields, action2);
    } catch (const std::exception& fault) {
        Log::Error("The battle result that was kept can't be sent and is dropped: ", fault.what());
        DeleteLastBattleResuilt();
        action2();
    }
}

void PublicFunc::DeleteLastBattleResuilt() {
    if (!IsOfAnotherPlayer()) Store(0, "");
}
