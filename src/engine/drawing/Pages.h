// The textures. A page is the pixels of one picture, or of many letters. Small pages get a place in one shared texture
// when they are first drawn, so that what they show is drawn in one batch; large pictures and videos have a texture of
// their own. Only what was drawn lately takes memory. All of it works without a drawing surface; the pixels go there
// once there is one.
#pragma once

#include <functional>

#include "engine/basics/Geometry.h"
#include "engine/drawing/Pixels.h"

class Pages {
public:
    enum class Kind { Shared, Alone };
    // Gives premultiplied pixels, or nothing when they can't be read.
    using Reader = std::function<std::optional<Pixels>()>;

    // A page that is read whenever it is needed and has no place.
    static int AddStored(int width, int height, Kind kind, Reader read);
    // Colours come without their alpha multiplied in. A page without pixels begins empty.
    static int Add(Pixels pixels, Kind kind);
    static void Update(int page, int x, int y, int width, int height, const uint8_t* rgba);
    static void Remove(int page);
    static Vec2 Size(int page);

    // Where a page lies: the texture, its layer, and its part of the layer (0 to 1 from the upper left corner).
    struct Place {
        int texture = 0, layer = 0;
        Area part{{0, 0}, {1, 1}};
    };
    // Runs `collect`, which asks for the places of all that a frame shows. When the shared texture runs full meanwhile,
    // it is emptied, or enlarged if that is not enough, and `collect` runs again.
    static void CollectFrame(const std::function<void()>& collect);
    static Place Use(int page);

    // With the drawing surface.
    static void Close();
    // Sends what the collected frame needs and the textures don't hold yet.
    static void Upload();
    static unsigned Texture(int texture);
};
