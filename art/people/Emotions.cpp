// What somebody feels while speaking: a small bubble beside the head.
#include "people/People.h"

namespace {

// The recipe may run after this returns, so it captures by value. The glyph is copied as a bare
// pointer and must outlive the recipe, which the string literals in the table do.
Pen::Recipe Bubble(const char* glyph, Colour c) {
    return [=](Pen& p) {
        p.Plate(
            {{8, 4}, {64, 4}, {70, 10}, {70, 52}, {64, 58}, {30, 58}, {16, 72}, {18, 58}, {8, 58}, {2, 52}, {2, 10}}, 3,
            "armour", 4);
        p.Icon(glyph, 36, 31, 42, Lin({{0, Mix(c, "#ffffff", .25)}, {1, Mix(c, "#04101e", .25)}}, {0, 0, 0, 1}), .3);
    };
}

// Order sets the numbers in the picture names, so a new feeling belongs at the end.
constexpr struct {
    const char* glyph;
    Colour colour;
} Feelings[] = {{"exclamation", "#e02d52"},    {"help", "#1f7fb8"},
                {"heart", "#e84a78"},          {"lightbulb", "#e09a1a"},
                {"flash", "#d8541a"},          {"water", "#2f9ad0"},
                {"music-note", "#8a5ad0"},     {"dots-horizontal", "#31465d"},
                {"emoticon-happy", "#e09a1a"}, {"heart-broken", "#8a3a5a"}};

std::vector<Picture> Emotions() {
    std::vector<Picture> pictures;
    // Names are padded below ten: index 8 gives "emotion-09", 9 gives "emotion-10".
    for (int i = 0; const auto& feeling : Feelings)
        pictures.emplace_back((i < 9 ? "emotion-0" : "emotion-") + std::to_string(i + 1), 72, 72,
                              Bubble(feeling.glyph, feeling.colour)),
            i++;
    return pictures;
}
const Pictures emotions(Emotions());

}  // namespace
