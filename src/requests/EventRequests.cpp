#include "requests/EventRequests.h"

void EventRequests::DoEventGetReward(int event_type, int id_reward, Reply<BaseOutput> done) {
    Post("do_event_get_reward.php", {{"event_type", event_type}, {"id_reward", id_reward}}, done, {},
         {.done = Departure<BaseOutput>::Done::Unchecked});
}
