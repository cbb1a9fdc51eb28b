/*
 * Hands out tickets in order and releases held totals once.
 */
#include "net/RequestQueue.h"

int RequestQueue::Enter(bool changes) {
    // Asked before the push, after which no queue is empty.
    holdsTotals = !tickets.empty();
    if (!holdsTotals) {
        totals.reset();
        outdated = false;
    }
    tickets.push_back({++lastTicket, changes});
    return lastTicket;
}

std::optional<Prices::Amounts> RequestQueue::TakeHeldTotals() {
    return holdsTotals && !outdated && !MoreAreWaiting() ? std::exchange(totals, {}) : std::nullopt;
}
