// A wave in the list of a raid: done, being fought or still locked, and the reward that waits in it.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct NxRaidWave;

class ScrollViewGuildBattleWave : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnItem, btnRwd;
    Ref<Image> imgRwd;  // turns behind a reward that waits
    Ref<Object> objLock, objUnLock;
    Ref<Label> txtLock, txtProgress, txtName1, txtName2;
    Colour colProgress, colCompleted;
    float speed = 100;  // of the turning, in degrees a second
    Shared<NxRaidWave> nx;

    void SetItem(Shared<NxRaidWave> wave, Action select, Action collect);
    void SetRewardDisplay();
    void SelectBtn() { btnItem->interactable = false; }
    void UnSelectBtn() { btnItem->interactable = true; }
    void OnFixedStep() override;
    FIELDS(btnItem, btnRwd, imgRwd, objLock, objUnLock, txtLock, txtProgress, txtName1, txtName2, colProgress,
           colCompleted, speed)

private:
    bool bRwd = false;
};
