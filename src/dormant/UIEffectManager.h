// Shows a turning star of light that draws the player's eye to a place of the screen, an object of the world or a
// widget.
#pragma once

#include "engine/objects/Rect.h"

enum class E_UI_EFFECT { NONE, TUTORIAL_EFF };
enum class E_ANCHOR { LEFT_TOP, TOP, RIGHT_TOP, LEFT, CENTER, RIGHT, LEFT_BOTTOM, BOTTOM, RIGHT_BOTTOM };

// Knows where the effect belongs on the screen. It is never seen itself.
class UIEffectDisplayer : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rtEffect;

    void SetPosition(Vec2 point, E_ANCHOR anchor);
    void SetPosition(Ref<Rect> widget, Vec2 pivot, Vec2 margin);
    void SetPosition(Ref<Object> worldObject, Vec2 pivot, Vec2 margin);
    void OnStart() override { object->SetActive(false); }
    FIELDS(rtEffect)
};

class UIEffectManager : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<UIEffectDisplayer> uiEffectDisplayer;

    void SetEffect(E_UI_EFFECT kind, Vec2 point, E_ANCHOR anchor);
    void SetEffect(E_UI_EFFECT kind, Ref<Rect> widget, Vec2 pivot, Vec2 margin);
    void SetEffect(E_UI_EFFECT kind, Ref<Object> worldObject, Vec2 pivot, Vec2 margin);
    void SetEffectGone();
    FIELDS(uiEffectDisplayer)

private:
    Ref<Object> objTutorialEffect;  // made at its first use
    Ref<Object> objPreUIEffect;     // the one that is shown
    E_UI_EFFECT ePreUIEffect = E_UI_EFFECT::NONE;
    void Show(E_UI_EFFECT kind);
};
