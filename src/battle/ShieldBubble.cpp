/*
 * Draws the shield around a ship and keeps it in place over the hull. Each late frame sets a goal
 * for the alpha from the shield points left, moves towards it, and then fits size and position to
 * the ship.
 */
#include "battle/ShieldBubble.h"

#include "battle/BattleManager.h"
#include "engine/basics/Clock.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"

template struct Registered<ShieldBubble>;

namespace {

constexpr float kBubbleWeakestAlpha = 0.45f, kBubbleAlphaPerSecond = 3;
constexpr float kBubbleSizePerShipSize = 1.15f, kBubbleMarginCells = 3;

}  // namespace

void ShieldBubble::OnLateFrame() {
    const Shared<ShipData>& ship = enemy ? PartsManager::instance()->enemyShip : PartsManager::instance()->myShip;
    const Ref<BattleManager> battle = BattleManager::instance();
    const bool placed = battle && battle->eGameState != EGameState::EGame_Ready && ship && ship->objShip;
    float goal = 0;
    if (placed && battle->eGameState == EGameState::EGame_Battle && ship->totalAllTypeSp > 0) {
        const float left = static_cast<float>(ship->totalAllTypeSp) / static_cast<float>(ship->maxTotalAllTypeSp);
        // Half the shield gives 0.45 + 0.55 * 0.5 = 0.725, so even a nearly spent one stays
        // visible.
        goal = Lerp(kBubbleWeakestAlpha, 1.0f, Clamp01(left));
    }
    // At most 3 per second, so the bubble takes a third of a second to fade out once the shield
    // falls or the battle ends.
    alpha = MoveTowards(alpha, goal, kBubbleAlphaPerSecond * Clock::Delta());
    picture->SetEnabled(placed && alpha > 0);
    // Also guards the lines below: the picture is enabled only when the ship and its object exist.
    if (!picture->Enabled()) return;
    picture->colour.a = alpha;
    picture->size =
        Vec2(ship->shipSizeX, ship->shipSizeY) * Vec2(ship->objShip->LocalScale()) * kBubbleSizePerShipSize +
        kBubbleMarginCells;
    object->SetPosition(ship->objShip->Position());
}
