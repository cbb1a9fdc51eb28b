// The black market's ship arrives beside the player's.
#pragma once

#include "engine/objects/Component.h"

class ClipPlayer;

class BlackMarketShipMoveEvent : public Component {
public:
    Ref<ClipPlayer> animtion;

    void PlayAnimation();
    void StopAnimation();

    // Called by the clip, in this order.
    void CBBlackMarketMoveEnd();
    void CBBlackMarketMoveEnd2();
    void CBBlackMarketMoveEnd3();

    FIELDS(animtion)
    OPERATIONS(CBBlackMarketMoveEnd, CBBlackMarketMoveEnd2, CBBlackMarketMoveEnd3)
};
