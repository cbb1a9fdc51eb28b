// A coloured label over a sector of the universe that tells what is to be found there.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/Layout.h"

enum class EUniverseTag { LOCAL, QUEST, EVENT, COLONY, LEGEND_SHIP };

class UniverseTag : public Component {
public:
    static constexpr bool kOnCanvas = true;
    EUniverseTag eTag = EUniverseTag::LOCAL;
    List<const Sprite*> spriteTagIcon;  // By kind; legends have none.
    Ref<Image> imgRect, imgTagIcon;
    Ref<Image> imgDownTriangle;  // Only the lowest tag of a sector points at it.
    Ref<RowLayout> layoutGroup;
    Ref<Label> uiText;

    void SetTag(EUniverseTag kind, const std::string& text, Vec2 v2Pos, bool bFirst);
    void SetScale(float scale) { object->SetLocalScale({scale, scale, 1}); }
    void SetDisable() { object->SetActive(false); }
    void FadeIn(float seconds);
    FIELDS(spriteTagIcon, imgRect, imgTagIcon, imgDownTriangle, layoutGroup, uiText)
};
