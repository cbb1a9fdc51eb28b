// Battle logs, chat, system messages and rankings.
#pragma once

#include "net/Requests.h"

class SocialRequests : protected Requests {
public:
};
