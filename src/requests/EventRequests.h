// Events, attendance, missions, notices, mail and the wanted list.
#pragma once

#include "net/Requests.h"

class EventRequests : protected Requests {
public:
    // Tells that a reward has been reached: 3 for a level, 4 for time spent. `done` hears of every reply.
    void DoEventGetReward(int event_type, int id_reward, Reply<BaseOutput> done);
};
