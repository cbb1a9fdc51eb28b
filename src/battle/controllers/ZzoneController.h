// The part of the Z-zone skill. Its clips may turn a pipe on it, picture by picture.
#pragma once

#include "battle/parts/PartsController.h"

class Sprite;

class ZzoneController : public PartsController {
public:
    List<const Sprite*> arrPipeRotateSprite;
    OptionalRef<SpriteRenderer> spPipeRotate;

    FIELDS(arrPipeRotateSprite, spPipeRotate)
    OPERATIONS(ChangePipeRotateSprie)

    // Nothing calls these at present.
    void ChangePipeRotateSprie(int idx);
};
