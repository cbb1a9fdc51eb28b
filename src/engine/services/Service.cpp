/*
 * Holds the one service in use of each kind, and the answers that services give later. After
 * queues an answer; Update counts the time down and runs what is due under World's guard.
 */
#include "engine/services/Service.h"

#include <unordered_map>
#include <vector>

#include "engine/basics/Clock.h"
#include "engine/objects/World.h"

namespace {

struct Answer {
    int askedInFrame;
    float seconds;
    std::function<void()> give;
};
std::vector<Answer> answers;

std::unordered_map<std::type_index, std::unique_ptr<AnyService>>& InUse() {
    static std::unordered_map<std::type_index, std::unique_ptr<AnyService>> services;
    return services;
}

}  // namespace

std::unique_ptr<AnyService>& AnyService::Current(std::type_index kind) { return InUse()[kind]; }

void AnyService::After(float seconds, std::function<void()> answer) {
    answers.push_back({Clock::Frame(), seconds, [alive = std::weak_ptr(life), answer = std::move(answer)] {
                           // A service that ended meanwhile gives no answer.
                           if (!alive.expired()) answer();
                       }});
}

void Services::Update(float frameSeconds) {
    std::vector<Answer> due;
    std::erase_if(answers, [&](Answer& answer) {
        // Even a delay of 0 waits for a later frame.
        if (answer.askedInFrame == Clock::Frame()) return false;
        answer.seconds -= frameSeconds;
        if (answer.seconds > 0) return false;
        due.push_back(std::move(answer));
        return true;
    });
    // Run outside the loop above, since an answer may call After and add to the list.
    for (const Answer& answer : due) World::Guard(nullptr, answer.give);
}

void Services::Close() {
    answers.clear();
    InUse().clear();
}
