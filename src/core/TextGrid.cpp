#include "core/TextGrid.h"

static const Registered<TextGrid> registered;
