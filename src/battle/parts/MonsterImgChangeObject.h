// The picture of a monster's part, which changes with its level.
#pragma once

#include "engine/objects/Component.h"

class Sprite;

class MonsterImgChangeObject : public Component {
public:
    List<const Sprite*> spriteMonster;       // of level 1, of level 2, and from 3 on
    void SetPartsImgWithLevel(int level);    // on a ship
    void SetParts2DImgWithLevel(int level);  // in a flat picture
    FIELDS(spriteMonster)

private:
    const Sprite* PictureOf(int level) const;
};
