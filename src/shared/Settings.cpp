/*
 * Builds the one Settings object at its first use: settings.json is laid over the defaults, then
 * the environment over both, through the same JSON reader.
 */
#include "shared/Settings.h"

#include <cctype>
#include <cstdlib>

#include "engine/basics/Log.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Json.h"
#include "shared/Version.h"

namespace {

std::string VariableFor(std::string field) {
    // toupper is undefined for a negative char, hence the detour through unsigned char.
    for (char& letter : field) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return "FLEET_" + field;
}

Settings Read() {
    Settings settings;
    if (const auto file = Documents::Read("settings.json"); file && !FromJson(*file, settings))
        Log::Error("settings.json can't be read.");
    JsonObject set;
    // A variable set to nothing still counts; only a missing one gives null.
    for (const Field& field : TypeInfo::Of<Settings>().fields)
        if (const char* value = std::getenv(VariableFor(field.name).c_str())) set.Add(field.name, value);
    FromJson(set.ToJson(), settings);
    return settings;
}

}  // namespace

Settings& Settings::Get() {
    static Settings settings = Read();
    return settings;
}

const std::string& Settings::StorePage() const {
    return kAppSystem == kSystemIos ? store_page_ios : store_page_android;
}
