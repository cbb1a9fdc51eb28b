// The sector's objects, the universe, moves between sectors, and colonies.
#pragma once

#include "net/Requests.h"

class SectorRequests : protected Requests {
public:
};
