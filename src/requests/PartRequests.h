// Parts of the ship: built, upgraded, repaired, moved, sold; and the production of interceptors.
#pragma once

#include "net/Requests.h"

class PartRequests : protected Requests {
public:
};
