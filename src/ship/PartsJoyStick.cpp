#include "ship/PartsJoyStick.h"

template struct Registered<PartsJoyStick>;
