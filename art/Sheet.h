// Contact sheets: all pictures of a family with their names, in units of the screen, to be looked at.
#pragma once

#include "Drawing.h"

void WriteSheets(const std::vector<Drawing>& drawings, const std::string& folder);
