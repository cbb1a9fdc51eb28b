#include "net/RequestQueue.h"

int RequestQueue::Enter() {
    overlapped = !tickets.empty();
    if (!overlapped) {
        totals.reset();
        outdated = false;
    }
    tickets.push_back(++lastTicket);
    return lastTicket;
}

std::optional<Prices::Amounts> RequestQueue::TakeHeldTotals() {
    return overlapped && !outdated && !MoreAreWaiting() ? std::exchange(totals, {}) : std::nullopt;
}
