/*
 * Instantiates the registration of the logbook panel, whose methods stand in its header.
 */
#include "missions/UILogBook.h"

template struct Registered<UILogBook>;
