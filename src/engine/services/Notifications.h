// Reminders that the phone shows at a set time, each under a number of its own and on a channel. The desk lists them.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/services/Service.h"

class Notifications : public Service<Notifications> {
public:
    struct Channel {
        std::string id;
        std::string name;
        std::string description;
        int importance = 3;
        bool bypassesSilence = false, showsBadge = false, lights = false, vibrates = false;
    };
    struct Notice {
        std::string title;
        std::string body;
        std::string smallIcon;
        std::string largeIcon;
        int64_t time = 0;  // when it is shown, in Unix seconds
        std::string channel;
    };

    // A notice that came while the game is open.
    std::function<void(int id, const Notice& notice)> onArrival;

    virtual void AddChannel(const Channel& channel) = 0;
    virtual void DeleteChannel(const std::string& id) = 0;
    // Takes the place of one that waits under the same number.
    virtual void Schedule(int id, const Notice& notice) = 0;
    virtual void CancelScheduled(int id) = 0;
    virtual void CancelDisplayed(int id) = 0;
    virtual void CancelAllScheduled() = 0;
    virtual void CancelAllDisplayed() = 0;

    static std::unique_ptr<Notifications> Make();
};

class DeskNotifications : public Notifications {
public:
    std::map<std::string, Channel> channels;
    std::map<int, Notice> scheduled, displayed;

    void AddChannel(const Channel& channel) override;
    void DeleteChannel(const std::string& id) override;
    void Schedule(int id, const Notice& notice) override;
    void CancelScheduled(int id) override;
    void CancelDisplayed(int id) override;
    void CancelAllScheduled() override;
    void CancelAllDisplayed() override;
    // Shows what is due at a time in Unix seconds.
    void Arrive(int64_t now);

private:
    void Look();

    bool looking = false;
};
