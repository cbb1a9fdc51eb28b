// The name of something on the sector map that lies beyond the edge of the screen.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class UISectorIcon;

class UICursor : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<CanvasGroup> canvasGroup;
    Ref<Label> txtName;
    OptionalRef<Rect> plate;  // holds the name
    OptionalRef<Image> imgArrow;
    Ref<UISectorIcon> uiSectorIcon;       // whom it follows
    float nameDegrees = 0, nameAway = 0;  // where the name has found room around the arrow
    Vec2 nameShift{0};                    // by which the name makes room for others
    float inwards = 0;                    // by which it keeps off ships and other cursors

    void SetAlpha(float alpha) { canvasGroup->alpha = alpha; }
    // Turns the name against the cursor's own turn. Its plate then lies on the inner side of the arrow.
    void LocalEulerAngle(float degrees);
    // A name, or the key of one.
    void SetName(const Text& name);
    // Players with a legend ship have their rank's name and colour, all others the given one.
    void SetUISectorIcon(Ref<UISectorIcon> icon, Colour colour);
    FIELDS(canvasGroup, txtName, plate, imgArrow)
};
