/*
 * Lists the events in memory; while stopped, an event is left out yet still reported as taken.
 */
#include "engine/services/Attribution.h"

std::unique_ptr<Attribution> Attribution::Make() { return std::make_unique<DeskAttribution>(); }

bool DeskAttribution::Send(const std::string& event) {
    if (stopped) return true;
    events.push_back(event);
    return true;
}

bool DeskAttribution::Resume() {
    stopped = false;
    return true;
}
