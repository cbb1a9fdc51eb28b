// The shield of a part that covers its neighbours too. At home it only shows how far it reaches.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"

class PartsController;
class SpriteRenderer;

struct SheildDmgReturnStruct {
    int retDmg = 0;  // what gets through
    int remainSp = 0, damagedSp = 0;
};

class SectionShield : public Component {
public:
    int id = 0;  // of the part that carries it
    int sp = 0;
    int shieldRange = 0;  // cells
    Colour colorShield{0.16078432f, 0.7764706f, 0.83137256f, 1};
    Ref<SpriteRenderer> sphererenderer;
    Ref<PartsController> shieldParts;

    void InitSectionShield(int id, int maxSp, int shieldRange, PartsController& parts);
    void SetAlpha(float alpha);
    int GetId() const { return id; }
    void SetCurSp(int points) { sp = points; }
    SheildDmgReturnStruct Damaged(int dmg);
    bool IsPartsincludedInThisShield(const PartsController& parts) const;

    void OnCreate() override;

    // Nothing calls these at present.
    int GetCurSp() const { return sp; }
};
