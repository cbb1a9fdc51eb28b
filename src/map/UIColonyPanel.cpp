#include "map/UIColonyPanel.h"

static const Registered<UIColonyPanel> registered;
