#include "missions/ClientEventManager.h"

template struct Registered<ClientEventManager>;
