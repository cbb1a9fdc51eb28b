#include "map/UIUniverse.h"

void UIUniverse::StartMoveToSector() {}
