#include "net/RequestQueue.h"

int RequestQueue::Enter() {
    overlapped = !tickets.empty();
    if (!overlapped) totals.reset();
    tickets.push_back(++lastTicket);
    return lastTicket;
}

std::optional<Prices::Amounts> RequestQueue::TakeHeldTotals() {
    return overlapped && !MoreAreWaiting() ? std::exchange(totals, {}) : std::nullopt;
}
