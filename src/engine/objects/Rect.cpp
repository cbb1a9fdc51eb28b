/*
 * Works out a rectangle's size and place from its anchors and the parent's rectangle, and converts
 * points between it and the window. Nothing laid out is stored: RealSize and Place ask the parent
 * at each call, so a change above shows at once.
 */
#include "engine/objects/Rect.h"

#include "engine/widgets/Canvas.h"

template struct Registered<Rect>;

// Null without an object, a parent or a parent's Rect; size and at then count as they are.
static const Rect* ParentOf(const Rect& rect) {
    const Object* parent = rect.object ? rect.object->Parent().Get() : nullptr;
    return parent ? parent->rect : nullptr;
}

Vec2 Rect::RealSize() const {
    if (anchorMin == anchorMax) return size;
    const Rect* parent = ParentOf(*this);
    // Anchors 0 and 1 with size -20 in a parent 300 wide give 280.
    return parent ? size + (anchorMax - anchorMin) * parent->RealSize() : size;
}

void Rect::SetRealSize(Vec2 wanted) { size += wanted - RealSize(); }

Area Rect::Own() const {
    const Vec2 real = RealSize();
    return {-pivot * real, real};
}

Vec2 Rect::Place() const {
    const Rect* parent = ParentOf(*this);
    if (!parent) return at;
    // Anchors at 1, a parent 300 wide with pivot 0.5 and at -10 give -10 + 0.5 * 300 = 140.
    return at + (anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot) * parent->RealSize();
}

Vec2 Rect::OffsetMin() const { return at - size * pivot; }
Vec2 Rect::OffsetMax() const { return at + size * (Vec2(1) - pivot); }

void Rect::SetOffsets(Vec2 lowerLeft, Vec2 upperRight) {
    size = upperRight - lowerLeft;
    at = lowerLeft + size * pivot;
}

void Rect::Stretch() {
    anchorMin = Vec2(0);
    anchorMax = Vec2(1);
    SetOffsets(Vec2(0), Vec2(0));
}

bool Rect::ContainsScreen(Vec2 pixels) const { return Own().Contains(FromScreen(pixels)); }

// Where the line of sight through the point meets the rectangle's plane, which may be turned.
Vec2 Rect::FromScreen(Vec2 pixels) const {
    const Ref<Canvas> canvas = Canvas::Of(*object);
    const Vec2 units = canvas ? canvas->FromScreen(pixels) : pixels;
    // Two points on the line of sight, one unit of depth apart; the step between them is followed
    // to where z is 0. Seen edge-on there is no such point, and the first one serves.
    const Vec3 near = object->ToLocal(Vec3(units, 0)), along = object->ToLocal(Vec3(units, 1)) - near;
    return along.z == 0 ? Vec2(near) : Vec2(near - along * (near.z / along.z));
}

Vec2 Rect::ToScreen(Vec2 own) const {
    const Ref<Canvas> canvas = Canvas::Of(*object);
    const Vec2 units = object->ToWorld(Vec3(own, 0));
    return canvas ? canvas->ToScreen(units) : units;
}
