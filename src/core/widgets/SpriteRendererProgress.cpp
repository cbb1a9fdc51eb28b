/*
 * Registers the SpriteRendererProgress component by explicit template instantiation.
 */
#include "core/widgets/SpriteRendererProgress.h"

template struct Registered<SpriteRendererProgress>;
