// Takes the player to the screen, the tab or the page where a goal can be worked on.
#pragma once

#include <functional>

#include "engine/objects/Component.h"
#include "missions/EPLACE.h"

struct QuestModal;

class CBMoveToPlace : public Component {
public:
    bool bMovingUi = false;  // on the way

    // Without `arrived`, some cards bring their own: they lead on to the part that shall be raised.
    virtual void MoveToQuestPlace(int placeId, std::function<void()> arrived, Shared<QuestModal> modal);
    // A panel has opened or closed; the home view is there.
    virtual void EndMoveToPlace();
    virtual void MoveToMainCallBack();

private:
    std::function<void()> followUp;
    EPLACE lastPlaceId = EPLACE::BlackMarket;

    bool HasArrived() const;
    void Arrive();
    Routine CoNextTime(int placeId, std::function<void()> arrived, Shared<QuestModal> modal);
    Routine CoCheckCantTouchImageActive();
};
