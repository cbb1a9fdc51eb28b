/*
 * Derives zoom and cell size from how the shape of the canvas compares with that of the camera.
 */
#include "ship/HomeZoom.h"

#include "core/PublicVar.h"
#include "engine/drawing/Camera.h"

static constexpr float kWideScreenZoomRate = 2;

// A 4:3 screen gives about 1.33, a 21:9 screen 1.
float Narrowness() { return std::max(PublicVar::originMapW / PublicVar::originMapH / Camera::Main()->Aspect(), 1.0f); }

float WidestHomeZoomRate() { return kWideScreenZoomRate * Narrowness(); }

float CellOnCanvas() { return PublicVar::originMapH * Narrowness() / (2 * Camera::Main()->size); }
