// The shot of a Tron part's drone. Its blast is one cell wide, whatever its row says.
#pragma once

#include "weapons/shots/StraightMissile.h"

class TronMissile : public StraightMissile {
protected:
    void OnLaunch(Aim aim) override;
};
