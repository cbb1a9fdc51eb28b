// Somebody who plays a little every day, by the scripts that the game calls. She follows the story, fights ships of her
// size, and puts what that brings into her guns, and into the command centre once they have kept up.
#pragma once

#include <random>

#include "engine/storage/Json.h"
#include "server/Captain.h"
#include "server/GameServer.h"
#include "server/rules/Odds.h"
#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/StoryRecords.h"

class DailyPlayer {
public:
    static constexpr double kFairChance = 0.6;  // She picks no fight with less.

    DailyPlayer();
    ~DailyPlayer();

    void PassMinutes(int minutes);
    // Looks after her ship, hears what the crew has to say, fights, and spends what she has.
    void Visit(int fights);

    const Captain& Me() const;
    int Centre() const;
    // On average over the ships of a level, when all her guns are out of the dock.
    double ChanceAgainst(int level) const;
    bool IsAskedToGrow() const;  // to raise her guns or the command centre, unless that is at its top
    int fought = 0;
    int steps = 0;  // towards what missions ask for

private:
    JsonValue Ask(const std::string& script, JsonObject fields = {});
    bool Do(const std::string& script, JsonObject fields = {});
    void Report(int type, int value1 = 0, int value2 = 0, int value3 = 0, int number = 1);

    void Begin();
    void FinishWork();
    void Harvest();
    void Collect();
    void Listen();
    void Repair();

    void Travel();
    std::optional<SectorObject> ChooseTarget();
    bool IsWanted(const SectorObject& target) const;
    ShipStrength MyStrength() const;
    double ChanceAgainst(const SectorObject& target) const;
    bool Fight();

    void DoDeeds();
    void DoDeed(const LUTBlackBoxGoal& goal);
    void ConquerColony();
    void Raid();

    bool WantsLargerCentre() const;
    void Spend();
    bool CanStart(const GeneralLUTParts& step) const;
    bool Raise(const OwnPart& part);
    bool Build(int kind);
    bool HasModulesFor(const GeneralLUTParts& step);

    mutable GameServer server;
    std::mt19937 luck{1};
    std::string skey;
    mutable Captain me;  // as she was when somebody last asked
    mutable bool known = false;
};
