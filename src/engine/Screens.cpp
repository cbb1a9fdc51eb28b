/*
 * Holds the active screen's name, which is empty at first.
 */
#include "engine/Screens.h"

static std::string active;

const std::string& Screens::Active() { return active; }
