// Ships of others in place of the player's.
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/UISector.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/logbook/UILogBook.h"
#include "ship/PartsManager.h"
#include "social/guild/UIGuild.h"
#include "social/ranking/UIRanking.h"

namespace {

// Hides the player's ship and shows another, built from a given list of parts, at a zoom that
// suits its size. The four public entry points share ShowPreviewShip and differ in the panel whose
// animation they start. ShowPreviewShip sets the parts before it starts the camera routine,
// because the routine reads the size of the ship made from them. ResetCameraWhenLegend ends the
// preview's hold on the camera and gives back the zoom kept in preorthographicSize.
constexpr float kPreviewMargin = 5, kPreviewZoomPerStep = 1;  // In world units.
constexpr float kPreviewLockSeconds = 2;

void ShowPreviewShip(GameManager& game, const List<Shared<Parts>>& parts) {
    game.CancelCameraMove();
    Camera::Main()->object->SetPosition({0, 0, -10});
    game.uiPoptitle->object->SetActive(false);
    game.ShowMyShip(false);
    game.ShowConstructionShip(false);
    game.PM()->SetLegendShipPartsData(parts);
    game.StartRoutine(&GameManager::ResetLegendShipCamera);
    game.ShowUIInfo(game.PM()->legendShip, false);
}

}  // namespace

void GameManager::ShowLegendShip(const List<Shared<Parts>>& legendParts) {
    ShowPreviewShip(*this, legendParts);
    uiBlackMarket->ShowLegendShipAnimation({});
}

void GameManager::ShowBattleLogShip(const List<Shared<Parts>>& battleLogParts) {
    ShowPreviewShip(*this, battleLogParts);
    uiLogBook->ShowBattleLogShipAnimation([] {});
}

void GameManager::ShowLeagueShip(const List<Shared<Parts>>& legendParts) {
    RTLOG::CLOGN("Showing a ship of the ranking.");
    ShowPreviewShip(*this, legendParts);
    uiRanking->ShowLegendShipAnimation({});
}

void GameManager::ShowLeagueShipGuild(const List<Shared<Parts>>& legendParts) {
    RTLOG::CLOGN("Showing a ship of the guild.");
    ShowPreviewShip(*this, legendParts);
    uiGuild->ShowLegendShipAnimation({});
}

// Zooms out until the whole ship is seen. No panel opens or closes meanwhile.
Routine GameManager::ResetLegendShipCamera() {
    const HoldOfFlag panelsWait = bChangeUIAnimation.Hold();
    const Ref<Camera> camera = Camera::Main();
    const Vec2 ship(PM()->legendShip->shipSizeX, PM()->legendShip->shipSizeY);
    // The camera's size is half the height it sees, so half the ship's width is divided by the
    // aspect. A ship 60 wide and 20 high at an aspect of 2 gives max(15, 10) + 5 = 20, unless
    // PreviewSize asks for more.
    const float needed = PreviewSize(),
                goal = std::max(std::max(ship.x * 0.5f / camera->Aspect(), ship.y * 0.5f) + kPreviewMargin, needed);
    preorthographicSize = camera->size;
    if (IsOpen(uiSector)) camera->size = std::max(goal, PublicVar::mainCameraSize);  // The map is seen from far away.
    camera->object->SetPosition({PreviewPlace(camera->size), 0});
    // The last step may pass the goal by less than one step: 18.5 with a goal of 20 ends at 20.5.
    while (needed > PublicVar::mainCameraSize && camera->size < goal) {
        co_await FixedStep{};
        camera->size += kPreviewZoomPerStep;
        camera->object->SetPosition({PreviewPlace(camera->size), 0});
    }
    co_await Seconds{kPreviewLockSeconds};
}

// The routine is stopped first, or it could go on zooming out after the old size is back. The -1
// left behind means that no size is kept, so a second call leaves the zoom alone.
void GameManager::ResetCameraWhenLegend() {
    StopRoutine(&GameManager::ResetLegendShipCamera);
    if (preorthographicSize > 0) Camera::Main()->size = std::exchange(preorthographicSize, -1.0f);
}
