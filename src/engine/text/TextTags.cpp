/*
 * Splits a text with tags into plain text and pieces, each of which says from which byte on a
 * certain look holds. The reader goes from one opening bracket to the next: a tag it knows changes
 * counters and stacks, and Write turns their state into a piece once text follows. What is no
 * valid tag stays in the text as typed, so no input fails.
 */
#include "engine/text/TextTags.h"

#include "engine/basics/ReadNumber.h"
#include "engine/text/Fonts.h"

namespace {

constexpr float kSmallestSize = 1, kLargestSize = 400;

std::optional<float> ReadSize(std::string_view text) {
    float size = 0;
    if (!ReadNumber(text, size) || size < kSmallestSize || size > kLargestSize) return {};
    return size;
}

// The length is checked because a lone quote is its own first and last character, and size() - 2
// would wrap around.
std::string_view WithoutQuotes(std::string_view value) {
    if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
        return value.substr(1, value.size() - 2);
    return value;
}

// False when nothing is open, so a stray closing tag is shown as text.
template <class T>
bool Close(std::vector<T>& opened) {
    if (opened.empty()) return false;
    opened.pop_back();
    return true;
}

class Reader {
public:
    TaggedText Read(std::string_view text) {
        size_t from = 0;
        while (from < text.size()) {
            const size_t open = text.find('<', from);
            Write(text.substr(from, open - from));
            if (open == std::string_view::npos) break;
            // Meeting another opening bracket first means that this one is a plain sign, as in "1
            // < 2" before a real tag.
            const size_t end = text.find_first_of("<>", open + 1);
            if (end != std::string_view::npos && text[end] == '>' && Take(text.substr(open + 1, end - open - 1))) {
                from = end + 1;
            } else {
                Write("<");
                // Goes on right behind the bracket, so that a tag later in the same stretch is
                // still found.
                from = open + 1;
            }
        }
        return std::move(result);
    }

private:
    void Write(std::string_view text, bool icon = false) {
        // Keeps changed pending, so no piece is ever empty and no two begin at the same byte.
        if (text.empty()) return;
        if (changed || icon) {
            TaggedText::Piece piece{.begin = result.plain.size(), .bold = bold > 0, .italic = italic > 0, .icon = icon};
            if (!colours.empty()) piece.colour = colours.back();
            if (!sizes.empty()) piece.size = sizes.back();
            if (!links.empty()) piece.link = links.back();
            result.pieces.push_back(std::move(piece));
        }
        // Text after an icon needs a piece of its own, or it would stay in the icon font.
        changed = icon;
        result.plain += text;
    }

    bool Take(std::string_view tag) {
        const size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        const bool taken =
            equals == std::string_view::npos ? TakePlain(name) : Open(name, WithoutQuotes(tag.substr(equals + 1)));
        // These two have written already, and Write has set changed as it must be.
        if (taken && name != "icon" && name != "lt") changed = true;
        return taken;
    }

    bool TakePlain(std::string_view name) {
        // Counters let tags nest: after two opening and one closing, text is still bold. The new
        // count is never 0, so the tag is taken.
        if (name == "b") return ++bold;
        if (name == "i") return ++italic;
        if (name == "lt") {
            Write("<");
            return true;
        }
        if (name == "/b") return bold > 0 && bold--;
        if (name == "/i") return italic > 0 && italic--;
        if (name == "/color") return Close(colours);
        if (name == "/size") return Close(sizes);
        if (name == "/link") return Close(links);
        return false;
    }

    bool Open(std::string_view name, std::string_view value) {
        if (name == "color") {
            const auto colour = Colour::Parse(value);
            if (colour) colours.push_back(*colour);
            return colour.has_value();
        }
        if (name == "size") {
            const auto size = ReadSize(value);
            if (size) sizes.push_back(*size);
            return size.has_value();
        }
        if (name == "link") {
            // The number is noted before the entry is added, so it is the index of that entry.
            links.push_back(static_cast<int>(result.links.size()));
            result.links.emplace_back(value);
            return true;
        }
        if (name == "icon") {
            const std::string letter = Fonts::Icon(value);
            Write(letter, true);
            // An unknown icon gives no letter, nothing is written, and the tag appears as typed.
            return !letter.empty();
        }
        return false;
    }

    TaggedText result;
    bool changed = false;
    int bold = 0, italic = 0;
    std::vector<Colour> colours;
    std::vector<float> sizes;
    std::vector<int> links;
};

}  // namespace

TaggedText TaggedText::Read(std::string_view text) { return Reader().Read(text); }

// Makes Read give the text back unchanged. Replacing the opening bracket is enough, since a
// closing one alone starts no tag.
std::string TaggedText::Escape(std::string_view text) {
    std::string escaped;
    escaped.reserve(text.size());
    for (const char letter : text) {
        if (letter == '<') escaped += "<lt>";
        else escaped += letter;
    }
    return escaped;
}
