/*
 * Draws small scenes into an offscreen window and compares the pixels that come back. The fixture
 * opens the app with one camera, Put places sprites, Renderer::Draw makes the picture, and At
 * reads one place of it, so a change to the scene shows in At only after another Draw. Cutting by
 * a turned window and reading broken picture files are tested without the fixture. The last test
 * feeds SDL events to the app to see when the game pauses.
 */
#include <SDL.h>

#include "engine/app/App.h"
#include "engine/basics/Log.h"
#include "engine/drawing/DrawState.h"
#include "engine/drawing/Pages.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/storage/Files.h"
#include "engine/widgets/CameraView.h"
#include "engine/widgets/Canvas.h"

namespace {
constexpr Colour kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1};

// A window of 64 pixels that shows 4 units of the world.
class Drawing : public testing::Test {
protected:
    Drawing() {
        App::Open({.width = 64, .height = 64, .offscreen = true});
        // The size is half the visible height, so 64 pixels over 4 units give the 16 pixels per
        // unit that At counts with.
        Object::Make("camera")->Add<Camera>()->size = 2;
    }
    ~Drawing() override { App::Close(); }

    static Ref<SpriteRenderer> Put(Vec3 place, Colour colour, const Sprite* sprite = &Sprite::Plain) {
        const Ref<Object> object = Object::Make("sprite");
        object->SetPosition(place);
        const Ref<SpriteRenderer> renderer = object->Add<SpriteRenderer>();
        renderer->sprite = sprite;
        renderer->colour = colour;
        return renderer;
    }
    // The colour at a place of the world, as "r g b".
    static std::string At(float x, float y) {
        // Rows count from the top, so y is turned round: At(-1, 0) reads row 32, column 16, at
        // byte 4 * (32 * 64 + 16) = 8256. x must lie from -2 to below 2, and y from above -2 to 2,
        // or the index leaves the picture.
        int width = 0, height = 0;
        const auto pixels = Renderer::ReadPixels(width, height);
        const size_t at = 4 * (static_cast<size_t>((2 - y) * 16) * width + static_cast<size_t>((x + 2) * 16));
        return std::to_string(pixels[at]) + " " + std::to_string(pixels[at + 1]) + " " + std::to_string(pixels[at + 2]);
    }
    // Left half covered, right half empty and black, as many programs leave it.
    static const Sprite* HalfWhite() {
        std::vector<uint8_t> pixels(4 * 32 * 32);
        // i / 4 is the pixel and % 32 its column: bytes 60 to 63 are column 15 and become 255,
        // byte 64 begins column 16 and becomes 0. Alpha gets the same value as the colours.
        for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i / 4 % 32 < 16 ? 255 : 0;
        return Sprites::FromPixels("half", 32, 32, pixels.data());
    }
};
}  // namespace

// Each place tests one rule. At -1 the red is deeper, yet its layer wins; at 0 the smaller z wins,
// and the sprite at -10000 would cover the green if it were drawn; at 1 all else is equal and the
// later object wins.
TEST_F(Drawing, LayersThenDepthThenTheTreeDecideWhatIsInFront) {
    Put({-1, 0, 5}, kRed)->layer = "EFFECT";
    Put({-1, 0, -5}, kBlue)->layer = "MAIN_PART";
    Put({0, 0, -20}, kGreen);  // behind the camera, and still seen
    Put({0, 0, 3}, kRed);
    Put({1, 0, 0}, kRed);
    Put({1, 0, 0}, kBlue);
    Put({0, 0, -10000}, kRed);  // put away
    Renderer::Draw();
    EXPECT_EQ(At(-1, 0), "255 0 0");
    EXPECT_EQ(At(0, 0), "0 255 0");
    EXPECT_EQ(At(1, 0), "0 0 255");
    EXPECT_EQ(Renderer::LastFrame().calls, 1);
}

TEST_F(Drawing, TintsGreyFlashAndGlowAreWorkedOutForEachSprite) {
    const Ref<SpriteRenderer> grey = Put({-1, 1, 0}, kRed), flash = Put({0, 1, 0}, kRed);
    grey->grey = 1;
    flash->flash = {0, 0, 1, 1};
    Put({1, 1, 1}, kBlue);
    // Half of the red and half of the blue behind it remain, hence 128 and 127.
    Put({1, 1, 0}, kRed.WithAlpha(0.5f));
    Put({0, -1, 1}, kBlue);
    Put({0, -1, 0}, kRed)->glowing = true;
    Renderer::Draw();
    EXPECT_EQ(At(-1, 1), "91 50 69");
    EXPECT_EQ(At(0, 1), "0 0 255");
    EXPECT_EQ(At(1, 1), "128 0 127");
    EXPECT_EQ(At(0, -1), "255 0 255");
}

TEST_F(Drawing, EmptyPixelsLeaveNoDarkEdge) {
    Put({0, 0, 1}, Colour::White)->object->SetLocalScale(4);
    // The uneven scale makes window pixels fall between picture pixels, where smoothing would mix
    // in the black of the empty half. On white, such a mixture would show.
    Put({0, 0, 0}, Colour::White, HalfWhite())->object->SetLocalScale(3.7f);
    Renderer::Draw();
    // A step of 0.05 units is 0.8 of a pixel, so no column in between is left out.
    for (float x = -1.9f; x < 1.9f; x += 0.05f) EXPECT_EQ(At(x, 0), "255 255 255") << x;
}

TEST_F(Drawing, PicturesKeepTheirPixelsWhenTheSharedTextureRunsFull) {
    // Each takes a whole layer, and has its number as its red.
    std::array<Sprite, 5> large;
    for (size_t i = 0; i < large.size(); ++i) {
        // The page gets a function instead of pixels, so they can be made again later. It holds i
        // by value, as the loop's variable is gone by then.
        const auto read = [i] {
            Pixels pixels{1032, 1032, std::vector<uint8_t>(4 * 1032 * 1032, 255)};
            for (size_t at = 0; at < pixels.rgba.size(); at += 4) pixels.rgba[at] = static_cast<uint8_t>(i);
            return pixels;
        };
        large[i] = {.size = Vec2(16),
                    .page = Pages::AddStored(1032, 1032, Pages::Kind::Shared, read),
                    .onPage = {{0, 0}, {1, 1}}};
    }
    const auto shown = Put({0, 0, 0}, {1, 1, 1});
    // Picture 0 comes back after the others, so if it had to make room, its pixels must return
    // unchanged.
    for (const int i : {0, 1, 2, 3, 0}) {  // one after the other
        shown->sprite = &large[i];
        Renderer::Draw();
        EXPECT_EQ(At(0, 0), std::to_string(i) + " 255 255");
    }
    // Now one frame needs all five, so none may make room for another.
    for (int i = 0; i < 5; ++i) Put({i * 0.75f - 1.5f, 1, 0}, {1, 1, 1}, &large[i]);  // all at once
    Renderer::Draw();
    for (int i = 0; i < 5; ++i) EXPECT_EQ(At(i * 0.75f - 1.5f, 1), std::to_string(i) + " 255 255");
    EXPECT_EQ(Renderer::LastFrame().calls, 1);
    for (const Sprite& sprite : large) Pages::Remove(sprite.page);
}

TEST_F(Drawing, MasksShowWhatLiesBelowThemOnlyWhereTheyAreNotEmpty) {
    const Ref<Object> mask = Object::Make("mask");
    mask->Add<SpriteMask>()->sprite = HalfWhite();
    mask->SetLocalScale(2);
    Put({0, 0, 0}, kRed)->object->SetParent(mask);
    Put({1.5f, 0, 0}, kGreen);
    Renderer::Draw();
    // The background is measured where nothing lies, so the test doesn't depend on its colour.
    const std::string space = At(0, 1.5f);
    EXPECT_EQ(At(-0.4f, 0), "255 0 0");
    EXPECT_EQ(At(0.4f, 0), space);
    EXPECT_EQ(At(1.5f, 0), "0 255 0");
}

TEST_F(Drawing, CanvasesLieOverTheWorldWithTheirGroupsMasksAndCameras) {
    Put({0, 0, 0}, kBlue)->object->SetLocalScale(10);
    Put({50, 0, 0}, kGreen)->object->SetLocalScale(10);
    const auto add = [](const char* name, Ref<Object> parent, Vec2 at, Vec2 size) {
        const Ref<Object> object = Object::Make(name, parent);
        object->Add<Rect>();
        object->rect->at = at, object->rect->size = size;
        return object;
    };
    // Half as many units as the window has pixels.
    const Ref<Object> canvas = Object::Make("canvas");
    // A canvas unit is 2 pixels and a world unit 16, so the window at -8 lies at x = -1 of the
    // world and the view at 8 lies at x = 1. The red image would reach from -23 to 7, but the mask
    // ends at -3, so the middle stays blue.
    canvas->Add<Canvas>()->design = {32, 32};
    const Ref<Object> window = add("window", canvas, {-8, 0}, {10, 10});
    window->Add<CanvasGroup>()->alpha = 0.5f;
    window->Add<Mask>();
    add("wide", window, {0, 0}, {30, 5})->Add<Image>()->colour = kRed;

    const Ref<Camera> other = Object::Make("other")->Add<Camera>();
    other->object->SetPosition({50, 0, 0});
    // The second camera must draw into its view alone; it looks at the green sprite, far from what
    // the first one shows.
    other->main = other->onScreen = false;
    add("view", canvas, {8, 0}, {10, 10})->Add<CameraView>()->camera = other;
    Renderer::Draw();
    EXPECT_EQ(At(-1, 0), "128 0 127");
    EXPECT_EQ(At(0, 0), "0 0 255");
    EXPECT_EQ(At(1, 0), "0 255 0");
    // Nothing of a canvas that is switched off is seen, nor lands in the world.
    add("spark", canvas, {0, 0}, {1, 1})->Add<SpriteRenderer>()->sprite = &Sprite::Plain;
    canvas->Get<Canvas>()->SetEnabled(false);
    Renderer::Draw();
    EXPECT_EQ(At(-1, 0), "0 0 255");
    EXPECT_EQ(At(0, 0), "0 0 255");
}

TEST(DrawLists, CutWhatATurnedWindowHides) {
    DrawList list;
    list.Raw().Begin({100, 100});
    // Turns by a cosine of 0.6 and a sine of 0.8 about (50, 50) without scaling, so the window
    // keeps its 20 * 20 = 400. The first rectangle covers it wholly, the second doesn't touch it
    // and must add nothing.
    const Mat4 turned{0.6f, 0.8f, 0, 0, -0.8f, 0.6f, 0, 0, 0, 0, 1, 0, 50, 50, 0, 1};
    list.PushClip(turned, {{-10, -10}, {20, 20}});
    list.Fill(Mat4(1), {{0, 0}, {100, 100}}, {});
    list.Fill(Mat4(1), {{0, 0}, {20, 20}}, {});
    list.Pop();
    float area = 0;
    const auto& corners = list.Raw().vertices;
    for (size_t i = 0; i < corners.size(); i += 4)
        for (int j = 0; j < 4; ++j) {
            const Vec2 a = corners[i + j].place, b = corners[i + (j + 1) % 4].place;
            // Sums the signed area of each four corners, so all of them must run round the same
            // way.
            area += (a.x * b.y - a.y * b.x) / 2;
        }
    EXPECT_NEAR(area, 400, 0.1f);
}

TEST(Pictures, OfBrokenDataAreNone) {
    Pixels whole{40, 30, std::vector<uint8_t>(4 * 40 * 30, 200)};
    const auto file = std::filesystem::temp_directory_path() / "fleet-picture.png";
    ASSERT_TRUE(whole.Save(file));
    const std::string bytes = *Files::Read(file);
    std::filesystem::remove(file);
    const auto read = [](std::string data) {
        return Sprites::FromFile("picture", {reinterpret_cast<const uint8_t*>(data.data()), data.size()});
    };
    ASSERT_TRUE(read(bytes));
    EXPECT_EQ(read(bytes)->size, Vec2(40, 30));

    std::string huge = bytes;
    // The width is stored with its highest byte first, so 40 becomes 2130706472.
    huge[16] = 0x7f;  // the first byte of the width
    for (const std::string& broken :
         {std::string(), std::string("GIF89a"), bytes.substr(0, 20), bytes.substr(0, bytes.size() / 2), huge,
          std::string("\xff\xd8\xff\xe0 no picture")})
        EXPECT_FALSE(read(broken)) << broken.size();
}

TEST_F(Drawing, TheGameRestsWhileNobodySeesItsWindow) {
    struct Rest : Component {
        bool rests = false;
        void OnPause(bool paused) override { rests = paused; }
    };
    const Ref<Rest> game = Object::Make("game")->Add<Rest>();
    // SDL_PushEvent only queues the event; the frame after it lets the app take it up.
    const auto hear = [](Uint32 type, SDL_WindowEventID change = SDL_WINDOWEVENT_NONE) {
        SDL_Event event{};
        event.type = type;
        event.window.event = static_cast<Uint8>(change);
        SDL_PushEvent(&event);
        App::Frame();
    };
    hear(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_TRUE(game->rests);
    hear(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    EXPECT_FALSE(game->rests);
    hear(SDL_APP_WILLENTERBACKGROUND);
    EXPECT_TRUE(game->rests);
    hear(SDL_APP_DIDENTERFOREGROUND);
    EXPECT_FALSE(game->rests);
}
