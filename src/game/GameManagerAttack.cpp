// Revenge, and what the server tells of targets and of the map.
#include "game/GameManager.h"

void GameManager::RealAttack(int) {}

void GameManager::ReceivedDoPvpRevenge(DoPvPRevengeOutput&) {}

void GameManager::StartMyShipBattleEnterAnimation() {}

Routine GameManager::CoroutineMyShipBattleEnterAnimation() { co_return; }

void GameManager::ReceivedReqNpc(ReqNPCOutput&) {}

void GameManager::ReceivedReqMonster(ReqMonsterOutput&) {}

void GameManager::ReceivedReqPvp(ReqPvPOutput&) {}

void GameManager::ReceivedReqColony(ReqColonyOutput&) {}

void GameManager::ReceivedReqPvpDummy(ReqPvPDummyOutput&) {}

void GameManager::ReceivedReqUniverse(ReqUniverseOutput&) {}

void GameManager::ReceivedDoBattleComment(BaseOutput&) {}

void GameManager::ReceivedReqPartsRedesign(ReqPartsRedesignOutput&) {}
