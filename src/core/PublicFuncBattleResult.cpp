// The result of a battle against a player, kept until the server has it: who quits to escape a defeat reports it at the
// next start. It is stored as "key#value@" for each field.
#include "core/PublicFunc.h"
#include "engine/Json.h"
#include "engine/Preferences.h"
#include "net/WWWServer.h"
#include "requests/Packed.h"

namespace {

constexpr const char *kFields = "LAST_BATTLE_RESUILT", *kType = "LAST_BATTLE_RESUILT_TYPE";
constexpr int kKeptTypes[] = {3, 30, 300};  // against a player, her stand-in, or as a revenge

void Store(int type, const std::string& fields) {
    Preferences::SetText(kFields, fields);
    Preferences::SetInt(kType, type);
    Preferences::Save();
}

bool IsKept(int type) { return std::ranges::find(kKeptTypes, type) != std::end(kKeptTypes); }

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
    if (text.empty()) return action1();
    JsonObject fields;
    for (const std::string_view piece : Packed::Split(text, '@'))
        if (const std::vector<std::string_view> field = Packed::Split(piece, '#'); field.size() == 2)
            fields.Add(std::string(field[0]), field[1]);
    WWWServer::instance()->ResendResult(Preferences::GetInt(kType), fields, action2);
}

void PublicFunc::DeleteLastBattleResuilt() { Store(0, ""); }
