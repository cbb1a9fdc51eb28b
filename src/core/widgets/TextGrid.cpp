/*
 * Registers the TextGrid component by explicit template instantiation.
 */
#include "core/widgets/TextGrid.h"

template struct Registered<TextGrid>;
