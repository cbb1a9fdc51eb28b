/*
 * Keeps the scripts in one table by name, and holds what they share: reading fields, refusing and
 * cutting lists into pages.
 */
#include "server/Script.h"

#include "engine/basics/Log.h"

namespace {

// Built on first use, because scripts in other files register while globals are still being
// initialized, in no fixed order.
std::unordered_map<std::string, Script::Entry>& Book() {
    static std::unordered_map<std::string, Script::Entry> scripts;
    return scripts;
}

}  // namespace

JsonValue Asked::operator[](const std::string& field) const {
    const JsonValue value = fields[field];
    if (value) return value;
    ++missing;
    Log::Error("the game sent no ", field, " to ", script);
    return {};
}

void Refuse(int ecode, Why why) { throw Refusal{ecode, why, {}}; }

std::pair<int, int> PageOf(const JsonValue& first, const JsonValue& count, int length) {
    constexpr int longest = 100;
    // With 250 entries, first 201 and count 80 give {201, 251}; first 300 gives the empty page
    // {251, 251}.
    const int from = std::clamp(first.AsInt(), 1, length + 1);
    return {from, std::min(from + std::clamp(count.AsInt(), 0, longest), length + 1)};
}

const Script::Entry* Script::Find(const std::string& name) {
    const auto found = Book().find(name);
    return found == Book().end() ? nullptr : &found->second;
}

void Script::Add(const std::string& name, For whom, Rule rule) { Book()[name] = {whom, std::move(rule)}; }
