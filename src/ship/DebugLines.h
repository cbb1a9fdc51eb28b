// Lines over the world for whoever looks for a fault. They last one frame, and a player's build draws none.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/basics/Geometry.h"

void DrawDebugOutline(Vec2 corner, Vec2 opposite, Colour colour);
