// A part's icon in the enemy's colours.
#pragma once

#include "resources/ResManager.h"

inline const Sprite* IconOfFoesPart(int kind, int level) {
    const Sprite* icon = ResManager::instance()->GetPartsIcon(kind, level);
    if (!icon || !Sprites::Exists(icon->name + "-foe")) return icon;  // Some look the same to everybody.
    return Sprites::Find(icon->name + "-foe");
}
