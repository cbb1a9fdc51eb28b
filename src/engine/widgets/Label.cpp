/*
 * Draws tagged text with pictures of its glyphs, set on the pixels of the window. The work goes in
 * stages, each kept for the next frames: the translated text is shaped, then arranged for a style
 * and a room, and drawing picks the pictures and paints them. Measures ask the shaped text, while
 * links, carets and drawing need the arranged one. Counters for the fonts and the translation tell
 * a label that its shaped text is out of date.
 */
#include "engine/widgets/Label.h"

#include "engine/drawing/DrawState.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextTags.h"

template struct Registered<Label>;

constexpr Colour kShadeColour{0.008f, 0.027f, 0.059f, 1};
constexpr float kShadeDepth = 1 / 16.f;  // of the letters' size
constexpr float kShownAround = 16;       // units
constexpr float kSameScale = 0.002f;

// What was worked out for a text and stays until something that matters for it changes.
struct Label::Kept {
    std::string text;
    bool bold = true;
    // The counters as they stood at shaping; a different count now means that the text must be
    // shaped again.
    int fonts = 0, translation = 0;
    TextLayout layout;
    // False until the first Arrange; style and room mean nothing before.
    bool arranged = false;
    TextStyle style;
    Vec2 room{0};
};

namespace {

// How the label's own measure lies on the pixels of the window.
struct PixelGrid {
    Vec2 origin{0};     // pixels
    float scale = 1;    // pixels to the unit in which letters are painted
    bool sharp = true;  // upright and at rest, so that letters can stand on whole pixels
};

// Letters may hang out of their lines, and have shades and outlines.
bool Sees(const DrawList::State& state, const ScreenPlane& plane, Area area) {
    // A turned or mirrored area may reach below its own corner. With x = (-10, 5) and y = (0, 20)
    // the box runs from low + (-10, 0) to low + (0, 25).
    const Vec2 x = plane.alongX * area.size.x, y = plane.alongY * area.size.y, low = plane(area.low);
    const Vec2 margin(glm::length(plane.alongY) * kShownAround);
    return state.Sees(low + glm::min(x, 0.f) + glm::min(y, 0.f) - margin,
                      low + glm::max(x, 0.f) + glm::max(y, 0.f) + margin);
}

// Holds pointers into the layout and the glyph pages, so it is meant for one Draw and must not
// outlive a new shaping.
struct PlacedPicture {
    const GlyphPicture* picture = nullptr;
    Vec2 low{0};  // pixels from the label's lower left corner
    const TextLayout::Glyph* glyph = nullptr;
};

std::vector<PlacedPicture> PicturesOf(const TextLayout& layout, int shown, const PixelGrid& grid, bool condensed,
                                      float outline) {
    std::vector<PlacedPicture> all;
    all.reserve(layout.Glyphs().size());
    for (const TextLayout::Glyph& glyph : layout.Glyphs()) {
        if (shown >= 0 && glyph.letter >= shown) continue;
        GlyphPages::Wanted wanted{.face = glyph.face,
                                  .id = glyph.id,
                                  .size = glyph.size * grid.scale,
                                  .outline = outline * grid.scale,
                                  .condensed = condensed};
        Vec2 place = grid.origin + glyph.place * grid.scale;
        if (grid.sharp) {
            // Rounds x to a fraction of a pixel and leaves the rest to a picture painted with that
            // shift. If kPhases is 4, x = 10.3 gives pixel 10 and phase 1, and x = 10.9 gives
            // pixel 11 and phase 0.
            const float quarters = std::round(place.x * GlyphPages::kPhases);
            place.x = std::floor(quarters / GlyphPages::kPhases);
            wanted.phase = static_cast<int>(quarters - place.x * GlyphPages::kPhases);
            place.y = std::round(place.y);
        }
        const GlyphPicture& picture = GlyphPages::Find(wanted);
        // The origin was added just for the rounding, and goes off again because Draw counts from
        // the label's corner.
        if (picture.page >= 0) all.push_back({&picture, place - grid.origin + picture.area.low, &glyph});
    }
    return all;
}

}  // namespace

// Both stand here because the unique_ptr needs the whole of Kept, which the header merely
// declares.
Label::Label() = default;
Label::~Label() = default;

static std::function<std::optional<std::string>(const std::string&)> translate;
// Grows with each new language or translator, so that every label shapes its text anew when it is
// next asked.
static int translations = 0;

void Label::SetLanguage(std::string_view code) {
    Fonts::SetLanguage(code);
    ++translations;
}

void Label::SetTranslator(std::function<std::optional<std::string>(const std::string& text)> translator) {
    translate = std::move(translator);
    ++translations;
}

std::string Label::Escape(std::string_view text) { return TaggedText::Escape(text); }

TextStyle Label::Style() const {
    const auto share = [](const std::string& word, std::string_view low, std::string_view high) {
        // Any other word, such as "centre" or "middle", falls to the half.
        return word == low ? 0 : word == high ? 1 : 0.5f;
    };
    return {.font = std::clamp(font, 1.f, 400.f),
            .smallest = smallest,
            .lineSpacing = lineSpacing,
            .condensed = condensed,
            .wrap = wrap,
            .align = {share(align, "left", "right"), share(vertical, "bottom", "top")}};
}

TextLayout& Label::Shaped() const {
    if (!kept || kept->text != text || kept->bold != bold || kept->fonts != Fonts::Generation() ||
        kept->translation != translations) {
        const auto translated = translate ? translate(text) : std::nullopt;
        // A whole new Kept also drops the arrangement and the colours that HighlightLink gave.
        kept.reset(
            new Kept{text, bold, Fonts::Generation(), translations, TextLayout(translated.value_or(text), bold)});
    }
    return kept->layout;
}

const TextLayout& Label::Arranged() const {
    TextLayout& layout = Shaped();
    const TextStyle style = Style();
    const Vec2 room = object->rect ? object->rect->RealSize() : Vec2(0);
    // Shaped() may just have made a new Kept, which is not arranged yet; otherwise a change of
    // size or style is enough to arrange again.
    if (!kept->arranged || kept->room != room || kept->style != style) {
        layout.Arrange(style, room);
        kept->style = style;
        kept->room = room;
        kept->arranged = true;
    }
    return layout;
}

Vec2 Label::PreferredSize() const { return Shaped().Measure(Style()); }
float Label::HeightAt(float width) const { return Shaped().Measure(Style(), wrap ? width : 0).y; }
int Label::LetterCount() const { return Shaped().LetterCount(); }
bool Label::Fits() const { return Arranged().Fits(); }
float Label::ShownSize() const { return Arranged().Size(); }

std::string Label::LinkAt(Vec2 pixels) const {
    // The layout counts from the lower left corner of the label, the rectangle from its own
    // origin. CaretBefore goes the opposite way and adds the corner.
    return Arranged().LinkAt(object->rect->FromScreen(pixels) - object->rect->Own().low);
}

void Label::HighlightLink(const std::string& link, std::optional<Colour> colour) { Shaped().PaintLink(link, colour); }

Area Label::CaretBefore(int letter) const {
    const Area caret = Arranged().CaretBefore(letter);
    return {caret.low + object->rect->Own().low, caret.size};
}

int Label::CaretAt(Vec2 pixels) const {
    return Arranged().CaretAt(object->rect->FromScreen(pixels) - object->rect->Own().low);
}

// How the letters lie on the window's pixels. Growing ones would need new pictures in every frame; they use those of
// the size at which texts usually stand.
static PixelGrid GridOf(const ScreenPlane& window, const ScreenPlane& label, Vec2 corner, float& lastScale) {
    const float usual = window.alongY.y, scale = label.alongY.y;
    const bool upright = std::abs(label.alongX.x - scale) < kSameScale && std::abs(label.alongX.y) < kSameScale;
    // A label that grows is not at rest until two draws find the same scale. Going from 1.5 to 1.8
    // in a window of 1.5, the first draw at 1.8 still uses pictures for 1.5, the next one has
    // sharp pictures for 1.8.
    const bool rests = std::abs(scale - usual) < kSameScale || std::abs(scale - lastScale) < kSameScale;
    lastScale = scale;
    const bool sharp = upright && rests && scale > 0;
    return {label(corner), sharp ? scale : usual, sharp};
}

void Label::Draw(DrawList& list, const Mat4& matrix, float alpha) {
    const float seen = colour.a * Opacity() * alpha;
    // Leaves before anything is shaped, so hidden or empty labels cost next to nothing here.
    if (text.empty() || shown == 0 || seen <= 0) return;
    const TextLayout& layout = Arranged();
    const Vec2 corner = object->rect->Own().low;
    const ScreenPlane plane = list.Raw().view * matrix;
    if (!Sees(list.Raw(), plane, {corner + layout.Bounds().low, layout.Bounds().size})) return;

    const PixelGrid grid = GridOf(list.Raw().view, plane, corner, lastScale);
    const auto letters = PicturesOf(layout, shown, grid, condensed, 0);
    const auto grown = outline > 0 ? PicturesOf(layout, shown, grid, condensed, outline) : std::vector<PlacedPicture>();
    Tint tint{.grey = grey ? 1.f : 0.f};
    const auto draw = [&](const PlacedPicture& letter, float lower) {
        // Back from pixels to units, as the matrix scales them again. Dividing by the scale of the
        // grid, not of the label, lets pictures of the usual size grow with the label.
        const Vec2 low = (letter.low - Vec2(0, lower)) / grid.scale + corner;
        list.OnPage(letter.picture->page, letter.picture->onPage, matrix, {low, letter.picture->area.size / grid.scale},
                    tint);
    };
    // Dark writing on bright ground casts none.
    const bool casts = 0.3f * colour.r + 0.6f * colour.g + 0.1f * colour.b > 0.35f;
    // The shade lies a sixteenth of the letter's size lower, but at least one unit, in whole
    // pixels so that it stays as sharp as the letter. Size 22 at scale 1.5: 1.375 becomes 1, and
    // 1.5 becomes 2 pixels.
    if (shade > 0 && casts) {
        tint.colour = kShadeColour.WithAlpha(shade * seen);
        for (const auto& letter : grown.empty() ? letters : grown)
            draw(letter, std::round(std::max(1.f, std::round(letter.glyph->size * kShadeDepth)) * grid.scale));
    }
    tint.colour = outlineColour.WithAlpha(outlineColour.a * seen);
    const Colour ink = colour.AsInk();
    // All outlines come before the first letter; otherwise the outline of one would cover its
    // neighbour.
    for (const auto& letter : grown) draw(letter, 0);
    for (const auto& letter : letters) {
        // A colour from a tag or a highlighted link wins over the label's, but still fades with
        // seen.
        const auto& own = layout.ColourOf(*letter.glyph);
        tint.colour = own ? own->AsInk().WithAlpha(own->a * seen) : ink.WithAlpha(seen);
        draw(letter, 0);
    }
}
