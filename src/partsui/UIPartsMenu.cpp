#include "partsui/UIPartsMenu.h"

static const Registered<UIPartsMenu> registered;
