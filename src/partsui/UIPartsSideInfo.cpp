#include "partsui/UIPartsSideInfo.h"

static const Registered<UIPartsSideInfo> registered;
