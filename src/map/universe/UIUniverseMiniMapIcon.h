// One sector on the small map that the universe shows beside a selected sector.
#pragma once

#include "engine/widgets/Graphic.h"

class UIUniverseMiniMapIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    const Sprite *spSeclet = nullptr, *spUnSeclet = nullptr;
    Ref<Image> imgIcon, ingSelect;

    void SetSelectIcon() { Show(true); }
    void SetUnSelectIcon() { Show(false); }
    FIELDS(spSeclet, spUnSeclet, imgIcon, ingSelect)

private:
    void Show(bool selected);
};
