// Requests that change the player's stocks or her ship go out one at a time, in the order in which she gave them. So
// the server sees a part harvested before it is upgraded, and totals that arrive later are also the newer ones.
//
// Screens change the stocks ahead of a reply and take that back when it is refused. While several requests are on their
// way, the totals of one reply would wipe out what was changed for the others; so the last totals are held until the
// queue is empty, and then have the last word. Some replies have no totals although their request changed the stocks:
// what was noted before them is too old then, and the server has to be asked. So it is when factories leave the ship:
// only the server knows what they had made.
#pragma once

#include <deque>
#include <optional>

#include "shared/Prices.h"

class RequestQueue {
public:
    int Enter(bool changes);  // gives a ticket; lists wait too, but change nothing
    bool IsFirst(int ticket) const { return tickets.front().number == ticket; }
    void Leave(int ticket) {
        std::erase_if(tickets, [=](const Ticket& each) { return each.number == ticket; });
    }
    bool IsEmpty() const { return tickets.empty(); }
    // Whether other requests wait behind the one that is being answered, and whether any of them changes something.
    bool MoreAreWaiting() const { return tickets.size() > 1; }
    bool MoreChangesAreWaiting() const {
        return MoreAreWaiting() && std::any_of(tickets.begin() + 1, tickets.end(), std::mem_fn(&Ticket::changes));
    }

    void NoteTotals(const Prices::Amounts& stocks) {
        totals = stocks;
        outdated = false;
    }
    void NoteChangeWithoutTotals() { outdated |= totals.has_value(); }
    // One whose size only the server knows: its totals are asked for and shown, even after a single request.
    void NoteUnknownChange() { holdsTotals = outdated = true; }
    // For the last request, too.
    bool NeedsTotals() const { return outdated && !MoreAreWaiting(); }
    // For the last request, once it has ended: the totals to show, unless its own answer has shown them.
    std::optional<Prices::Amounts> TakeHeldTotals();

private:
    struct Ticket {
        int number;
        bool changes;
    };
    std::deque<Ticket> tickets;
    int lastTicket = 0;
    bool holdsTotals = false, outdated = false;
    std::optional<Prices::Amounts> totals;
};
