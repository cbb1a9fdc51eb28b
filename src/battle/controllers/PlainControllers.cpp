/*
 * Instantiates Registered for controllers that add no battle behaviour to PartsController.
 * Explicit instantiation defines the template's static members even where no other code uses them,
 * so a new plain controller needs a line here as well as its class.
 */
#include "battle/controllers/PlainControllers.h"

// ReadyWeaponController has no line of its own, since it is just the base of four of these.
template struct Registered<VulcanController>;
template struct Registered<LargeVulcanController>;
template struct Registered<MiniCanonController>;
template struct Registered<CanonController>;
template struct Registered<MiniLaserController>;
template struct Registered<LaserController>;
template struct Registered<RailGunController>;
template struct Registered<MultiRocketLauncherController>;
template struct Registered<EnergyBallController>;
template struct Registered<CrescendoController>;
template struct Registered<AccordController>;
template struct Registered<SpielbanController>;
template struct Registered<HangerController>;
template struct Registered<ProductionController>;
template struct Registered<LegendaryRank1Controller>;
template struct Registered<LegendaryRank2Controller>;
template struct Registered<LegendaryRank3Controller>;
template struct Registered<MonsterParasiticController>;
template struct Registered<MonsterLargeParasiticController>;
template struct Registered<MonsterSpitController>;
template struct Registered<MonsterTentacleController>;
