#include "weapons/craft/TronICController.h"

void TronICController::SetTronStartPostion(Ref<PartsController>) {}
void TronICController::InitInterceptor(int, int, bool, Shared<ShipData>, Shared<ShipData>, bool, bool) {}
void TronICController::StartSetting() {}
void TronICController::SetFullHp() {}
void TronICController::DestroyInterceptor() {}
void TronICController::OnStart() {}
void TronICController::Move() {}
void TronICController::FindTargetParts(int) {}
bool TronICController::DoAttack() { return {}; }
void TronICController::CheckLocalScale() {}
