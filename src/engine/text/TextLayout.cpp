/*
 * Turns a tagged text into glyphs and lines in two stages. The constructor cleans the text, reads
 * its tags, shapes it with Pango at a height of one unit and marks where lines may break. Break
 * then lays out lines for a given size and width by multiplying those advances, so that Measure
 * and Arrange can try sizes without shaping again. Arrange keeps the lines it settles on and
 * places letters and glyphs; the caret and link lookups read these places, so it has to run before
 * them. Letters are the common index: glyphs, looks and lines refer to them by number.
 */
#include "engine/text/TextLayout.h"

#include <pango/pangocairo.h>
#include <limits>

#include "engine/text/Fonts.h"
#include "engine/text/TextTags.h"

namespace {

// Shares of the letters' size above and below the baseline. Capitals stand in the middle between them, so that a line
// looks centred in its button, and all languages share one measure, so that it stands the same in each.
constexpr float kAbove = 1.04f, kBelow = 0.32f;
// What may hang out of a room into which a text is fitted: no letter fills its line.
constexpr float kSpare = 0.36f;
// Absorbs rounding, so that a text given just the width it was measured at does not wrap or
// shrink.
constexpr float kTolerance = 0.01f;
constexpr std::string_view kNumberSign = "№";  // In the bold cut of Play it is a mere N.

// Korean words stay whole, as readers expect of a screen: lines break at blanks and signs only.
bool IsHangul(gunichar letter) {
    return (letter >= 0xac00 && letter <= 0xd7a3) || (letter >= 0x1100 && letter <= 0x11ff) ||
           (letter >= 0x3130 && letter <= 0x318f);
}

// The tests against 128 come first because the g_ascii macros look at the lowest byte alone:
// U+0130 would pass for the digit 0.
bool KeptTogether(gunichar left, gunichar right) {
    // Thai texts would break within "1/3" and "Lv.9".
    if ((left == '/' || left == '.') && right < 128 && g_ascii_isdigit(right)) return true;
    if (IsHangul(left)) return IsHangul(right) || (right < 128 && g_ascii_isalnum(right));
    return IsHangul(right) && left < 128 && g_ascii_isalnum(left);
}

// Any bytes may come in: from servers, from players, from files.
std::string Clean(const std::string& text) {
    std::string clean;
    if (g_utf8_validate(text.data(), text.size(), nullptr)) {
        clean = text;
    } else {
        char* valid = g_utf8_make_valid(text.data(), text.size());
        clean = valid;
        g_free(valid);
    }
    std::erase(clean, '\r');
    // Without the cast, bytes of UTF-8 letters would be negative where char is signed, and would
    // be blanked.
    for (char& letter : clean)
        if (static_cast<unsigned char>(letter) < ' ' && letter != '\n') letter = ' ';
    return clean;
}

// Indices are bytes of the plain text, as Pango counts them. A piece reaches to the start of the
// next, the last one to the end of the text. The list owns the attributes put into it; the caller
// releases the list.
PangoAttrList* AttributesOf(const TaggedText& tagged) {
    PangoAttrList* list = pango_attr_list_new();
    const auto add = [&](PangoAttribute* attribute, size_t begin, size_t end) {
        attribute->start_index = static_cast<guint>(begin);
        attribute->end_index = static_cast<guint>(end);
        pango_attr_list_insert(list, attribute);
    };
    for (size_t i = 0; i < tagged.pieces.size(); ++i) {
        const auto& piece = tagged.pieces[i];
        const size_t end = i + 1 < tagged.pieces.size() ? tagged.pieces[i + 1].begin : tagged.plain.size();
        if (piece.bold) add(pango_attr_weight_new(PANGO_WEIGHT_BOLD), piece.begin, end);
        if (piece.italic) add(pango_attr_style_new(PANGO_STYLE_ITALIC), piece.begin, end);
        if (piece.icon) add(pango_attr_family_new(Fonts::IconFamily()), piece.begin, end);
    }
    for (size_t at = 0; (at = tagged.plain.find(kNumberSign, at)) != std::string::npos; at += kNumberSign.size())
        add(pango_attr_family_new("Noto Sans"), at, at + kNumberSign.size());
    return list;
}

}  // namespace

TextLayout::TextLayout(const std::string& text, bool bold) {
    TaggedText tagged = TaggedText::Read(Clean(text));
    links = std::move(tagged.links);
    letters.resize(g_utf8_strlen(tagged.plain.data(), tagged.plain.size()));
    // Look 0 is for letters before the first piece, which no tag touches.
    looks.emplace_back();
    // Neither shaping nor breaks have anything to work on; Break still gives one empty line, so a
    // caret can stand.
    if (letters.empty()) return;
    Shape(tagged, bold);
    FindBreaks(tagged.plain);
}

void TextLayout::Shape(const TaggedText& tagged, bool bold) {
    const std::string& plain = tagged.plain;
    // Leads from a byte to its letter, since Pango speaks of bytes and the rest of the class of
    // letters.
    std::vector<int> letterAt(plain.size());
    auto piece = tagged.pieces.begin();
    float size = 0;
    int count = -1;
    for (size_t i = 0; i < plain.size(); ++i) {
        // Bytes of the form 10xxxxxx continue a letter, so both bytes of "é" get the same number.
        if ((plain[i] & 0xc0) != 0x80) ++count;
        letterAt[i] = count;
        for (; piece != tagged.pieces.end() && piece->begin <= i; ++piece) {
            looks.push_back({piece->colour, {}, piece->link});
            size = piece->size;
        }
        letters[count].size = size;
        letters[count].look = static_cast<int>(looks.size()) - 1;
    }

    static PangoGlyphString* shaped = pango_glyph_string_new();
    PangoAttrList* attributes = AttributesOf(tagged);
    GList* items =
        pango_itemize(Fonts::Context(bold), plain.data(), 0, static_cast<int>(plain.size()), attributes, nullptr);
    pango_attr_list_unref(attributes);
    for (GList* link = items; link; link = link->next) {
        auto* item = static_cast<PangoItem*>(link->data);
        pango_shape_full(plain.data() + item->offset, item->length, plain.data(), static_cast<int>(plain.size()),
                         &item->analysis, shaped);
        const int face = Fonts::NumberOf(item->analysis.font);
        // Turns Pango's units into shares of the letter's size, corrected by the growth of the
        // face.
        const float unit = Fonts::Get(face).growth / (Fonts::kNominalSize * PANGO_SCALE);
        int letter = -1;
        float pen = 0;
        for (int i = 0; i < shaped->num_glyphs; ++i) {
            const PangoGlyphInfo& glyph = shaped->glyphs[i];
            // Glyphs of one cluster belong to its first letter and share a pen, as an accent does
            // with its base. In a ligature "fi" the f gets the whole advance and the i keeps 0.
            if (const int owner = letterAt[item->offset + shaped->log_clusters[i]]; owner != letter) {
                letter = owner;
                pen = 0;
            }
            // A line end keeps no glyph and no advance.
            if (plain[item->offset + shaped->log_clusters[i]] == '\n') continue;
            if (glyph.glyph != PANGO_GLYPH_EMPTY) {
                // Pango's y grows downwards, ours upwards.
                const Vec2 offset(pen + glyph.geometry.x_offset * unit, -glyph.geometry.y_offset * unit);
                // A letter that no font has carries a flag in its number; glyph 0 is the font's
                // sign for a missing one.
                glyphs.push_back({face, glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG ? 0 : glyph.glyph, letter, offset});
            }
            pen += glyph.geometry.width * unit;
            letters[letter].advance = pen;
            // Odd levels run from right to left.
            letters[letter].backwards = item->analysis.level & 1;
        }
        pango_item_free(item);
    }
    g_list_free(items);
}

void TextLayout::FindBreaks(const std::string& plain) {
    static std::vector<PangoLogAttr> marks;
    // Pango wants one mark more than there are letters, for the place after the last.
    marks.assign(letters.size() + 1, {});
    pango_get_log_attrs(plain.data(), static_cast<int>(plain.size()), -1,
                        pango_context_get_language(Fonts::Context(false)), marks.data(),
                        static_cast<int>(marks.size()));
    gunichar previous = 0;
    const char* at = plain.data();
    for (size_t i = 0; i < letters.size(); ++i, at = g_utf8_next_char(at)) {
        const gunichar code = g_utf8_get_char(at);
        letters[i].newLine = code == '\n';
        letters[i].blank = marks[i].is_white;
        letters[i].breakIfMust = marks[i].is_char_break;
        letters[i].breakBefore = marks[i].is_line_break && !KeptTogether(previous, code);
        previous = code;
    }
}

// Fills lines greedily. With letters 10 wide and a width of 45, "ab cdef" overflows at d; the line
// ends before c with width 20, and the loop goes back to c. A width of 0 sets no limit.
TextLayout::Lines TextLayout::Break(const TextStyle& style, float factor, float width) const {
    Lines result;
    const float limit = width > 0 ? width + kTolerance : std::numeric_limits<float>::infinity();
    const float wide = factor * (style.condensed ? kCondensedWidth : 1);
    Line line;
    float pen = 0, widthAtBreak = 0, widthAtCut = 0;
    int breakAt = 0, cutAt = 0;
    const auto end = [&](int at, float lineWidth) {
        line.end = at;
        line.width = lineWidth;
        result.lines.push_back(line);
        line = {.begin = at};
        pen = widthAtBreak = widthAtCut = 0;
        breakAt = cutAt = at;
    };
    for (int i = 0; i < LetterCount(); ++i) {
        const Letter& letter = letters[i];
        if (letter.breakBefore) {
            breakAt = i;
            // The line's width, not the pen, so blanks before the break do not count.
            widthAtBreak = line.width;
        }
        if (letter.breakIfMust) {
            cutAt = i;
            widthAtCut = line.width;
        }
        const float next = pen + letter.advance * SizeOf(letter, style) * wide;
        // Blanks may hang over the edge. A cut has to lie after the line's first letter: a letter
        // wider than the room then gets a line of its own, and the loop moves on.
        if (next > limit && !letter.blank && cutAt > line.begin) {
            const bool whole = breakAt > line.begin;
            result.cutWord |= !whole;
            const int from = whole ? breakAt : cutAt;
            end(from, whole ? widthAtBreak : widthAtCut);
            i = from - 1;
            continue;
        }
        pen = next;
        if (!letter.blank) line.width = pen;
        // The line end belongs to the line it closes, whose width leaves it out.
        if (letter.newLine) end(i + 1, line.width);
    }
    // Runs even after a final line end, so there is at least one line, and "a" with a line end has
    // two.
    end(LetterCount(), line.width);

    for (Line& each : result.lines) {
        // An empty line has no letter to give its height, so it takes the style's size.
        float size = each.begin == each.end ? style.font : 0;
        for (int i = each.begin; i < each.end; ++i) size = std::max(size, SizeOf(letters[i], style));
        each.above = size * factor * kAbove;
        each.below = size * factor * kBelow;
        const bool first = &each == &result.lines.front();
        // At size 20 a line has 20.8 above and 6.4 below: baselines stand at -20.8 and -48, and
        // two lines are 54.4 high.
        const float step = first ? each.above : ((&each)[-1].below + each.above) * style.lineSpacing;
        each.baseline = (first ? 0 : (&each)[-1].baseline) - step;
        result.size.x = std::max(result.size.x, each.width);
    }
    result.size.y = result.lines.back().below - result.lines.back().baseline;
    return result;
}

Vec2 TextLayout::Measure(const TextStyle& style, float width) const {
    if (letters.empty()) return Vec2(0);
    // One slot without a width and one with. The stored width of -1 makes the first call miss.
    Measured& last = measured[width > 0];
    if (last.width != width || last.style != style) last = {style, width, Break(style, 1, width).size};
    return last.size;
}

void TextLayout::Arrange(const TextStyle& style, Vec2 room) {
    // At least 1, since 0 would mean no limit to Break.
    const float width = style.wrap ? std::max(room.x, 1.0f) : 0;
    const auto fits = [&](const Lines& tried, float size) {
        return !tried.cutWord && tried.size.x <= room.x + kTolerance && tried.size.y <= room.y + size * kSpare;
    };
    float size = style.font;
    Lines found = Break(style, 1, width);
    // Whole steps, so that few sizes of letters have to be drawn.
    while (style.smallest > 0 && size > style.smallest && !fits(found, size)) {
        // From 22 with a smallest of 20.5 the steps are 21 and 20.5. The loop ends there even if
        // the text still does not fit, and fitting tells.
        size = std::max(size - 1, style.smallest);
        found = Break(style, size / style.font, width);
    }
    const float scale = size / style.font;
    fitting = fits(found, size);
    arrangedSize = size;
    lines = std::move(found.lines);

    const float wide = scale * (style.condensed ? kCondensedWidth : 1);
    bounds = {(room - found.size) * style.align, found.size};
    // Break counts baselines down from 0 at the top of the text; this moves them into the room.
    const float top = bounds.High().y;
    for (Line& line : lines) {
        line.left = (room.x - line.width) * style.align.x;
        line.baseline += top;
        float pen = line.left;
        for (int i = line.begin; i < line.end; ++i) {
            Letter& letter = letters[i];
            letter.width = letter.advance * SizeOf(letter, style) * wide;
            letter.x = pen;
            pen += letter.width;
        }
        // Names may come in scripts that run from right to left.
        for (int i = line.begin; i < line.end; ++i) {
            if (!letters[i].backwards) continue;
            const int from = i;
            while (i < line.end && letters[i].backwards) ++i;
            // Mirrors the run within its own span: widths 10 and 20 at 0 and 10 give 30, so the
            // first moves to 20 and the second to 0.
            const float ends = letters[from].x + letters[i - 1].x + letters[i - 1].width;
            for (int k = from; k < i; ++k) letters[k].x = ends - letters[k].x - letters[k].width;
        }
    }

    // Glyphs of a run from right to left come with falling letter numbers, so the search walks
    // both ways from the last line found.
    auto line = lines.begin();
    for (Glyph& glyph : glyphs) {
        const Letter& letter = letters[glyph.letter];
        while (glyph.letter >= line->end) ++line;
        while (glyph.letter < line->begin) --line;
        glyph.size = SizeOf(letter, style) * scale;
        glyph.place = {letter.x + glyph.offset.x * SizeOf(letter, style) * wide,
                       line->baseline + glyph.offset.y * glyph.size};
    }
}

const TextLayout::Line& TextLayout::LineOf(int letter) const {
    // Finds the first later line that begins after the letter and steps back one. A number at
    // which a line begins counts to that line, and the end of the text to the last.
    const auto after = std::upper_bound(lines.begin() + 1, lines.end(), letter,
                                        [](int value, const Line& line) { return value < line.begin; });
    return after[-1];
}

Area TextLayout::CaretBefore(int letter) const {
    letter = std::clamp(letter, 0, LetterCount());
    const Line& line = LineOf(letter);
    float x = line.left;
    if (letter < line.end) x = letters[letter].x;
    else if (line.end > line.begin) x = letters[line.end - 1].x + letters[line.end - 1].width;
    return {{x, line.baseline - line.below}, {0, line.above + line.below}};
}

int TextLayout::CaretAt(Vec2 place) const {
    const Line* line = &lines.front();
    while (line != &lines.back() && place.y < line->baseline - line->below) ++line;
    // The left half of a letter puts the caret before it, the right half after it. A line end
    // stops the search, because the place behind it is on the next line.
    int best = line->begin;
    for (int i = line->begin; i < line->end; ++i) {
        if (letters[i].newLine || place.x < letters[i].x + letters[i].width / 2) break;
        best = i + 1;
    }
    // At the end of a wrapped line the caret would jump to the start of the next one.
    return best == line->end && line != &lines.back() ? best - 1 : best;
}

std::string TextLayout::LinkAt(Vec2 place) const {
    for (const Line& line : lines) {
        if (place.y > line.baseline + line.above || place.y < line.baseline - line.below) continue;
        for (int i = line.begin; i < line.end; ++i) {
            // The right edge is left out, so a border between two letters counts to one of them.
            if (place.x < letters[i].x || place.x >= letters[i].x + letters[i].width) continue;
            const int link = looks[letters[i].look].link;
            return link < 0 ? std::string() : links[link];
        }
    }
    return {};
}

// Reaches every stretch whose link has this text, even from separate tags. Only colours change, so
// no new Arrange is needed.
void TextLayout::PaintLink(const std::string& link, std::optional<Colour> colour) {
    for (Look& look : looks)
        if (look.link >= 0 && links[look.link] == link) look.painted = colour;
}

const std::optional<Colour>& TextLayout::ColourOf(const Glyph& glyph) const {
    const Look& look = looks[letters[glyph.letter].look];
    return look.painted ? look.painted : look.colour;
}
