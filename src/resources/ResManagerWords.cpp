// Words that nobody may use: in chat they are masked, in names they are refused. The lists come with the game, a word a
// line.
#include <glib.h>

#include "engine/basics/Split.h"
#include "resources/ResManager.h"

namespace {

// Letters whose small form takes another room stay as they are, so that places in both texts are the same.
std::string Lower(const std::string& text) {
    if (!g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr)) return text;
    std::string low;
    for (const char *at = text.data(), *next = nullptr; at < text.data() + text.size(); at = next) {
        next = g_utf8_next_char(at);
        std::array<char, 6> letter{};
        const int size = g_unichar_to_utf8(g_unichar_tolower(g_utf8_get_char(at)), letter.data());
        if (size == next - at) low.append(letter.data(), static_cast<size_t>(size));
        else low.append(at, next);
    }
    return low;
}

// Letters, not bytes: words have up to four of them to the letter.
int Letters(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

std::vector<std::string> WordsOf(const std::string& file) {
    std::vector<std::string> words;
    for (const std::string& word : Split(file, '\n'))
        if (Letters(word) >= 2 && std::ranges::find(words, word) == words.end()) words.push_back(word);
    return words;
}

}  // namespace

void ResManager::InitDicFuckChat() { dicFuckchat = WordsOf(GetStringFromFile("Txt/FUCKCHAT")); }

void ResManager::InitDicFuckCharactor() { dicFuckcharactor = WordsOf(GetStringFromFile("Txt/FUCKCHAR")); }

bool ResManager::GetCheckFuckChat(std::string& msg) {
    if (dicFuckchat.empty()) InitDicFuckChat();
    bool found = false;
    for (const std::string& banned : dicFuckchat) {
        const std::string mask(static_cast<size_t>(Letters(banned)), '*');
        for (const std::string& word : Split(msg, ' ')) {
            if (Lower(word) != Lower(banned)) continue;
            for (size_t at = msg.find(word); at != std::string::npos; at = msg.find(word, at + mask.size())) {
                msg.replace(at, word.size(), mask);
                found = true;
            }
        }
    }
    return found;
}

bool ResManager::GetCheckFuckCharactor(std::string& name) {
    if (dicFuckcharactor.empty()) InitDicFuckCharactor();
    bool found = false;
    for (const std::string& banned : dicFuckcharactor) {
        const std::string mask(static_cast<size_t>(Letters(banned)), '*'), low = Lower(banned);
        for (size_t at = Lower(name).find(low); at != std::string::npos; at = Lower(name).find(low, at + mask.size())) {
            name.replace(at, banned.size(), mask);
            found = true;
        }
    }
    return found;
}
