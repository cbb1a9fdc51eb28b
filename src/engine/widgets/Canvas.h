// The root of widgets. Its design measure of 1280 x 720 units is shown whole, as large as the window lets it; the rest
// of the window belongs to it as well. Canvases draw over the world, by order.
#pragma once

#include "engine/objects/Rect.h"

class Canvas : public Component {
public:
    static constexpr bool kOnCanvas = true;
    static constexpr float kDesignWidth = 1280, kDesignHeight = 720;

    int order = 0;
    Vec2 design{kDesignWidth, kDesignHeight};

    // Pixels of the window to the unit.
    float ScaleFactor() const;
    // The whole window in units.
    Vec2 Size() const;
    // From pixels of the window to units around the canvas's centre, and back.
    Vec2 FromScreen(Vec2 pixels) const;
    Vec2 ToScreen(Vec2 units) const;
    static Ref<Canvas> Of(const Object& object);
    // All that are shown, from back to front.
    static const std::vector<Canvas*>& AllShown();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;  // follows the size of the window
    FIELDS(order, design)
};

// Fades everything below, and lets touches through or not.
class CanvasGroup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    float alpha = 1;
    bool interactable = true;   // buttons below work
    bool blocksTouches = true;  // widgets below catch touches
    bool ignoreParents = false;
    // What the groups above an object, its own included, make of it together.
    struct Sum {
        float alpha = 1;
        bool interactable = true, blocksTouches = true;
    };
    static Sum Above(const Object& object);
    FIELDS(alpha, interactable, blocksTouches, ignoreParents)
};

// Widgets below show only inside the rectangle, or where this object's image is not empty.
class Mask : public Component {
public:
    static constexpr bool kOnCanvas = true;
    bool byImage = false;
    FIELDS(byImage)
};
