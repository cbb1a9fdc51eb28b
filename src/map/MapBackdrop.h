// Two components that mark parts of the sector map's layout. Both do nothing, since UISector pans the map and turns
// the sky itself.
#pragma once

#include "engine/objects/Component.h"

class UiSectorScrollRect : public Component {
public:
    static constexpr bool kOnCanvas = true;
};

class BackGorundMove : public Component {
public:
    static constexpr bool kOnCanvas = true;
};
