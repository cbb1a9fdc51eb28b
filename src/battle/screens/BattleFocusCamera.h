// A small window at one edge of the HUD. Now and then it slides in with a close-up of a part that fires or defends, and
// ignores all others until it has slid out again.
#pragma once

#include "engine/objects/Rect.h"

class Camera;
class PartsController;

class BattleFocusCamera : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectTrans;
    float toHidePosx = 0;  // where the window is off the screen
    Ref<Camera> battleFocusCamera;

    bool bShow = false;
    bool bUnFocusParts = false;  // the part has asked to end the close-up
    Ref<PartsController> selectParts;

    void SetFocusParts(PartsController& parts);
    void UnSetFocusParts(PartsController& parts);
    void CloseWindow();

    void OnEnable() override;
    FIELDS(rectTrans, toHidePosx, battleFocusCamera)

private:
    Routine CoAnimation();
    Routine CoSlideOut();
    Routine CoFocusParts();
    Routine CoMoveAnimation(float topos, float ftime);
};
