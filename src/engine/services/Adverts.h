// Rewarded videos of two networks. On the desk an advert "plays" some seconds and then pays out.
#pragma once

#include <array>
#include <string>

#include "engine/services/Service.h"

class Adverts : public Service<Adverts> {
public:
    enum class Network { First, Second };
    enum class Result { Failed, Skipped, Finished };
    enum class What { Loaded, FailedToLoad, Opened, Started, Rewarded, Closed, LeftApp };
    struct Event {
        Network network;
        What what;
        std::string unit;                  // the advert's place
        std::string text = {};             // a failure's message or the kind of the reward
        double amount = 0;                 // of the reward
        Result result = Result::Finished;  // of a closed advert
    };

    std::function<void(const Event& event)> listener;

    virtual void Start(Network network, const std::string& appId, bool test) = 0;
    // A test device, if any, gets test videos.
    virtual void Load(Network network, const std::string& unit, const std::string& testDevice) = 0;
    // The second network loads by itself.
    virtual bool Ready(Network network, const std::string& unit) const = 0;
    virtual void Show(Network network, const std::string& unit) = 0;

    static std::unique_ptr<Adverts> Make();
};

class DeskAdverts : public Adverts {
public:
    // What happens with the next adverts.
    std::array<bool, 2> available{true, true};
    Result result = Result::Finished;
    float seconds = 5;

    void Start(Network network, const std::string& appId, bool test) override;
    void Load(Network network, const std::string& unit, const std::string& testDevice) override;
    bool Ready(Network network, const std::string& unit) const override;
    void Show(Network network, const std::string& unit) override;

private:
    void Tell(const Event& event) const;

    std::array<bool, 2> started{}, loaded{};
    bool showing = false;
};
