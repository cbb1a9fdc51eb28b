// The touch control of the ships' screens. Each frame it decides whom the finger belongs to: the interface, the camera,
// or the ship, whose parts are tapped, held and dragged.
#pragma once

#include "ship/TouchCameraControll.h"

class PartsController;
class PartsMoveAndReOder;
class ScrollView;
struct Touch;

class PartsMoveAndSelect : public TouchCameraControll {
public:
    Ref<PartsMoveAndReOder> firstSelectObj;   // under the finger when it went down
    Ref<PartsMoveAndReOder> secondSelectObj;  // selected: the one that is dragged
    bool bPartSelect = false;                 // the finger holds it, or the whole layout
    bool bPartsMove = false;                  // it is being dragged
    bool bLongTouch = false;                  // it was picked by a long press
    float touchSwallowMove = 30;              // how far a tap may slip, in units of the 720 high screen
    float longTouchTime = 2;                  // seconds

    // Selects a part as if it had been tapped.
    void ForcedSelectParts(Ref<PartsMoveAndReOder> select);
    // For a part that comes out of a list; `bMoving` while the finger still holds it.
    void ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> select, bool bMoving);
    // Drops the selection. A part that was left on others goes back to where it came from.
    void ForcedUnSelectParts();
    void PowerSelectParts(Ref<PartsController> pc);  // for the tutorial: the one part that can be grabbed
    void ReSetTouch();

    // An object shrinks a little under the finger, and comes back; the first does both.
    Routine CoPressAnimation(Ref<Object> obj);
    Routine CoPressAnimationPress(Ref<Object> obj);
    Routine CoPressAnimationUp(Ref<Object> obj);

    void OnFrame() override;

private:
    bool GetTouchUI();
    bool bMouseUIClick = false;
    Ref<ScrollView> rectScoll;  // on which the touch went down
};
