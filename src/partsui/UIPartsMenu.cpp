#include "partsui/UIPartsMenu.h"

template struct Registered<UIPartsMenu>;
