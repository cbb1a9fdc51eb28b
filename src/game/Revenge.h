#pragma once

#include <string>

struct ReqPvPOutput;

// Attacks the player whose ship the server has sent. It asks first when the own ship has wrecks, and shows
// `unarmedText` instead when none of its weapons is ready.
void TakeRevengeOn(const ReqPvPOutput& target, int id_you_user, const std::string& unarmedText);
