/*
 * Registers the panel by instantiating Registered for it explicitly.
 */
#include "market/UICollector.h"

template struct Registered<UICollector>;
