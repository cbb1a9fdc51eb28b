// The parts of a ship, which replies carry in one text. Each kind of reply has a layout of its own.
#pragma once

#include <string_view>

#include "shared/Records.h"

class PackedParts {
public:
    static List<Shared<Parts>> OfRedesign(std::string_view text);
    static List<Shared<Parts>> OfBattleEnd(std::string_view text);
    static List<Shared<Parts>> OfWantedShip(std::string_view text);
    // With the equipment on each part, by slot.
    static List<Shared<Parts>> OfOpponent(std::string_view text);
    static List<Shared<Parts>> OfRankedShip(std::string_view text);
};
