#include "partsui/UIPartsSideInfo.h"

template struct Registered<UIPartsSideInfo>;
