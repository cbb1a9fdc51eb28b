#include "weapons/craft/InterceptorController.h"

void InterceptorController::InitInterceptor(int, int, bool, Shared<ShipData>, Shared<ShipData>, bool, bool) {}
void InterceptorController::InitInterceptor() {}
Shared<LUTMissile> InterceptorController::GetLUTMissile() { return {}; }
int InterceptorController::GetDPS() { return {}; }
int InterceptorController::GetHP() const { return {}; }
void InterceptorController::StartSetting() {}
void InterceptorController::GoInterceptor() {}
void InterceptorController::GoInterceptorWhenDestroyStudy(PartsController&) {}
void InterceptorController::DoBattle() {}
bool InterceptorController::Damaged(Missile&, int, float, float, bool) { return {}; }
void InterceptorController::DamagedSec(Missile&, int, int, float, bool) {}
void InterceptorController::DamagedSecMiniLaser(Missile&, float, float, int, float, bool) {}
void InterceptorController::DestroyInterceptor() {}
int InterceptorController::RecoveryHP(int) { return {}; }
void InterceptorController::OnCreate() {}
void InterceptorController::MoveStart() {}
void InterceptorController::Move() {}
void InterceptorController::FindTargetParts(int) {}
void InterceptorController::FindTargetItct() {}
bool InterceptorController::CheckAttackAbleArea(Ref<InterceptorController>) { return {}; }
bool InterceptorController::DoAttack() { return {}; }
