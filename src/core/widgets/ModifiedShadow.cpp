/*
 * Registers two component types, ModifiedShadow and CircleOutline, by explicit template
 * instantiation.
 */
#include "core/widgets/ModifiedShadow.h"

template struct Registered<ModifiedShadow>;
template struct Registered<CircleOutline>;
