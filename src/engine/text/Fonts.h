// The fonts of the game: Play; Noto Sans and its relatives for what Play lacks, such as Thai, Chinese, Japanese and
// Korean; and the icons. Letters are shaped once at a nominal size; their outlines and widths grow in proportion, so
// that no other size needs shaping.
#pragma once

#include <string>
#include <string_view>

typedef struct _PangoContext PangoContext;
typedef struct _PangoFont PangoFont;
typedef struct _cairo_font_face cairo_font_face_t;

class Fonts {
public:
    static constexpr float kNominalSize = 64;

    // By its code, such as "de" or "zh-cn". It chooses among the Chinese, Japanese and Korean forms of shared
    // characters, and how lines break. Texts that stand already change with it.
    static void SetLanguage(std::string_view code);
    // Changes with the language.
    static int Generation();

    static PangoContext* Context(bool bold);
    // The letter that shows an icon such as "gear"; empty when there is none of that name.
    static std::string Icon(std::string_view name);
    static const char* IconFamily();

    // A face without its size: its outlines, how far it leans, and how much larger than their size its letters are
    // drawn, so that those of all scripts look equally large side by side.
    struct Face {
        cairo_font_face_t* outlines = nullptr;
        double lean = 0;
        float growth = 1;
    };
    static int NumberOf(PangoFont* font);
    static const Face& Get(int number);
};
