/*
 * On creation, gives its object's canvas another design size if a side margin is set and the
 * window's ratio exceeds 1.7.
 */
#include "game/home/UITabletRate.h"

#include "core/PublicVar.h"
#include "engine/app/App.h"
#include "engine/widgets/Canvas.h"

template struct Registered<UITabletRate>;

static constexpr float kWide = 1.7f;
static constexpr Vec2 kWithNotch{1351.1f, 760};

void UITabletRate::OnCreate() {
    const Vec2 window = App::WindowSize();
    if (PublicVar::marginUIX > 0 && window.x / window.y > kWide) object->Get<Canvas>()->design = kWithNotch;
}
