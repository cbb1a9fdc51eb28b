// Reports of crashes name the player who met them, so that support can answer. On the desk nothing leaves the machine.
#pragma once

#include <string>

#include "engine/services/Service.h"

class CrashReporter : public Service<CrashReporter> {
public:
    virtual void SetUser(const std::string& id) = 0;

    static std::unique_ptr<CrashReporter> Make();
};

class DeskCrashReporter : public CrashReporter {
public:
    std::string user;

    void SetUser(const std::string& id) override { user = id; }
};
