// Sheets and lists that come as plain text.
#pragma once

#include <charconv>
#include <sstream>
#include <string>
#include <vector>

// The pieces between a sign, empty ones too.
inline std::vector<std::string> Split(const std::string& text, char by) {
    std::vector<std::string> pieces;
    std::istringstream from(text);
    for (std::string piece; std::getline(from, piece, by);) pieces.push_back(piece);
    return pieces;
}

// False unless the whole cell is a number.
template <class Number>
bool ReadCell(const std::string& cell, Number& number) {
    const char* end = cell.data() + cell.size();
    const auto [stopped, error] = std::from_chars(cell.data(), end, number);
    return error == std::errc() && stopped == end;
}
