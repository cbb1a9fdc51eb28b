// A badge on a map icon that shows more containers the higher the ship's level is.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class UINpcIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<Image>> imgCargo;
    int npcType = 0;
    Ref<CanvasGroup> canvasGroup;

    // How many containers a cargo ship of this level tows.
    static int CargoCount(int level) { return (level >= 0) + (level >= 3) + (level >= 5); }
    FIELDS(imgCargo, npcType, canvasGroup)

    // Nothing calls these at present.
    void SetLevel(int level);
    void Hide() { canvasGroup->alpha = 0; }
    void Show() { canvasGroup->alpha = 1; }
};
