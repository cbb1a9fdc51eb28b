// What a frame shows, in order: quads, triangles and clipping, all as vertex data, so that tint, grey, flash and fades
// never break a batch. Components fill it, the renderer draws it; both know nothing else of each other.
#pragma once

#include <memory>
#include <vector>

#include "engine/basics/Colour.h"
#include "engine/basics/Geometry.h"

class Sprite;

// How a picture is coloured beyond its own pixels.
struct Tint {
    Colour colour;             // multiplied
    float grey = 0;            // 0 as it is, 1 without colour
    Colour flash{1, 1, 1, 0};  // mixed in by its alpha
    bool glowing = false;      // adds light instead of covering

    friend bool operator==(const Tint&, const Tint&) = default;
};

struct DrawVertex {
    Vec2 place{0};
    Vec2 onSprite{0};  // 0 to 1 of the whole picture, from the lower left
    Tint tint;
};

class DrawList {
public:
    // A sprite laid over an area of the plane of `matrix` (the whole picture, its empty rim included).
    void Quad(const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint);
    // An area of plain colour.
    void Fill(const Mat4& matrix, Area area, const Tint& tint);
    // A part of a sprite (0 to 1 of the whole picture) over an area.
    void Part(const Sprite& sprite, Area part, const Mat4& matrix, Area area, const Tint& tint);
    // A sprite stretched between its borders, which keep their size; lengths are units of the canvas.
    void Sliced(const Sprite& sprite, const Mat4& matrix, Area area, const Tint& tint);
    // Three vertices to a triangle, on the plane of `matrix`.
    void Triangles(const Sprite& sprite, const Mat4& matrix, const std::vector<DrawVertex>& vertices);
    // Glyphs and other pictures by page and place on it (0 to 1 from the lower left).
    void OnPage(int page, Area onPage, const Mat4& matrix, Area area, const Tint& tint);

    // Everything until the matching Pop shows only inside the area, or where the sprite is not empty.
    void PushClip(const Mat4& matrix, Area area);
    void PushMask(const Sprite& sprite, const Mat4& matrix, Area area);
    void Pop();

    struct State;  // DrawState.h
    DrawList();
    ~DrawList();
    State& Raw() { return *state; }

private:
    std::unique_ptr<State> state;
};
