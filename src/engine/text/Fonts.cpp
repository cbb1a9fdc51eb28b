/*
 * Sets up the Pango contexts for normal and bold text, looks up icon letters by glyph name, and
 * numbers the fonts that Pango chooses. SetLanguage only raises the generation; Context compares
 * it with the one it built for and makes a new context when they differ. Numbers are indices into
 * a list of faces that only grows, so they outlast a change of language.
 */
#include "engine/text/Fonts.h"

#include <hb.h>
#include <pango/pangocairo.h>

namespace {

constexpr const char* kMainFamily = "Play";
constexpr float kMainGrowth = 1.06f;  // Its letters are lower and narrower than those of the others.

std::string language = "en";
int generation = 0;

PangoContext* MakeContext(bool bold) {
    static PangoFontMap* map = pango_cairo_font_map_new();
    PangoContext* context = pango_font_map_create_context(map);
    // Positions stay fractional and hinting is off, since rounding to whole pixels at the nominal
    // size would be magnified when the result is scaled up.
    pango_context_set_round_glyph_positions(context, false);
    pango_context_set_language(context, pango_language_from_string(language.c_str()));
    pango_context_set_base_dir(context, PANGO_DIRECTION_LTR);

    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);

    PangoFontDescription* font = pango_font_description_new();
    const char* const shared = language == "ko" ? "KR" : language == "zh-cn" ? "SC" : "JP";  // forms of characters
    // Pango tries the families from left to right for each letter, so Play comes first. For "ko"
    // the list ends in "Noto Sans CJK KR"; a language without a case of its own gets the JP forms.
    const std::string families = std::string(kMainFamily) + ",Noto Sans,Noto Sans Thai,Noto Sans CJK " + shared;
    pango_font_description_set_family(font, families.c_str());
    pango_font_description_set_weight(font, bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    // An absolute size is in device units and ignores the resolution: 64 times PANGO_SCALE, which
    // is 1024, gives 65536.
    pango_font_description_set_absolute_size(font, Fonts::kNominalSize * PANGO_SCALE);
    pango_context_set_font_description(context, font);
    pango_font_description_free(font);
    return context;
}

// The icon font names its glyphs; a text needs the letter behind the glyph.
std::unordered_map<std::string, std::string> ReadIcons() {
    std::unordered_map<std::string, std::string> icons;
    PangoFontDescription* wanted = pango_font_description_from_string(Fonts::IconFamily());
    PangoFont* font = pango_context_load_font(Fonts::Context(false), wanted);
    pango_font_description_free(wanted);
    if (!font) return icons;

    // This belongs to the Pango font and must not be released here; it is valid only until the
    // unref below.
    hb_font_t* shapes = pango_font_get_hb_font(font);
    hb_set_t* letters = hb_set_create();
    hb_face_collect_unicodes(hb_font_get_face(shapes), letters);
    for (hb_codepoint_t letter = HB_SET_VALUE_INVALID; hb_set_next(letters, &letter);) {
        hb_codepoint_t glyph = 0;
        char name[64], encoded[8];
        if (!hb_font_get_nominal_glyph(shapes, letter, &glyph)) continue;
        if (!hb_font_get_glyph_name(shapes, glyph, name, sizeof name)) continue;
        // The encoder writes no closing zero, so its returned length sets the end of the string.
        // Letters come in ascending order, so where two share a glyph name, the higher one stays.
        icons[name] = std::string(encoded, g_unichar_to_utf8(letter, encoded));
    }
    hb_set_destroy(letters);
    g_object_unref(font);
    return icons;
}

std::vector<Fonts::Face> faces;

float GrowthOf(PangoFont* font) {
    PangoFontDescription* description = pango_font_describe(font);
    // The view points into the description, so the comparison has to come before the description
    // is freed.
    const std::string_view family = pango_font_description_get_family(description);
    const float growth = family == kMainFamily ? kMainGrowth : 1;
    pango_font_description_free(description);
    return growth;
}

}  // namespace

void Fonts::SetLanguage(std::string_view code) {
    if (code == language) return;
    language = code;
    ++generation;
}

int Fonts::Generation() { return generation; }

PangoContext* Fonts::Context(bool bold) {
    static PangoContext* contexts[2] = {};
    static int made[2] = {};
    PangoContext*& context = contexts[bold];
    // Both the counters and the generation start at 0, so the null check is what causes the first
    // build. The caller borrows the pointer: after a change of language, the next call for the
    // same weight drops this reference to the old context.
    if (context && made[bold] == generation) return context;
    if (context) g_object_unref(context);
    made[bold] = generation;
    return context = MakeContext(bold);
}

std::string Fonts::Icon(std::string_view name) {
    // Read once, at the first call; a later change of language leaves the table as it is.
    static const auto icons = ReadIcons();
    const auto found = icons.find(std::string(name));
    return found == icons.end() ? std::string() : found->second;
}

const char* Fonts::IconFamily() { return "Material Design Icons"; }

int Fonts::NumberOf(PangoFont* font) {
    // Holding each font keeps its address from being given to another. There are few: sizes share them.
    static std::unordered_map<PangoFont*, int> numbers;
    // The number is the size of the list before the push below, so the first font gets 0 and its
    // face lands at index 0. Both must grow together.
    const auto [entry, isNew] = numbers.try_emplace(font, static_cast<int>(faces.size()));
    if (!isNew) return entry->second;
    g_object_ref(font);
    cairo_scaled_font_t* scaled = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font));
    cairo_matrix_t matrix;
    cairo_scaled_font_get_font_matrix(scaled, &matrix);
    // Dividing by the horizontal scale takes the size out: xx = 64 with xy = -16 gives -0.25, and
    // an upright font gives 0.
    const double lean = matrix.xx != 0 ? matrix.xy / matrix.xx : 0;
    // The scaled font owns the face it returns, so the list takes a reference of its own.
    faces.push_back({cairo_font_face_reference(cairo_scaled_font_get_font_face(scaled)), lean, GrowthOf(font)});
    return entry->second;
}

// The number must come from NumberOf, as it is not checked. Adding a face may move the list, so
// don't keep the reference across a call of NumberOf.
const Fonts::Face& Fonts::Get(int number) { return faces[number]; }
