#include "social/PlayerText.h"

#include "core/player/PublicFunc.h"
#include "engine/basics/Letters.h"
#include "engine/widgets/Label.h"

namespace {

// Control characters, the separators of lines and paragraphs, and the marks that turn the direction of writing.
bool SteersLayout(char32_t letter) {
    return letter < U' ' || (letter >= 0x7F && letter <= 0x9F) || (letter >= 0x2028 && letter <= 0x202E) ||
           (letter >= 0x2066 && letter <= 0x2069);
}

}  // namespace

std::string OneLine(const std::string& written, size_t mostLetters) {
    std::u32string letters = ToLetters(written);
    if (letters.size() > mostLetters) letters.replace(mostLetters, letters.npos, U"…");
    std::ranges::replace_if(letters, SteersLayout, U' ');
    return ToText(letters);
}

std::string PlayerText(const std::string& written, size_t mostLetters) {
    const std::string escaped = Label::Escape(OneLine(written, mostLetters));
    // A label translates a text that begins with a key; the empty tag keeps it from that.
    return escaped.starts_with("STRKEY#") ? "<i></i>" + escaped : escaped;
}

std::string CaptainText(const std::string& name) {
    PublicFunc& player = *PublicFunc::instance();
    return PlayerText(player.CheckDefaultName(name) ? player.GetUserDefaultName() : name);
}
