#include "social/UIWormhole.h"

static const Registered<UIWormhole> registered;
