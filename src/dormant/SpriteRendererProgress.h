// Holds how far something in the world has come, beside the picture that lies behind it, for clips to move.
#pragma once

#include "engine/drawing/SpriteRenderer.h"

class SpriteRendererProgress : public Component {
public:
    float Field = 0;
    OptionalRef<SpriteRenderer> spBg;

    void OnStart() override { Field = 0; }
    FIELDS(Field, spBg)
};
