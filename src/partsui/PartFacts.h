// Numbers about a part that its menu, its side panel and its details all show.
#pragma once

#include "engine/basics/Ref.h"

struct GeneralLUTParts;

class PartFacts {
public:
    static constexpr int kFullDurability = 100;

    // The row of a kind's highest level; none for an unknown kind.
    static Shared<GeneralLUTParts> TopLevel(int kind_parts);
    // The whole charges that a skill holds while so many seconds are left until it is full.
    static int SkillCharges(int most, int secondsEach, int64_t secondsLeft);
};
