// Ships of others in place of the player's.
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"

void GameManager::ShowLegendShip(const List<Shared<Parts>>&) {}

void GameManager::ShowBattleLogShip(const List<Shared<Parts>>&) {}

void GameManager::ShowLeagueShip(const List<Shared<Parts>>&) {}

void GameManager::ShowLeagueShipGuild(const List<Shared<Parts>>&) {}

Routine GameManager::ResetLegendShipCamera() { co_return; }

void GameManager::HideLegendShip() {}

void GameManager::ResetCameraWhenLegend() {
    if (preorthographicSize <= 0) return;
    Camera::Main()->size = std::exchange(preorthographicSize, -1.0f);
}
