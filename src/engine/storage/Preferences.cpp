#include "engine/storage/Preferences.h"

#include <optional>

#include "engine/basics/Log.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"

namespace {

constexpr std::string_view kFileName = "preferences.json";

struct Stored {
    OrderedMap<std::string, int> numbers;
    OrderedMap<std::string, std::string> texts;
    FIELDS(numbers, texts)
};
std::optional<Stored> stored;

Stored& Store() {
    if (stored) return *stored;
    stored.emplace();
    const std::filesystem::path path = Documents::Folder() / kFileName;
    if (const auto json = Files::Read(path); json && !FromJson(*json, *stored)) {
        // What can still be read stays in use, and the whole stays beside it.
        Log::Error("the preferences are damaged; a copy is kept");
        Files::Write(path.string() + ".damaged", *json, Files::Readers::Owner);
    }
    return *stored;
}

}  // namespace

int Preferences::GetInt(const std::string& key, int otherwise) {
    const int* found = Store().numbers.Find(key);
    return found ? *found : otherwise;
}

std::string Preferences::GetText(const std::string& key, std::string_view otherwise) {
    const std::string* found = Store().texts.Find(key);
    return found ? *found : std::string(otherwise);
}

void Preferences::SetInt(const std::string& key, int value) {
    Store().texts.Remove(key);
    Store().numbers[key] = value;
}

void Preferences::SetText(const std::string& key, std::string_view value) {
    Store().numbers.Remove(key);
    Store().texts[key] = value;
}

bool Preferences::Has(const std::string& key) { return Store().numbers.Contains(key) || Store().texts.Contains(key); }

void Preferences::Save() { Files::Write(Documents::Folder() / kFileName, ToJson(Store()), Files::Readers::Owner); }

void Preferences::Forget() { stored.reset(); }
