#include "net/RequestQueue.h"

int RequestQueue::Enter(bool changes) {
    overlapped = !tickets.empty();
    if (!overlapped) {
        totals.reset();
        outdated = false;
    }
    tickets.push_back({++lastTicket, changes});
    return lastTicket;
}

std::optional<Prices::Amounts> RequestQueue::TakeHeldTotals() {
    return overlapped && !outdated && !MoreAreWaiting() ? std::exchange(totals, {}) : std::nullopt;
}
