// Stands for a part in the template of a staged ship. The battle makes the real part in its place:
//
//     <StagedPart kind="505" level="3" equip="913, 1002" at="6 0"/>
#pragma once

#include "engine/objects/Component.h"

enum class EPartsState;

class StagedPart : public Component {
public:
    int kind = 0, level = 1;
    EPartsState state{};  // The player's parts may be staged as upgrading (2), building (3) or destroyed (11).
    List<int> equip;      // ids of equipment, which gets its test values
    FIELDS(kind, level, state, equip)
};
