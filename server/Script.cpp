#include "server/Script.h"

namespace {

std::unordered_map<std::string, Script::Entry>& Book() {
    static std::unordered_map<std::string, Script::Entry> scripts;
    return scripts;
}

}  // namespace

void Refuse(int ecode, Why why) { throw Refusal{ecode, static_cast<int>(why), {}}; }

const Script::Entry* Script::Find(const std::string& name) {
    const auto found = Book().find(name);
    return found == Book().end() ? nullptr : &found->second;
}

void Script::Add(const std::string& name, For whom, Rule rule) { Book()[name] = {whom, std::move(rule)}; }
