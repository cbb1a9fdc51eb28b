// The part that carries the emblem of its owner's guild.
#pragma once

#include "battle/parts/PartsController.h"

class Guild01Controller : public PartsController {
public:
    Ref<SpriteRenderer> spGuildMark;

    void ChangeGuildMark() override;
    void SetGuildEmblem(int emblem, int color);  // emblems count from 1; without one the mark is hidden

    void OnStart() override;
    FIELDS(spGuildMark)
};
