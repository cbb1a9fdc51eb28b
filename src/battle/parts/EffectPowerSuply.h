// The circle within which a power system strengthens weapons.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"

class PartsController;
class SpriteRenderer;

class EffectPowerSuply : public Component {
public:
    int id = 0;
    int effRange = 0;  // cells
    Colour colorShield{0.16078432f, 0.7764706f, 0.83137256f, 1};
    Ref<SpriteRenderer> sphererenderer;
    Ref<PartsController> sheildParts;

    void OnCreate() override;

    // Nothing calls these at present.
    void InitEffectPowerSuply(int idParts, int shieldRange, PartsController& parts);
    void SetAlpha(float alpha);
    int GetId() const { return id; }
};
