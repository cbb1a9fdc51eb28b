// What the player is told about her ship before she attacks with it.
#pragma once

class ShipData;

constexpr int kPartWithoutPower = 4;  // What PartsManager::CheckEnterSector answers.

struct Fitness {
    bool armed = false;       // a weapon is whole and nobody works on it
    bool broken = false;      // some part has no durability left
    bool overloaded = false;  // the parts draw more power than the command centre gives
};

Fitness FitnessOf(const ShipData& ship);
