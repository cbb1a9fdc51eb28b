#include "partsui/UIPartsDetailPanel.h"

template struct Registered<UIPartsDetailPanel>;
