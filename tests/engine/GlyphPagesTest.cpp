#include "engine/text/GlyphPages.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/app/App.h"
#include "engine/drawing/Pages.h"
#include "engine/text/TextLayout.h"

// A chat in Chinese shows ever more characters; what a frame shows has to stand on the pages, each on its own place.
TEST(GlyphPages, FullPagesNeverCostAFrameItsLetters) {
    App::Open({.headless = true});
    for (int frame = 0; frame < 5; ++frame) {
        App::Frame();
        std::string text;
        for (int i = 0; i < 1300; ++i) {
            const int code = 0x4e00 + frame * 900 + i;
            text += {char(0xe0 | code >> 12), char(0x80 | (code >> 6 & 63)), char(0x80 | (code & 63))};
        }
        const TextLayout layout(text, true);
        std::set<std::array<float, 3>> places;
        for (const auto& glyph : layout.Glyphs()) {
            const GlyphPicture& picture = GlyphPages::Find({.face = glyph.face, .id = glyph.id, .size = 50});
            ASSERT_GE(picture.page, 0);
            const Vec2 cell = glm::floor(picture.onPage.Centre() * Pages::Size(picture.page) / 64.f);
            EXPECT_TRUE(places.insert({float(picture.page), cell.x, cell.y}).second);
        }
        EXPECT_EQ(places.size(), 1300u);
    }
    App::Close();
}
