// Kiv's vehicle, which hovers over the home screen and leads to the events.
#pragma once

#include "game/home/HoveringShip.h"

class KivAD : public HoveringShip {
public:
    // Above the ship's upper edge. Any higher, and it would hover behind the stocks.
    static constexpr float kHeight = 4.5f;
    Ref<Object> spriteNewBadge, spriteNew;
    int id_lut_dialog = 0;  // what Kiv has to say, 0 nothing

    void SetKivAD(Vec3 place, int dialogue);
    // Moves there at once.
    void SetCenterPos(Vec3 place);
    // Something can be claimed; the map's key to the player's ship says so too.
    void SetKivADNewBadge(bool show);
    // A dialogue of the story waits in the panel.
    void SetKivADNewSprite(bool show);

    void OnFixedStep() override;
    FIELDS(spriteNewBadge, spriteNew)
};
