/*
 * Keeps the latest 1000 events in memory; the oldest goes before one more is added.
 */
#include "engine/services/Analytics.h"

std::unique_ptr<Analytics> Analytics::Make() { return std::make_unique<DeskAnalytics>(); }

void DeskAnalytics::Send(const std::string& event, const JsonObject& fields) {
    constexpr size_t most = 1000;
    if (events.size() == most) events.pop_front();
    events.emplace_back(event, fields);
}
