// From the reply that starts a battle to its screen.
#include "ship/PartsManager.h"

void PartsManager::SetBattle(Shared<DoPvPOutput>) {}

void PartsManager::SetBattle(Shared<DoRaidMonsterOutput>) {}

void PartsManager::SetBattle(Shared<DoPvPDummyOutput>) {}

void PartsManager::SetBattle(Shared<DoColonyOutput>) {}

void PartsManager::SetBattle(Shared<DoNpcOutput>) {}

void PartsManager::SetBattle(Shared<DoNamedPowerBattleOutput>) {}

void PartsManager::SetBattle(Shared<DoMonsterOutput>) {}

void PartsManager::SetBattle(Shared<DoMonsterArenaOutput>) {}

void PartsManager::SetBattle(Shared<ReqMonsterArenaOutput>) {}

void PartsManager::GotoBattleScene() {}

void PartsManager::CreateShip(bool, Ref<Object>) {}

void PartsManager::SetRevengeBattle(Shared<DoPvPOutput>) {}
