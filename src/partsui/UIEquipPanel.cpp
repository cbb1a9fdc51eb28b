#include "partsui/UIEquipPanel.h"

static const Registered<UIEquipPanel> registered;
