// The textures: pages of the atlas and of glyphs lie as layers in one array, so that what they show is drawn in one
// batch; large pictures and videos have a texture of their own. Only pages that are needed take memory.
// All of it works without a drawing surface; the pixels go there once there is one.
#pragma once

#include <filesystem>

#include "engine/basics/Geometry.h"
#include "engine/drawing/Pixels.h"

class Pages {
public:
    enum class Kind { Shared, Alone };

    static int AddFile(std::filesystem::path file, int width, int height, Kind kind);
    // Colours come without their alpha multiplied in. A page may begin without pixels; then only parts that have got
    // some may be drawn.
    static int Add(Pixels pixels, Kind kind);
    static void Update(int page, int x, int y, int width, int height, const uint8_t* rgba);
    static void Remove(int page);
    static Vec2 Size(int page);

    // Where a page lies: the texture, its layer, and the share of the layer that it takes from the upper left corner.
    struct Place {
        int texture = 0, layer = 0;
        Vec2 share{1};
    };
    static void BeginFrame();
    // Asking for the place of a page brings its pixels into this frame.
    static Place Use(int page);
    // Reads the file of a page in the background, so that its first frame needn't wait for it.
    static void Expect(int page);

    // With the drawing surface.
    static void Open();
    static void Close();
    static void Upload();
    static unsigned Texture(int texture);
};
