#include "base/UIUpgradeSptPanel.h"

static const Registered<UIUpgradeSptPanel> registered;
