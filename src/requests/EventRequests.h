// Events, attendance, missions, notices, mail and the wanted list.
#pragma once

#include "net/Requests.h"

class EventRequests : protected Requests {
public:
};
