// How a request is written. Each family of requests derives from this and spends one line on most of them:
//
//     void PartRequests::DoPartsRepair(bool uranium, int id_parts, Reply<DoPartsRepairOutput> done, Refused refused) {
//         Post("do_parts_repair.php", {{"is_uranium", uranium}, {"id_parts", id_parts}}, done, refused);
//     }
//
// The session's fields are added in front, flags travel as 1 and 0. A reply whose `rst` is 1 goes to `done`. Any other is
// turned into its message by EcodeManager, and `refused` hears of it. `refused` also hears when no answer came, when it
// could not be read, or when a battle swallowed it: then the record is empty. So every caller learns how it ended, and
// whoever changed something before the answer puts it back there.
#pragma once

#include <functional>
#include <string>

#include "core/Records.h"
#include "engine/Json.h"

template <class T>
using Reply = std::function<void(T& reply)>;
using Refused = std::function<void(const DefaultMsg& reply)>;

// Where a reply departs from the rule above. All steps are optional; they run in this order.
template <class T>
struct Departure {
    // Who hears of a reply that is not a success: `refused` alone, or `done` as well, before or after the message.
    enum class Done { OnSuccess, First, AfterError, Unchecked };

    std::function<void()> onAnswer = {};       // any answer, before it is read
    std::function<void(T&)> onRead = {};       // any record
    std::function<void(T&)> before = {};       // success, before the caller hears of it
    std::function<void(T&)> after = {};        // success, after the caller
    std::function<bool(const T&)> onRefusal = {};  // a refusal; true when it needs no message any more
    Done done = Done::OnSuccess;
    bool withoutStore = false;  // the message gets no store address
    bool bare = false;          // sent without the session's fields
    float delay = 0;            // seconds before it is sent
};

class Requests {
protected:
    template <class T>
    static void Post(const char* script, JsonObject fields, Reply<T> done, Refused refused = {}, Departure<T> departure = {});
    // For those whose answer nobody reads.
    static void Post(const char* script, JsonObject fields);
};

#include "net/RequestsDetail.h"
