// What was collected floats over its part on the home screen. A few texts take turns.
#pragma once

#include "core/MonoSingleton.h"

class CanvasGroup;
class Image;
class Label;
class TextGrid;

enum class E_HUD_TEXT_TYPE { NONE, FOOD, IRON, CORE, URANIUM };

// One of them.
class UIHudText : public Component {
public:
    Ref<Image> imgIcon;
    Ref<TextGrid> textGrid;
    Ref<Label> txtValue;
    void ShowHudText(E_HUD_TEXT_TYPE type, Vec3 target, const std::string& text);
    void OnLateFrame() override;
    FIELDS(imgIcon, textGrid, txtValue)

private:
    Vec3 targetVector3{0};
    float time = 0;
};

class HudTextManager : public MonoSingleton<HudTextManager> {
public:
    // Above the upper edge of what it belongs to; `diffx` and `diffy` are half cells of parts with odd sizes.
    void SetHudText(E_HUD_TEXT_TYPE eType, Vec3 frompos, const std::string& richtext, float diffx, float diffy,
                    int partsSizeY);
    void SetVisibleHuds(bool bshow);

private:
    // Made when they are first needed, and anew for each screen.
    bool Prepare();
    Ref<Object> parent;
    List<Ref<UIHudText>> listHudText;
    size_t index = 0;
};
