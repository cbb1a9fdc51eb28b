/*
 * Registers the two marker components, which add no behaviour of their own.
 */
#include "map/MapBackdrop.h"

#include "engine/objects/Object.h"

template struct Registered<UiSectorScrollRect>;
template struct Registered<BackGorundMove>;
