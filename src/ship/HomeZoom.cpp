#include "ship/HomeZoom.h"

#include "core/PublicVar.h"
#include "engine/drawing/Camera.h"

static constexpr float kWideScreenZoomRate = 2;

float WidestHomeZoomRate() {
    const float narrowness = PublicVar::originMapW / PublicVar::originMapH / Camera::Main()->Aspect();
    return kWideScreenZoomRate * std::max(narrowness, 1.0f);
}
