/*
 * Explicitly instantiates Registered for UIConstructionPanel, whose members are all defined
 * inline.
 */
#include "base/UIConstructionPanel.h"

template struct Registered<UIConstructionPanel>;
