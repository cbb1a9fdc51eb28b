/*
 * Draws a rectangle as separate line objects, one for each side, which are given up as soon as
 * they are made.
 */
#include "ship/DebugLines.h"

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

void DrawOutline(Vec2 corner, Vec2 opposite, Colour colour, float width) {
    const std::array<Vec2, 4> corners = {corner, {corner.x, opposite.y}, opposite, {opposite.x, corner.y}};
    for (size_t i = 0; i < corners.size(); ++i) {
        const Ref<LineRenderer> line = Object::Make("DebugLine")->Add<LineRenderer>();
        line->sprite = Sprites::Find("white");
        line->from = Vec3(corners[i], 0);
        // The remainder closes the outline: the last side, with i = 3, runs from corner 3 back to
        // corner 0.
        line->to = Vec3(corners[(i + 1) % corners.size()], 0);
        line->width = width;
        line->startColour = line->endColour = colour;
        line->layer = "EFFECT";
        line->glowing = false;
        line->object->Destroy();  // once this frame has been drawn
    }
}
