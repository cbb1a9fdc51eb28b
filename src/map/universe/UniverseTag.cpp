/*
 * Dresses one tag by its kind: SetTag shows and places it and picks icon, padding and colour, and
 * FadeIn brings in all its graphics from nothing.
 */
#include "map/universe/UniverseTag.h"

#include "resources/Pictures.h"

template struct Registered<UniverseTag>;

namespace {

// Indexed by EUniverseTag, so the order must follow the enum: QUEST is 1 and takes the second
// colour. A new kind needs a row here.
constexpr Colour kUniverseTagColours[] = {{0.9372549f, 0.28627452f, 0.17254902f, 0.8f},
                                          {0.7019608f, 0.28627452f, 0.9529412f, 0.8f},
                                          {1, 0.5019608f, 0, 0.8f},
                                          {0.4117647f, 0.4117647f, 1, 0.8f},
                                          {1, 0.7294118f, 0.12156863f, 0.8f}};
constexpr float kTagPaddingWithIcon = 16, kTagPadding = 6;

}  // namespace

void UniverseTag::FadeIn(float seconds) {
    for (const Ref<Graphic>& graphic : object->GetAllInChildren<Graphic>(Hidden::Include)) {
        // The fade of zero seconds sets the start for the next one.
        graphic->FadeTo(0, 0);
        graphic->FadeTo(1, seconds);
    }
}

void UniverseTag::SetTag(EUniverseTag kind, const std::string& text, Vec2 v2Pos, bool bFirst) {
    eTag = kind;
    object->SetActive(true);
    object->rect->at = v2Pos;
    uiText->text = text;
    imgDownTriangle->object->SetActive(bFirst);
    // Without an icon the text needs less room on its left, 6 instead of 16.
    const bool hasIcon = kind != EUniverseTag::LEGEND_SHIP;
    ShowPicture(*imgTagIcon, hasIcon ? PictureAt(spriteTagIcon, static_cast<int>(kind)) : nullptr);
    layoutGroup->left = hasIcon ? kTagPaddingWithIcon : kTagPadding;
    imgRect->colour = imgDownTriangle->colour = kUniverseTagColours[static_cast<int>(kind)];
}
