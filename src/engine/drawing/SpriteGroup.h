// What colours many pictures of the world alike, on top of each one's own colour.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"

// Colours all pictures below its object; lines and particles only fade along.
class SpriteGroup : public Component {
public:
    Colour colour;  // multiplied, its alpha too
    float grey = 0;
    Colour flash{1, 1, 1, 0};
    FIELDS(colour, grey, flash)
};

// The light of a sun at the upper left, over all pictures below its object that cover what lies behind them: warm on
// the near side, dark on the far one.
class SpriteLight : public Component {
public:
    Area area{{0, 0}, {0, 0}};  // what it shines on, from the object's place; without an extent there is no light
    // What it mixes into a picture, from 0 at the upper left corner to 1 at the lower right one.
    static Colour At(float way);
};
