// Pictures of one canvas.
#include "dormant/CanvasScreenShot.h"

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/drawing/Pixels.h"
#include "engine/widgets/Graphic.h"

TEST(CanvasScreenShot, ShowsOneCanvasAndLeavesTheScreenAsItWas) {
    App::Close();
    App::Open({.width = 64, .height = 36, .offscreen = true});
    const auto paint = [](int order, Colour colour) {
        const Ref<Canvas> canvas = Object::Make("canvas")->Add<Canvas>();
        canvas->order = order;
        const Ref<Image> image = Object::Make("image", canvas->object)->Add<Image>();
        image->colour = colour;
        image->object->rect->Stretch();
        return canvas;
    };
    // Green has the higher order and covers red on the screen. A red picture therefore shows that
    // the other canvas was left out.
    const Ref<Canvas> red = paint(0, {1, 0, 0});
    paint(1, {0, 1, 0});
    std::optional<Pixels> picture;
    CanvasScreenShot::OnPictureTaken = [&](const std::string& png) {
        picture = Pixels::Read({reinterpret_cast<const uint8_t*>(png.data()), png.size()});
    };
    const Ref<CanvasScreenShot> camera = Object::Make("camera")->Add<CanvasScreenShot>();
    for (const auto& [type, copy, redness] :
         {std::tuple(SCREENSHOT_TYPE::IMAGE_AND_TEXT, false, true),
          std::tuple(SCREENSHOT_TYPE::TEXT_ONLY, false, false), std::tuple(SCREENSHOT_TYPE::IMAGE_ONLY, true, true)}) {
        // Otherwise the picture of the round before could pass for this one.
        picture.reset();
        camera->takeScreenShot(red, type, copy);
        App::Frame();
        // The upper bound on green holds in all three rounds; red is missing when just the texts
        // are wanted.
        EXPECT_TRUE(picture && (picture->rgba.at(0) > 200) == redness && picture->rgba.at(1) < 100)
            << static_cast<int>(type);
        // Both canvases show again, and no copy has stayed behind.
        EXPECT_EQ(Canvas::AllShown().size(), 2u);
    }
    // The handler is static and refers to a local variable, so it must not outlive this test.
    CanvasScreenShot::OnPictureTaken = {};
    App::Close();
}
