// The laser that sweeps over the whole other ship. Its two arms drift beside its wreck.
#pragma once

#include "battle/parts/PartsController.h"

class WideLaserController : public PartsController {
public:
    List<Ref<SpriteRenderer>> upWeapone, downWeapone;  // each arm whole, then broken

    void OnStart() override;
    FIELDS(upWeapone, downWeapone)
};
