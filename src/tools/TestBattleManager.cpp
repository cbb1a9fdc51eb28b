#include "tools/TestBattleManager.h"

template struct Registered<TestBattleManager>;

// From the beginning, or the manager would look for a server's reply when the battle is fought a second time.
void TestBattleManager::OnCreate() {
    bTestBattle = true;
    BattleManager::OnCreate();
}

// The start of a test battle fetches the tables where they are missing, and then builds the ships.
void TestBattleManager::OnStart() {
    InitManager();
    BattleManager::OnStart();
}
