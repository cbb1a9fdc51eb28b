// A picture in the world, drawn by layer, then depth (smaller z in front, never clipped by it), then tree order.
#pragma once

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Component.h"

// The layers from back to front. Layers that are not listed lie with the first, "".
class Layers {
public:
    static int Order(const std::string& layer);
};

class SpriteRenderer : public Component {
public:
    const Sprite* sprite = nullptr;
    Vec2 size{0};  // in the world, stretched between the picture's borders; 0: as large as the picture
    Colour colour;
    std::string layer;
    int order = 0;  // within the layer
    bool flipX = false, flipY = false;
    float grey = 0;
    Colour flash{1, 1, 1, 0};
    bool glowing = false;
    FIELDS(sprite, size, colour, layer, order, flipX, flipY, grey, flash, glowing)
};

// A line between two points of the world, with a texture that can run along it.
class LineRenderer : public Component {
public:
    const Sprite* sprite = nullptr;
    Vec3 from{0}, to{0};
    float startWidth = 1, endWidth = 1, width = 1;  // the last multiplies both
    Colour startColour, endColour;
    Vec2 textureOffset{0}, textureScale{1};
    std::string layer;
    int order = 0;
    bool glowing = true;
    FIELDS(sprite, from, to, startWidth, endWidth, width, startColour, endColour, textureOffset, textureScale, layer,
           order, glowing)
};

// What lies below this object shows only where the sprite is not empty.
class SpriteMask : public Component {
public:
    const Sprite* sprite = nullptr;
    FIELDS(sprite)
};
