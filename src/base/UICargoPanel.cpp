#include "base/UICargoPanel.h"

static const Registered<UICargoPanel> registered;
