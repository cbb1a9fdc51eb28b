// The part of a request that knows its reply's type; everything else happens in Requests.cpp.
#pragma once

#include <memory>

namespace requests {

// What happens to an answer, with the type of its record taken away.
struct Exchange {
    std::string script;
    JsonObject fields;
    float delay = 0;
    bool bare = false;
    // A text that was delivered; false when it can't be read.
    std::function<bool(const std::string& reply)> deliver;
    // No text will come.
    std::function<void()> lost;
};

void Send(Exchange exchange);
void ShowError(const DefaultMsg& reply, bool withoutStore);

}  // namespace requests

template <class T>
void Requests::Post(const char* script, JsonObject fields, Reply<T> done, Refused refused, Departure<T> departure) {
    using Done = typename Departure<T>::Done;
    requests::Exchange exchange{script, std::move(fields), departure.delay, departure.bare, {}, {}};
    exchange.lost = [refused] {
        if (refused) refused(DefaultMsg{});
    };
    exchange.deliver = [done = std::move(done), refused = std::move(refused), departure = std::move(departure)](const std::string& text) {
        if (departure.onAnswer) departure.onAnswer();
        T reply;
        if (!FromJson(text, reply)) return false;
        if (departure.onRead) departure.onRead(reply);
        const bool success = reply.rst == 1;
        if (success && departure.before) departure.before(reply);
        if (done && (success || departure.done == Done::First || departure.done == Done::Unchecked)) done(reply);
        if (success && departure.after) departure.after(reply);
        if (success || departure.done == Done::Unchecked) return true;
        if (!departure.onRefusal || !departure.onRefusal(reply)) requests::ShowError(reply, departure.withoutStore);
        if (done && departure.done == Done::AfterError) done(reply);
        if (refused) refused(reply);
        return true;
    };
    requests::Send(std::move(exchange));
}
