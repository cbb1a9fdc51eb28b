#include "map/UIUniverse.h"

static const Registered<UIUniverse> registered;

void UIUniverse::StartMoveToSector() {}
