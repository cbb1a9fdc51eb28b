// A text in pieces: Split("a_b__c", '_') gives "a", "b", "" and "c".
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

enum class Pieces {
    All,     // Empty ones too, so that each field keeps its place; an empty text has one.
    Filled,  // For what people write: without blanks at their ends, and without those that are empty then.
};

inline std::string_view Trim(std::string_view text) {
    const auto blank = " \t\r\n";
    const size_t first = text.find_first_not_of(blank);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blank) - first + 1);
}

// Long tables ask for pieces of type std::string_view, which last as long as the text.
template <class Piece = std::string>
std::vector<Piece> Split(std::string_view text, char by, Pieces wanted = Pieces::All) {
    std::vector<Piece> pieces;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(by, start), text.size());
        const std::string_view piece = text.substr(start, end - start);
        if (wanted == Pieces::All) pieces.emplace_back(piece);
        else if (const std::string_view trimmed = Trim(piece); !trimmed.empty()) pieces.emplace_back(trimmed);
        start = end + 1;
    }
    return pieces;
}
