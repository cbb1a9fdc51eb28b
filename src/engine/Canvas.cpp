/*
 * Converts between window pixels and canvas units, whose origin is the middle of the window.
 */
#include "engine/Canvas.h"

#include "engine/App.h"

static const Registered<Canvas> canvas;
static const Registered<CanvasGroup> group;
static const Registered<Mask> mask;

float Canvas::ScaleFactor() const {
    const Vec2 window = App::WindowSize();
    // A window narrower than twice its height fits the design's width, others its height: 1280 by
    // 720 gives 1280 / design.x.
    return window.x < 2 * window.y ? window.x / design.x : window.y / design.y;
}

Vec2 Canvas::Size() const { return App::WindowSize() / ScaleFactor(); }

Vec2 Canvas::FromScreen(Vec2 pixels) const { return (pixels - App::WindowSize() * 0.5f) / ScaleFactor(); }

Vec2 Canvas::ToScreen(Vec2 units) const { return units * ScaleFactor() + App::WindowSize() * 0.5f; }

Ref<Canvas> Canvas::Of(const Object& object) { return object.GetInParents<Canvas>(); }

void Canvas::OnCreate() {
    // The object must have a rect.
    Rect& rect = *object->rect;
    rect.anchorMin = rect.anchorMax = rect.pivot = Vec2(0.5f);
    rect.at = Vec2(0);
    rect.size = Size();
}
