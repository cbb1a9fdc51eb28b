/*
 * Has the compiler emit Registered<SpriteRendererProgress>, by explicit instantiation.
 */
#include "core/SpriteRendererProgress.h"

template struct Registered<SpriteRendererProgress>;
