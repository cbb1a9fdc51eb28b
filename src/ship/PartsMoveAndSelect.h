// The touch control of the ships' screens: what begins on the interface leaves the camera alone.
#pragma once

#include "ship/TouchCameraControll.h"

class ScrollView;

class PartsMoveAndSelect : public TouchCameraControll {
public:
    bool bLongTouch = false;  // the part was picked by a long press
    void OnFrame() override;

private:
    bool GetTouchUI();
    bool bMouseUIClick = false;
    Ref<ScrollView> rectScoll;  // on which the touch went down
};
