#include "market/UISellPanel.h"

static const Registered<UISellPanel> registered;
