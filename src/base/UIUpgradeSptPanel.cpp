/*
 * Explicitly instantiates Registered for UIUpgradeSptPanel, whose members are all defined inline.
 */
#include "base/UIUpgradeSptPanel.h"

template struct Registered<UIUpgradeSptPanel>;
