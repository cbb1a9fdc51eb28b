/*
 * On late frames it sets the opacity of its own image: full if an active direct child has an image
 * with a sprite, otherwise kEmptyStrength.
 */
#include "core/widgets/ItemSlot.h"

#include "engine/widgets/Graphic.h"

template struct Registered<ItemSlot>;

void ItemSlot::OnLateFrame() {
    const auto holdsPicture = [](const Ref<Object>& child) {
        const Ref<Image> picture = child->Get<Image>();
        return child->Active() && picture && picture->sprite;
    };
    object->Get<Image>()->colour.a = std::ranges::any_of(object->Children(), holdsPicture) ? 1 : kEmptyStrength;
}
