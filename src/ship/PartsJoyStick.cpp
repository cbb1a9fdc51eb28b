#include "ship/PartsJoyStick.h"

static const Registered<PartsJoyStick> registered;
