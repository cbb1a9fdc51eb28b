/*
 * Registers UINpcIcon by explicitly instantiating the Registered template for it.
 */
#include "map/UINpcIcon.h"

template struct Registered<UINpcIcon>;
