#include "base/UIConstructionPanel.h"

static const Registered<UIConstructionPanel> registered;
