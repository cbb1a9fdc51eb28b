#include "missions/BlackBoxManager.h"

static const Registered<BlackBoxManager> registered;

void BlackBoxManager::ConnectSocial() {}

void BlackBoxManager::BattleEnter() {}
