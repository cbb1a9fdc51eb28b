// Battles: targets looked at, fights begun and their results reported.
#pragma once

#include "net/Requests.h"

class BattleRequests : protected Requests {
public:
};
