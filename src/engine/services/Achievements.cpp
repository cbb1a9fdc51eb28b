/*
 * Keeps progress in memory and logs it in place of a list on screen.
 */
#include "engine/services/Achievements.h"

#include "engine/basics/Log.h"

std::unique_ptr<Achievements> Achievements::Make() { return std::make_unique<DeskAchievements>(); }

void DeskAchievements::Report(const std::string& id, double percent) {
    // A new id starts at 0; after 30, a report of 20 changes nothing.
    double& reached = progress[id];
    reached = std::max(reached, percent);
}

bool DeskAchievements::Show() {
    for (const auto& [id, percent] : progress) Log::Info("achievement ", id, ": ", percent, "%");
    return false;
}
