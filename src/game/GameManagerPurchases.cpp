// Buying a part.
#include "game/GameManager.h"

void GameManager::DragParts() {}

void GameManager::EndDragParts() {}

void GameManager::ReceivedRedesignParts(BaseOutput&) {}

Ref<ConstructRobot> GameManager::GetRobot(bool) { return {}; }

EErrorMessage GameManager::CheckBuy(const GeneralLUTParts&, int&, int&) { return {}; }

void GameManager::OpenBatchFromShop() {}

void GameManager::OnBuyParts() {}

void GameManager::OnCancelParts() {}

void GameManager::ReceivedConstructParts(ConstructOutput&) {}

bool GameManager::IsConstructParts(int) { return {}; }

bool GameManager::ShowBuyResByUraniumPopup(int64_t, int64_t, ResBuyPopupDel) { return {}; }

EErrorMessage GameManager::CheckUpgrade(Ref<PartsController>, int&, int&, int&, int&, int&) { return {}; }

void GameManager::OnUpgradeParts(Ref<PartsController>, EErrorMessage, Action) {}

void GameManager::RealPartsUpgrade(Ref<PartsController>, Action, int) {}

void GameManager::OnUpgradeSpt() {}

void GameManager::CompleteParts(int, Action) {}

void GameManager::FinishPartsNow(int, int) {}

void GameManager::ReceivedConstructFinishNow(int, int) {}

void GameManager::ReceivedUpgradeFinishNow(int, int) {}

void GameManager::ReceivedConstructFinishNow(const BaseOutputWithPartsID&) {}

void GameManager::ReceivedUpgradeFinishNow(const DoPartsUpgradeFinishOutput&) {}

void GameManager::ReceivedSkillChargeFinishNow(const BaseOutputWithPartsID&) {}

void GameManager::CancelPartsConstruct(int) {}

void GameManager::CancelPartsUpgrade(int) {}

void GameManager::ReceivedConstructCancel(const BaseOutputWithMyItem&, int) {}

void GameManager::ReceivedDelParts(const BaseOutputWithRes&, Ref<PartsController>) {}
