// The picture of a monster's part, which changes with its level.
#pragma once

#include "engine/objects/Component.h"

class Sprite;

class MonsterImgChangeObject : public Component {
public:
    List<const Sprite*> spriteMonster;       // the last one stands for all higher levels
    void SetPartsImgWithLevel(int level);    // on a ship
    void SetParts2DImgWithLevel(int level);  // in a flat picture
    FIELDS(spriteMonster)

private:
    const Sprite* PictureOf(int level) const;
};
