// The part of a request that knows its reply's type; everything else happens in Transport.cpp.
#pragma once

#include <memory>
#include <optional>

#include "shared/Limits.h"

struct BaseOutputWithRes;

namespace requests {
int LatestLogin();  // counts those that have begun, whether or not they were answered
}

// One exchange with the game server, with the type of its reply taken away.
struct WWWQueueData {
    std::string url;  // the script, below the address of the server in use
    Sending sending = {};
    std::optional<JsonObject> dic;                              // none where the script takes no fields at all
    std::function<bool(const std::string& reply)> method = {};  // false when the text can't be read
    std::function<void()> lost = {};                            // no text will come
    Retry retry = {};
    float delay = 0;
    // The first question of all goes to the first server, whatever the player chose, and in a form of its own.
    bool toFirstServer = false;
    bool anySession = false;              // it goes out whatever its "skey" holds
    bool carriesStocks = false;           // its reply has the player's totals
    bool askedAgain = false;              // since the player has read that the answer got lost
    int login = requests::LatestLogin();  // when it was written
    int changesBefore = 0;                // of what it lists, when it was sent (ListChanges.h)
};

namespace requests {

// The session's fields, and then the request's own.
JsonObject WithSession(const JsonObject& fields);
void Send(WWWQueueData data);
// The message of a refusal. Tests listen in its place.
extern std::function<void(const DefaultMsg& reply, bool withoutStore, const Retry& retry)> ShowError;
// Until all copies of the result are gone.
std::shared_ptr<void> HoldScreen();
// False when the steps fail: the reply is not what it should be.
bool Take(const std::function<void()>& steps);

// How a reply ended. Some carry no result at all: whatever they hold is a success.
template <class T>
const DefaultMsg& Result(const T& reply) {
    static const DefaultMsg success{.rst = 1};
    if constexpr (std::is_base_of_v<DefaultMsg, T>) return reply;
    else return success;
}

// False when the reply can't be used.
template <class T>
bool Deliver(T& reply, const Reply<T>& done, const Refused& refused, const ReplySteps<T>& replySteps,
             std::shared_ptr<void>& hold) {
    Limits::Apply(reply);
    const DefaultMsg& result = Result(reply);
    const auto tell = [&reply](const auto& listener) {
        if (listener) listener(reply);
    };
    const auto tellRefused = [&refused](const DefaultMsg& why) {
        if (refused) refused(why);
    };
    bool usable = true;
    const bool taken = Take([&] {
        tell(replySteps.onRead);
        if (result.rst != 1) return;
        usable = !replySteps.usable || replySteps.usable(reply);
        if (usable) tell(replySteps.before);
    });
    if (!taken) return false;
    hold.reset();
    if (!usable) {
        tellRefused({});
    } else if (result.rst == 1) {
        tell(done);
        tell(replySteps.after);
    } else if (replySteps.unchecked) {
        tell(done);
    } else {
        if (!replySteps.onRefusal || !replySteps.onRefusal(reply))
            ShowError(result, replySteps.withoutStore, replySteps.retry);
        tellRefused(result);
    }
    tell(replySteps.last);
    return true;
}

}  // namespace requests

template <class T>
void Requests::Post(const ServerScript& script, JsonObject fields, Reply<T> done, Refused refused,
                    ReplySteps<T> replySteps) {
    WWWQueueData data{script.name, script.sending, replySteps.bare ? std::move(fields) : requests::WithSession(fields)};
    data.retry = replySteps.retry;
    data.delay = replySteps.delay;
    data.carriesStocks = std::is_base_of_v<BaseOutputWithRes, T>;
    // Both ways to end share it. If neither comes about, the screen is free as soon as they are forgotten.
    const auto hold = std::make_shared<std::shared_ptr<void>>(replySteps.loading ? requests::HoldScreen() : nullptr);
    data.lost = [refused, hold] {
        hold->reset();
        if (refused) refused(DefaultMsg{});
    };
    data.method = [done = std::move(done), refused = std::move(refused), replySteps = std::move(replySteps),
                   hold](const std::string& text) {
        if (replySteps.onAnswer) replySteps.onAnswer();
        T reply;
        if (!FromJson(text, reply)) return false;
        return requests::Deliver(reply, done, refused, replySteps, *hold);
    };
    requests::Send(std::move(data));
}
