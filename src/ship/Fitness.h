// What the player is told about her ship before she attacks with it.
#pragma once

#include <string>

#include "core/Action.h"

// Each says so and answers true when the ship can't set out.
bool RefuseAttackWithoutPower();
bool RefuseAttackDuringRepairs();

// Goes on at once while the inventory has room for spoils, else only if the player wants to.
void AskIfInventoryIsFull(Action goOn);
// Refuses a ship without a working weapon or with too many parts for its command centre, and asks when parts are
// broken.
void CheckFitnessToAttack(Action attack);
// The same before a revenge, for which the parts may be too many.
void CheckFitnessForRevenge(const std::string& unarmedText, Action attack);
