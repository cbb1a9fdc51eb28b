/*
 * Puts a camera inside a sky box painted with six numbered cells, turns it to each side in turn
 * and reads the drawn pixels back, so that a swapped, mirrored or misplaced face shows as a wrong
 * number.
 */
#include "dormant/SpaceBoxST.h"
#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"

namespace {

constexpr int kWindow = 64;

// Three columns and two rows; the red of each cell counts them, from the lower left.
const Sprite* NumberedCells() {
    constexpr int kWidth = 96, kHeight = 64;
    std::vector<uint8_t> pixels(4 * kWidth * kHeight, 255);
    // Row 0 is the top of the picture, so the upper half gets the extra 3. Pixel (40, 10) becomes
    // 1 + 1 + 3 = 5, the cell expected in front.
    for (int y = 0; y < kHeight; ++y)
        for (int x = 0; x < kWidth; ++x)
            pixels[static_cast<size_t>(4 * (y * kWidth + x))] =
                static_cast<uint8_t>(1 + x / 32 + (y < kHeight / 2 ? 3 : 0));
    return Sprites::FromPixels("cells", kWidth, kHeight, pixels.data());
}

int RedAt(int x, int y) {
    int width = 0, height = 0;
    return Renderer::ReadPixels(width, height)[static_cast<size_t>(4 * (y * width + x))];
}

}  // namespace

TEST(SpaceBox, SurroundsItsCameraWhicheverWayThatLooks) {
    App::Open({.width = kWindow, .height = kWindow, .offscreen = true});
    const Ref<Object> camera = Object::Make("camera");
    camera->SetPosition({7, -3, 20});
    camera->Add<SkyCamera>()->fieldOfView = 88;  // sees nearly all of a face
    camera->Add<SpaceBoxST>()->material = NumberedCells();
    const float half = std::sqrt(0.5f);
    // Turns are given as w, x, y, z: two halves make a quarter turn, and {0, 0, 1, 0} is half a
    // turn about y.
    const struct {
        const char* side;
        Quat turn;
        int cell;
    } views[] = {{"front", {1, 0, 0, 0}, 5},       {"right", {half, 0, half, 0}, 1}, {"back", {0, 0, 1, 0}, 2},
                 {"left", {half, 0, -half, 0}, 3}, {"top", {half, -half, 0, 0}, 4},  {"bottom", {half, half, 0, 0}, 6}};
    for (const auto& [side, turn, cell] : views) {
        camera->SetTurn(turn);
        App::Frame(0.02);
        Renderer::Draw();
        // The middle and points just inside the rims must all show one cell, as a view of 88
        // degrees stays within a face of 90.
        for (const int x : {1, kWindow / 2, kWindow - 2})
            for (const int y : {1, kWindow / 2, kWindow - 2})
                EXPECT_EQ(RedAt(x, y), cell) << side << " " << x << " " << y;
    }
    App::Close();
}
