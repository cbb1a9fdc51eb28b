// The rectangle of an object on a canvas. Anchors are shares of the parent's rectangle; where both are equal, the
// object keeps its size and hangs at that point; where they differ, it stretches with the parent. y goes upwards.
#pragma once

#include "engine/objects/Component.h"

class Rect : public Component {
public:
    Vec2 anchorMin{0.5f}, anchorMax{0.5f};
    Vec2 pivot{0.5f};
    Vec2 at{0};       // from the anchors' point to the pivot
    Vec2 size{100};   // relative to the anchors: its own size where they are equal
    float depth = 0;  // z, which only turned objects show

    // As laid out now.
    Vec2 RealSize() const;
    float Width() const { return RealSize().x; }
    float Height() const { return RealSize().y; }
    void SetRealSize(Vec2 wanted);
    // Around the pivot, in its own measure.
    Area Own() const;
    // Of the pivot, from the parent's.
    Vec2 Place() const;
    // Distances of the lower left and upper right corners from the anchors.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 lowerLeft, Vec2 upperRight);
    // Fills the parent.
    void Stretch();

    // Whether a point in pixels of the window lies inside, as drawn.
    bool ContainsScreen(Vec2 pixels) const;
    // From pixels of the window to its own measure, and from its own to pixels.
    Vec2 FromScreen(Vec2 pixels) const;
    Vec2 ToScreen(Vec2 own) const;

    FIELDS(anchorMin, anchorMax, pivot, at, size, depth)
};
