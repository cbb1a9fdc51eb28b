// Lines over the world for tools, and for whoever looks for a fault. They last one frame.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/basics/Geometry.h"

void DrawOutline(Vec2 corner, Vec2 opposite, Colour colour, float width);
