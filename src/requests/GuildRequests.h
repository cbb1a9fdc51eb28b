// The guild and its raids.
#pragma once

#include "net/Requests.h"

class GuildRequests : protected Requests {
public:
};
