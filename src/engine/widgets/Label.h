// Text on a canvas, in every language of the game, with tags:
// <color=#RRGGBB>, <color=#RRGGBBAA>, <color=yellow>, <size=20>, <b>, <i>, <link=id>, <icon=gear> (an icon of the
// Material Design font). They nest, and last to the end when they are not closed. Broken tags show as text. The fields
// may be written every frame: only a change of the text itself costs something.
#pragma once

#include "engine/widgets/Graphic.h"

class TextLayout;
struct TextStyle;

class Label : public Graphic {
public:
    std::string text;
    float font = 22;                  // size in units
    std::string align = "left";       // "left", "centre", "right"
    std::string vertical = "middle";  // "top", "middle", "bottom"
    bool bold = true;
    bool condensed = false;  // the bold cut at 86 % width, for labels and numbers
    bool wrap = true;
    float smallest = 0;  // shrinks down to this size to fit its rectangle; 0 never
    float lineSpacing = 1;
    float shade = 0.6f;  // the dark copy underneath; 0 none
    float outline = 0;   // width in units
    Colour outlineColour{0.01f, 0.03f, 0.06f, 1};
    int shown = -1;  // letters shown so far, for typed text; -1 all

    // The language of the game by its code, such as "de": it chooses the forms of Chinese, Japanese and Korean
    // characters and how lines break.
    static void SetLanguage(std::string_view code);
    // What a label shows in place of its text, such as a word of the player's language for a key. It is asked for each
    // new text, and for all of them again after each of these two calls. Nothing: the text itself.
    static void SetTranslator(std::function<std::optional<std::string>(const std::string& text)> translator);

    // Without wrapping: only the text's own line ends count.
    Vec2 PreferredSize() const override;
    float PreferredWidth() const { return PreferredSize().x; }
    // The height that the text takes at a given width.
    float HeightAt(float width) const;
    int LetterCount() const;  // without tags
    // The text stays in its rectangle, and no word had to be cut for that.
    bool Fits() const;
    // The size of its letters, once they shrank to fit.
    float ShownSize() const;
    // The link under a point in pixels of the window; empty when there is none.
    std::string LinkAt(Vec2 pixels) const;
    // Colours the letters of a link until the next change of the text.
    void HighlightLink(const std::string& link, std::optional<Colour> colour);

    // For carets: the line without width before a letter (LetterCount() for the end), in the measure of the rectangle,
    // and the letter before which a caret lands that is put at a point in pixels of the window.
    Area CaretBefore(int letter) const;
    int CaretAt(Vec2 pixels) const;

    // What players and servers name is escaped before it goes into a text with tags.
    static std::string Escape(std::string_view text);

    void Draw(DrawList& list, const Mat4& matrix, float alpha) override;
    Label();
    ~Label() override;
    FIELDS(text, font, align, vertical, bold, condensed, wrap, smallest, lineSpacing, shade, outline, outlineColour,
           shown)

private:
    struct Kept;
    mutable std::unique_ptr<Kept> kept;
    float lastScale = 0;
    TextLayout& Shaped() const;
    const TextLayout& Arranged() const;
    TextStyle Style() const;
};
