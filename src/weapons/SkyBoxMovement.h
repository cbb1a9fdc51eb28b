// The space behind everything: each sector has a sky of its own, which turns and zooms a little with the view.
#pragma once

#include "engine/objects/Component.h"

class SkyCamera;
class Sprite;

class SkyBoxMovement : public Component {
public:
    Ref<SkyCamera> backgraoundCamera;
    float speedMultiplier = 100;
    List<const Sprite*> matSkyBox;  // by sector, from 1

    void ChangeBg(int sector_id);  // also notes where the player is
    // Turns the sky slowly. That of each sector stays for a time between these two, in seconds.
    static Routine CoDrift(Ref<SkyBoxMovement> sky, List<int> sectors, float shortest, float longest);
    void SkyBoxMove(float horizontal, float vertical);
    void SkyBoxCameraZoom(float value, bool bMain);  // degrees
    void SetSkyBoxZoomMainEnter();
    void SetSkyBoxZoomSectorEnter();
    FIELDS(backgraoundCamera, speedMultiplier, matSkyBox)

private:
    Routine CoZoom(float from, float to);
};
