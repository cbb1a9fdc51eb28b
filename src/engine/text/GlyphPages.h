// The letters as drawn: each is painted once, white, at the size in pixels in which it shows, on pages of the renderer
// that all texts share. When the pages are full, what was not seen for longest goes.
#pragma once

#include "engine/basics/Geometry.h"

struct GlyphPicture {
    int page = -1;  // -1: nothing to see, such as a blank
    Area onPage;
    Area area;  // pixels around the glyph's origin
};

class GlyphPages {
public:
    // Letters stand on quarters of a pixel, so that their distances stay even while their pictures stay sharp.
    static constexpr int kPhases = 4;

    struct Wanted {
        int face = 0;  // Fonts::Get
        unsigned id = 0;
        float size = 0;     // pixels
        int phase = 0;      // quarters of a pixel to the right
        float outline = 0;  // pixels around the letter, which is filled
        bool condensed = false;
    };
    // Valid in this frame.
    static const GlyphPicture& Find(const Wanted& wanted);
};
