// A text with tags, shaped and broken into lines. It knows nothing of drawing, so that rules can ask for the size of a
// text without a display. Measures are units, y upwards; letters are counted without tags.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Colour.h"
#include "engine/basics/Geometry.h"

struct TextStyle {
    float font = 22;
    float smallest = 0;  // shrinks down to this size to fit the room; 0 never
    float lineSpacing = 1;
    bool condensed = false, wrap = true;
    Vec2 align{0, 0.5f};  // 0 to 1 from the left and from the bottom

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

class TextLayout {
public:
    static constexpr float kCondensedWidth = 0.86f;

    struct Glyph {
        int face = 0;  // Fonts::Get
        unsigned id = 0;
        int letter = 0;
        Vec2 offset{0};  // from the pen's place, for a letter one unit high
        Vec2 place{0};   // of its origin, from the lower left corner of the room
        float size = 0;
    };
    struct Letter {
        float advance = 0;  // for a letter one unit high
        float size = 0;     // by a tag; 0 the label's
        float x = 0, width = 0;
        int look = 0;
        bool breakBefore = false, breakIfMust = false, blank = false, newLine = false, backwards = false;
    };
    // What tags say about a letter beyond its size.
    struct Look {
        std::optional<Colour> colour, painted;
        int link = -1;
    };

    TextLayout(const std::string& text, bool bold);

    // What the text takes when its lines are at most so wide; without a width, only its own line ends count.
    Vec2 Measure(const TextStyle& style, float width = 0) const;
    // Gives every letter its place.
    void Arrange(const TextStyle& style, Vec2 room);

    int LetterCount() const { return static_cast<int>(letters.size()); }
    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    // What the lines take of the room, or beyond it.
    const Area& Bounds() const { return bounds; }
    // The lines stay in the room, and no word had to be cut for that.
    bool Fits() const { return fitting; }
    // Of the letters that no tag sizes, after they shrank to fit.
    float Size() const { return arrangedSize; }
    // The colour that a tag or a highlight gives to a glyph.
    const std::optional<Colour>& ColourOf(const Glyph& glyph) const;

    // Where a caret before this letter stands, without width; the number of letters gives the end of the text.
    Area CaretBefore(int letter) const;
    // The letter before which a caret stands that is put at this place.
    int CaretAt(Vec2 place) const;
    // The link at this place; empty when there is none.
    std::string LinkAt(Vec2 place) const;
    // Gives the letters of a link another colour, or their own again.
    void PaintLink(const std::string& link, std::optional<Colour> colour);

private:
    struct Line {
        int begin = 0, end = 0;
        float width = 0, above = 0, below = 0;  // from the baseline
        float left = 0, baseline = 0;
    };
    struct Lines {
        std::vector<Line> lines;
        Vec2 size{0};
        bool cutWord = false;
    };
    void Shape(const struct TaggedText& tagged, bool bold);
    void FindBreaks(const std::string& plain);
    Lines Break(const TextStyle& style, float factor, float width) const;
    float SizeOf(const Letter& letter, const TextStyle& style) const {
        return letter.size > 0 ? letter.size : style.font;
    }
    const Line& LineOf(int letter) const;

    std::vector<Letter> letters;
    std::vector<Glyph> glyphs;
    std::vector<Look> looks;
    std::vector<std::string> links;
    std::vector<Line> lines;
    Area bounds;
    bool fitting = true;
    float arrangedSize = 0;
    // Layouts ask for the same measures in every frame: those without a width and with one.
    struct Measured {
        TextStyle style;
        float width = -1;
        Vec2 size{0};
    };
    mutable Measured measured[2];
};
