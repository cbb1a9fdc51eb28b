// Moves and zooms the main camera with the fingers.
#pragma once

#include "engine/Component.h"

class TouchCameraControll : public Component {
public:
    float minimumscrollvelocity = 5;
    float minZoomRate = 1, maxZoomRate = 2;
    // Works out how near and how far it zooms, and how far the map reaches.
    void SetMinMaxOrtherSize();
};
