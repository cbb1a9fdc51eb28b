/*
 * Prepares the home screen for a visit: the legend ship's view first, then the chosen panel
 * operation, the captain's name and the paint.
 */
#include "game/Visit.h"

#include "game/home/UIMainPanel.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

void VisitShip(ShowVisitedShip show, const BattleLogShipOutput& ship, const std::string& captain) {
    GameManager& game = *GameManager::instance();
    game.uiMain->SetVisibleLegendShip(true);
    (game.*show)(ship.arrParts);
    game.uiMain->SetProfileName(captain.empty() ? " " : captain);  // No name at all would stand for the player.
    // Looked up after `show` has run; without a legend ship the paint is skipped.
    if (game.PM()->legendShip) game.PM()->legendShip->ChangePainting(ship.id_painting);
}
