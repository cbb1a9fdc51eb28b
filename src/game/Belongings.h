// What the player owns, told in lines, so that a tour or a test can ask whether a new login finds the same.
#pragma once

#include <set>
#include <string>

// Stocks, parts with their places, equipment, layouts, paints and items as the game holds them, a line each.
std::set<std::string> Belongings();
