// Saved layouts of the ship, and equipment: made, mixed, put on and taken off.
#pragma once

#include "net/Requests.h"

class FormationRequests : protected Requests {
public:
};
