// The row of eleven blueprints.
#pragma once

#include "engine/objects/Component.h"

// Holds the row's state for its owner; IsAllBPOpen answers true without looking at a blueprint.
class SubUIBPPick : public Component {
public:
    bool bEndGacha11OpenAnimation = false;
    OptionalRef<Object> btnBack;
    void ShowMask(const Sprite* picture);
    bool IsAllBPOpen() { return true; }
};
