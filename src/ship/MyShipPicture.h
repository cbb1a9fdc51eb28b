// A flat picture of the player's ship in her paint, drawn anew whenever it comes into view. It takes the size of the
// ship; a PictureFrame around it fits it into a layout.
#pragma once

#include "engine/objects/Component.h"

class MyShipPicture : public Component {
public:
    static constexpr bool kOnCanvas = true;
    void OnEnable() override { drawn = false; }
    void OnFrame() override;

private:
    bool drawn = false;
};
