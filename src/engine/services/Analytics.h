// Events of use, each with a name and some fields. The desk keeps the latest.
#pragma once

#include <deque>
#include <string>
#include <utility>

#include "engine/services/Service.h"
#include "engine/storage/Json.h"

class Analytics : public Service<Analytics> {
public:
    virtual void Send(const std::string& event, const JsonObject& fields) = 0;

    static std::unique_ptr<Analytics> Make();
};

class DeskAnalytics : public Analytics {
public:
    std::deque<std::pair<std::string, JsonObject>> events;

    void Send(const std::string& event, const JsonObject& fields) override;
};
