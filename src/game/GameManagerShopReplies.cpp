// What the shops, the inventory and adverts answer.
#include "game/GameManager.h"

void GameManager::ReceivedBuyBpShop(DoBuyBlueprintOutput&, bool) {}

void GameManager::ReceivedSellBlueprint(DoSellBlueprintOutput&) {}

void GameManager::ReceivedSellItem(DoSellBlueprintOutput&) {}

void GameManager::ReceivedSellItem(DoItemSellOutput&) {}

void GameManager::ReceivedBuyResShop(DoBuyResOutput&) {}

void GameManager::ReceivedBuyUraniumShop(BaseOutputWithRes&) {}

void GameManager::ReceivedBpShop(ReqBpShopOutput&) {}

void GameManager::ReceivedUpgradeItemShop(ReqBpShopOutput&) {}

void GameManager::ReceivedDoGetAdRwd(DoGetAdRwdOutput&) {}

bool GameManager::CheckInventoryEmpty(int, Action, int) { return true; }

void GameManager::ShowBluePlrintPick(bool) {}

void GameManager::ShowItemPick(const List<int>&, bool) {}

Routine GameManager::CheckOpenBMPop(Shared<PackageShopItem>) { co_return; }
