#include "missions/ClientEventManager.h"

static const Registered<ClientEventManager> registered;
