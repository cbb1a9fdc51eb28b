/*
 * Has the compiler emit Registered<TextGrid>, by explicit instantiation.
 */
#include "core/TextGrid.h"

template struct Registered<TextGrid>;
