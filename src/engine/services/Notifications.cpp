/*
 * Holds notices by number until they are due. Schedule starts a look at the clock that repeats
 * while any wait, and each look lets Arrive move the due ones to the displayed and tell the
 * listener.
 */
#include "engine/services/Notifications.h"

#include "engine/basics/Clock.h"

// How often the desk looks whether a notice is due.
static constexpr float kLookSeconds = 1;

std::unique_ptr<Notifications> Notifications::Make() { return std::make_unique<DeskNotifications>(); }

void DeskNotifications::AddChannel(const Channel& channel) { channels[channel.id] = channel; }

void DeskNotifications::DeleteChannel(const std::string& id) { channels.erase(id); }

void DeskNotifications::Schedule(int id, const Notice& notice) {
    scheduled[id] = notice;
    // A notice already due arrives within this call, unless a look is planned; then that one finds
    // it.
    if (!looking) Look();
}

void DeskNotifications::Look() {
    Arrive(Clock::Unix());
    looking = !scheduled.empty();
    if (looking) After(kLookSeconds, [this] { Look(); });
}

void DeskNotifications::CancelScheduled(int id) { scheduled.erase(id); }

void DeskNotifications::CancelDisplayed(int id) { displayed.erase(id); }

void DeskNotifications::CancelAllScheduled() { scheduled.clear(); }

void DeskNotifications::CancelAllDisplayed() { displayed.clear(); }

void DeskNotifications::Arrive(int64_t now) {
    // Gathered first, since the listener may schedule or cancel and so change the map.
    std::map<int, Notice> due;
    for (const auto& [id, notice] : scheduled)
        if (notice.time <= now) due[id] = notice;
    for (const auto& [id, notice] : due) {
        scheduled.erase(id);
        displayed[id] = notice;
        if (const auto tell = onArrival) tell(id, notice);
    }
}
