/*
 * Swaps a sector's picture on the small map and fades it with its selection mark, to full alpha
 * when selected, else to 0.3.
 */
#include "map/universe/UIUniverseMiniMapIcon.h"

template struct Registered<UIUniverseMiniMapIcon>;

static constexpr float kUnselectedMiniAlpha = 0.3f, kMiniFadeSeconds = 0.1f;

void UIUniverseMiniMapIcon::Show(bool selected) {
    imgIcon->sprite = selected ? spSeclet : spUnSeclet;
    for (const Ref<Image>& image : {imgIcon, ingSelect})
        image->FadeTo(selected ? 1 : kUnselectedMiniAlpha, kMiniFadeSeconds);
    ingSelect->object->SetActive(selected);
}
