// Saved layouts of the ship, and equipment: made, mixed, put on and taken off.
#pragma once

#include "net/Requests.h"

struct ReqFormationNewOutput;

class FormationRequests : protected Requests {
public:
    void ReqFormationNew(Reply<ReqFormationNewOutput> done, Refused refused = {});
};
