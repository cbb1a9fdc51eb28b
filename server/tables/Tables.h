// The 34 tables as the local server hands them out. They never change while the program runs.
#pragma once

#include <string>

// The text of one table, by its index in StaticTables::EDBLUT.
const std::string& TableText(int table);
