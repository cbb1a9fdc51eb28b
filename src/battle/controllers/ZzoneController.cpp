#include "battle/controllers/ZzoneController.h"

#include "engine/drawing/SpriteRenderer.h"

template struct Registered<ZzoneController>;

void ZzoneController::ChangePipeRotateSprie(int idx) { spPipeRotate->sprite = arrPipeRotateSprite[idx]; }
