/*
 * Plays adverts with timers: Load and Show finish through After and tell the listener of each
 * step. The fields that set the outcome are read when the timer ends, so a change made meanwhile
 * still counts.
 */
#include "engine/services/Adverts.h"

static constexpr float kLoadSeconds = 1;

static size_t Index(Adverts::Network network) { return static_cast<size_t>(network); }

std::unique_ptr<Adverts> Adverts::Make() { return std::make_unique<DeskAdverts>(); }

void DeskAdverts::Tell(const Event& event) const {
    // The copy keeps the function alive if it replaces the listener while it runs.
    if (const auto tell = listener) tell(event);
}

void DeskAdverts::Start(Network network, const std::string&, bool) { started[Index(network)] = true; }

void DeskAdverts::Load(Network network, const std::string& unit, const std::string&) {
    After(kLoadSeconds, [this, network, unit] {
        loaded[Index(network)] = available[Index(network)];
        if (loaded[Index(network)]) Tell({network, What::Loaded, unit});
        else Tell({network, What::FailedToLoad, unit, "no advert"});
    });
}

bool DeskAdverts::Ready(Network network, const std::string&) const {
    const size_t index = Index(network);
    return started[index] && available[index] && !showing && (network == Network::Second || loaded[index]);
}

void DeskAdverts::Show(Network network, const std::string& unit) {
    if (!Ready(network, unit)) {
        // Of a refused advert only the second network tells; the first stays silent.
        if (network == Network::Second)
            Tell({.network = network, .what = What::Closed, .unit = unit, .result = Result::Failed});
        return;
    }
    showing = true;
    loaded[Index(network)] = false;
    Tell({network, What::Opened, unit});
    Tell({network, What::Started, unit});
    After(seconds, [this, network, unit] {
        // Cleared first, so that this advert no longer bars a listener from showing the next.
        showing = false;
        if (result == Result::Finished) Tell({network, What::Rewarded, unit, "coins", 1});
        Tell({.network = network, .what = What::Closed, .unit = unit, .result = result});
    });
}
