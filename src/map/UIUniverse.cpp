/*
 * Registers the panel with Registered and gives StartMoveToSector an empty body.
 */
#include "map/UIUniverse.h"

template struct Registered<UIUniverse>;

void UIUniverse::StartMoveToSector() {}
