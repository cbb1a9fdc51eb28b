// Keeps an area of a panel clear of the notch and the round corners of a phone, by the margins in PublicVar.
#pragma once

#include "engine/objects/Rect.h"

class UIBase;

// From the sides: a title moves right, the stocks move left, any other area shrinks from both.
class UICanvasSizeNotch : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Rect> canvasRect;  // its own, unless bound
    OptionalRef<UIBase> uiBase;    // the hold and the construction ship have a button at their right edge to move
    bool bTitle = false, bResInfo = false;

    void OnCreate() override;
    FIELDS(canvasRect, uiBase, bTitle, bResInfo)
};

// From below.
class UICanvasSizeNotchBottom : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Rect> canvasRect;  // its own, unless bound
    bool bFirstScene = false;      // there it moves up and keeps its size
    OptionalRef<Rect> rectEtc;     // and this moves left

    void OnCreate() override;
    FIELDS(canvasRect, bFirstScene, rectEtc)
};
