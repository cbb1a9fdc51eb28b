// What a draw list keeps for the renderer: everything as rectangles of four vertices in pixels of the window, already
// clipped, in as few batches as the textures allow.
#pragma once

#include "engine/drawing/DrawList.h"

uint32_t Packed(const Colour& colour);

struct ScreenVertex {
    Vec2 place;    // pixels from the lower left corner of the window
    Vec2 onLayer;  // 0 to 1 from the upper left corner of the texture's layer
    uint32_t colour, flash;
    uint8_t grey, glow, plain, layer;
};

// A picture whose alpha covers what lies below it, as a mapping from pixels of the window to its texture.
struct DrawMask {
    int texture = 0, layer = 0;
    Vec2 alongX{0}, alongY{0}, origin{0};
};

struct DrawBatch {
    int texture = 0;
    int mask = -1;
    int first = 0, count = 0;  // rectangles
};

// How a plane lies on the screen: the way of one unit along x and y, and the origin, in pixels.
struct ScreenPlane {
    Vec2 alongX{1, 0}, alongY{0, 1}, origin{0};

    Vec2 operator()(Vec2 place) const { return origin + alongX * place.x + alongY * place.y; }
    ScreenPlane operator*(const Mat4& m) const {
        const auto along = [&](const glm::vec4& way) { return alongX * way.x + alongY * way.y; };
        return {along(m[0]), along(m[1]), origin + along(m[3])};
    }
};

struct DrawList::State {
    std::vector<ScreenVertex> vertices;
    std::vector<DrawBatch> batches;
    std::vector<DrawMask> masks;
    ScreenPlane view;  // from the world, or from the canvas that is being drawn

    // The visible part: an upright area, and the edges of turned ones.
    struct Clip {
        Vec2 low{0}, high{0};
        size_t edges = 0;
        int mask = -1;
    };
    std::vector<Clip> clips;
    std::vector<Vec3> edges;  // x * a + y * b + c >= 0 inside

    void Begin(Vec2 window);
    bool Sees(Vec2 low, Vec2 high) const;
    // A polygon of up to 8 corners, clipped and put into the batch of its texture.
    void Add(int texture, const ScreenVertex* corners, int count);
};
