// A ship that carries a colony's goods over the home screen.
#pragma once

#include "game/HoveringShip.h"

struct ColonyMail;

class ColonyPdShip : public HoveringShip {
public:
    Shared<ColonyMail> colonyMail;
    void SetColonyPdShip(Shared<ColonyMail> mail, Vec3 place);
    void SetColonyPos(float x, float y, float z);
    // Collects the delivery when the point of the world lies on this ship.
    bool CheckAndPlayColonyPdShipHarvest(Vec3 /*position*/) { return false; }
    void HarvestColonyPdShip() {}
    void ShowShip() { ShowAD(); }
    void HideShip() { HideAD(false); }
};
