// The controllers of parts that behave exactly as PartsController does. Each kind has a class of its own all the same,
// which its template names.
#pragma once

#include "battle/parts/PartsController.h"

class BattleManager;

// Four weapons can be asked to prepare for a battle and whether they turn. They need nothing, and say no.
class ReadyWeaponController : public PartsController {
public:
    // Nothing calls these at present.
    void InitData(BattleManager&) {}  // there is nothing to prepare
    bool RotateCheck() const { return false; }
};

class VulcanController : public ReadyWeaponController {};
class LargeVulcanController : public PartsController {};
class MiniCanonController : public PartsController {};
class CanonController : public PartsController {};
class MiniLaserController : public PartsController {};
class LaserController : public PartsController {};
class RailGunController : public PartsController {};
class MultiRocketLauncherController : public PartsController {};
class EnergyBallController : public ReadyWeaponController {};
class CrescendoController : public ReadyWeaponController {};
class AccordController : public ReadyWeaponController {};
class SpielbanController : public PartsController {};
class HangerController : public PartsController {};
class ProductionController : public PartsController {};
class LegendaryRank1Controller : public PartsController {};
class LegendaryRank2Controller : public PartsController {};
class LegendaryRank3Controller : public PartsController {};
class MonsterParasiticController : public PartsController {};
class MonsterLargeParasiticController : public PartsController {};
class MonsterSpitController : public PartsController {};
class MonsterTentacleController : public PartsController {};
