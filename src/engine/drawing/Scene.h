// Collects what the loaded screens show, in the order in which it is drawn.
#pragma once

#include "engine/basics/Geometry.h"

class Camera;
class DrawList;

class Scene {
public:
    // Everything for one frame: the sky, the world as the cameras see it, the canvases.
    static void Draw(DrawList& list, Vec2 window);
    // The world through one camera, into an area of the list's present plane. Valid while Draw runs.
    static void DrawWorld(DrawList& list, const Camera& camera, const Mat4& matrix, Area area);
};
