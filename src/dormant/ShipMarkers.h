// Components without behaviour, which only mark an object of a battle or carry facts about it.
#pragma once

#include "engine/objects/Component.h"

class ShipData;

class FlareShield : public Component {};

class EnemyInfo : public Component {
public:
    Shared<ShipData> shipData;
    float m_fwidth = 0, m_fheight = 0;
};
