/*
 * Chooses a picture by level and puts it on the SpriteRenderer or the Image of the same object.
 */
#include "battle/parts/MonsterImgChangeObject.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/widgets/Graphic.h"

template struct Registered<MonsterImgChangeObject>;

const Sprite* MonsterImgChangeObject::PictureOf(int level) const {
    constexpr int kPictures = 3;
    // Level 0 gives index 0, level 2 gives 1 and level 7 gives 2.
    const int index = std::clamp(level, 1, kPictures) - 1;
    // A list that is too short gives null, and the callers then leave the present picture alone.
    return index < spriteMonster.Count() ? spriteMonster[static_cast<size_t>(index)] : nullptr;
}

void MonsterImgChangeObject::SetPartsImgWithLevel(int level) {
    if (const Sprite* picture = PictureOf(level)) object->Get<SpriteRenderer>()->sprite = picture;
}

void MonsterImgChangeObject::SetParts2DImgWithLevel(int level) {
    if (const Sprite* picture = PictureOf(level)) object->Get<Image>()->sprite = picture;
}
