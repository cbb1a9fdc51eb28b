// How a request is written. Each family of requests derives from this and spends one line on most of them:
//
//     void PartRequests::DoPartsRepairCancel(int id_parts, Reply<DoPartsRepairOutput> done, Refused refused) {
//         Post("do_parts_repair_cancel.php", {{"id_parts", id_parts}}, done, refused);
//     }
//
// The session's fields are added in front, flags travel as 1 and 0. A reply whose `rst` is 1 goes to `done`. Any other
// is turned into its message by EcodeManager, and `refused` hears of it. `refused` also hears when no answer came, when
// it could not be read, or when a battle swallowed it: then the record is empty. So every caller learns how it ended,
// and whoever changed something before the answer puts it back there.
//
// When an answer gets lost, the player reads of it. OK asks again whatever may be repeated, and only when that is lost
// too does `refused` hear of it and a new login follow. What is lost even after that login is given up until the next
// one, because a list that stays unreadable must not keep her out.
//
// What opens, asks, pays or moves something once its answer is there holds the screen until then (`loading`), so nobody
// has to find out where she is by now. What the game shows ahead of the reply leaves her free, and so does what fills a
// panel that is open already.
//
// A reply can come after its screen has gone. What uses `this` goes through IfAlive, which lets it pass then:
//
//     www->DoPartsRepairCancel(id, IfAlive(this, [this](DoPartsRepairOutput& reply) { ShowSlots(reply); }));
#pragma once

#include <functional>
#include <string>

#include "core/IfAlive.h"
#include "engine/storage/Json.h"
#include "net/Retry.h"
#include "shared/Records.h"

template <class T>
using Reply = std::function<void(T& reply)>;
using Refused = std::function<void(const DefaultMsg& reply)>;

// How a request travels, as far as its script's name doesn't tell. What begins with "do_" changes something on the
// server, all others only ask.
struct Sending {
    bool polled = false;         // It is sent again and again, so that a failure is nothing to trouble the player with.
    bool repeatable = false;     // The server does the same the second time. Other changes are never made twice.
    bool inTurn = false;         // It changes the ship, or lists what others change (RequestQueue.h).
    bool changesStocks = false;  // It costs or brings something, but its reply doesn't tell the totals.
    bool emptiesFactories = false;  // Factories may leave the ship, and only the server knows what they had made.
    bool heardInBattle = false;     // All other replies would change the home screen below a running battle.
    bool leavesGameAsItIs = false;  // It changes something, but nothing that this device shows.
    bool needed = false;            // There is no game without its answer.
    bool kept = false;              // The device keeps it until an answer has come, and sends it at the next start.
};

// For scripts that only ask, or note what the player has seen or reached, although their names begin with "do_".
inline constexpr Sending kChangesNothing{.repeatable = true, .leavesGameAsItIs = true};

// A script of the server, by its name alone or as {"sc_stay.php", {.polled = true}}.
struct ServerScript {
    ServerScript(const char* name, const Sending& sending = {}) : name(name), sending(sending) {}

    const char* name;
    Sending sending;
};

// What a request does with its reply beyond the rule above. All steps are optional; they run in this order, and `done`,
// the message and `refused` between them. A reply that lacks what a step before `done` needs counts as one that could
// not be read.
template <class T>
struct ReplySteps {
    std::function<void()> onAnswer = {};  // any answer, before it is read
    std::function<void(T&)> onRead = {};  // any record
    std::function<bool(T&)> usable = {};  // success; false when it holds nothing, which only `refused` hears of
    std::function<void(T&)> before = {};  // success, before `done`
    std::function<void(T&)> after = {};   // success, after `done`
    std::function<bool(const T&)> onRefusal = {};  // a refusal, before its message; true when it needs none any more
    std::function<void(T&)> last = {};             // any record, after everybody else
    Retry retry = {};                              // for who can't go on without the answer
    bool unchecked = false;                        // any record goes to `done`, and nothing is said
    bool loading = false;                          // holds the screen until the end, whatever it is
    bool withoutStore = false;                     // the message gets no store address
    bool bare = false;                             // sent without the session's fields
    float delay = 0;                               // seconds before it is sent
};

class Requests {
protected:
    template <class T>
    static void Post(const ServerScript& script, JsonObject fields, Reply<T> done, Refused refused = {},
                     ReplySteps<T> replySteps = {});
    // For those whose answer nobody reads.
    static void Post(const ServerScript& script, JsonObject fields);

    // Fields that many scripts ask for, as things stand when the request is written.
    static JsonObject::Member CcLevel();  // of the player's command centre
    static JsonObject::Member CurrentFormation();
    static JsonObject::Member IdUser();
    static JsonObject::Member IdGuild();
    static JsonObject::Member LanguageCode();
    // Lists travel as a text that holds JSON.
    template <class T>
    static std::string ListText(List<T> list) {
        list.MarkSent();
        return ToJson(list);
    }

    // For callers who want one field of the reply: OneField(&ReqResShopOutput::arr_res_shop, done).
    template <class T, class Field>
    static Reply<T> OneField(Field T::*field, Reply<Field> done) {
        if (!done) return {};
        return [field, done = std::move(done)](T& reply) { done(reply.*field); };
    }
    // A step for callers who want something done that needs no reply.
    template <class T>
    static std::function<void(T&)> Then(std::function<void()> action) {
        if (!action) return {};
        return [action = std::move(action)](T&) { action(); };
    }
};

#include "net/RequestsDetail.h"
