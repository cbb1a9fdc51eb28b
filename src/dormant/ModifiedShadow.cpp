/*
 * Registers both effect components; their behaviour stands wholly in the header.
 */
#include "dormant/ModifiedShadow.h"

template struct Registered<ModifiedShadow>;
template struct Registered<CircleOutline>;
