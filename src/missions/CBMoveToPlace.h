// Takes the player to the screen, the tab or the page where a goal can be worked on.
#pragma once

#include <functional>

#include "engine/objects/Component.h"

struct QuestModal;

class CBMoveToPlace : public Component {
public:
    bool bMovingUi = false;  // on the way
    virtual void MoveToQuestPlace(int placeId, std::function<void()> arrived, Shared<QuestModal> modal) = 0;
    // A panel has opened or closed; the home view is there.
    virtual void EndMoveToPlace() = 0;
    virtual void MoveToMainCallBack() = 0;
};
