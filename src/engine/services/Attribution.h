// Tells the game's makers which steps new players reach. The desk keeps a list.
#pragma once

#include <string>
#include <vector>

#include "engine/services/Service.h"

class Attribution : public Service<Attribution> {
public:
    // False when the service could not take the event.
    virtual bool Send(const std::string& event) = 0;
    virtual bool Stopped() const = 0;
    virtual bool Resume() = 0;

    static std::unique_ptr<Attribution> Make();
};

class DeskAttribution : public Attribution {
public:
    std::vector<std::string> events;
    bool stopped = false;

    bool Send(const std::string& event) override;
    bool Stopped() const override { return stopped; }
    bool Resume() override;
};
