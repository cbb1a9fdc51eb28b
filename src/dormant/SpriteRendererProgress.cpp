/*
 * Registers a component whose Field goes back to zero when it starts.
 */
#include "dormant/SpriteRendererProgress.h"

template struct Registered<SpriteRendererProgress>;
