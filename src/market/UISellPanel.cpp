/*
 * Registers the panel by instantiating Registered for it explicitly.
 */
#include "market/UISellPanel.h"

template struct Registered<UISellPanel>;
