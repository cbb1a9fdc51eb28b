/*
 * Turns window pixels into canvas units and keeps the list of canvases that drawing and touches go
 * by. OnEnable and OnDisable fill and empty that shared list; AllShown puts it in order only when
 * asked. Size, FromScreen and ToScreen all rest on ScaleFactor.
 */
#include "engine/widgets/Canvas.h"

#include "engine/app/App.h"

template struct Registered<Canvas>;
template struct Registered<CanvasGroup>;
template struct Registered<Mask>;

static std::vector<Canvas*> shownCanvases;

float Canvas::ScaleFactor() const {
    const Vec2 window = App::WindowSize();
    // A window without extent gives 1, so that the divisions by this factor stay finite.
    if (window.x <= 0 || window.y <= 0) return 1;
    // The smaller ratio keeps the whole design visible: at 2560 x 1080 it is min(2, 1.5) = 1.5,
    // and Size() gives about 1707 x 720.
    return std::min(window.x / design.x, window.y / design.y);
}

Vec2 Canvas::Size() const { return App::WindowSize() / ScaleFactor(); }

Vec2 Canvas::FromScreen(Vec2 pixels) const { return (pixels - App::WindowSize() * 0.5f) / ScaleFactor(); }

Vec2 Canvas::ToScreen(Vec2 units) const { return units * ScaleFactor() + App::WindowSize() * 0.5f; }

Ref<Canvas> Canvas::Of(const Object& object) { return object.GetInParents<Canvas>(); }

const std::vector<Canvas*>& Canvas::AllShown() {
    // Stable, so canvases of equal order keep the order in which they were enabled.
    std::stable_sort(shownCanvases.begin(), shownCanvases.end(),
                     [](const Canvas* a, const Canvas* b) { return a->order < b->order; });
    return shownCanvases;
}

void Canvas::OnCreate() {
    Rect& rect = *object->rect;
    rect.anchorMin = rect.anchorMax = rect.pivot = Vec2(0.5f);
    rect.at = Vec2(0);
    rect.size = Size();
}

void Canvas::OnEnable() { shownCanvases.push_back(this); }

void Canvas::OnDisable() { std::erase(shownCanvases, this); }

void Canvas::OnFrame() { object->rect->size = Size(); }

CanvasGroup::Sum CanvasGroup::Above(const Object& object) {
    Sum sum;
    for (const Object* from = &object; from; from = from->Parent().Get()) {
        const Ref<CanvasGroup> group = from->Get<CanvasGroup>();
        // A disabled group counts for nothing, not even its ignoreParents.
        if (!group || !group->Enabled()) continue;
        sum.alpha *= group->alpha;
        sum.interactable = sum.interactable && group->interactable;
        sum.blocksTouches = sum.blocksTouches && group->blocksTouches;
        if (group->ignoreParents) break;
    }
    return sum;
}
