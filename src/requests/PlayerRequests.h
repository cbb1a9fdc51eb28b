// The player as a whole: the basic record, the home screen, the ship's parts, time spent and changes of profile.
#pragma once

#include "net/Requests.h"

class PlayerRequests : protected Requests {
public:
};
