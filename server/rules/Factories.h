// What factories make for the player's stores.
#pragma once

#include "server/Captain.h"
#include "server/rules/Stocks.h"

// True when the factory's equipment added something.
bool Harvest(Captain& captain, OwnPart& part, WhenFull whenFull);
// For one that begins anew, leaves the ship or is sold: what it has made is kept, even if the stores are full.
void EmptyFactory(Captain& captain, OwnPart& part);
