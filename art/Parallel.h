// Work for all cores of the machine.
#pragma once

#include <cstddef>
#include <functional>

// Calls `work` for each number from 0 up to `count`. What one of the calls throws ends the others and comes out here.
void ForEach(size_t count, const std::function<void(size_t number)>& work);
