/*
 * Puts copies of a text template at a given point of the screen; OnStart finds the template, so it
 * must run before CreateHudText, and DestroyHud removes the object it sits on.
 */
#include "dormant/HudTextController.h"

#include "engine/objects/Rect.h"
#include "engine/templates/Templates.h"

template struct Registered<HudTextController>;
template struct Registered<DestroyHud>;

void HudTextController::OnStart() { pattern = &Templates::Pattern("Prefabs/HudText"); }

void HudTextController::CreateHudText(Vec3 pos, const std::string&) {
    Instantiate(pattern, object)->rect->at = Vec2(pos);
}

void DestroyHud::DestroyGameObject() { object->Destroy(); }
