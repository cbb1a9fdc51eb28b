/*
 * Draws a Label into a DrawList without a window and checks the corners it leaves there, then asks
 * the same label for links and carets at points on the screen. The fixture builds a canvas with
 * one label, and Drawn repeats the drawing at a chosen scale.
 */
#include "engine/widgets/Label.h"

#include "engine/drawing/DrawState.h"
#include "engine/widgets/Canvas.h"
#include "tests/engine/World.h"

namespace {

class LabelTest : public WorldTest {
protected:
    LabelTest() {
        canvas->Add<Rect>();
        canvas->Add<Canvas>();
        const Ref<Object> object = Object::Make("label", canvas);
        object->rect->size = Vec2(300, 40);
        // The fractions put the label between pixels, so that letters land on whole ones by
        // rounding alone.
        object->rect->at = Vec2(-70.3f, 11.4f);
        label = object->Add<Label>();
    }
    // The result refers to the vertices inside list, so read it before drawing again.
    const std::vector<ScreenVertex>& Drawn(float scale) {
        list.Raw().Begin(Vec2(1280, 720) * scale);
        list.Raw().view = {{scale, 0}, {0, scale}, Vec2(640, 360) * scale};
        label->Draw(list, label->object->WorldMatrix(), 1);
        return list.Raw().vertices;
    }
    Ref<Object> canvas = Object::Make("canvas");
    Ref<Label> label;
    DrawList list;
};

TEST_F(LabelTest, LettersStandOnWholePixelsAtAnySizeOfTheWindow) {
    label->text = "Gun turret";
    for (const float scale : {1.f, 1.37f, 2.f}) {
        const auto& drawn = Drawn(scale);
        // The space draws nothing: nine letters, two copies and four corners make 72.
        ASSERT_EQ(drawn.size(), 9 * 2 * 4u) << "a dark copy and a face for each letter";
        for (const ScreenVertex& corner : drawn) {
            EXPECT_NEAR(corner.place.x, std::round(corner.place.x), 0.01f);
            EXPECT_NEAR(corner.place.y, std::round(corner.place.y), 0.01f);
        }
    }
    label->shown = 3;
    label->shade = 0;
    EXPECT_EQ(Drawn(1).size(), 3 * 4u);
    label->object->rect->at.x = 2000;
    EXPECT_EQ(Drawn(1).size(), 0u) << "out of sight";
}

TEST_F(LabelTest, LinksAreFoundAndLitOnTheScreen) {
    label->text = "Write to <link=id_2>us</link>";
    label->shade = 0;
    // Tags are not counted: "Write to " has nine characters, so caret 10 stands between the u and
    // the s.
    const Vec2 inLink = label->object->rect->ToScreen(label->CaretBefore(10).Centre());
    EXPECT_EQ(label->LinkAt(inLink), "id_2");
    EXPECT_EQ(label->CaretAt(inLink), 10);
    EXPECT_EQ(label->LinkAt(inLink - Vec2(60, 0)), "");

    const uint32_t plain = Drawn(1).back().colour;
    label->HighlightLink("id_2", Colour{0, 0, 1, 1});
    EXPECT_EQ(Drawn(1).back().colour, 0xffff0000u);
    EXPECT_EQ(Drawn(1).front().colour, plain);
    // An empty colour takes the highlight back.
    label->HighlightLink("id_2", {});
    EXPECT_EQ(Drawn(1).back().colour, plain);
}

}  // namespace
