// A ship that carries a colony's goods over the home screen.
#pragma once

#include "game/HoveringShip.h"

struct ColonyMail;

class ColonyPdShip : public HoveringShip {
public:
    Shared<ColonyMail> colonyMail;
    void SetColonyPdShip(Shared<ColonyMail> mail, Vec3 place);
    void SetColonyPos(float x, float y, float z);
    void ShowShip() { ShowAD(); }
    void HideShip() { HideAD(false); }
};
