/*
 * Explicitly instantiates Registered for UIUpgradePanel, whose members are all defined inline.
 */
#include "base/UIUpgradePanel.h"

template struct Registered<UIUpgradePanel>;
