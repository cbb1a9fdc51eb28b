// A freighter that waits beside the player's ship with what one of her colonies has produced. A tap collects it.
#pragma once

#include "game/home/HoveringShip.h"

class Sprite;
class UITouchPop;
struct ColonyMail;

class ColonyPdShip : public HoveringShip {
public:
    Ref<SpriteRenderer> spriteRenderer;
    const Sprite *spFoodColony = nullptr, *spIronColony = nullptr, *spUraniumColony = nullptr;
    Ref<UITouchPop> uiTouchPop;     // The bubble with its resource.
    Shared<ColonyMail> colonyMail;  // None while the ship is kept for a later delivery.
    int64_t harvestTime = 0;        // When it was collected, in ticks; 0 before.

    void SetColonyPdShip(Shared<ColonyMail> mail, Vec3 place);
    void SetColonyPos(float x, float y, float z);
    void ShowShip();
    void HideShip();
    void GoneShip();
    bool Waits() const { return colonyMail && harvestTime == 0; }
    // Collects the delivery when this point of the world lies on the ship.
    bool CheckAndPlayColonyPdShipHarvest(Vec3 position);
    void HarvestColonyPdShip();  // Asks first when the store is full.
    void HarvestColonyPdShipReal();

    ColonyPdShip();
    void OnDisable() override;
    void OnDestroy() override;
    FIELDS(spriteRenderer, spFoodColony, spIronColony, spUraniumColony)

private:
    bool bClaiming = false;  // The server has not answered yet.
    Routine CoLeave();
};
