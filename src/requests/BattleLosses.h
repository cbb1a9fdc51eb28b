// What a battle cost, in the fields that the server reads. A battle's result is told with them, and so is the defeat
// that is kept while it runs.
#pragma once

#include "requests/BattleRequests.h"

namespace BattleLosses {

using PartsList = BattleRequests::PartsList;
using Fleet = BattleRequests::Fleet;

// The player's parts, in percent rounded down, as they wear. Legend parts are never told.
void AddParts(JsonObject& fields, const PartsList& parts, bool alsoWhole);
// How many craft were lost of each kind, and if asked their levels.
void AddCraft(JsonObject& fields, const Fleet& fleet, bool levels);
// Which craft were lost. `side` is "you_" for the opponent.
void AddCraftIds(JsonObject& fields, const std::string& side, const Fleet& fleet);
// The opponent's parts, in percent rounded up, and craft.
void AddOpponent(JsonObject& fields, const PartsList& parts, const Fleet& fleet, bool levels);

// Those that took off stay at the colony when they live, unless the attack was given up.
void AddGarrison(JsonObject& fields, const Fleet& fleet, bool bGiveup);
void AddColonysCraft(JsonObject& fields, const Fleet& fleet);

// What the player's ship has when it is whole.
void AddShipTotals(JsonObject& fields);

// A part or craft that is gone by now must not keep the player from her reward: the rest is told without it.
void AsFarAsPossible(const std::function<void()>& count);

}  // namespace BattleLosses
