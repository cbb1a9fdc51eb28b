#include "base/UIUpgradePanel.h"

static const Registered<UIUpgradePanel> registered;
