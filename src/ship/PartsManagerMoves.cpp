// Parts that join the ship, leave it or change their place on it.
#include "ship/PartsManager.h"

void PartsManager::AddParts(Ref<PartsController>) {}

void PartsManager::DelParts(Ref<PartsController>) {}

void PartsManager::AddCargo(Ref<PartsController>) {}

void PartsManager::DelCargo(Ref<PartsController>) {}

void PartsManager::PartsMoveEnd(Ref<PartsController>) {}

void PartsManager::CargoOutEnd(Ref<PartsController>) {}

void PartsManager::CargoOutMoveEnd() {}

Ref<PartsController> PartsManager::CreatePartsControllerFromCargo(ShipData&, Shared<Parts>) { return {}; }

Ref<PartsController> PartsManager::CreatePartsController(ShipData&, Shared<GeneralLUTParts>, Ref<Object>) { return {}; }

Routine PartsManager::CheckPos(Ref<PartsController>, Shared<ShipData>) { co_return; }

void PartsManager::SetShopParts(Shared<GeneralLUTParts>) {}

void PartsManager::DelReqPartsMyShip(const Parts&) {}

void PartsManager::CreateFormationShip(const List<Shared<Parts>>&) {}
