// The part that heals those that it touches.
#pragma once

#include "battle/parts/PartsController.h"

class NightingaleController : public PartsController {
public:
    List<Ref<PartsController>> listNearParts;
    List<int> listNearPartsId;
    void CheckNearParts();
    void AddNearparts(int id_parts);
    void DoDefence() override;
};
