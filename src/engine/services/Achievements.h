// What the player has achieved, kept with the account of the games platform. The desk keeps the progress of this run.
#pragma once

#include <map>
#include <string>

#include "engine/services/Service.h"

class Achievements : public Service<Achievements> {
public:
    // Progress in percent; it never goes back.
    virtual void Report(const std::string& id, double percent) = 0;
    // Opens the platform's own list; false where there is none.
    virtual bool Show() = 0;

    static std::unique_ptr<Achievements> Make();
};

class DeskAchievements : public Achievements {
public:
    std::map<std::string, double> progress;

    void Report(const std::string& id, double percent) override;
    bool Show() override;
};
