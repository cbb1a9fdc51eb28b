// The badge of an upgrade module: a frame with the item's picture.
#pragma once

#include "engine/widgets/Graphic.h"

class ListLimitBreaker : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> itemIcon;
    void SetItem(const Sprite* sprite) { itemIcon->sprite = sprite; }
    FIELDS(itemIcon)
};
