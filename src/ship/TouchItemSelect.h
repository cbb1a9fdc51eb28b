// Makes the picture of an item a button that explains the item in a bubble.
#pragma once

#include "engine/objects/Component.h"

class Button;
class Camera;
class Canvas;
class Sprite;

class TouchItemSelect : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Canvas> canvas;  // the one it lies on, unless another is named
    Ref<Button> btnExplainItem;

    void GetTouchUI();

    void OnCreate() override;
    void OnStart() override;
    FIELDS(canvas)

    // Nothing calls these at present.

    // Only for the pictures of stocks, blueprints and finds.
    static void CheckShowBubblePop(const Sprite* picture, Vec3 position);
    // To units around the canvas's centre. The viewport runs from 0 to 1 across the window.
    Vec3 WorldToCanvasPosition(Vec3 point, Ref<Camera> camera = nullptr) const;
    Vec3 ScreenToCanvasPosition(Vec2 pixels) const;
    Vec3 ViewportToCanvasPosition(Vec2 viewport) const;
};
