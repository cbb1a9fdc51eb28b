/*
 * Instantiates Registered for the two marker components of battle objects.
 */
#include "dormant/ShipMarkers.h"

template struct Registered<FlareShield>;
template struct Registered<EnemyInfo>;
