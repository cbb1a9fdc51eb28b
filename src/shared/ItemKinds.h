// The items that have rules of their own. The server's item table knows all of them.
#pragma once

#include <array>

inline constexpr int kGiftBox = 71, kBlueprintTicket = 85;
inline constexpr int kBottleCap = 601, kCatFood = 602, kCreditCard = 603;  // what the Collector takes
inline constexpr int kRaidTicket = 604;                                    // The guild counts these.

// A paint's name and colours go by its number. Ships of the Christmas fleet wear one that nobody can own.
inline constexpr int kFirstPaint = 700, kLastPaint = 738, kChristmasPaint = 799;
// Everybody may use these; 0 is the ship without paint.
inline constexpr std::array kCommonPaints = {0, 701, 704, 716, 718, 719, 720, 721};
