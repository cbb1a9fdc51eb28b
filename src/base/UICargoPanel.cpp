/*
 * Explicitly instantiates Registered for UICargoPanel, whose members are all defined inline.
 */
#include "base/UICargoPanel.h"

template struct Registered<UICargoPanel>;
