// Reads the tags of a text: <color=yellow>, <size=20>, <b>, <i>, <link=id>, <icon=gear>, and <lt> for a "<" that opens
// no tag. They nest in any order and last until they are closed; whatever is broken or closes nothing shows as text.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Colour.h"

struct TaggedText {
    // What a piece of the plain text looks like; it lasts until the next piece begins.
    struct Piece {
        size_t begin = 0;  // its first byte in the plain text
        std::optional<Colour> colour;
        float size = 0;  // 0: the label's
        bool bold = false, italic = false, icon = false;
        int link = -1;
    };
    std::string plain;
    std::vector<Piece> pieces;
    std::vector<std::string> links;

    // The text has to be valid UTF-8.
    static TaggedText Read(std::string_view text);
    static std::string Escape(std::string_view text);
};
