// Single resource texts that stand directly on a screen, outside the pool of HudTextManager.
#pragma once

#include "engine/objects/Component.h"

class HudTextController : public Component {
public:
    void CreateHudText(Vec3 pos, const std::string& richtxt);  // the text stays as the template has it
    void OnStart() override;

private:
    Ref<Object> pattern;
};

// Lets the clip of such a text remove it.
class DestroyHud : public Component {
public:
    void DestroyGameObject();
    OPERATIONS(DestroyGameObject)
};
