/*
 * Instantiates the registration template for UIWormhole and defines nothing else.
 */
#include "social/UIWormhole.h"

template struct Registered<UIWormhole>;
