/*
 * Registers the components FlareShield and EnemyInfo, and does nothing else.
 */
#include "battle/screens/ShipMarkers.h"

template struct Registered<FlareShield>;
template struct Registered<EnemyInfo>;
