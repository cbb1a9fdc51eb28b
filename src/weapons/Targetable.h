// What weapons, craft and skills choose their targets from.
#pragma once

#include "battle/parts/PartsController.h"

// Those of some parts that can be aimed at, in their order.
inline List<Ref<PartsController>> TargetableOf(List<Ref<PartsController>> parts) {
    std::erase_if(parts, [](const Ref<PartsController>& part) { return !part || !part->AbleTargeted(); });
    return parts;
}
