/*
 * Registers the colony panel, whose own methods all stand in the header.
 */
#include "map/UIColonyPanel.h"

template struct Registered<UIColonyPanel>;
