#include "partsui/UIPartsDetailPanel.h"

static const Registered<UIPartsDetailPanel> registered;
