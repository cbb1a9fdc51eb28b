#include "market/UICollector.h"

static const Registered<UICollector> registered;
